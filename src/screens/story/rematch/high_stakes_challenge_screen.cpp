/*
 * Offers the race for the boss's car and leads to the race or on with the story. Accepting goes
 * straight to the race with nitrous fitted; without it, the agent first offers some or warns of
 * the stake. His questions lie over this screen, and their static answers find the tier in
 * Handover::Story. Both ways out record the challenge's state and take the screen off the stack.
 */
#include "screens/story/rematch/high_stakes_challenge_screen.h"

#include "career/boost_nitrous.h"
#include "engine/kit/text_sprite.h"
#include "handover/race.h"
#include "handover/shop.h"
#include "handover/story.h"
#include "offers/product_manager.h"
#include "profile/player_profile.h"
#include "race/race_event_info.h"
#include "screens/story/pop_up_screen.h"
#include "ui/controls/button_chooser.h"
#include "ui/controls/dummy_text_button.h"
#include "ui/popups/pop_up_manager.h"
#include "ui/stack/screens/career_screens.h"
#include "ui/stack/screens/shop_screens.h"
#include "ui/stack/screens/system_screens.h"
#include "ui/stack/vexa_screen_manager.h"

COMPONENT(HighStakesChallengeScreen)

using Self = HighStakesChallengeScreen;

static void AgentAsks(PopUpScreen::Content question) {
  question.Graphic = PopUpManager::graphics_agentWorried;
  question.Caption = "TEXT_NAME_AGENT";
  // The content has to be set before the push, because the popup reads it on activation.
  PopUpScreen::InitScreen(std::move(question));
  VexaScreenManager::Instance()->PushScreen(ScreenID::PopUp);
}

static void SetChallengeState(eCarTier tier, BossChallengeStateEnum state) {
  Player().SetBossChallengeState(tier, state);
}

// With whatever lies over it.
static void CloseChallenge() {
  const Ref screens = VexaScreenManager::Instance();
  screens->PopToScreen(ScreenID::HighStakesChallenge);
  screens->PopScreen();
}

void HighStakesChallengeScreen::OnActivate(bool) {
  ShowBoss("TEXT_HIGHSTAKES_CHALLENGE_TITLE", 1);
  BoostNitrousText->Text = LocalisationManager::Translate("TEXT_HIGHSTAKES_HAVE_NITROUS");
  // Index 0 is the black button here, so the choice begins on declining.
  Chooser->Offer({BlackButton, BlueButton}, 0, true);
}

void HighStakesChallengeScreen::OnFrame() {
  BoostNitrousText->SetShown(BoostNitrous::HaveBoostNitrous());
  // The exchange comes first, so the request is used up even without nitrous; it cannot start a
  // race in some later frame.
  if (std::exchange(Handover::Story.TryGotoRace, false) && BoostNitrous::HaveBoostNitrous()) GoToRace();
}

// ---- Accepting

void HighStakesChallengeScreen::OnBlueButton() {
  if (BoostNitrous::HaveBoostNitrous())
    GoToRace();
  else if (ProductManager::CanSellSuperNitrous())
    OfferNitrous();
  else
    WarnOfStake();
}

void HighStakesChallengeScreen::OfferNitrous() {
  AgentAsks({.Title = "TEXT_POPUPS_HIGHSTAKES_SUPERNITROUS_TITLE",
             .Body = LocalisationManager::Format("TEXT_CHATTER_AGENT_NITROUS", BossName()),
             .BlueButtonAction = &Self::OnAccept_Nitro,
             .BlueButtonText = "TEXT_BUTTON_FITIT",
             .BlackButtonAction = &Self::OnAccept_NoNitro,
             .BlackButtonText = "TEXT_BUTTON_MISS_OUT",
             .BodyTranslated = true});
}

void HighStakesChallengeScreen::OnAccept_Nitro() {
  Handover::Shop.InitialiseForSelectPurchase(ShopItemType::SuperNitro);
  // The shop takes the question's place, which leaves the challenge right beneath it.
  VexaScreenManager::Instance()->SwapScreen(ScreenID::Shop);
}

void HighStakesChallengeScreen::OnAccept_NoNitro() {
  // The nitrous question goes before the warning comes. Otherwise the single pop in
  // OnAccept_NoNitro_Cancel would lead back to it and not to the challenge.
  VexaScreenManager::Instance()->PopScreen();
  WarnOfStake();
}

void HighStakesChallengeScreen::WarnOfStake() {
  AgentAsks({.Title = "TEXT_POPUPS_ARE_YOU_SURE",
             .Body = "TEXT_HIGHSTAKES_CHALLENGE_ACCEPTED_NONITRO",
             .BlueButtonAction = &Self::GoToRace,
             .BlueButtonText = "TEXT_BUTTON_RACEANYWAY",
             .BlackButtonAction = &Self::OnAccept_NoNitro_Cancel,
             .BlackButtonText = "TEXT_BUTTON_GOBACK"});
}

void HighStakesChallengeScreen::OnAccept_NoNitro_Cancel() {
  VexaScreenManager::Instance()->PopScreen();
}

// Nothing of the challenge stays behind: he may leave the race without an outcome.
void HighStakesChallengeScreen::GoToRace() {
  // Reached from this screen as well as from the warning over it, which is why CloseChallenge pops
  // down to the challenge first. The tier must have a challenge race, as the result is
  // dereferenced.
  SetChallengeState(Tier(), BossChallengeStateEnum::INPROGRESS);
  RaceEventInfo::Instance().PopulateFromRaceEvent(*BoostNitrous::GetChallengeRaceForTier(Tier()), Tier());
  CloseChallenge();
  Handover::RaceWanted();
}

// ---- Declining

void HighStakesChallengeScreen::OnBlackButton() {
  // Blue goes back here, so it is the harmless one and Enter does not decline.
  AgentAsks({.Title = "TEXT_POPUPS_ARE_YOU_SURE",
             .Body = "TEXT_HIGHSTAKES_CHALLENGE_DECLINE",
             .BlueButtonAction = &Self::OnDeclineNotSure,
             .BlueButtonText = "TEXT_BUTTON_GOBACK",
             .BlackButtonAction = &Self::OnDeclineAreSure,
             .BlackButtonText = "TEXT_BUTTON_MISS_OUT",
             .IsBlueHarmless = true});
}

void HighStakesChallengeScreen::OnDeclineNotSure() {
  VexaScreenManager::Instance()->PopScreen();
}

void HighStakesChallengeScreen::OnDeclineAreSure() {
  SetChallengeState(Tier(), BossChallengeStateEnum::FINISHED);
  // The story can go on after the screen has closed: GoOnWithStory is static and takes the tier
  // from Handover::Story.
  CloseChallenge();
  GoOnWithStory();
}

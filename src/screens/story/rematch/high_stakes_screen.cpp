/*
 * Shows the boss of the handed-over tier with his line, badge and backdrop, and goes on with the
 * story afterwards. All of it follows from Handover::Story.TierForChallenge, which must be set
 * before a screen of this kind is activated.
 */
#include "screens/story/rematch/high_stakes_screen.h"

#include "career/boost_nitrous.h"
#include "economy/currency_utils.h"
#include "engine/kit/sprite.h"
#include "engine/kit/text_sprite.h"
#include "handover/story.h"
#include "profile/player_profile.h"
#include "profile/topics/player_seen.h"
#include "race_scene/states/chatter.h"
#include "screens/story/crew_progression_setup.h"
#include "ui/popups/pop_up_manager.h"

static eCarTier TierOfBoss(eCarTier tier) {
  return tier == eCarTier::TIER_5 ? eCarTier::TIER_1 : tier;
}

eCarTier HighStakesScreen::Tier() {
  return Handover::Story.TierForChallenge;
}

std::string HighStakesScreen::BossName() {
  return LocalisationManager::Translate(Chatter::GetCrewLeaderName(TierOfBoss(Tier())));
}

int HighStakesScreen::Stake() {
  return BoostNitrous::GetGoldPunishmentFromTierBossRace(Tier());
}

void HighStakesScreen::ShowBoss(std::string_view title, int line) {
  const int tier = static_cast<int>(Tier()) + 1;
  Character->Picture = PopUpManager::GetAdvisorTexture(PopUpManager::graphics_crewRevengeTier(tier));
  Caption->Text = ToUpper(BossName());
  Title->Text = ToUpper(LocalisationManager::Translate(title));
  LocalisationManager::AdjustText(*Title, Body->MaxWidth);
  Body->Text = LocalisationManager::Format(Format("TEXT_CHATTER_T{0}_P{1}", tier, line),
                                           CurrencyUtils::GetColouredGoldString(Stake()));

  Badge->Picture = Texture::Load(Format("CharacterCards/Crew/Logos/Crew_{0}_Badge", tier));
  Backdrop->Picture = Texture::Load(Format("CrewBackdrops/Backdrop_Tier{0}", tier));
}

void HighStakesScreen::GoOnWithStory() {
  // After any other tier, None replaces whatever scene was noted.
  Player().Seen().StoryToTell = {Tier() == eCarTier::TIER_5 ? StoryScene::LastPicture : StoryScene::None};
  CrewProgressionSetup::GoOn();
}

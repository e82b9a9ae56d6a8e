/*
 * Lays out the team's cards in a row and lets one at a time come forward to show its prices. The
 * static ConsumableMode has to be set before activation, which hands it to each card. The cards
 * report turns through OnSelect and OnDeselect; the screen answers by moving the other cards back
 * or forward, changing the buttons that the chooser offers and fading the background. mFlipped
 * remembers the turned card, so that the Android back button closes it before it leaves the
 * screen.
 */
#include "screens/team/consumable_overview_screen.h"

#include "audio/audio_event.h"
#include "audio/audio_manager.h"
#include "core/metrics_log.h"
#include "engine/app/screen.h"
#include "engine/kit/button.h"
#include "engine/kit/sprite.h"
#include "engine/kit/text_sprite.h"
#include "metrics/log_later.h"
#include "offers/pop_up_database.h"
#include "profile/player_profile.h"
#include "profile/topics/player_seen.h"
#include "screens/team/consumable_item_box.h"
#include "ui/cameras/gui_camera.h"
#include "ui/controls/button_chooser.h"
#include "ui/controls/dummy_text_button.h"
#include "ui/popups/bubble_manager.h"
#include "ui/stack/screens/online_screens.h"
#include "ui/stack/vexa_screen_manager.h"
#include "ui/timelines/tween.h"

COMPONENT(ConsumableOverviewScreen)

static bool IsTrackside() {
  return ConsumableOverviewScreen::ConsumableMode == eCarConsumableMode::Trackside;
}

// The order matters: LayOutCards gives the places that Introduce points at and that SlideCardsIn
// takes as its destinations. When the screen was already on the stack the cards stay put, and the
// conditionals are evaluated instead.
void ConsumableOverviewScreen::OnActivate(bool alreadyOnStack) {
  SubTitle->Text = LocalisationManager::Translate(IsTrackside() ? "TEXT_CONSUMABLES_BY_THE_RACE"
                                                                : "TEXT_CONSUMABLES_BY_TIME");
  SetUpCards();
  LayOutCards();
  Screen::Resized.Add(this, &ConsumableOverviewScreen::LayOutCards);
  Introduce();
  alreadyOnStack ? mConditional.EvaluateAll() : SlideCardsIn();
}

void ConsumableOverviewScreen::OnDeactivate() {
  BubbleManager::Instance()->KillAllMessages();
}

void ConsumableOverviewScreen::OnFrame() {
  mConditional.OfferNextPopUp();
}

void ConsumableOverviewScreen::SetUpCards() {
  for (int kind = 0; ConsumableItemBox * card : Cards) {
    card->ConsumableMode = ConsumableMode;
    // A card's position in the list becomes its type, and FocusCharacter later finds it by the
    // same number.
    card->SetConsumableType(static_cast<eCarConsumables>(kind++));
    card->OnSelect.Add(this, &ConsumableOverviewScreen::FocusCharacter);
    card->OnDeselect.Add(this, &ConsumableOverviewScreen::FocusAllCharacters);
  }
  OfferCards(0);
}

void ConsumableOverviewScreen::LayOutCards() {
  constexpr float kWidth = 1.1f, kMargin = 0.1f;
  const float room = GUICamera::ScreenWorldWidth(), count = static_cast<float>(Cards.size());
  // Cards shrink only when they do not fit at full width. Five cards need 5.5: with room for 4.8
  // the scale is 4.8 / 6 = 0.8, the width 0.88 and the spacing (4.8 - 4.4) / 10 = 0.04. With 6.5
  // the scale stays 1 and the spacing is 0.1.
  const float scale = room < count * kWidth ? room / ((kWidth + kMargin) * count) : 1;
  const float width = kWidth * scale, spacing = Clamp01((room - count * width) / (2 * count));
  // Places are counted from the middle, so the row is centred: five cards stand at -2, -1, 0, 1
  // and 2.
  for (float place = (1 - count) / 2; ConsumableItemBox * card : Cards) {
    card->Owner()->SetLocalScale({scale, scale, 1});
    card->Owner()->SetLocalPosition(place++ * (width + spacing), 0, 0);
  }
}

void ConsumableOverviewScreen::SlideCardsIn() {
  constexpr Vector3 kAway{5, 0, 0};
  std::vector<TimedMove> moves;
  for (ConsumableItemBox* card : Cards) {
    const Vector3 place = card->Owner()->LocalPosition();
    card->Owner()->SetLocalPosition(kAway);
    // The number of moves so far staggers the cards: the first starts after 0.2 seconds, the
    // second after 0.3. Until then each one waits at kAway.
    moves.push_back({.Delay = 0.2f + 0.1f * static_cast<float>(moves.size()),
                     .Length = 0.2f,
                     .Ease = Tween::SlightlyBackOut,
                     .Apply = Tween::Slide(card->Owner(), place + kAway, place),
                     .OnBegin = Tween::Plays(AudioEvent::Multiplayer_CardSlidePlace)});
  }
  StartRoutine(Tween::Play(std::move(moves)));
}

// While the cards are in their places.
void ConsumableOverviewScreen::Introduce() {
  if (IsTrackside() && !Player().Seen().MultiplayerTutorial_VersusRaceTeamCompleted)
    BubbleManager::Instance()->ShowMessage("TEXT_TUTORIAL_MESSAGE_COSUMABLES_SCREEN_TAP_HIRE_TUNER", false,
                                           {Cards[0]->GetHireButton()->Owner(), {0, 0.15f, -0.9f}}, true,
                                           0.1f);
  // The flag is set only when the mode is not Trackside, because the exchange is not reached
  // otherwise. So a visit by the race does not use up the one showing of this pop-up.
  if (!IsTrackside() &&
      !std::exchange(Player().Seen().MultiplayerTutorial_ConsumablesTimeRaceTeamCompleted, true))
    PopUpDatabase::Common.ShowStargazerPopup("TEXT_MULTIPLAYER_TUTORIAL_CONSUMABLES_TIMED_POPUP_TITLE",
                                             "TEXT_MULTIPLAYER_TUTORIAL_CONSUMABLES_TIMED_POPUP_BODY",
                                             Logs(Events::OKMultiplayerTrackSide));
}

// ---- One card before the others

void ConsumableOverviewScreen::FocusCharacter(eCarConsumables type) {
  mFlipped = Cards[static_cast<size_t>(type)];
  for (ConsumableItemBox* card : Cards)
    if (card->ConsumableType() != type) card->Unfocus();
  // While a card is turned the chooser offers its prices alone; OfferCards brings the hire buttons
  // back.
  Chooser->Offer(mFlipped->GetPriceButtons());
  Darken(true);
}

void ConsumableOverviewScreen::FocusAllCharacters() {
  for (ConsumableItemBox* card : Cards) card->Focus();
  // Needs mFlipped to choose the same card again, so it comes before the pointer is cleared.
  OfferCards(static_cast<size_t>(mFlipped->ConsumableType()));
  mFlipped = nullptr;
  Darken(false);
}

void ConsumableOverviewScreen::OfferCards(size_t chosen) {
  std::vector<Ref<DummyTextButton>> buttons;
  // The buttons are asked for anew each time, since a purchase can change which one a card uses.
  for (ConsumableItemBox* card : Cards) buttons.push_back(card->GetHireButton());
  buttons.push_back(DoneButton);
  Chooser->Offer(std::move(buttons), chosen);
}

void ConsumableOverviewScreen::Darken(bool darken) {
  FadeQuad->Get<Button>()->SetDisabled(!darken);
  // Starts from the present alpha, so turning a card back in the middle of a fade causes no jump.
  StartRoutine(
      Tween::Play({.Length = 0.25f, .Apply = Tween::Fade(FadeQuad, FadeQuad->Tint.A, darken ? 0.75f : 0)}));
}

// ---- Leaving

void ConsumableOverviewScreen::OnAndroidBackButton() {
  if (isAndroidBackButtonIgnored) return;
  mFlipped ? mFlipped->OnXButtonPressed() : RequestBackup();
}

void ConsumableOverviewScreen::RequestBackup() {
  // Logged when the player leaves without having seen the timed introduction and with no races
  // left from the tuner.
  if (!Player().Seen().MultiplayerTutorial_ConsumablesTimeRaceTeamCompleted &&
      Player().GetConsumableRacesLeft(eCarConsumables::EngineTune) == 0)
    Log::AnEvent(Events::NoHireRaceTeam);
  if (!VexaScreenManager::Instance()->IsScreenOnStack(ScreenID::MultiplayerVSDummy))
    return VexaScreen::RequestBackup();
  StartRoutine(BackToTheStrip());
}

Routine ConsumableOverviewScreen::BackToTheStrip() {
  // With the dummy versus screen on the stack, leaving waits for the end of the frame. The stack
  // is then updated at once, after the request that it has to carry out.
  co_await EndOfFrame();
  VexaScreen::RequestBackup();
  VexaScreenManager::Instance()->UpdateImmediately();
}

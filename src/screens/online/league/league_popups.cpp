/*
 * Runs the league screen's three popups, which share a window, a set of cards and one way of being
 * answered. A popup's Show fills in the texts, calls Open, starts its entrance and gives back a
 * routine that ends when the popup has closed. Between the two stands mIsAnswered: Open clears it,
 * a button's handler sets it through TakeAnswer, and CloseWhenAnswered waits for it. The screen
 * can therefore wait for Show and then read the choice.
 */
#include "screens/online/league/league_popups.h"

#include "audio/audio_event.h"
#include "audio/audio_manager.h"
#include "core/scene/scene_object_helper.h"
#include "data/currency_database.h"
#include "economy/currency_utils.h"
#include "engine/draw/particles.h"
#include "engine/kit/sprite.h"
#include "engine/kit/text_sprite.h"
#include "screens/online/league/league_screen_cards.h"
#include "screens/prizes/cards/card_pictures.h"
#include "texts/localisation_manager.h"
#include "ui/cameras/gui_camera.h"
#include "ui/cameras/gui_camera_shake.h"
#include "ui/controls/button_chooser.h"
#include "ui/controls/dummy_text_button.h"
#include "ui/timelines/tween.h"
#include "widgets/league_look.h"

COMPONENT(LeagueScreenPopup)
COMPONENT(LeagueWonPopup)
COMPONENT(NextLeaguePopup)
COMPONENT(PlayLeagueAgainPopup)

namespace {

using Texts = LocalisationManager;

constexpr float kPopTime = 1.0f / 3;

std::string NameOf(LeagueType league) {
  return Texts::Translate(LeagueLook::Of(static_cast<int>(league)).NameId);
}

}  // namespace

void LeagueScreenPopup::Open(std::vector<Ref<DummyTextButton>> buttons, size_t chosen) {
  // An answer left from the last time would make CloseWhenAnswered close the popup at once.
  mIsAnswered = false;
  Owner()->SetActive(true);
  // Closing leaves the window at a hundredth of its size, so it has to be restored before it is
  // shown again.
  Window->SetLocalScale(1);
  for (DummyTextButton* button : buttons) button->ForceAwake();
  Chooser->Offer(std::move(buttons), chosen);
}

Routine LeagueScreenPopup::PopIn() {
  return Tween::Play(
      {.Length = kPopTime, .Ease = Tween::SlightlyBackOut, .Apply = Tween::Scale(Window, 0.01f, 1)});
}

bool LeagueScreenPopup::TakeAnswer() {
  // Sets the flag and tells its old value in one step, so a second press neither plays the sound
  // nor changes the choice.
  if (std::exchange(mIsAnswered, true)) return false;
  AudioManager::PlaySound(AudioEvent::Multiplayer_Transition);
  return true;
}

Routine LeagueScreenPopup::CloseWhenAnswered() {
  co_await Until([this] { return mIsAnswered; });
  // Withdraws the buttons before the window shrinks.
  Chooser->Offer({});
  co_await Tween::Play({.Length = kPopTime,
                        .Ease = [](float t) { return Easing::BackIn(t, 1); },
                        .Apply = Tween::Scale(Window, 1, 0.01f)});
  Owner()->SetActive(false);
}

// Not a coroutine itself: the words are hidden and the cards piled up during the call, before the
// first step of the tween. The cards' places are read from the scene, so they must stand fanned
// out at that moment, and there must be at least one.
Routine LeagueScreenPopup::IntroduceCards(LeagueType league, bool showConfetti, Ref<SceneObject> words) {
  constexpr float kSlam = 0.25f, kFanOut = 0.5f;
  AudioManager::PlaySound(AudioEvent::Multiplayer_WonLeague);
  words->SetActive(false);
  std::vector<TimedMove> moves{
      {.Delay = kSlam,
       .Length = kFanOut,
       .Apply = [=](float share) { words->SetLocalScale(1 + 0.25f * std::sin(share * kPi)); },
       .OnBegin =
           [=, this] {
             words->SetActive(true);
             OnImpact(showConfetti);
           }}};
  // Taken before the loop moves anything. The last card's place is the pile itself, so that card
  // stays where it lands.
  const Vector2 pile = Cards.back()->Owner()->LocalPosition();
  const float pileTurn = Cards.back()->Owner()->LocalEuler().z;
  for (Sprite* each : Cards) {
    each->Picture = CardPictures::Back(static_cast<int>(league));
    const Ref<SceneObject> card = each->Owner();
    // Place and turn are copied now, since fan(0) below moves the card away from them. The pile
    // takes over the card's own z, so the cards keep their order in depth.
    const auto fan = [=, place = card->LocalPosition(), turn = card->LocalEuler().z](float share) {
      card->SetLocalPosition(glm::mix(Vector3(pile, place.z), place, share));
      card->SetLocalEuler({0, 0, LerpAngle(pileTurn, turn, share)});
    };
    fan(0);
    // The card drops from four times its size in the first quarter of a second; OnImpact comes as
    // this ends, and the fanning out begins.
    moves.push_back({.Length = kSlam, .Apply = Tween::Scale(card, 4, 1)});
    moves.push_back({.Delay = kSlam, .Length = kFanOut, .Ease = Easing::SineInOut, .Apply = fan});
  }
  return Tween::Play(std::move(moves));
}

void LeagueScreenPopup::OnImpact(bool showConfetti) {
  GUICamera::Instance()->Add<GUICameraShake>()->SetCurve(CameraShakeCurve);
  if (showConfetti) Confetti->Play();
  // World positions are used here, so it doesn't matter whether sparks and cards have the same
  // parent.
  Sparks->Owner()->SetPosition(Cards.back()->Owner()->Position() - Vector3(0, 0, 1));
  Sparks->Play();
}

// ---- A league is won

Routine LeagueWonPopup::Show(LeagueType league) {
  CongratsBody->Text = Texts::Format("TEXT_POPUPS_MULTIPLAYER_WON_LEAGUE", NameOf(league));
  Open({ContinueButton});
  // Started and not waited for, so the popup can be answered while the cards are still moving.
  StartRoutine(IntroduceCards(league, true, CongratsTitle->Owner()));
  return CloseWhenAnswered();
}

// ---- The next one

Routine NextLeaguePopup::Show(LeagueType won) {
  // There must be a league above `won`, as the next one is found by adding 1.
  const auto next = static_cast<LeagueType>(static_cast<int>(won) + 1);
  LeagueText->Text = ToUpper(NameOf(next));
  SmallCard1->Picture = SmallCard2->Picture =
      Texture::Load(LeagueScreenCards::PictureOf(static_cast<int>(won)));
  BonusText->Text = Texts::Format(
      "TEXT_ENTRY_BONUS", CurrencyUtils::GetColouredCashString(CurrencyDatabase::LeagueStartBonus(next)));
  // The 1 preselects the second button, which starts the league.
  Open({SkipLeagueButton, StartLeagueButton}, 1);
  StartRoutine(IntroduceCards(next, false, UnlockedText->Owner()));
  return CloseWhenAnswered();
}

// ---- Once more

Routine PlayLeagueAgainPopup::Show(LeagueType played) {
  const bool isOnlyBronze = played == LeagueType::BRONZE;
  OnlyBronze->SetActive(isOnlyBronze);
  Several->SetActive(!isOnlyBronze);
  if (isOnlyBronze) {
    Open({BronzePlayAgainNoButton, BronzePlayAgainYesButton}, 1);
  } else {
    Open({PlayButtons[0], PlayButtons[1], PlayButtons[2], SkipButton});
    LayOutOffers(played == LeagueType::SILVER ? 2 : 3);
  }
  // An answer given while the window pops in isn't lost: the flag stays set, and the routine below
  // goes straight on to closing.
  co_await PopIn();
  co_await CloseWhenAnswered();
}

// Centres the first `count` offers around 0: two stand at -0.58 and 0.58, three at -1.16, 0 and
// 1.16. The count must be at least 1, or count - 1 wraps around. Offers and PlayButtons are both
// indexed by the league's number.
void PlayLeagueAgainPopup::LayOutOffers(size_t count) {
  constexpr float kApart = 1.16f;
  for (size_t i = 0; i < Offers.size(); ++i) {
    Offers[i]->SetActive(i < count);
    SceneObjectHelper::SetLocalX(Offers[i],
                                 (static_cast<float>(i) - static_cast<float>(count - 1) / 2) * kApart);
    const int cost = CurrencyDatabase::GetLeagueRestartCost(static_cast<LeagueType>(i));
    // The first offer, bronze, gets no price and keeps the text it has.
    if (i > 0) PlayButtons[i]->SetText(CurrencyUtils::GetColouredGoldString(cost), true, false);
  }
}

void PlayLeagueAgainPopup::Choose(LeagueType league) {
  // Later presses fail in TakeAnswer, so the first choice stands.
  if (TakeAnswer()) mChoice = league;
}

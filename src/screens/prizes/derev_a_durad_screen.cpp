/*
 * Runs a round of prize cards from the deal until the screen is left. OnActivate makes sure that
 * cards are promised, lays them out and starts PlayRound, which goes through the states in order.
 * While that routine waits for a tap, OnFrame handles mouse and keys, and OnCardPressed lets it go
 * on by changing mState. The index of a card in mCards is also the index of its reward and of its
 * picture, so the order must not change during a round.
 */
#include "screens/prizes/derev_a_durad_screen.h"

#include "audio/audio_event.h"
#include "audio/audio_manager.h"
#include "core/metrics_log.h"
#include "economy/fuel_manager.h"
#include "engine/kit/text_sprite.h"
#include "engine/object/template.h"
#include "handover/race.h"
#include "metrics/log_later.h"
#include "offers/pop_up_database.h"
#include "online/season_flow_manager.h"
#include "online/streak_manager.h"
#include "profile/player_profile.h"
#include "profile/topics/player_seen.h"
#include "profile/topics/prize_pools.h"
#include "screens/prizes/cards/derev_a_durad_cards.h"
#include "screens/prizes/photos/blockeriser.h"
#include "ui/input/desk_keys.h"
#include "ui/popups/pop_up_manager.h"
#include "ui/stack/screens/garage_screens.h"
#include "ui/stack/screens/online_screens.h"
#include "ui/stack/vexa_screen_manager.h"
#include "visuals/flares/full_screen_flash.h"
#include "widgets/bars/common_ui.h"

COMPONENT(DerevADuradScreen)

namespace {

using CardState = DerevADuradCards::CardState;
using CardType = DerevADuradCards::CardType;

DerevADuradRewardsManager& Rewards() {
  return DerevADuradRewardsManager::Instance();
}

// Runs both when the screen comes and when it goes. Without the common bar it leaves the fuel's
// lock alone as well.
void UnlockReadouts() {
  if (!CommonUI::IfThere()) return;
  const Ref bar = CommonUI::Instance();
  bar->GetXPStats()->XPLockedState(false);
  bar->GetCashStats()->CashLockedState(false);
  bar->GetCashStats()->GoldLockedState(false);
  FuelManager::Instance().FuelLockedState(false);
}

}  // namespace

void DerevADuradScreen::OnActivate(bool) {
  // Cards that still wait are dealt as they were promised, and nothing new is added. Otherwise the
  // mystery racer gives one card, a bank of 2 gives two, and an empty bank gives kMostCards.
  if (!Rewards().AreCardsWaiting()) {
    const int banked = StreakManager::CardsBank();
    Rewards().Promise(AwardingMysteryRacerCard ? 1
                      : banked < 1             ? DerevADuradRewardsManager::kMostCards
                                               : banked,
                      StreakManager::CurrentLeague(), AwardingMysteryRacerCard);
  }
  const int count = Rewards().DealWhatIsWaiting();
  // Waiting cards may be of another kind than the opener has set, so the profile decides. The
  // board, the explanation and the cards below all read this flag.
  AwardingMysteryRacerCard = Player().Pools().CardIsForMysteryRacer;
  CommonUI::Instance()->NavBar()->DisableAllButtonOperability();
  UnlockReadouts();  // so that he sees each prize arrive
  SetUpBoard();
  if (!AwardingMysteryRacerCard) ExplainCards(count);
  SetUpCards(count, Rewards().league);
  StartRoutine(PlayRound());
}

void DerevADuradScreen::OnDeactivate() {
  CommonUI::Instance()->NavBar()->EnableAllButtonOperability();
  UnlockReadouts();
}

void DerevADuradScreen::OnDestroy() {
  AwardingMysteryRacerCard = false;
  // The flag is still set here only if the round was cut short after the music had been lowered.
  // The music then comes back without a fade, as no routine is left to wait for one.
  if (const Ref audio = AudioManager::Instance(); audio && mHasFadedMusic) audio->FadeMusicForSFX(1, 0, 0);
}

// ---- The table

void DerevADuradScreen::SetUpBoard() {
  const bool isMystery = AwardingMysteryRacerCard;
  TextPrizes->Text = ToUpper(LocalisationManager::Translate("TEXT_PRIZES"));
  MysteryText->Text = ToUpper(LocalisationManager::Translate("TEXT_PRIZES_MYSTERY_CARD"));
  PrizesText->Text = LocalisationManager::Translate("TEXT_PRIZES_TURN_A_CARD");
  BackgroundBoardMystery->SetActive(isMystery);
  BackgroundBoardNormal->SetActive(!isMystery);
  CardsHolder->SetLocalPosition(0, isMystery ? MysteryCardHeight : -0.03f, 0);
}

void DerevADuradScreen::ExplainCards(int count) {
  const Callback<> dismissed = Logs(Events::HeresYourCards);
  // The count is tested before the exchange, so a single card doesn't use up the explanation for
  // several, nor the other way round.
  if (count == 1 && !std::exchange(Player().Seen().MultiplayerTutorial_FirstSinglePrizeCompleted, true))
    PopUpDatabase::Common.ShowStargazerPopup("TEXT_POPUPS_MULTIPLAYER_TUTORIAL_DEREVADURAD_1CARD_INTRO_TITLE",
                                             "TEXT_POPUPS_MULTIPLAYER_TUTORIAL_DEREVADURAD_1CARD_BODY",
                                             dismissed);
  if (count > 1 && !std::exchange(Player().Seen().MultiplayerTutorial_FirstPrizeCompleted, true))
    PopUpDatabase::Common.ShowStargazerPopup("TEXT_POPUPS_MULTIPLAYER_TUTORIAL_DEREVADURAD_INTRO_TITLE",
                                             "TEXT_POPUPS_MULTIPLAYER_TUTORIAL_DEREVADURAD_INTRO_BODY",
                                             dismissed);
}

void DerevADuradScreen::SetUpCards(int count, int league) {
  constexpr float kMysteryScale = 1.32f;
  for (int place = 0; place < count; ++place) {
    SceneObject* object = BuildTemplate("Multiplayer/Derevadurad/DerevaduradGenericCard", CardsHolder);
    object->SetName(Format("Card{0}", place));
    DerevADuradCards& card = *mCards.emplace_back(object->Get<DerevADuradCards>());
    // The league's number is used as the card type as it is, so the two sets of values must agree.
    card.SetCardType(AwardingMysteryRacerCard ? CardType::Mystery : static_cast<CardType>(league), league);
    if (AwardingMysteryRacerCard) card.Scale *= kMysteryScale;
    card.Pressed.Add(this, &DerevADuradScreen::OnCardPressed);
    PlaceCard(card, place, count);
  }
}

void DerevADuradScreen::PlaceCard(DerevADuradCards& card, int place, int count) const {
  const auto number = static_cast<float>(place);
  // Runs from 0 at the left to 1 at the right: one card lies at 0.5, two at 0.25 and 0.75, three
  // at 0, 0.5 and 1. The last formula holds for up to three cards.
  const float across = count == 1 ? 0.5f : count == 2 ? 0.25f + number / 2 : number / 2;
  const float height = TopOfScreen->Position().y - BottomOfScreen->Position().y;
  const Vector2 inFan(Lerp(-CARDS_FAN_FACTOR, CARDS_FAN_FACTOR, across),
                      -height / 5 - CARDS_ARC_Y_OFFSET * std::max(across, 1 - across));
  // Each card gets a depth 0.05 less than its left neighbour, so overlapping cards never share a
  // plane.
  card.Owner()->SetPosition(Vector3(Vector2(Center->Position()) + inFan, 0.75f - 0.05f * number) +
                            CardsHolder->LocalPosition());
  // The right end mirrors the left one: (10, 20, 5) becomes (10, -20, -5), and a card in the
  // middle keeps only the tilt about x.
  card.WorldRotation = Lerp(CARDS_FAN_ROTATION, CARDS_FAN_ROTATION * Vector3(1, -1, -1), across);
}

// ---- From the deal to the last prize

Routine DerevADuradScreen::PlayRound() {
  co_await PrecacheCarPrizeSnapshots();
  mState = ScreenState::Dealing;
  co_await Deal();
  // Each pass turns one card, so the loop ends when all have been turned.
  for (size_t left = mCards.size(); left > 0; --left) {
    mState = ScreenState::WaitingForTap;
    co_await Until{[this] { return mState == ScreenState::ShowingRewards; }};
    // The place is worked out before mChosen is cleared, and the rest of the pass relies on it
    // alone. Clearing both references lets the next choice start afresh.
    const auto place = static_cast<size_t>(std::ranges::find(mCards, mChosen) - mCards.begin());
    mChosen = mUnderMouse = nullptr;
    co_await TurnCard(place);
    mState = ScreenState::ShowingPopUp;
    co_await AnnouncePrize(place);
  }
  mState = ScreenState::Finished;
  const Ref audio = AudioManager::Instance();
  audio->FadeMusicForSFX(1, audio->DerevADuradMusicFadeDuration, 0);
  mHasFadedMusic = false;
  // The last prize's popup must be gone first, since OnComplete may want to show one of its own.
  co_await PopUpManager::NoPopUp();
  OnComplete();
}

Routine DerevADuradScreen::PrecacheCarPrizeSnapshots() {
  for (size_t place = 0; place < mCards.size(); ++place) {
    DerevaduradPrize& prize = *Rewards().GetPrecachedReward(static_cast<int>(place));
    if (prize.type != Reward::CarPart) continue;
    // The key is written into the prize itself, so the picture loaded here and the key that
    // AnnouncePrize hands on belong to the same car.
    if (prize.carDBKey.empty()) prize.carDBKey = "ChevroletImpala";
    co_await Blockeriser::PictureOf(prize.carDBKey).Await(mCarPartTextures[place]);
    mCards[place]->SetCarPartTexture(mCarPartTextures[place]);
  }
}

Routine DerevADuradScreen::Deal() {
  constexpr float kBetweenCards = 0.4f, kFromHowNear = 6;
  co_await PopUpManager::NoPopUp();
  const Ref audio = AudioManager::Instance();
  audio->FadeMusicForSFX(audio->DerevADuradMusicFadeLevel, audio->DerevADuradMusicFadeDuration,
                         audio->DerevADuradMusicFadeDelay);
  mHasFadedMusic = true;
  for (size_t place = 0; place < mCards.size(); ++place) {
    // A popup may also come up between two cards, so this is asked before each of them.
    co_await PopUpManager::NoPopUp();
    // The first card has no delay, the others 0.4 seconds. Shake, flash and sound wait for the end
    // of this deal, so that they meet the card's landing.
    co_await mCards[place]->Deal(place == 0 ? 0 : kBetweenCards, kFromHowNear * mCards[place]->Scale);
    mShake.Start(CameraShakeCardSlam, 1, CameraShakeCardSlamDuration);
    Flash->StartFlashAnimation();
    AudioManager::PlaySound(AudioEvent::Multiplayer_PrizeCardSlam);
  }
}

Routine DerevADuradScreen::TurnCard(size_t place) {
  const DerevaduradPrizePtr prize = Rewards().GetPrecachedReward(static_cast<int>(place));
  // The prize is booked before the animation is awaited, so leaving the screen during the turn
  // doesn't skip it.
  Rewards().UpdateAllowancesAndLogs(*prize);
  // For a prize other than a car part this slot is empty, and so replaces the picture from an
  // earlier card.
  Rewards().carPartTexture = mCarPartTextures[place];
  if (prize->type == Reward::CarPart) HaveAwardedCarPartSinceStreakStart = true;
  AudioManager::PlaySound(AudioEvent::Multiplayer_PrizeCardReveal);
  co_await mCards[place]->Turn(prize);
  co_await NextFrame();
}

// A more urgent popup may be in the way, or take its place: it comes again until it is answered.
Routine DerevADuradScreen::AnnouncePrize(size_t place) {
  const DerevaduradPrizePtr prize = Rewards().GetPrecachedReward(static_cast<int>(place));
  // Shared with the callback, because the popup may hold that for longer than this routine lives.
  const auto isTaken = std::make_shared<bool>(false);
  const Callback<> take(this, [card = mCards[place], isTaken] {
    if (card) card->AwardPrize();
    *isTaken = true;
  });
  while (!*isTaken) {
    if (!PopUpManager::Instance()->isShowingPopUp())
      Rewards().DisplayAPrizePopup(prize, prize->carDBKey, take);
    co_await NextFrame();
  }
}

void DerevADuradScreen::OnComplete() {
  // The flag is set on the first call even if the player owns all the cars already, so the outro
  // gets just one chance to appear.
  const bool knowsOfCars =
      std::exchange(Player().Seen().MultiplayerTutorial_CardsButNoCarPartCompleted, true);
  if (knowsOfCars || Player().AllDerevaduradCarsOwned()) return BackOutOfScreen();
  PopUp outro =
      PopUpDatabase::Common.NewStargazerPopup("TEXT_POPUPS_MULTIPLAYER_TUTORIAL_DEREVADURAD_OUTRO_TITLE",
                                              "TEXT_POPUPS_MULTIPLAYER_TUTORIAL_DEREVADURAD_OUTRO_BODY");
  outro.KillAction = {this, &DerevADuradScreen::BackOutOfScreen};
  // Both answers must lead out of the screen. The copy is made before the log is added, so only
  // confirming is logged.
  outro.ConfirmAction = outro.KillAction;
  outro.ConfirmAction += Logs(Events::FirstCarPartPrize);
  // If the popup is refused, neither action would ever run, so the screen is left directly.
  if (!PopUpManager::Instance()->TryShowPopUp(outro)) BackOutOfScreen();
}

void DerevADuradScreen::BackOutOfScreen() {
  const Ref screens = VexaScreenManager::Instance();
  // Cleared before any way out is taken, while the old value still picks the branch below.
  const bool isMystery = std::exchange(AwardingMysteryRacerCard, false);
  if (!screens->IsScreenOnStack(ScreenID::Workshop)) {  // he has found them when the game began
    screens->PopScreen();
  } else if (isMystery) {
    StreakGoesOn();
  } else if (SeasonFlowManager::EndOfRaceSeasonChangeTriggered) {
    Handover::FrontendWanted();
  } else {
    screens->SwapScreen(ScreenID::RespectRanking);  // going back must not deal again
  }
}

// ---- Choosing a card

void DerevADuradScreen::OnFrame() {
  const bool mayChoose = mState == ScreenState::WaitingForTap && !PopUpManager::Instance()->isShowingPopUp();
  if (mayChoose) FollowMouseAndKeys();
  // Set on every card in every frame, so the glow also goes out when a popup appears or the state
  // changes.
  for (DerevADuradCards* card : mCards) card->SetHighlighted(mayChoose && card == mChosen);
  PrizesText->SetShown(mayChoose);
}

// Called only while PlayRound still has a card to turn. The remainder and front() below need at
// least one card in faceDown.
void DerevADuradScreen::FollowMouseAndKeys() {
  std::vector<DerevADuradCards*> faceDown;
  DerevADuradCards* underMouse = nullptr;
  for (DerevADuradCards* card : mCards) {
    if (card->GetCurrentCardState() != CardState::Dealt) continue;
    faceDown.push_back(card);
    if (card->IsUnderMouse()) underMouse = card;
  }
  // Only a change under the mouse alters the choice, so a resting mouse doesn't undo what the keys
  // have chosen. Moving off a card clears it.
  if (mUnderMouse != underMouse) mChosen = mUnderMouse = underMouse;

  if (const int step = DeskKeys::TakeAcross()) {
    const auto count = std::ssize(faceDown),
               from = std::ranges::find(faceDown, mChosen.Get()) - faceDown.begin();
    // Wraps around: of three cards, a step right from 2 gives (2 + 1 + 3) % 3 = 0. Without a
    // choice, from is 3, so a step left gives 2, the last card; a step right would give 1, and is
    // therefore set to 0.
    mChosen = faceDown[static_cast<size_t>(!mChosen && step > 0 ? 0 : (from + step + count) % count)];
    AudioManager::PlaySound(AudioEvent::Multiplayer_CardSlide);
  }
  if (DeskKeys::TakeEnter()) OnCardPressed(mChosen ? mChosen.Get() : faceDown.front());
}

void DerevADuradScreen::OnCardPressed(DerevADuradCards* card) {
  // The state changes with the first press, so further presses are ignored until the next wait.
  if (mState != ScreenState::WaitingForTap) return;
  mChosen = card;
  mState = ScreenState::ShowingRewards;
  if (!Player().Seen().MultiplayerTutorial_PrizeScreenCompleted) Log::AnEvent(Events::TapPrizeCard);
}

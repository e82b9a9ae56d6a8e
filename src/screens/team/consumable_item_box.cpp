/*
 * Runs a card that shows one hireable member, or the whole team, and sells him by the race, by
 * time or through the shop. The type and mode have to be set before OnStart, which builds the
 * timed offers from them. After that OnFrame polls the profile and redraws the front only when the
 * hire's standing has changed. A press on the front buys, opens the shop or turns the card to its
 * prices; a timed purchase turns it back. OnSelect and OnDeselect tell listeners of the turns, and
 * a passive card skips both pricing and polling.
 */
#include "screens/team/consumable_item_box.h"

#include "audio/audio_event.h"
#include "audio/audio_manager.h"
#include "career/race_event_query.h"
#include "cars/car_consumable_data.h"
#include "cars/car_physics_setup_creator.h"
#include "core/metrics_log.h"
#include "core/scene/scene_object_helper.h"
#include "core/scene/ui_helpers.h"
#include "data/currency_database.h"
#include "economy/iap_database.h"
#include "engine/kit/button.h"
#include "engine/kit/sprite.h"
#include "engine/kit/text_sprite.h"
#include "handover/online.h"
#include "online/multiplayer_utils.h"
#include "online/streak_manager.h"
#include "profile/player_profile.h"
#include "profile/topics/player_seen.h"
#include "ui/controls/dummy_text_button.h"
#include "ui/popups/pop_up_manager.h"
#include "ui/stack/screens/shop_screens.h"
#include "ui/stack/vexa_screen_manager.h"
#include "ui/timelines/tween.h"
#include "widgets/texts/fit_text.h"

COMPONENT(ConsumableItemBox)

namespace {

using enum eCarConsumables;
using State = BaseRuntimeControl::State;
using Texts = LocalisationManager;

constexpr float kTextRoom = 0.94f, kSteppedBack = 0.9f, kHandAlpha = 0.35f;
constexpr const char* kHireTitles[] = {"TEXT_CONSUMABLES_HIRE_TUNER", "TEXT_CONSUMABLES_HIRE_MANIAC",
                                       "TEXT_CONSUMABLES_HIRE_TYRE_CREW", "TEXT_CONSUMABLES_HIRE_PRAGENT",
                                       ""};

// OnConsumablePurchased sets this flag at the first hire. Until then only the EngineTune card is
// unlocked, and a hire by the race uses FreeConsumableData.
bool HasHadTheLesson() {
  return Player().Seen().MultiplayerTutorial_VersusRaceTeamCompleted;
}

void Say(const std::string& popUp) {
  PopUpManager::Instance()->TryShowPopUp(PopUp::Named(popUp));
}

}  // namespace

// The enum's value is the index for the characters, the sprite frames, the text names and the hire
// titles, so all of these have to keep the enum's order.
void ConsumableItemBox::SetConsumableType(eCarConsumables type) {
  mType = type;
  const auto kind = static_cast<size_t>(type);
  for (size_t i = 0; i < FrontSideCharacters.size(); ++i) FrontSideCharacters[i]->SetActive(i == kind);
  for (Sprite* sprite : KindSprites) sprite->ShowFrame(static_cast<int>(kind));
  FitText(*FrontSideTitleText, RaceTeamHire::NameOf(type), FrontSideTitleText->CharacterSize, kTextRoom);
  FrontSideBodyText->Text = ToUpper(Texts::Translate(
      Format("TEXT_MULTI_CONSUMABLES_BOX_{0}_BODY", CarConsumableData::UpgradeTypeStrings[kind])));
  BackSideTitleText->Text = Texts::TranslateUnless(false, kHireTitles[kind]);
}

// WholeTeam is sold through the shop and so gets no timed offers. The closing OnFrame draws the
// right state at once, without waiting for the first regular frame.
void ConsumableItemBox::OnStart() {
  if (mIsPassive) return;
  for (DummyTextButton* button : Owner()->GetAllBelow<DummyTextButton>(true)) button->ForceAwake();
  if (mType != WholeTeam) SetUpPrices();
  OnFrame();
}

void ConsumableItemBox::SetUpPrices() {
  const ConsumableTypeData& prices = CurrencyDatabase::GetConsumableData(mType);
  const float byTier =
      StreakManager::GetConsumableCostMultiplierForTier(RaceEventQuery::HighestUnlockedClass());
  for (size_t i = 0;
       ConsumableValueData option : {prices.TimedOption1, prices.TimedOption2, prices.TimedOption3}) {
    // Works on a copy, so the database keeps its own price. Cash is rounded up: 101 at a
    // multiplier of 1.5 is 151.5 and becomes 152. Gold is not scaled.
    option.CashCost = static_cast<int>(std::ceil(static_cast<float>(option.CashCost) * byTier));
    // The reference is used up within this pass, before the next emplace_back can move the list's
    // contents.
    const RaceTeamHire& offer = mOffers.emplace_back(RaceTeamHire{mType, option});
    offer.ShowPriceOn(*PriceButtons[i]);
    PriceTitles[i++]->Text = offer.TimeText();
  }
}

void ConsumableItemBox::OnFrame() {
  constexpr double kTurnOfTheHand = 20;  // seconds
  if (mIsPassive) return;
  const Standing now{Player().IsConsumableActive(mType), Player().GetConsumableExpireTimeTotalSeconds(mType),
                     Player().GetConsumableRacesLeft(mType)};
  // Stores the new standing and compares the old one with it. The initial Seconds of -1 differs
  // from a plain zero, so a card with nobody at work is still drawn the first time.
  if (std::exchange(mShown, now) != now) SetButtonOrTime();
  // The hand goes round once in 20 seconds of remaining time. With 50 seconds left that is 2.5
  // turns; the fraction 0.5 gives 180 degrees.
  const double turns = Player().GetConsumableTimeRemaining(mType).TotalSeconds() / kTurnOfTheHand;
  TimerClockHand->Owner()->SetLocalEuler({0, 0, static_cast<float>(std::fmod(turns, 1) * 360)});
}

// ---- What the front shows

bool ConsumableItemBox::IsLocked() const {
  return !HasHadTheLesson() && mType != EngineTune;
}

// Looks only at the time left, so it can also hold when the team is not hired at all. Callers that
// need to know of a running hire test IsActive besides.
bool ConsumableItemBox::CanBeRenewed() const {
  return mType == WholeTeam && Player().GetConsumableExpireTimeTotalMinutes(mType) <
                                   IAPDatabase::Instance().Configuration.WholeTeamRenewalAvailableMinutes;
}

// The whole team goes through the shop even when the card is in Trackside mode.
bool ConsumableItemBox::IsSoldByTheRace() const {
  return ConsumableMode == eCarConsumableMode::Trackside && mType != WholeTeam;
}

// Also decides which button GetHireButton returns: TracksideButton with a price, otherwise
// HireButton. The answer changes with the first hire, so callers should ask again and not keep the
// old button.
bool ConsumableItemBox::ShowsAPrice() const {
  return IsSoldByTheRace() && HasHadTheLesson();
}

// Built anew at each call, so the label and the purchase both follow the lesson flag as it is at
// that moment.
RaceTeamHire ConsumableItemBox::TracksideHire() const {
  return {mType,
          HasHadTheLesson() ? CurrencyDatabase::GetConsumableData(mType).Trackside : FreeConsumableData};
}

void ConsumableItemBox::SetButtonOrTime() {
  // A whole team that can be renewed counts as not at work here, so that its button comes back
  // while the hire is still running.
  const bool isAtWork = !IsLocked() && mShown.IsActive && !CanBeRenewed();
  Remaining->SetActive(isAtWork);
  OuterGlow->Owner()->SetActive(isAtWork);
  Padlock->SetActive(IsLocked());
  // Touching the card itself is only allowed in Timed mode, where a press turns it round.
  CardTouchDetector->Owner()->SetActive(!IsLocked() && ConsumableMode == eCarConsumableMode::Timed);
  GetHireButton()->Show(!isAtWork);
  isAtWork ? ShowWhatIsLeft() : ShowHireButton();
}

// Races left take precedence over time, and hide the clock. Above 60 seconds the count is in
// minutes, with one added to the whole minutes: 61 seconds show as 2 minutes, while exactly 60
// show as 60 seconds.
void ConsumableItemBox::ShowWhatIsLeft() {
  constexpr int kMinute = 60;
  const bool byRace = mShown.Races > 0, byMinute = mShown.Seconds > kMinute;
  const int left = byRace ? mShown.Races : byMinute ? mShown.Seconds / kMinute + 1 : mShown.Seconds;
  const char* unit = byMinute ? "TEXT_MINUTES_REMAINING" : "TEXT_SECONDS_REMAINING";
  TimerClock->Owner()->SetActive(!byRace);
  FitText(*TimerText, std::to_string(left), byRace ? 0.34f : 0.19f, 0.28f);
  FitText(*RemainingText, Texts::Translate(byRace ? "TEXT_CONSUMABLES_RACES_REMAINING" : unit), 0.115f,
          kTextRoom);
}

void ConsumableItemBox::ShowHireButton() {
  const bool renews = mType == WholeTeam && mShown.IsActive;
  // Kept in ConsumablesManager for OnHirePress, which hands it to the shop. It has to be set
  // whenever the button is redrawn, or the shop would open for the wrong kind of purchase.
  if (mType == WholeTeam)
    ConsumablesManager::PurchaseTypeForShop = renews ? ShopPurchaseType::Renew : ShopPurchaseType::Buy;
  if (ShowsAPrice()) return TracksideHire().ShowPriceOn(*TracksideButton);
  // A card with a price has returned above, so being sold by the race and unlocked here means
  // EngineTune before the first hire.
  const bool isFree = IsSoldByTheRace() && !IsLocked();
  HireButton->SetText(isFree   ? "TEXT_CONSUMABLES_FREE"
                      : renews ? "TEXT_BUTTON_RENEW"
                               : "TEXT_BUTTON_HIRE",
                      false, true);
  Texts::AdjustText(*HireButton->GetTextSprite(), HireButton->Width - 0.16f);
  HireButton->SetCurrentState(IsLocked() ? State::Disabled : State::Active);
}

// ---- Hiring

void ConsumableItemBox::OnHirePress() {
  // Presses are ignored while the back is shown, while another card has the focus, or while the
  // hire runs and cannot yet be renewed.
  if (mShowsItsBack || !mIsFocused || (Player().IsConsumableActive(mType) && !CanBeRenewed())) return;
  // Nitrous is refused unless a nitrous upgrade has been fitted. A missing physics setup counts as
  // none fitted, and testing it first keeps the pointer from being followed when null.
  if (mType == Nitrous &&
      !(Player().PlayerPhysicsSetup && Player().PlayerPhysicsSetup->HasAnyNitrousUpgradeBeenFitted))
    return Say("RaceTeam/NoNitrous");
  if (mType == WholeTeam) {
    Handover::Shop.InitialiseForPurchase(ShopItemType::RaceCrew, ConsumablesManager::PurchaseTypeForShop,
                                         ShopSelectionType::Select);
    return VexaScreenManager::Instance()->PushScreen(ScreenID::Shop);
  }
  if (IsSoldByTheRace())
    return TracksideHire().AttemptToBuy({this, &ConsumableItemBox::OnConsumablePurchased});
  // What remains is a single member in Timed mode. Nothing is bought yet: the card turns, and
  // BuyTime follows from a button on its back.
  StartRoutine(TurnRound(true));
  OnSelect(mType);
}

// Either an online connection or a multiplayer game in progress is enough; only without both is
// the player told that there is no network. The index follows the order of the offers built in
// SetUpPrices.
void ConsumableItemBox::BuyTime(size_t offer) {
  if (!MultiplayerUtils::IsMultiplayerOnline() && !MultiplayerUtils::IsPlayingMultiplayer())
    return Say("RaceTeam/NoNetwork");
  mOffers[offer].AttemptToBuy({this, &ConsumableItemBox::OnTimeBought});
}

// The card has to be turned back for the clock to be seen, so the turn is started before the
// clock's entrance.
void ConsumableItemBox::OnTimeBought() {
  OnConsumablePurchased();
  OnXButtonPressed();
  StartRoutine(BringInClock());
}

// The first hire is the end of the lesson, and leads back to the race that he was wanted for.
void ConsumableItemBox::OnConsumablePurchased() {
  // Sets the flag and reads its old value in one step, so everything below happens at the first
  // hire alone.
  if (std::exchange(Player().Seen().MultiplayerTutorial_VersusRaceTeamCompleted, true)) return;
  Handover::ShouldDisplayDifficultyDecreasedBubble = true;
  Log::AnEvent(Events::HireMember);
  VexaScreenManager::Instance()->PopScreen();
  mIsPassive = true;  // its prices would show for the last frame
}

void ConsumableItemBox::OnXButtonPressed() {
  // A second call finds the front already showing and does nothing, so OnDeselect fires once for
  // each turn to the back.
  if (!mShowsItsBack) return;
  StartRoutine(TurnRound(false));
  OnDeselect();
}

// ---- Moves

// A turn that is overtaken by the next one leaves the card to that.
Routine ConsumableItemBox::TurnRound(bool toTheBack) {
  // Set before the tween starts: a turn still running compares its own direction with this one and
  // stops touching the card.
  mShowsItsBack = toTheBack;
  EnableBackButtons(false);
  AudioManager::PlaySound(AudioEvent::Multiplayer_CardSlidePlace);
  return Tween::Play({.Length = 0.2f, .Apply = [=, this](float share) {
                        if (mShowsItsBack != toTheBack) return;
                        // The sides change places at the half. Turning to the back, a share of
                        // 0.25 still shows the front and 0.5 shows the back; turning to the front
                        // it is the other way round.
                        const bool isBackSeen = (share >= 0.5f) == toTheBack;
                        FrontSide->SetActive(!isBackSeen);
                        BackSide->SetActive(isBackSeen);
                        // The width runs from 1 down to almost nothing at the half and up to 1
                        // again, which looks like a turn. The floor of 0.001 keeps the scale from
                        // reaching zero.
                        const float width =
                            std::max(1 - Easing::SineInOut(1 - std::abs(2 * share - 1)), 0.001f);
                        for (SceneObject* side : {FrontSide, BackSide}) side->SetLocalScale({width, 1, 1});
                        // Prices can be pressed only after a finished turn to the back. A turn to
                        // the front leaves them disabled.
                        if (share == 1) EnableBackButtons(toTheBack);
                      }});
}

void ConsumableItemBox::EnableBackButtons(bool enable) {
  for (DummyTextButton* button : PriceButtons)
    button->SetCurrentState(enable ? State::Active : State::Disabled);
  XButton->SetDisabled(!enable);
}

void ConsumableItemBox::Unfocus() {
  // A card that has already stepped back returns here, so the tween is not played twice. Without
  // the focus OnHirePress also ignores its button.
  if (!std::exchange(mIsFocused, false)) return;
  SceneObjectHelper::SetLocalZ(FrontSide, 0.5f);
  StartRoutine(Tween::Play({.Length = 0.2f,
                            .Ease = [](float t) { return Easing::BackIn(t); },
                            .Apply = Tween::Scale(FrontSide, 1, kSteppedBack)}));
}

// The depth is restored only when the card has grown again. OnEnd asks mIsFocused afresh, because
// Unfocus may have been called during the delay or the growth.
void ConsumableItemBox::Focus() {
  if (std::exchange(mIsFocused, true)) return;
  StartRoutine(
      Tween::Play({.Delay = 0.1f,
                   .Length = 0.2f,
                   .Ease = Tween::BackOut,
                   .Apply = Tween::Scale(FrontSide, kSteppedBack, 1),
                   .OnEnd = [this] { SceneObjectHelper::SetLocalZ(FrontSide, mIsFocused ? 0 : 0.5f); }}));
}

// The stopwatch pops up, is pressed, and begins to run.
Routine ConsumableItemBox::BringInClock() {
  const Ref<SceneObject> clock = TimerClock->Owner();
  // All three are made invisible at once, since their fades begin later: the clock at 0.2 seconds,
  // the text at 1 and the hand at 1.4. Otherwise they would be seen too early.
  TimerClock->Tint.A = TimerText->Tint.A = TimerClockHand->Tint.A = 0;
  return Tween::Play({
      {.Delay = 0.2f, .Length = 0.5f, .Ease = Tween::BackOut, .Apply = Tween::Scale(clock, 0.5f, 1)},
      {.Delay = 0.2f, .Length = 0.5f, .Apply = Tween::Fade(TimerClock, 0, 1)},
      {.Delay = 0.95f, .Length = 0.2f, .Ease = Tween::BackOut, .Apply = Tween::Scale(clock, 0.85f, 1)},
      {.Delay = 1, .Apply = Tween::Fade(TimerText, 0, 1)},
      {.Delay = 1.4f, .Length = 1, .Apply = Tween::Fade(TimerClockHand, 0, kHandAlpha)},
  });
}

// ---- In the story

void ConsumableItemBox::SetPassive() {
  // Called before OnStart this also skips the prices; called later it still stops the polling in
  // OnFrame.
  mIsPassive = true;
  Details->SetActive(false);
}

void ConsumableItemBox::SetFrontToFullSize() {
  Portrait->SetLocalPosition(0, 0, 0);
  Portrait->SetLocalScale(1.35f);
}

void ConsumableItemBox::SetAlpha(float alpha) {
  UIHelpers::SetAlphaOfPieces(*Portrait, alpha);
}

float ConsumableItemBox::CharacterWidth() const {
  // Follows the portrait's scale: after SetFrontToFullSize a window 0.8 wide gives 0.8 * 1.35 =
  // 1.08.
  return Window->Width() * Portrait->LocalScale().x;
}

// Once the introductions are over, he follows the career's plan, and walks to wherever its next step is taken.
#include <cmath>

#include "cars/car_database.h"
#include "cars/predefined_upgrade_sets_data.h"
#include "data/currency_database.h"
#include "economy/arrival_manager.h"
#include "economy/fuel_manager.h"
#include "handover/dealer.h"
#include "handover/story.h"
#include "race/ai_player_database.h"
#include "race/race_event_info.h"
#include "race/race_results_tracker.h"
#include "screens/garage/upgrades/tuning_screen.h"
#include "screens/showroom/showroom_screen.h"
#include "support/on_screen.h"
#include "support/played_career.h"
#include "support/played_dealer.h"
#include "support/played_garage.h"
#include "support/played_map.h"
#include "support/played_results.h"
#include "support/played_story.h"
#include "ui/popups/pop_up_manager.h"
#include "ui/stack/screens/career_screens.h"
#include "ui/stack/screens/dealer_screens.h"
#include "ui/stack/screens/garage_screens.h"
#include "ui/stack/screens/home_screens.h"
#include "ui/stack/screens/shop_screens.h"
#include "ui/stack/vexa_screen_manager.h"

using Tile = WorkshopScreen::MenuItems;

namespace {

// Judge asks for at least this much before it gives a race a chance of 1, unless the same event
// has been lost before.
constexpr float kLeastMargin = 0.2f;  // seconds that he gives away to a perfect run
constexpr const char* kIllWait = "Choice2";

// Objectives are compared by their order in the enum, so reordering them changes which events he
// considers. An event that is neither a restriction, a car-specific nor a manufacturer event
// counts as being on the map from the start.
bool IsOnMap(const RaceEventData& event) {
  using enum ObjectiveEnum;
  const ObjectiveEnum reached = Ask::CurrentObjective();
  if (event.IsRestrictionEvent()) return reached >= CompleteRestrictionEvent;
  if (event.IsCarSpecificEvent()) return reached >= CompleteCarSpecificEvent;
  return !event.IsManufacturerSpecificEvent() || reached >= CompleteManufacturerEvent;
}

// Where the opponent is drawn by lot, he reckons with one like that which the event names.
float MarginOf(const RaceEventData& event) {
  // No times are worked out here, so the margin is a flat 0.4 s. Unbeaten, that gives a chance of
  // 1. After a loss entered with 0.4, Judge asks for 0.45, misses 0.05 and arrives at 0.5 *
  // exp(-0.25), about 0.39.
  if (event.IsDailyBattle()) return 2 * kLeastMargin;
  const float distance =
      event.IsHalfMile ? PhysicsConstants::HALF_MILE_DISTANCE : PhysicsConstants::QUARTER_MILE_DISTANCE;
  // The result is the opponent's time less his own over the same distance, so a positive margin
  // means that he is faster.
  const float own = CareerPlan::TimeOf(*Player().GetCurrentCarUpgradeSetup(), distance);
  AIPlayerDatabase& drivers = AIPlayerDatabase::Instance();
  if (!event.IsRegulationRace())
    return CareerPlan::TimeOf(RaceEventInfo::SetupOfOpponent(event), distance,
                              &drivers.GetAIDriverData(event.AIDriver)) -
           own;
  int index;
  CarUpgradeSetup setup = PredefinedUpgradeSetsData::InitialiseFromPPIndex(
      *CarDatabase::Instance().GetCar(event.AICar), event.AIPerformancePotentialIndex, index);
  setup.CarDBKey = event.AICar;  // without upgrades, the set names none
  return CareerPlan::TimeOf(setup, distance,
                            &drivers.GetSpecificCarDriver("CarSpecificDriver_" + event.AICar)) -
         own;
}

// One that he has paid for and doesn't drive yet.
const CarInfo* NewCar() {
  // The car he drives has its own tier and its own price, so the two comparisons below skip it
  // along with all that are no step up. Without them, any older car left in the garage would send
  // him back to the dealer.
  const CarInfo* own = Player().GetCurrentCar()->CarInfo();
  for (const CarInfo* car : CarDatabase::Instance().GetAllCars()) {
    if (CarDatabase::IsBossCar(car->Key) || car->BaseCarTier < own->BaseCarTier) continue;
    if (car->BaseCarTier == own->BaseCarTier && car->BuyPrice(false) <= own->BuyPrice(false)) continue;
    // A car still on its way counts too. Get then finds its order and waits for it, instead of
    // asking the plan what to buy next.
    if (Player().IsCarOwned(car->Key) || ArrivalManager::Instance().isCarOnOrder(car->Key)) return car;
  }
  return nullptr;
}

// The same of a part.
std::optional<eUpgradeType> NewPart() {
  const CarGaragePtr car = Player().GetCurrentCar();
  for (int kind = 0; kind < CarUpgradeData::NUM_UPGRADETYPES; kind++) {
    const auto type = static_cast<eUpgradeType>(kind);
    // With stage 2 owned and stage 1 fitted, the part is still to be fitted. One on order is
    // returned as well, so that Get can wait for it.
    if (car->StatusOf(type).levelOwned > car->StatusOf(type).levelFitted ||
        ArrivalManager::Instance().isUpgradeOnOrder(car->CarDBKey, type))
      return type;
  }
  return std::nullopt;
}

}  // namespace

// What he has lost, he tries again with a faster car.
CareerPlan::Race PlayedCareer::Judge(const RaceEventData& event) {
  // The empty race carries no chance, whatever the margin would have been.
  if (!IsOnMap(event)) return {};
  const float margin = MarginOf(event);
  const auto lost = mLostWithMargin.find(event.EventID);
  // An event lost with a margin of 0.30 needs 0.35 the next time. If the car now has 0.25, 0.10 is
  // missing and the chance is 0.5 * exp(-0.5), about 0.30. Once nothing is missing it jumps to 1,
  // while just short of that it stays below 0.5.
  const float missing = (lost == mLostWithMargin.end() ? kLeastMargin : lost->second + 0.05f) - margin;
  return {&event, missing <= 0 ? 1 : 0.5f * std::exp(-5 * missing), margin};
}

// Each call does one thing on the screen that is up and returns, and the next call looks at the
// screen afresh. The special offer has to be caught before the switch, which would treat that
// showroom as a place to go on with the plan.
void PlayedCareer::FollowPlan() {
  // The agent's deals are no part of it.
  if (PlayedGame::CurrentScreen() == ScreenID::Showroom &&
      Handover::Dealer.ScreenMode == ShowroomMode::SpecialOffer)
    return mGame.Press("Escape");
  switch (PlayedGame::CurrentScreen()) {
    case ScreenID::Workshop:
    case ScreenID::CareerModeMap:
    case ScreenID::Tuning:
    case ScreenID::Showroom:
      return TakeNextStepOfPlan();
    case ScreenID::RaceRewards:
      return LeaveResults();
    case ScreenID::HighStakesChallenge:
      return AnswerChallenge();
    case ScreenID::GetMoreFuel:  // the agent pays for the first tank, and lets nobody go without it
      return mGame.Tap("FillTankButton");
    case ScreenID::TierUnlocked:
      return mGame.Tap("ContinueButton");
    case ScreenID::Home:
    case ScreenID::LevelUp:
    case ScreenID::WorkshopCutscene:
      return mGame.Press("Return");
    default:
      return mGame.Press("Escape");
  }
}

// He agrees to what he has come for, and declines all else.
void PlayedCareer::AnswerOffer(const PopUp& popUp) {
  const std::string yes = popUp.ConfirmText;
  // A popup with buttons of its own is answered by its second choice, before the confirm text is
  // looked at.
  if (!popUp.Buttons.empty()) return mGame.Tap(kIllWait);
  if (yes.empty()) return mGame.Press("Escape");
  // A popup that can't be cancelled is confirmed even if he didn't come for it, since there is
  // nothing else to press.
  const bool isWanted = yes == "TEXT_BUTTON_BUY" || yes == "TEXT_BUTTON_FIT" || yes == "TEXT_BUTTON_DRIVE" ||
                        IsSaid("Dealer/LeaveDeal");
  isWanted || popUp.CancelText.empty() ? mGame.Confirm() : mGame.Cancel();
}

// He takes every other boss up on it. The screen of the outcome answers to the same name.
void PlayedCareer::AnswerChallenge() {
  // Tiers with an even number are accepted and those with an odd one declined, so a career goes
  // through both answers. The finished state is checked first, because by then there is no offer
  // left to answer.
  const eCarTier tier = Handover::Story.TierForChallenge;
  if (Player().GetBossChallengeState(tier) == BossChallengeStateEnum::FINISHED)
    return mGame.Tap("BlueButton");
  PlayedStory story(mGame);
  static_cast<int>(tier) % 2 == 0 ? story.AcceptRematch() : story.DeclineRematch();
}

void PlayedCareer::LeaveResults() {
  // This can be called several times before the rewards are finished. The loss is noted on the
  // first call and mEntered is cleared after it, so later calls add nothing. A race that Enter
  // didn't start has no event here and leaves no note.
  if (mEntered.Event && !RaceResultsTracker::You()->IsWinner) {
    mLostWithMargin[mEntered.Event->EventID] = mEntered.Margin;
    if (std::getenv("VEXA_TRACE"))
      std::printf("lost %d with %.2f\n", mEntered.Event->EventID, double(mEntered.Margin));
  }
  mEntered = {};
  if (RaceRewardScreen::Instance()->IsFinished())
    PlayedResults(mGame).PressTile(PlayedResults::Tile::Next);
  else
    mGame.Tap("Anywhere");
}

// What is already paid for comes before the plan: a car, then a part. A purchase takes several
// steps, and this order carries it through delivery and fitting before anything new is chosen.
// Judge is handed to the plan to rate each event it considers.
void PlayedCareer::TakeNextStepOfPlan() {
  if (const CarInfo* car = NewCar()) return Get(*car);
  if (const auto part = NewPart()) return Get(*part);
  const CareerPlan::Step step = CareerPlan::Next([this](const RaceEventData& event) { return Judge(event); });
  if (step.Car) return Get(*step.Car);
  if (step.Upgrade) return Get(step.Upgrade->UpgradeType);
  if (step.Race.Event) Enter(step.Race);
}

// Otherwise he takes a step towards it.
bool PlayedCareer::IsAt(ScreenKey screen, Tile tile) {
  // True means that he was there already and has pressed nothing. Otherwise one key or tile has
  // been pressed and the caller must return, to be called again on the next step.
  if (PlayedGame::CurrentScreen() == screen) return true;
  if (PlayedGame::CurrentScreen() == ScreenID::Workshop)
    PlayedGarage(mGame).PressTile(tile);
  else
    mGame.Press("Escape");
  return false;
}

// Only the clock moves on, and the seconds go to the account that the caller names, which is one
// of the fields of Waits.
void PlayedCareer::Sit(int seconds, int& account) {
  mGame.LeaveFor(seconds);
  account += seconds;
  Waits.Longest = std::max(Waits.Longest, seconds);
}

// It takes several calls to get through: from the workshop to the maker, in the showroom to the
// car, then the purchase, the wait if there is an order, and at last the button that takes the
// owned car. The second that is added to the remaining time puts the clock past the arrival.
void PlayedCareer::Get(const CarInfo& car) {
  PlayedDealer dealer(mGame);
  if (const Arrival* order = ArrivalManager::Instance().GetArrivalForCar(car.Key))
    return Sit(order->GetRemainingSeconds() + 1, Waits.ForDeliveries);
  if (PlayedGame::CurrentScreen() == ScreenID::Workshop) {
    dealer.ChooseMakerOf(car.Key);
  } else if (PlayedGame::CurrentScreen() != ScreenID::Showroom ||
             std::ranges::count(ShowroomScreen::Active()->CarsInList(), &car) == 0) {
    // The showroom shows a row without this car, so he backs out and comes in again by the right
    // maker. The row is searched by address, so the car has to be the database's own object.
    mGame.Press("Escape");
  } else if (dealer.Choose(car.Key)) {
    if (Player().IsCarOwned(car.Key)) return mGame.Tap("BlueButton");
    if (dealer.ShowSide(false)) dealer.Buy(CostType::CASH);
  }
}

// As with a car, each call goes one step further: it waits for an order, walks to the tuning
// screen, turns to the part, or presses the key for the stage shown.
void PlayedCareer::Get(eUpgradeType part) {
  if (const Arrival* order =
          ArrivalManager::Instance().GetArrivalForUpgrade(Player().CurrentlySelectedCarDBKey(), part))
    return Sit(order->GetRemainingSeconds() + 1, Waits.ForDeliveries);
  if (!IsAt(ScreenID::Tuning, Tile::Tuning)) return;
  if (!PlayedGarage(mGame).TurnTo(part)) return;
  // The screen stays with the stage that he has fitted, and shows the next one when he comes again.
  const bool isFitted =
      Live<TuningScreen>().SelectedStage() == Player().GetCurrentCar()->StatusOf(part).levelFitted;
  mGame.Press(isFitted ? "Escape" : "Return");
}

void PlayedCareer::Enter(const CareerPlan::Race& race) {
  constexpr const char* kLevels[] = {"EasyButton", "NormalButton", "HardButton"};
  if (!IsAt(ScreenID::CareerModeMap, Tile::Race)) return;
  const RaceEventData& event = *race.Event;
  // The tank is filled before anything is picked on the map, so that the race can be paid for when
  // its button is pressed.
  AwaitFuel(CurrencyDatabase::FuelCostForEvent(&event));
  PlayedMap map(mGame);
  if (!map.TurnTo(event.Tier) || !map.Pick(event.Kind)) return;
  // EventOrder picks the button, 0 for easy up to 2 for hard, and must stay within these three.
  if (event.IsRegulationRace()) mGame.Tap(kLevels[event.EventOrder]);
  // The race is remembered only when it has really started. LeaveResults needs its event and
  // margin to note a loss.
  if (map.PressRace()) mEntered = race;
}

void PlayedCareer::AwaitFuel(int pips) {
  const FuelManager& tank = FuelManager::Instance();
  int seconds = 0;
  // One round waits for one replenishment, and there are at most as many rounds as the race costs
  // pips.
  for (int pip = 0; pip < pips && !tank.HasEnoughFuel(pips); ++pip) {
    seconds += tank.TimeUntilNextReplenish();
    Sit(tank.TimeUntilNextReplenish(), Waits.ForFuel);
  }
  // Sit has seen each pip as a wait of its own. Two waits of 300 s in a row leave Longest at 300
  // there, and this raises it to the 600 that he really sat.
  Waits.Longest = std::max(Waits.Longest, seconds);
}

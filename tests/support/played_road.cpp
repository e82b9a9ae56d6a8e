/*
 * Walks one player through a good part of the game in a single run: a body part, paints and
 * liveries, another car, the dealers, a crew race and the map. StorePlayer prepares what the walk
 * needs, above all the money and a car whose body has nothing fitted. From BuyAPart to
 * RaceTheCrew, each part ends in the workshop, where the next one starts, and the first that fails
 * ends the walk.
 */
#include "support/played_road.h"

#include "cars/car_database.h"
#include "handover/frontend.h"
#include "support/played_dealer.h"
#include "support/played_map.h"
#include "support/played_race.h"
#include "support/played_results.h"
#include "support/played_story.h"
#include "ui/stack/screens/garage_screens.h"
#include "ui/stack/screens/system_screens.h"

using Tile = WorkshopScreen::MenuItems;

static constexpr const char* kRustyCar = "FordMustangGT390";

void PlayedRoad::StorePlayer(Computer& computer) {
  PlayedMap::StorePlayer(computer, eCarTier::TIER_2, [](PlayerProfile& player) {
    player.AddCash(200000);
    // The garage is filled up to six cars of the second tier and others together. With five owned,
    // one more is given. The car below may come on top as a seventh.
    for (const CarInfo* car : CarDatabase::Instance().GetAllCars())
      if (car->BaseCarTier == eCarTier::TIER_2 && !player.IsCarOwned(car->Key) && player.CarsOwned.size() < 6)
        player.GiveCar(car->Key, 0, 0, false, false);
    if (!player.IsCarOwned(kRustyCar)) player.GiveCar(kRustyCar, 0, 0, false, false);
    player.SetCurrentlySelectedCarDBKey(kRustyCar);
    // The body goes back to its default state, so that BuyAPart finds a part to buy.
    player.GetCurrentCar()->StatusOf(eUpgradeType::BODY) = {};
  });
}

bool PlayedRoad::IsLoading() {
  const ScreenKey screen = PlayedGame::CurrentScreen();
  // Dummy is also the screen during a race, so it counts as starting only while there is no race.
  const bool isStarting =
      screen == ScreenID::Invalid || screen == ScreenID::Splash ||
      (screen == ScreenID::Dummy && PlayedRace::State() == RaceStateEnum::base_dont_use_this);
  // A fading overlay no longer counts, as the screen behind it can be seen.
  return isStarting || (Ask::IsShowingLoading() && !Ask::IsOverlayFading());
}

bool PlayedRoad::Walk() {
  return mGarage.Enter() && BuyAPart() && TryPaintsAndLiveries() && ChangeCars() && LookRoundTheDealers() &&
         RaceTheCrew() && PlayedMap(mGame).Enter();
}

bool PlayedRoad::BuyAPart() {
  if (!mGarage.EnterUpgrades(eUpgradeType::BODY)) return false;
  mGame.Press("Return");
  if (!mGame.ReachPopUp()) return false;
  mGame.Confirm();
  mGame.Wait(1.5f);
  mGame.CloseNotices();
  mGame.Press("Escape");
  if (mGame.ReachPopUp()) mGame.Cancel();  // he takes no photo of it
  return mGarage.ReachWorkshop();
}

bool PlayedRoad::TryPaintsAndLiveries() {
  if (!Open(Tile::Customise, ScreenID::Customise)) return false;
  Browse("LeftArrow", 2, 0);
  // Each round opens the entry under the cursor, looks at a few items, comes back out and moves on
  // to the next entry.
  for (int kind = 0; kind < 2; ++kind) {
    mGame.Press("Return");
    mGame.CloseNotices();
    Browse("RightArrow", 2, 0.6f);
    mGame.Press("Escape");
    if (!mGame.Reach(ScreenID::Customise)) return false;
    mGame.Press("RightArrow");
  }
  return BackToWorkshop();
}

bool PlayedRoad::ChangeCars() {
  if (!Open(Tile::CarSelect, ScreenID::CarSelect)) return false;
  Browse("RightArrow", 1, 1.5f);
  Browse("LeftArrow", 2, 1);
  // Takes the first car of the tier that isn't the one he drives. StorePlayer has given him some
  // to choose from.
  for (const CarGaragePtr& car : Player().CarsOwned)
    if (car->GetBaseCarTier() == eCarTier::TIER_2 && car->CarDBKey != kRustyCar) {
      mGame.Tap(car->CarDBKey);
      break;
    }
  mGame.Press("Return");
  return mGarage.ReachWorkshop();
}

bool PlayedRoad::LookRoundTheDealers() {
  PlayedDealer dealer(mGame);
  if (!dealer.Enter("FordGT") || !dealer.ShowSide(true)) return false;
  mGame.Press("LeftArrow");
  return dealer.AwaitCar() && BackToWorkshop();
}

bool PlayedRoad::RaceTheCrew() {
  PlayedMap map(mGame);
  PlayedStory story(mGame);
  PlayedRace race(mGame);
  // The race is started from the map and not by PlayedRace::Start, which would otherwise see to
  // this.
  HearAllHints();
  // The map is turned to the first tier and back, and the ladder's pin is opened just to be seen;
  // the crew battle is the race that starts. WaitFor touches nothing, so the intro is still
  // running when it returns, while DriveToResult would skip it.
  if (!map.Enter() || !map.TurnTo(eCarTier::TIER_1) || !map.TurnTo(eCarTier::TIER_2) ||
      !map.Pick(eRaceEventKind::Ladder) || !map.StartRace(eRaceEventKind::CrewBattle) ||
      !story.ReadToTheEnd() || !race.WaitFor(RaceStateEnum::enter))
    return false;
  mGame.Wait(4);  // of the intro
  if (!race.DriveToResult()) return false;
  mGame.Wait(4);
  return PlayedResults(mGame).LeaveForFrontend() && story.GetThrough() && BackToWorkshop();
}

bool PlayedRoad::Open(Tile tile, ScreenKey screen) {
  mGarage.PressTile(tile);
  if (!mGame.Reach(screen)) return false;
  mGame.CloseNotices();
  return true;
}

void PlayedRoad::Browse(const char* key, int times, float secondsEach) {
  for (int i = 0; i < times; ++i) {
    mGame.Press(key);
    mGame.Wait(secondsEach);
  }
}

bool PlayedRoad::BackToWorkshop() {
  // Notices are closed before each Escape, which would otherwise go to them. Four presses are the
  // limit, and ReachWorkshop has the last word.
  for (int presses = 0; presses < 4 && PlayedGame::CurrentScreen() != ScreenID::Workshop; ++presses) {
    mGame.CloseNotices();
    mGame.Press("Escape");
  }
  return mGarage.ReachWorkshop();
}

// Whatever the player has just done, the window is closed or the game dies. When he starts it again, all that he owned,
// wore, had chosen and was promised is as he left it.
#include <gtest/gtest.h>

#include "engine/base/file.h"
#include "screens/customise/livery_catalogue.h"
#include "support/belongings.h"
#include "support/on_screen.h"
#include "support/played_dealer.h"
#include "support/played_map.h"
#include "support/played_race.h"
#include "support/played_road.h"
#include "ui/stack/screens/garage_screens.h"
#include "ui/stack/screens/system_screens.h"

namespace {

using Tile = WorkshopScreen::MenuItems;

// ---- The steps. Each ends at once when it is done.

bool Customise(PlayedGame& game, ScreenKey screen) {
  if (!PlayedGarage(game).Enter()) return false;
  // Pushed straight onto the stack instead of being reached by the tiles, which is why the garage
  // has to be entered first.
  VexaScreenManager::Instance()->PushScreen(screen);
  if (!game.Reach(screen)) return false;
  // A notice on top would swallow the keys that the caller presses next.
  game.CloseNotices();
  return true;
}

// Counts as done only when level 1 is fitted, which is what TakeItOff then starts from.
bool BuyAPart(PlayedGame& game) {
  PlayedGarage garage(game);
  if (!garage.Enter() || !garage.EnterUpgrades(eUpgradeType::BODY)) return false;
  game.Press("Return");
  if (!game.ReachPopUp()) return false;
  game.Confirm();
  return Player().GetUpgradeLevelFitted(eUpgradeType::BODY) == 1;
}

bool TakeItOff(PlayedGame& game) {
  PlayedGarage garage(game);
  if (!garage.Enter() || !garage.EnterUpgrades(eUpgradeType::BODY)) return false;
  // Two steps down from where the cursor stands lead to the choice that puts the level back to 0.
  for (const char* key : {"DownArrow", "DownArrow", "Return"}) game.Press(key);
  return Player().GetUpgradeLevelFitted(eUpgradeType::BODY) == 0;
}

bool ChooseAnotherCar(PlayedGame& game) {
  PlayedGarage garage(game);
  if (!garage.Enter()) return false;
  garage.PressTile(Tile::CarSelect);
  if (!game.Reach(ScreenID::CarSelect)) return false;
  // A copy, since the selection itself changes with the tap.
  const std::string before = Player().CurrentlySelectedCarDBKey();
  // Takes the first other car of the second tier and stops there, so that only one tap is made. If
  // he owns none, nothing is tapped and the step fails.
  for (const CarGaragePtr& car : Player().CarsOwned)
    if (car->GetBaseCarTier() == eCarTier::TIER_2 && car->CarDBKey != before) {
      game.Tap(car->CarDBKey);
      break;
    }
  return Player().CurrentlySelectedCarDBKey() != before;
}

bool ChooseAColour(PlayedGame& game) {
  if (!Customise(game, ScreenID::PaintCustomise)) return false;
  const int before = Player().GetCurrentCar()->AppliedColourIndex;
  // Moving on to a colour is enough to wear it; unlike the livery below, it needs no Return and no
  // question.
  game.Press("RightArrow");
  game.Wait(1);
  return Player().GetCurrentCar()->AppliedColourIndex != before;
}

bool BuyALivery(PlayedGame& game) {
  if (!Customise(game, ScreenID::LiveryCustomise)) return false;
  game.Press("RightArrow");
  game.Wait(1);
  game.Press("Return");
  if (!game.ReachPopUp()) return false;
  game.Confirm();
  // Tells a purchase only on a car that had no livery before.
  return !Player().GetCurrentCar()->OwnedLiveries.empty();
}

bool OrderACar(PlayedGame& game) {
  PlayedDealer dealer(game);
  // The parts are joined by &&, so each is tried only when the one before has succeeded. The queue
  // must hold exactly this one car.
  return PlayedGarage(game).Enter() && dealer.Enter("Nissan370Z") && dealer.Buy(CostType::CASH) &&
         Player().ArrivalQueue.size() == 1;
}

bool HireTheMechanic(PlayedGame& game) {
  if (!Customise(game, ScreenID::Mechanic)) return false;
  game.Tap("Buy");
  if (!game.ReachPopUp()) return false;
  game.Confirm();
  return Player().MechanicTuningRacesRemaining > 0;
}

bool GiveUpARace(PlayedGame& game) {
  PlayedRace race(game);
  // Remembered before the start, because quitting costs one tuned race. There must be some left,
  // so the mechanic has to be hired first.
  const int races = Player().MechanicTuningRacesRemaining;
  race.Start(race.FirstLadderRace());
  if (!race.DriveTo(RaceStateEnum::race)) return false;
  game.Press("Escape");
  if (!game.Reach(ScreenID::Pause)) return false;
  game.Tap("QuitButton");
  return Player().MechanicTuningRacesRemaining == races - 1;
}

struct Step {
  const char* Name;
  // A plain function pointer, which lets the table be constexpr and lets a step be recognised by
  // comparison.
  bool (*Take)(PlayedGame&);
};
// The order matters: a part must be bought before it can come off, and the mechanic hired before a
// given-up race can cost one of his.
constexpr Step kSteps[] = {{"bought a part", BuyAPart},
                           {"taken it off again", TakeItOff},
                           {"changed cars", ChooseAnotherCar},
                           {"chosen a colour", ChooseAColour},
                           {"bought a livery", BuyALivery},
                           {"ordered a car", OrderACar},
                           {"hired the mechanic", HireTheMechanic},
                           {"given up a race", GiveUpARace}};

class LeavingTheGame : public testing::TestWithParam<Ending> {};

TEST_P(LeavingTheGame, LosesNothingAfterAnyStepOfTheRoad) {
  Computer computer;
  PlayedRoad::StorePlayer(computer);
  for (const Step& step : kSteps) {
    SCOPED_TRACE(Format("he has just {0}", step.Name));
    computer.Run(
        [&](PlayedGame& game) {
          // Before the first step, nobody has left yet, and there is nothing to compare with.
          if (step.Take != kSteps[0].Take) ExpectAllAsHeLeftIt(game);
          EXPECT_TRUE(step.Take(game)) << "on " << EnumName(game.CurrentScreen());
        },
        GetParam());
  }
  // One more start for the last step, whose traces no later step would look at: eight steps make
  // nine starts.
  computer.Run(&ExpectAllAsHeLeftIt);
}

INSTANTIATE_TEST_SUITE_P(By, LeavingTheGame, testing::Values(Ending::ClosesWindow, Ending::Dies),
                         [](const auto& each) { return EnumName(each.param); });

// Each write wears the disk, and goes to the server.
TEST(LookingAround, WritesNothing) {
  Computer computer;
  PlayedRoad::StorePlayer(computer);
  PlayedGame game(computer);
  ASSERT_TRUE(PlayedMap(game).Enter());
  int writes = 0;
  for (int second = 0; second < 30; ++second) {
    const DateTime before = Player().LastSaveDate;
    game.Wait(1);
    // Counts the seconds in which the date of saving changed; several writes within one second
    // count as one.
    writes += Player().LastSaveDate != before;
  }
  EXPECT_LE(writes, 1) << "the minutes of play are counted";
}

// The other way round: what he only tries on isn't his, and he keeps what he wore.
TEST(LeavingTheLiveries, TakesOffWhatWasOnlyTried) {
  Computer computer;
  PlayedRoad::StorePlayer(computer);
  computer.Run([](PlayedGame& game) {
    ASSERT_TRUE(game.ReachHome());
    CarGarageInstance& car = *Player().GetCurrentCar();
    // Owned and fitted are both set to 2, directly in the profile and without a purchase.
    car.StatusOf(eUpgradeType::BODY) = {2, 2};
    // He owns the second livery on offer, so there is one that he may rightly keep. With fewer
    // than two on offer, at() throws.
    car.AddLivery(LiveryCatalogue::OfferedFor(car, false).at(1));
    ASSERT_TRUE(Customise(game, ScreenID::LiveryCustomise));
    for (const char* key : {"RightArrow", "UpArrow", "RightArrow", "DownArrow", "RightArrow"}) {
      // Written before the key is pressed, while colour 1 is on. A later visit to it overwrites
      // the note, so the file holds the last such state and not what he tried afterwards.
      if (car.AppliedLiveryColorIndex == 1) ASSERT_TRUE(WriteFile(DataFolder() + "/worn", Belongings()));
      game.Press(key);
      game.Wait(1);
    }
  });
  PlayedGame game(computer);
  // It is enough that the profile is loaded; he needn't get home for the comparison.
  ASSERT_TRUE(game.StepUntil([] { return PlayerProfile::Active() != nullptr; }));
  EXPECT_EQ(Player().GetCurrentCar()->AppliedLiveryColorIndex, 1);
  // ReadFile gives an optional, and an empty one equals no text. So the test also fails when the
  // note was never written.
  EXPECT_EQ(Belongings(), ReadFile(DataFolder() + "/worn"));
}

}  // namespace

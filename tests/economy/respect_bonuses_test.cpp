// What multiplies the respect points of online races: the game's bonuses, and the player's cards.
#include <gtest/gtest.h>

#include "economy/rp_bonus_manager.h"
#include "engine/base/clock.h"
#include "race/game_data_database.h"
#include "support/test_player.h"

namespace {

class RespectBonuses : public testing::Test {
 protected:
  // The car given here is the first of the three that the test of sums counts.
  RespectBonuses() { Game.Profiles().GiveInitialCar(); }

  // The bonuses are replaced and the manager starts afresh, as when the game is started. What the
  // profile holds is kept, so bonuses from cards live through this.
  float With(const char* bonuses) {
    RPBonusDatabase::Instance().ProcessEventAssetDataString(Format(R"({{ "RPBonuses": [{0}] }})", bonuses));
    RPBonusManager::Initialise();
    return RPBonusManager::GetOverallMultiplier();
  }
  // Both clocks are set alike, so a test that needs them to differ has to set the device's clock
  // itself.
  void SetTime(int hour, int minute = 0) {
    DeviceClock::Set(DateTime(2026, 6, 1, hour, minute));
    Game.TellServerTime(DateTime(2026, 6, 1, hour, minute));
  }

  TestPlayer Game;
};

TEST_F(RespectBonuses, AddUp) {
  EXPECT_EQ(With(""), 1);
  constexpr const char* kForGood = R"({ "Type": 2, "CarBonus": 0.01 }, { "Type": 5, "BossBonus": 0.02 })";
  for (const char* car : {"MiniCooperS", "FordGT"})
    Game.Player().CarsOwned.push_back(std::make_shared<CarGarageInstance>(car));
  ArrivalManager::Instance().AddArrival({.arrivalType = ArrivalType::Car, .carId = "BMW125i"});
  // Four times 0.01. The boss bonus adds nothing yet, as no boss is beaten.
  EXPECT_FLOAT_EQ(With(kForGood), 1.04f) << "three cars and one on its way";
  // The bar shows the bonus in percent, without the 1 that the multiplier starts from.
  EXPECT_NEAR(RPBonusManager::NavBarValue(), 4, 0.001);

  GameDataDatabase::Instance().OnAssetDatabaseLoaded();
  RaceEventDatabase::Instance().Load();
  Game.Player().AddEventCompleted(5383);
  EXPECT_FLOAT_EQ(With(kForGood), 1.06f) << "the first boss is beaten";
}

TEST_F(RespectBonuses, HoldForATimeByTheServersClock) {
  constexpr const char* kWeekend =
      R"({ "Type": 1, "WeekendBonus": 0.5, "StartTime": "01/06/2026 18:00:00", "EndTime": "01/06/2026 20:00:00" })";
  // By the device it is within the weekend, but that clock isn't believed.
  DeviceClock::Set(DateTime(2026, 6, 1, 19));
  EXPECT_EQ(With(kWeekend), 1) << "nobody knows the time";
  // The start belongs to the window and the end doesn't: 18:00 counts, 20:00 no longer.
  for (const auto& [hour, multiplier] : {std::pair(17, 1.0f), {18, 1.5f}, {20, 1.0f}}) {
    SetTime(hour);
    EXPECT_EQ(With(kWeekend), multiplier) << hour;
  }
  // Times that can't be read give no bonus, rather than one without an end.
  EXPECT_EQ(With(R"({ "Type": 1, "WeekendBonus": 0.5, "StartTime": "soon", "EndTime": "later" })"), 1);
}

TEST_F(RespectBonuses, MayBeForSomeCarsOnly) {
  SetTime(12);
  constexpr const char* kDay = R"("StartTime": "01/06/2026", "EndTime": "02/06/2026")";
  // The key is written in capitals here and as FordGT in the garage, so the comparison must ignore
  // case.
  const std::string cars = Format(R"({{ "Type": 3, "CarBonus": 0.2, "Cars": ["FORDGT"], {0} }})", kDay);
  const std::string makers =
      Format(R"({{ "Type": 7, "ManufacturerBonus": 0.3, "Manufacturers": ["ID_Mini"], {0} }})", kDay);
  for (const auto& [car, ofCars, ofMakers] :
       {std::tuple("FordGT", 1.2f, 1.0f), {"MiniCooperS", 1.0f, 1.3f}}) {
    // What counts is the car he has selected, not the cars he owns.
    Game.Player().SetCurrentlySelectedCarDBKey(car);
    EXPECT_FLOAT_EQ(With(cars.c_str()), ofCars) << car;
    EXPECT_FLOAT_EQ(With(makers.c_str()), ofMakers) << car;
  }
}

TEST_F(RespectBonuses, FromCardsBeginWhenTheTimeIsKnown) {
  With("");
  RPBonusManager::AddBonus(RPBonus::Card(0.1f, 30));
  EXPECT_EQ(RPBonusManager::GetOverallMultiplier(), 1);
  EXPECT_EQ(RPBonusManager::GetCardBonusCount(), 1);
  // A reference, so the checks below see what the manager does to the profile's own list.
  auto& stored = Game.Player().RPMultiplierProfileData;
  ASSERT_EQ(stored.size(), 1u);
  EXPECT_FALSE(stored[0].ValidWindow);

  // The 30 minutes start to run now, not when the card was won. The times are stored in seconds.
  SetTime(12);
  EXPECT_FLOAT_EQ(RPBonusManager::GetOverallMultiplier(), 1.1f);
  EXPECT_EQ(stored[0].EndTime - stored[0].StartTime, 30 * 60);
  RPBonusManager::AddBonus(RPBonus::Card(0.1f, 30));  // alike, and later
  SetTime(12, 10);
  // Both cards count although they are alike, so neither may be dropped as a duplicate when they
  // are read from the profile.
  EXPECT_FLOAT_EQ(With(""), 1.2f) << "after the game was started anew";
  SetTime(12, 45);
  // Both windows have ended by now, and cards that are over are also removed from the profile.
  EXPECT_EQ(With(""), 1);
  EXPECT_TRUE(stored.empty());
}

}  // namespace

// The road of the game at a glance. What a number can't tell, such as a wheel without spokes, shows here.
//
// The moments are chosen so that prices, physics and luck may change a little and the pictures stay.
#include "cars/car_database.h"
#include "cars/physics/car_physics.h"
#include "engine/app/screen_capture.h"
#include "engine/base/lists.h"
#include "engine/base/random.h"
#include "engine/object/time.h"
#include "race_scene/race/competitor_manager.h"
#include "reference_picture.h"
#include "support/played_dealer.h"
#include "support/played_garage.h"
#include "support/played_map.h"
#include "support/played_race.h"
#include "support/played_results.h"
#include "ui/stack/scene_load_manager.h"
#include "ui/stack/screens/career_screens.h"
#include "ui/stack/screens/dealer_screens.h"
#include "ui/stack/screens/garage_screens.h"
#include "ui/stack/screens/home_screens.h"

using Tile = WorkshopScreen::MenuItems;

namespace {

class ReferencePictures : public testing::Test {
 protected:
  // As the software driver draws them, also where there is a graphics card.
  static AppOptions Options() {
    setenv("LIBGL_ALWAYS_SOFTWARE", "1", 1);
    return {.Headless = true, .OnlyScreenshots = true, .Quality = "low"};
  }
  void Take(const std::string& name) {
    ScreenCapture::Request([&](const Image& screen) { ExpectLikeReference(name, screen); });
    game.Step();
    GameRandom().Seed(1);  // cars that come next turn their wheels by chance
  }

  // A car that somebody adds belongs to no picture.
  static void SellOnly(const std::vector<std::string>& cars) {
    for (const CarInfo* car : CarDatabase::Instance().GetAllCars())
      const_cast<CarInfo*>(car)->IsAvailableInShowroomAndUpgrade = IsAmong(car->Key, cars);
  }

  void StartRace() {
    static RaceEventData event = race.FirstLadderRace();
    event.BodyUpgradeLevel = event.TyreUpgradeLevel = event.EngineUpgradeLevel =
        CarUpgradeData::NUM_UPGRADE_LEVELS;  // strong enough for smoke
    race.TakeCarLike(event);
    GameRandom().Seed(1);
    race.Start(event);
  }
  // Both cars run by the clock, so that the pictures stay when somebody makes one a little faster.
  bool DriveFor(float seconds) {
    CompetitorManager& cars = *CompetitorManager::Instance();
    CarPhysics &his = *cars.LocalCompetitor()->CarPhysics, &rivals = *cars.OtherCompetitor()->CarPhysics;
    return race.DriveUntil([&, seconds] {
      const float time = his.SpeedMileStoneTimer.CurrentTime(), metres = 1.7f * time * time;
      his.DebugAddToPosition(metres - his.DistanceTravelled);
      rivals.DebugAddToPosition(metres * 0.98f - rivals.DistanceTravelled);
      his.NitrousAvailable = time < 2 || time > 5.3f;  // not while a shift shakes the view
      return time >= seconds;
    });
  }

  PlayedGame game{Options()};
  PlayedRace race{game};
};

TEST_F(ReferencePictures, OfTheScreens) {
  PlayedGarage garage(game);
  const auto take = [&](ScreenKey screen) {
    ASSERT_TRUE(game.Reach(screen)) << EnumName(screen);
    game.CloseNotices();
    game.Wait(2);
    Take(EnumName(screen));
  };
  ASSERT_TRUE(game.ReachHome());
  take(ScreenID::Home);
  ASSERT_TRUE(garage.Enter());
  take(ScreenID::Workshop);
  ASSERT_TRUE(garage.EnterUpgrades(eUpgradeType::ENGINE));
  take(ScreenID::Tuning);
  game.Press("Escape");
  ASSERT_TRUE(garage.ReachWorkshop());
  garage.PressTile(Tile::Customise);
  take(ScreenID::Customise);
  game.Press("Escape");
  ASSERT_TRUE(garage.ReachWorkshop());
  SellOnly({"FordGT", "FordGT40Vexa", "FordMustangCobraJet", "FordMustangGT390", "FordShelbyMustangGT350R",
            "FordShelbyMustangGT500", "FordThunderbird"});
  ASSERT_TRUE(PlayedDealer(game).Enter("FordGT"));
  take(ScreenID::Showroom);
  game.Press("Escape");
  game.Press("Escape");
  ASSERT_TRUE(PlayedMap(game).Enter());
  take(ScreenID::CareerModeMap);
}

TEST_F(ReferencePictures, OfARaceByTheBay) {
  StartRace();
  ASSERT_TRUE(race.WaitFor(RaceStateEnum::enter));
  game.Wait(1.5f);
  Take("Race-intro");
  ASSERT_TRUE(race.DriveTo(RaceStateEnum::countdown));
  const double goesOnAt = Time::Now() + 1.5;
  ASSERT_TRUE(race.DriveUntil([=] { return Time::Now() > goesOnAt; }));
  Take("Race-line");
  ASSERT_TRUE(DriveFor(1.8f));
  Take("Race-launch");
  ASSERT_TRUE(DriveFor(5.8f));
  EXPECT_TRUE(PlayedRace::Car().IsUsingNitrous);
  Take("Race-nitrous");
  ASSERT_TRUE(DriveFor(15.2f));
  Take("Race-finish");
  ASSERT_TRUE(race.DriveToResult());
  ASSERT_TRUE(PlayedResults(game).Skip());
  game.Wait(2);
  Take("RaceRewards");
}

TEST_F(ReferencePictures, OfARaceOnTheAirfield) {
  SceneLoadManager::RaceToShow = "RaceMultiHigh";
  StartRace();
  ASSERT_TRUE(race.DriveTo(RaceStateEnum::race));
  ASSERT_TRUE(DriveFor(1.8f));
  Take("Race-airfield-launch");
  ASSERT_TRUE(DriveFor(10));
  Take("Race-airfield");
}

}  // namespace

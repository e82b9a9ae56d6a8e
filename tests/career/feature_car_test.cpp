// Cars that are promoted: one after the other, by two clocks.
#include <gmock/gmock.h>

#include "career/feature_car_controller.h"
#include "career/feature_car_database.h"
#include "career/race_event_query.h"
#include "data/derev_a_durad_data.h"
#include "data/multiplayer_database.h"
#include "economy/prize_car_price.h"
#include "engine/base/clock.h"
#include "guidance/feature_car_prompts.h"
#include "net/server_synchronised_time.h"
#include "race/game_data_database.h"
#include "support/plain_pop_up.h"
#include "support/test_player.h"

namespace {

// Dates put the day before the month: on 5 June the FordGT, which ends on "10/06/2026", has 120
// hours left. The two Fords overlap and share a maker, so one can follow the other. The Stratos
// names no maker and starts months later.
constexpr const char* kFeatures = R"({ "FeatureCars": [
  { "Car": "FordGT", "StartDate": "01/06/2026", "EndDate": "10/06/2026", "ManufacturerFeature": "Ford",
    "FeatureCarPriceDiscount": 33, "RaceEvents": [{ "EventID": 70001 }, { "EventID": 70002 }] },
  { "Car": "FordGT40Vexa", "StartDate": "01/06/2026", "EndDate": "20/06/2026", "ManufacturerFeature": "Ford",
    "RaceEvents": [{ "EventID": 70003 }] },
  { "Car": "LanciaStratos", "StartDate": "01/09/2026", "EndDate": "10/09/2026",
    "RaceEvents": [{ "EventID": 70004 }] }] })";

class FeatureCars : public testing::Test {
 protected:
  // Game is a member, so the player exists before this body runs and the databases load. The date
  // lies inside both Ford features and ahead of the Stratos.
  FeatureCars() {
    GameDataDatabase::Instance().OnAssetDatabaseLoaded();
    FeatureCarDatabase::Instance().ProcessEventAssetDataString(kFeatures);
    RaceEventDatabase::Instance().Load();  // later than the features
    SetDate(2026, 6, 5);
  }

  void SetDate(int year, int month, int day) { DeviceClock::Set(DateTime(year, month, day)); }
  // The server's clock can't be had in a test: what it once said stays in the profile.
  void Start(const std::string& car) {
    // This sets the mark that is kept in the profile, so a test can start a feature without a
    // server.
    FeatureCarController::GetFeatureCarConfig(car)->GetProfileData().StartDateElapsed = true;
    // The controller keeps its choice of car, and the mark above was changed without its
    // knowledge. Without this call it could go on giving the former answer.
    FeatureCarController::InvalidateFeatureCarCache();
  }
  // No current feature reads as "none", so the tests can compare names without handling a null
  // pointer.
  static std::string Current() {
    const FeatureCarConfig* feature = FeatureCarController::GetCurrentFeatureCarConfig();
    return feature ? feature->Car : "none";
  }

  TestPlayer Game;
};

// Both Fords are started, yet only one is current at a time. The date stays on 5 June throughout,
// so it is the completed events that hand over to the next car.
TEST_F(FeatureCars, OfOneManufacturerFollowOneAnother) {
  EXPECT_EQ(Current(), "none") << "without the server's time nothing starts";
  Start("FordGT");
  Start("FordGT40Vexa");
  EXPECT_EQ(Current(), "FordGT");
  const RaceEventData* event = RaceEventDatabase::Instance().GetEventByEventIndex(70001);
  ASSERT_TRUE(event);
  EXPECT_TRUE(event->IsFeatureCarEvent());
  // Nothing in the group is completed yet, so the next event on the pin is the one asked about.
  EXPECT_EQ(RaceEventQuery::GetNextEventOnPin(*event), event);
  Game.Player().AddEventCompleted(70001);
  EXPECT_EQ(RaceEventQuery::NumEventsComplete(*event->Group), 1);
  // This is the last of the FordGT's two events. With one of them still open it would stay the
  // current car.
  Game.Player().AddEventCompleted(70002);
  EXPECT_EQ(Current(), "FordGT40Vexa");
}

TEST_F(FeatureCars, StayCurrentAfterTheirEnd) {
  Start("FordGT");
  // 1001 less 33 percent is 670.67, and the fraction is dropped.
  EXPECT_EQ(FeatureCarController::GetFeatureCarPrice(1001, false), 670);
  EXPECT_TRUE(FeatureCarController::IsDiscountedFeatureCar("FordGT", false));
  // From 5 to 10 June are five days, shown as 120 hours: the hours run on past 24.
  EXPECT_EQ(FeatureCarController::GetCurrentFeatureCarConfig()->FeatureTimeRemainingText(), "120:00:00");
  // One day past the end the discount is gone, but the car stays current, as its events are still
  // open.
  SetDate(2026, 6, 11);
  EXPECT_EQ(Current(), "FordGT");
  EXPECT_FALSE(FeatureCarController::IsDiscountedFeatureCar("FordGT", false));
  SetDate(2026, 6, 5);
  // The calls made on 11 June have left the expiry on record, so the date set back to 5 June
  // doesn't count.
  EXPECT_TRUE(FeatureCarController::GetCurrentFeatureCarConfig()->FeatureExpired())
      << "no clock takes it back";
}

TEST_F(FeatureCars, ComeToTheShowroomWithTheFirstOfTheirMaker) {
  EXPECT_FALSE(FeatureCarController::AllowCarInShowroom("FordGT40Vexa"));
  // The ShelbyCobra is in no feature, so nothing holds it back.
  EXPECT_TRUE(FeatureCarController::AllowCarInShowroom("ShelbyCobra"));
  Start("FordGT");
  // The GT40 itself has not been started. It is let in because another car with the same
  // ManufacturerFeature has.
  EXPECT_TRUE(FeatureCarController::AllowCarInShowroom("FordGT40Vexa"));
  EXPECT_FALSE(FeatureCarController::AllowCarInShowroom("LanciaStratos"));
}

TEST_F(FeatureCars, ThatAreGoneOrComeBackStartAnewInTheProfile) {
  Start("FordGT");
  Start("LanciaStratos");
  // Each call brings a whole new list of features, so a car that isn't named in it is gone.
  const auto process = [](const std::string& features) {
    FeatureCarDatabase::Instance().ProcessEventAssetDataString("{ \"FeatureCars\": [" + features + "] }");
  };
  // Both cars get another start date. The FordGT's is 5 June, the day the clock shows, and it
  // keeps its profile data. The Stratos moves to December, still ahead, and loses its own.
  process(
      R"({ "Car": "FordGT", "StartDate": "05/06/2026" },
         { "Car": "LanciaStratos", "StartDate": "01/12/2026" })");
  EXPECT_TRUE(FeatureCarController::GetProfileDataForCar("FordGT"));
  EXPECT_FALSE(FeatureCarController::GetProfileDataForCar("LanciaStratos"));
  process("");
  EXPECT_FALSE(FeatureCarController::GetProfileDataForCar("FordGT"));
}

TEST_F(FeatureCars, AreIntroducedNowAndThen) {
  const auto plain = MakePopUpPlain("ManufacturerFeature");
  Game.ExpectError("Nothing shows");
  FeatureCarDatabase::Instance().Data().NumberOfRacesBetweenFeatureCarCutscenes = 2;
  // With no car featured the call must not start the count of races, or the first real feature
  // would have to wait.
  FeatureCarPrompts::ShowFeatureCarPopupAndCutscene();
  EXPECT_TRUE(FeatureCarPrompts::CanShowFeatureCarCutscene()) << "no car is featured";
  Start("FordGT");
  FeatureCarPrompts::ShowFeatureCarPopupAndCutscene();
  EXPECT_EQ(Game.Player().RacesRemainingUntilNextFeatureCarCutscene, 2)
      << "also when something else is shown";
  // No race has been run since the call before, so two are still to go.
  EXPECT_FALSE(FeatureCarPrompts::ShowFeatureCarPopupAndCutscene());
}

TEST(PrizeCars, GetCheaperWithEachPiece) {
  TestPlayer game;
  game.ExpectError("expected among the prize cars");
  // DiscountPerCardOwned is indexed by the pieces owned: one piece of a tier 2 car takes off 25
  // percent, two take off 40.
  MultiplayerDatabase::Instance().ProcessEventAssetDataString(
      R"({ "OnlineData": { "DerevaDurad": { "PrizeRarityData": [
    { "Tier": 2, "NumPieces": 3, "DiscountPerCardOwned": [0, 25, 40] },
    { "Tier": 5, "NumPieces": 2, "DiscountPerCardOwned": [0, 50] }] } } })");
  const CarInfo& stratos = *CarDatabase::Instance().GetCar("LanciaStratos");  // 2
  const auto cost = [](int pieces) { return PrizeCarPrice::CashCostToCompleteCar("LanciaStratos", pieces); };
  EXPECT_EQ(cost(0), stratos.BuyPrice(false));
  EXPECT_EQ(cost(1), stratos.BuyPrice(false) * 3 / 4);
  // All three pieces are owned. The list ends at index 2, so a complete car is free without an
  // entry of its own.
  EXPECT_EQ(cost(3), 0);
  // One piece at tier 5 takes off 50 percent, hence the half.
  EXPECT_EQ(PrizeCarPrice::CashCostToCompleteCar("FordGT", 1),
            CarDatabase::Instance().GetCar("FordGT")->BuyPrice(false) / 2)
      << "a tier without settings has those of the fifth";
}

TEST(PrizeCars, AreNotFreeBeforeTheLastPiece) {
  TestPlayer game;
  MultiplayerDatabase::Instance().Initialise();
  const int pieces = MultiplayerCarPrize().NumPiecesTotal;
  for (const WinnableCar& car : DerevADuradData::GetWinnableCars()) {
    // With one piece missing something must be left to pay, for every car that can be won.
    EXPECT_GT(PrizeCarPrice::CashCostToCompleteCar(car.CarDBKey, pieces - 1), 0) << car.CarDBKey;
    EXPECT_EQ(PrizeCarPrice::CashCostToCompleteCar(car.CarDBKey, pieces), 0) << car.CarDBKey;
  }
  // Without a single car the loop above would pass and check nothing.
  EXPECT_FALSE(DerevADuradData::GetWinnableCars().empty());
}

}  // namespace

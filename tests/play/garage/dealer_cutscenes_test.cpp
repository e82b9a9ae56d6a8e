// What the dealer shows by himself: the two sides of the first car, and feature cars.
#include <gtest/gtest.h>

#include "career/feature_car_controller.h"
#include "career/feature_car_database.h"
#include "cars/car_database.h"
#include "engine/base/clock.h"
#include "engine/kit/text_sprite.h"
#include "handover/dealer.h"
#include "handover/game_systems.h"
#include "screens/showroom/room/scene_manager_showroom.h"
#include "screens/showroom/showroom_screen.h"
#include "support/on_screen.h"
#include "support/played_career.h"
#include "support/played_dealer.h"
#include "support/played_garage.h"
#include "support/servers/server_time.h"
#include "ui/popups/pop_up_manager.h"
#include "ui/stack/screens/dealer_screens.h"
#include "ui/stack/vexa_screen_manager.h"
#include "visuals/car/car_visuals.h"
#include "widgets/loading/fade_quad.h"
#include "widgets/panels/cost_container.h"

namespace {

// Forty seconds at sixty frames each, so 2400 frames. It is the limit for Reach and ReachPopUp
// where a whole cutscene has to run out first.
constexpr int kLongestCutscene = 40 * 60;  // frames

// The game's clock stands at noon on 1 June 2027.
std::string Feature(const std::string& car, const std::string& maker, int event,
                    const char* start = "01/05/2027") {
  // Doubled braces come out of Format as single ones, and {0} to {3} take car, maker, event and
  // start. An event of 70001 gives [{ "EventID": 70001 }]. The end is fixed at 14:40, two hours
  // and forty minutes after the clock's noon, so a test can outlast a feature by letting time
  // pass.
  return Format(
      R"({{ "Car": "{0}", "ManufacturerFeature": "{1}", "StartDate": "{3}", "EndDate": "01/06/2027 14:40:00",
    "FeatureCarPriceDiscount": 20, "FeatureCarLovedPriceDiscount": 33, "PopupCarColorIndex": 2, "ExpiryWarningHours": 2,
    "HideInShowroomUntilFeatured": false, "TutorialUnlockEventID": 1, "ShowroomExplanationCount": 1,
    "DealerIntroString1": "TEXT_LOVED_UNLOVED_1", "DealerIntroString2": "TEXT_LOVED_UNLOVED_1",
    "DealerIntroString3": "TEXT_LOVED_UNLOVED_1", "RaceEvents": [{{ "EventID": {2} }}] }})",
      car, maker, event, start);
}

// Each test gets its own computer with a stored player who has 2000 gold, and starts from the
// garage. Begin opens a cutscene directly, while RunFeatures loads feature cars and leaves it to
// the dealer to bring their cutscenes up.
class DealerCutscenes : public testing::Test {
 protected:
  void SetUp() override { ASSERT_TRUE(PlayedGarage(game).Enter()); }

  // Instance is dereferenced unchecked, so this needs an open showroom. In the workshop there is
  // no such room.
  static SceneManagerShowroom& Room() { return *SceneManagerShowroom::Instance(); }
  // Works only for a car that RunFeatures has loaded, since its config is dereferenced without a
  // check.
  static FeatureCarProfileData& Record(const std::string& car) {
    return FeatureCarController::GetFeatureCarConfig(car)->GetProfileData();
  }
  // The showroom is pushed first so that it lies beneath the cutscene. It is where the tests
  // expect to land when the cutscene goes.
  void Begin(ScreenKey cutscene) {
    VexaScreenManager::Instance()->PushScreen(ScreenID::Showroom);
    VexaScreenManager::Instance()->PushScreen(cutscene);
    ASSERT_TRUE(game.Reach(cutscene));
  }
  // The cache is dropped after the new time is heard, so that the next question about feature cars
  // isn't answered with what held before.
  void TellServerTime(DateTime utc) {
    HearServerTime(game, utc);
    FeatureCarController::InvalidateFeatureCarCache();
  }
  // Takes feature objects already joined by commas. Event 1 counts as completed because each
  // feature names it as its TutorialUnlockEventID. The server time is told last, as that also
  // drops the cached feature cars and so must follow the new data and the changed profile.
  void RunFeatures(const std::string& features) {
    FeatureCarDatabase::Instance().ProcessEventAssetDataString("{ \"FeatureCars\": [" + features + "] }");
    Player().EventsCompleted.push_back(1);
    Player().RacesRemainingUntilNextFeatureCarCutscene = 1;  // or the workshop would lead him there
    TellServerTime(DeviceClock::UtcNow());
  }

  // The order of these three matters, as members are built in the order of their declaration: the
  // game starts on a computer that has its player already, and the dealer needs the game.
  Computer computer;
  PlayedGame game{PlayedGarage::StorePlayer(computer, [](PlayerProfile& player) { player.AddGold(2000); })};
  PlayedDealer dealer{game};
};

TEST_F(DealerCutscenes, TheFirstShowsBothSidesAndFillsHisWallet) {
  Handover::Dealer.ScreenMode = ShowroomMode::Tutorial_BuyCar;
  Begin(ScreenID::ShowroomCutscene);
  game.Wait(3);
  game.Picture("ShowroomCutscene-welcome");
  // Escape here and the tap below try to get out of the film. That ShowroomCutscene is still the
  // current screen after both sides were shown proves that they couldn't.
  game.Press("Escape");
  game.Wait(6);
  game.Tap("640,400");
  game.Picture("ShowroomCutscene");
  EXPECT_FALSE(Room().CurrentCarVisuals()->HasRust());
  game.Wait(6);
  game.Picture("ShowroomCutscene-unloved");
  EXPECT_TRUE(Room().CurrentCarVisuals()->HasRust());
  ASSERT_EQ(game.CurrentScreen(), ScreenID::ShowroomCutscene) << "nothing interrupts it";

  ASSERT_TRUE(game.ReachPopUp(kLongestCutscene));
  game.Picture("ShowroomCutscene-cash");
  game.Confirm();
  ASSERT_TRUE(game.Reach(ScreenID::Showroom) && dealer.AwaitCar());
  game.Picture("Showroom-first");
  // An outright sum and not a rise. It holds for the profile that StorePlayer makes, to which the
  // fixture adds only gold.
  EXPECT_EQ(Player().GetCurrentCash(), 25000);
  EXPECT_FALSE(Room().ShowingLovedCar());
  EXPECT_TRUE(Room().CurrentCarVisuals()->HasRust());
  EXPECT_EQ(FadeQuad::Instance()->GetCurrentColor().A, 0);
}

TEST_F(DealerCutscenes, TheFirstGoesOnWhenItsPopUpIsRefused) {
  Player().AddCash(30000);
  // Read after the 30000 were added. The same sum at the end means that a refused pop-up has paid
  // nothing.
  const int cash = Player().GetCurrentCash();
  Handover::Dealer.ScreenMode = ShowroomMode::Tutorial_BuyCar;
  Handover::Dealer.LastSelectedCar = "DodgeCoronetRT";  // the one that it leaves standing
  Begin(ScreenID::ShowroomCutscene);
  // This one is up before the cutscene wants to show its own, which is then refused. Nobody
  // confirms anything here, yet the showroom must be reached.
  PopUpManager::Instance()->TryShowPopUp(PopUp::Named("Dealer/LovedOnly"), PopUpPriority::System);
  ASSERT_TRUE(game.Reach(ScreenID::Showroom, kLongestCutscene));
  EXPECT_TRUE(dealer.AwaitCar());
  EXPECT_EQ(Player().GetCurrentCash(), cash);
}

// No features were loaded, so both cutscenes have nothing to show and must give way to the
// showroom within five frames.
TEST_F(DealerCutscenes, LeaveWhenThereIsNoFeatureCar) {
  for (ScreenKey cutscene :
       {ScreenID::ShowroomFeatureCarCutscene, ScreenID::ShowroomManufacturerFeatureCarCutscene}) {
    // Set anew in each round, so that finding it false afterwards shows that this cutscene cleared
    // it on leaving.
    GameSystems::KickbackDisabled = true;
    Begin(cutscene);
    EXPECT_TRUE(game.Reach(ScreenID::Showroom, 5));
    EXPECT_FALSE(GameSystems::KickbackDisabled);
  }
}

TEST_F(DealerCutscenes, AFeatureCarIsIntroducedWhenItsTimeComesAndSoldAtItsDiscount) {
  // It starts at 13:00, an hour after the clock's noon, so he first finds it too early and without
  // a gold price.
  RunFeatures(Feature("FordGT", "", 70001, "01/06/2027 13:00:00"));
  ASSERT_TRUE(dealer.Enter("FordGT"));
  EXPECT_FALSE(ShowroomScreen::Active()->CostBox()->uiTxtGold->IsActive());
  game.Picture("Showroom-soon");
  // An hour away takes the clock from noon to the start at 13:00. The server's time has to be told
  // again after it, which also drops the cached feature cars.
  game.LeaveFor(3600);
  TellServerTime(DeviceClock::UtcNow());
  ASSERT_TRUE(game.Reach(ScreenID::ShowroomFeatureCarCutscene, 30));
  for (const char* shot : {"", "-2", "-3"}) {
    // The first character of an empty suffix is 0, so the first shot waits 3 seconds, and "-2" and
    // "-3" wait 5.5 each.
    game.Wait(*shot ? 5.5f : 3);
    game.Picture(std::string("ShowroomFeatureCarCutscene") + shot);
  }
  ASSERT_TRUE(game.Reach(ScreenID::Showroom, kLongestCutscene) && dealer.AwaitCar());
  game.Picture("Showroom-feature");
  EXPECT_TRUE(Record("FordGT").SeenTutorial);
  EXPECT_EQ(ShowroomScreen::Active()->CarsInList().size(), 1u);
  // The 2 is the PopupCarColorIndex that Feature writes.
  EXPECT_EQ(Room().CurrentCarVisuals()->CurrentColorIndex(), 2);

  const int gold = Player().GetCurrentGold();
  // It is a little after 13:00 and the feature ends at 14:40. That is less than the two
  // ExpiryWarningHours, so a warning stands between him and the purchase.
  EXPECT_FALSE(dealer.Buy(CostType::GOLD)) << "he is warned that it ends";
  EXPECT_NE(PopUpBody().find("in an hour"), std::string::npos);
  game.Press("Return");
  EXPECT_EQ(Player().GetCurrentGold(), gold) << "Enter alone buys nothing";
  // With the question still open, the clock goes on to about 15:00, past the end at 14:40.
  // Confirming must still charge the discounted price.
  game.LeaveFor(2 * 3600);
  game.Confirm();
  // The loved discount of 33 leaves 67 hundredths, in whole numbers: 101 gold would become 6767 /
  // 100, which is 67.
  EXPECT_EQ(gold - Player().GetCurrentGold(),
            CarDatabase::Instance().GetCar("FordGT")->GoldPrice(true) * 67 / 100)
      << "he pays what he was shown";
}

TEST_F(DealerCutscenes, AMakersCarsComeOneAfterAnother) {
  // The order counts: the cutscene has to show the cars in it, and the showroom has to list the
  // second of them second.
  const std::vector<std::string> cars = {"FordGT", "FordThunderbird", "FordMustangCobraJet",
                                         "FordShelbyMustangGT500"};
  std::string features;
  // Events count up from 70001, one for each car. The comma goes only between objects, since
  // features is still empty before the first.
  for (int event = 70001; const std::string& car : cars)
    features += (features.empty() ? "" : ",") + Feature(car, "Garrick", event++);
  RunFeatures(features);
  ASSERT_TRUE(dealer.ChooseMakerOf("FordGT")) << PlayedCareer::Where();
  ASSERT_TRUE(game.Reach(ScreenID::ShowroomManufacturerFeatureCarCutscene));
  // Each wait begins where the one before it ended, so the cars have to appear in the order of the
  // list. Between two of them there may be no car, hence the check of CurrentCarInfo before its
  // key.
  for (const std::string& car : cars)
    ASSERT_TRUE(game.StepUntil([&] {
      return Room().CurrentCarInfo() && Room().CurrentCarInfo()->Key == car;
    })) << car;
  ASSERT_TRUE(game.Reach(ScreenID::Showroom, kLongestCutscene) && game.ReachPopUp());
  EXPECT_EQ(PopUpTitle(), "TEXT_FMCAR_CAR1_INCENTIVE_TITLE");
  game.Confirm();
  EXPECT_TRUE(Record("FordGT").SeenTutorial);
  EXPECT_EQ(Room().CurrentCarInfo()->Key, "FordGT");
  EXPECT_EQ(ShowroomScreen::Active()->CarsInList().at(1)->Key, cars[1]) << "not by their speed";

  // Only the first car is open to him so far. Choosing the next one brings up the notice that it
  // is locked.
  ASSERT_TRUE(dealer.Choose(cars[1]));
  EXPECT_EQ(PopUpTitle(), "TEXT_FMCAR_DEALER_LOCKED_INFO_TITLE");
}

}  // namespace

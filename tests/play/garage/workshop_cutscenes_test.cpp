/*
 * Plays the workshop's cutscenes with one known car and follows them through the car's visuals,
 * the fade, the camera and the screen on top. The fixture stores a player who drives that car,
 * then starts the game and enters the garage. One test watches a restoration from wreck to
 * finished car and back; the other compares a car without a feature entry with the same car once
 * it has one.
 */
#include "career/feature_car_controller.h"
#include "career/feature_car_database.h"
#include "handover/garage.h"
#include "profile/player_profile.h"
#include "race_scene/cameras/sequence_manager.h"
#include "screens/garage/camera/garage_camera_manager.h"
#include "screens/garage/scene_manager_garage.h"
#include "support/played_garage.h"
#include "ui/popups/bubble_manager.h"
#include "ui/stack/screens/dealer_screens.h"
#include "ui/stack/screens/garage_screens.h"
#include "ui/stack/vexa_screen_manager.h"
#include "visuals/car/car_visuals.h"
#include "widgets/loading/fade_quad.h"

namespace {

class WorkshopCutscenes : public testing::Test {
 protected:
  void SetUp() override {
    PlayedGarage::StorePlayer(computer, [](PlayerProfile& player) {
      player.GiveCar(kCar, 0, 0, player.IsCarOwned(kCar), false);
      player.SetCurrentlySelectedCarDBKey(kCar);
    });
    // Started only now, hence the optional: the game must find the profile with this car already
    // stored.
    game.emplace(computer);
    ASSERT_TRUE(PlayedGarage(*game).Enter());
  }
  // Looked up at each call, so a car rebuilt in the meantime is seen as well.
  static const CarVisuals& Car() { return *SceneManagerGarage::Instance()->currentCarVisuals; }

  static constexpr const char* kCar = "FordMustangGT390";
  Computer computer;
  std::optional<PlayedGame> game;
};

TEST_F(WorkshopCutscenes, AWreckIsRestoredStageByStageAndPutBack) {
  VexaScreenManager::Instance()->PushScreen(ScreenID::WorkshopCutscene);
  game->Wait(3);
  game->Press("Escape");
  game->Picture("WorkshopCutscene-wreck");
  // The body is done first and then the tyres: at 3 they stand at 3 and 0, at 7 at 5 and 2.
  for (int stage = 0; stage <= 10; ++stage) {
    ASSERT_TRUE(game->StepUntil([=] {
      return Car().BodyRestorationStage() == std::min(stage, 5) &&
             Car().TyreRestorationStage() == std::max(stage - 5, 0);
    })) << stage;
    game->Wait(0.6f);
    if (stage == 5) game->Picture("WorkshopCutscene");
    if (stage == 10) game->Picture("WorkshopCutscene-tyres");
  }
  EXPECT_TRUE(Car().CurrentlyAppliedLivery);
  ASSERT_TRUE(game->StepUntil([] { return Car().BodyRestorationStage() == 0; }));
  EXPECT_FALSE(Car().CurrentlyAppliedLivery);
  EXPECT_EQ(FadeQuad::Instance()->GetCurrentColor().A, 1) << "nobody sees it rust again";
  game->Step(2);
  EXPECT_EQ(VexaScreenManager::Instance()->PeekScreen(), ScreenID::ShowroomCutscene);
}

TEST_F(WorkshopCutscenes, AFeatureCarIsCelebratedAndAnyOtherLetsThePlayerGo) {
  const auto expectWorkshop = [&] {
    ASSERT_TRUE(game->Reach(ScreenID::Workshop));
    game->Wait(1);
    EXPECT_EQ(FadeQuad::Instance()->GetCurrentColor().A, 0);
    EXPECT_EQ(SequenceManager::Instance()->ActiveSequence()->Owner()->Name(), "Swipe_Sequence");
    EXPECT_FALSE(GarageCameraManager::Instance()->SuppressAutoCams);
  };
  // The database has no entry for this car yet, so the cutscene must hand the player back to the
  // workshop with the fade clear and the automatic cameras working.
  VexaScreenManager::Instance()->PushScreen(ScreenID::WorkshopFeatureLiveryCutscene);
  game->Wait(1);
  expectWorkshop();
  game->CloseNotices();

  FeatureCarDatabase::Instance().ProcessEventAssetDataString(R"({ "FeatureCars": [
      { "Car": "FordMustangGT390", "StartDate": "01/06/2027", "EndDate": "10/06/2027" } ] })");
  // Completion is read from the length of this list, and at full length the cutscene is due
  // without being pushed.
  FeatureCarController::GetFeatureCarConfig(kCar)->GetProfileData().EventsCompleted.resize(
      FeatureCarController::NumFeatureEvents);
  ASSERT_TRUE(game->Reach(ScreenID::WorkshopFeatureLiveryCutscene));
  for (const char* shot : {"nose", "flank", "above"}) {
    ASSERT_TRUE(game->StepUntil([] { return !BubbleManager::Instance()->Messages().empty(); }));
    game->Wait(3);
    game->Picture(std::string("WorkshopFeatureLiveryCutscene-") + shot);
    // Lets time pass before the next search, which would be content with a bubble that is still
    // up.
    game->Wait(1.5f);
  }
  expectWorkshop();
  EXPECT_FALSE(Handover::Garage.PendingPopupManufacturerFeatureCar);
}

}  // namespace

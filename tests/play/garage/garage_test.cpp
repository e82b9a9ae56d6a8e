// The workshop, the garage behind it, and its camera.
#include <gtest/gtest.h>

#include "cars/car_info.h"
#include "engine/draw/camera.h"
#include "engine/draw/mesh_renderer.h"
#include "engine/draw/particles.h"
#include "engine/object/world.h"
#include "handover/online.h"
#include "profile/player_profile.h"
#include "race_scene/effects/audio_triggers.h"
#include "race_scene/race/race_controller.h"
#include "screens/garage/camera/garage_cam_behaviour.h"
#include "screens/garage/camera/garage_camera_manager.h"
#include "screens/garage/garage_mode_switch.h"
#include "screens/garage/scene_manager_garage.h"
#include "support/on_screen.h"
#include "support/played_garage.h"
#include "support/played_race.h"
#include "ui/attention.h"
#include "ui/popups/pop_up_manager.h"
#include "ui/stack/screens/garage_screens.h"
#include "ui/stack/screens/home_screens.h"
#include "ui/stack/vexa_screen_manager.h"
#include "visuals/car/car_visuals.h"
#include "widgets/loading/fade_quad.h"

namespace {

using View = GarageCameraManager::GarageCameraState;

// A new player in his workshop.
class Garage : public testing::Test {
 protected:
  void SetUp() override { ASSERT_TRUE(garage.Enter()); }

  static View CurrentView() { return GarageCameraManager::Instance()->CurrentState(); }
  static Vector3 CameraPlace() { return Camera::Main()->Owner()->Position(); }
  // The tiles have come in when the screen's animation state is IN. While the camera is close to
  // the car they are away.
  static bool HasTiles() {
    return VexaScreenManager::Instance()->ActiveVexaScreen()->CurrentAnimState == VexaScreen::AnimState::IN;
  }
  // The 1.2 seconds let the camera and the tiles come to rest, so callers can check the result at
  // once.
  void Do(const char* script) {
    game.Play(script);
    game.Wait(1.2f);
  }

  // Built in this order: the player is stored on the computer before the game starts, and the
  // garage is played through that game.
  Computer computer;
  PlayedGame game{PlayedGarage::StorePlayer(computer)};
  PlayedGarage garage{game};
};

TEST_F(Garage, IsHiddenAtHomeAndKeepsItsCar) {
  game.Picture("Workshop-first");
  // Kept across the visit home. The comparison afterwards shows that the same object came back and
  // that no second car was loaded.
  const Ref car = SceneManagerGarage::currentCar();
  ASSERT_TRUE(car && car->IsActive());
  game.Press("Escape");
  ASSERT_TRUE(game.Reach(ScreenID::Home));
  // At home the garage is only switched off, and Instance still finds it. For a race it is freed,
  // and IfThere finds nothing.
  EXPECT_FALSE(SceneManagerGarage::Instance()->Owner()->IsActive());
  EXPECT_FALSE(car->IsActive());
  ASSERT_TRUE(garage.Enter());
  EXPECT_EQ(SceneManagerGarage::currentCar(), car);
  EXPECT_TRUE(car->IsActive());
}

TEST_F(Garage, IsFreedForARaceAndIsThereAfterIt) {
  PlayedRace race(game);
  race.Start(race.FirstLadderRace());
  EXPECT_FALSE(SceneManagerGarage::IfThere());
  ASSERT_TRUE(race.DriveTo(RaceStateEnum::race));
  RaceController::Instance()->BackToFrontend();
  ASSERT_TRUE(garage.ReachWorkshop());
  // The car has to stand in the middle of the room again, with nothing left on it of the race's
  // visuals.
  EXPECT_EQ(SceneManagerGarage::currentCar()->Position(), Vector3(0));
  EXPECT_FALSE(SceneManagerGarage::Instance()->currentCarVisuals->RaceVisuals);
  game.Picture("Workshop-after-race");
}

TEST_F(Garage, RevealsOnlyTheCarThatWasAskedForLast) {
  const Ref room = SceneManagerGarage::Instance();
  // Shared with the handler below, which is added without an owner and may therefore live longer
  // than this function's own variables.
  const auto reveals = std::make_shared<int>(0);
  room->OnLoadCar.Add(nullptr, [reveals] { ++*reveals; });
  const CarGaragePtr own = Player().GetCurrentCar();
  own->AppliedLiveryName = "a_livery_that_never_comes";
  // Given up while it waits for its livery, and at each step on the way to its reveal.
  for (int frames = 0; frames < 4; ++frames) {
    // Only the first round starts with the livery's name, as the next line clears it, and there
    // the load is given up after 0 frames. The later rounds load without a livery and get 1, 2 and
    // 3 frames before FordGT is asked for.
    room->LoadCurrentCar();
    own->AppliedLiveryName.clear();
    game.Step(frames);
    *reveals = 0;
    room->LoadCar("FordGT");
    ASSERT_TRUE(game.StepUntil([&] { return room->CarIsLoaded(); }));
    EXPECT_TRUE(room->currentCarVisuals->Owner()->Name().starts_with("FordGT")) << frames;
    // Ten more frames in which the load that was given up could still reveal its car. The count
    // has to stay at 1.
    game.Step(10);
    EXPECT_EQ(*reveals, 1) << frames;
  }
}

TEST_F(Garage, ComesCloserByClickAndWheelAndGoesBackByThemAndByKeys) {
  // The steps build on one another: each starts in the view where the one before it ended. So the
  // same tap leads closer from afar and back from close by, while a drag from afar and a tap on
  // his money change nothing.
  const std::pair<const char*, View> steps[] = {{"tap 640,400", View::Zoomed},
                                                {"tap 640,400", View::UnZoomed},
                                                {"wheel 1", View::Zoomed},
                                                {"wheel -1", View::UnZoomed},
                                                {"tap 640,400", View::Zoomed},
                                                {"key Escape", View::UnZoomed},
                                                {"wheel 1", View::Zoomed},
                                                {"key Return", View::UnZoomed},
                                                {"drag 500,400 700,400", View::UnZoomed},
                                                {"tap 560,670", View::UnZoomed},  // on his money
                                                {"tap 100,600", View::Zoomed}};
  for (const auto& [script, view] : steps) {
    Do(script);
    ASSERT_EQ(CurrentView(), view) << script;
    // The tiles are there only from afar. No view may leave a fade over the picture or lead to
    // another screen.
    EXPECT_EQ(HasTiles(), view == View::UnZoomed) << script;
    EXPECT_EQ(FadeQuad::Instance()->GetCurrentColor().A, 0) << script;
    EXPECT_EQ(game.CurrentScreen(), ScreenID::Workshop) << script;
  }
}

TEST_F(Garage, NobodySpeaksToWhoAdmiresHisCar) {
  Do("tap 640,400");
  // The message is meant for this very screen, but it has to wait as long as the camera is close.
  // Going back with Escape is what lets it come.
  Attention::Await({.Says = PopUp::Named("Objectives/Dealer"), .At = ScreenID::Workshop});
  game.Wait(2);
  EXPECT_FALSE(PopUpManager::Instance()->isShowingPopUp());
  Do("key Escape");
  ASSERT_EQ(PopUpTitle(), "TEXT_POPUPS_CARDEALER_INTRO_TITLE");

  // What is urgent pushes that aside, and it comes back.
  EXPECT_TRUE(
      PopUpManager::Instance()->TryShowPopUp(PopUp::Named("Home/QuitApp"), PopUpPriority::SystemUrgent));
  EXPECT_EQ(PopUpTitle(), "TEXT_BUTTON_QUIT");
  game.Cancel();
  EXPECT_EQ(PopUpTitle(), "TEXT_POPUPS_CARDEALER_INTRO_TITLE");
}

TEST_F(Garage, CirclesTheCarAsItIsDraggedAndStaysInTheRoom) {
  Do("tap 640,400");
  // Both are taken before the drag, since the camera's own right turns along with it.
  const Vector3 before = CameraPlace(), right = Camera::Main()->Owner()->Right();
  Do("drag 500,400 700,400");
  // The drag goes to the right, so the camera has to move more than 1 to the left, measured along
  // its old right.
  EXPECT_LT(glm::dot(CameraPlace() - before, right), -1) << "the near side of the car follows the finger";
  for (int side = 1; side <= 3; ++side) {
    Do("drag 400,400 850,400");
    game.Picture(Format("Workshop-side{0}", side));
  }
  for (const char* drag : {"drag 640,600 640,130", "drag 640,130 640,600"}) {
    Do(drag);
    // The tenth character is the first digit of the height at which the drag starts. The '6' of
    // 600 belongs to the drag that ends at the upper limit, about 4, and the '1' of 130 to the one
    // that ends at the lower limit, about 0.2.
    EXPECT_NEAR(CameraPlace().y, drag[9] == '6' ? 4 : 0.2f, 0.2f);
    // At either limit the camera must still keep its distance from LookAt, so it moves on a sphere
    // and isn't just pushed up or down.
    EXPECT_NEAR(glm::distance(CameraPlace(), World::Find("LookAt")->Position()),
                GarageCamBehaviour::GetIdealDistanceFromCar(), 0.01f);
    game.Picture(drag[9] == '6' ? "Workshop-above" : "Workshop-below");
  }
}

TEST_F(Garage, ShowsAFilmToWhoLeavesItAloneUntilHeDrags) {
  // After 9 seconds the film hasn't begun, and after 14 it has.
  game.Wait(9);
  EXPECT_EQ(CurrentView(), View::UnZoomed);
  game.Wait(5);
  // Six looks, six seconds apart: the film has to be running at each of them.
  for (int shot = 1; shot <= 6; ++shot) {
    ASSERT_EQ(CurrentView(), View::ZoomedCameras);
    game.Picture(Format("Workshop-film{0}", shot));
    game.Wait(6);
  }
  // The drag ends the film close to the car, where he can go on turning it, and leaves no fade
  // behind.
  Do("drag 500,400 700,400");
  EXPECT_EQ(CurrentView(), View::Zoomed);
  EXPECT_EQ(FadeQuad::Instance()->GetCurrentColor().A, 0);
}

// Nobody heats his room for a film that nobody sees.
TEST_F(Garage, TheFilmEndsWhenNobodyComesAndBeginsAgainForWhoDoes) {
  // The film's own length and 20 seconds more, which cover the wait before it as well.
  game.Wait(20 + GarageCameraManager::FilmLength);
  EXPECT_EQ(CurrentView(), View::UnZoomed);
  // Another minute without a hand on the game must not start it again.
  game.Wait(60);
  EXPECT_EQ(CurrentView(), View::UnZoomed);
  // A key shows that somebody is there, and the wait for the film begins anew.
  Do("key LeftArrow");
  game.Wait(14);
  EXPECT_EQ(CurrentView(), View::ZoomedCameras);
}

TEST_F(Garage, HasAWelderWhoseSparksComeWithHisSound) {
  EXPECT_FALSE(World::Find("WelderSparks"));
  World::FindFirst<AudioTrigger>()->Play();
  game.Wait(0.6f);
  ASSERT_TRUE(World::Find("WelderSparks"));
  game.Picture("Workshop-welder");
  game.Wait(3);
  // The object is still found when the sparks are over. Only its particles have stopped.
  EXPECT_FALSE(World::Find("WelderSparks")->Get<ParticleSystem>()->IsPlaying());
}

TEST_F(Garage, ChangesItsLightForOnlineRacesOnceTheyAreOpen) {
  // SetUp ends in the workshop, so the active screen is a WorkshopScreen and the cast holds.
  auto* screen = static_cast<WorkshopScreen*>(VexaScreenManager::Instance()->ActiveScreen());
  // Online races aren't open to a new player. The button brings only a notice, and the mode stays
  // as it was.
  screen->OnModeSwitch();
  ASSERT_TRUE(game.ReachPopUp());
  game.CloseNotices();
  EXPECT_FALSE(Handover::GarageInMultiplayerMode);

  // Runs the switch itself, without the button that has just refused, so the test needs no long
  // career. The screen carries the routine.
  screen->StartRoutine(World::FindFirst<GarageModeSwitch>()->Switch(nullptr));
  game.Wait(1);
  EXPECT_TRUE(Handover::GarageInMultiplayerMode);
  // One set of things takes the place of the other, and the walls get the light map that goes with
  // it.
  EXPECT_TRUE(World::Find("MultiAssets") && !World::Find("SingleAssets"));
  EXPECT_EQ(World::Find("Walls")->Get<MeshRenderer>()->SharedMaterial()->GetTexture("_LightMap")->Path(),
            "Garage/LightMulti");
  EXPECT_FALSE(GarageCameraManager::Instance()->SuppressZoomView);
  game.Picture("Workshop-online");
}

TEST(GarageOfAWinner, HasABannerForEachBoss) {
  Computer computer;
  // The function is asked along the career. It says false until he owns a car of the fourth tier,
  // then marks the first three bosses as beaten and ends the career there.
  computer.StoreCareerUntil([](PlayerProfile& player) {
    if (player.GetHighestCarTierOwned() < eCarTier::TIER_4) return false;
    for (eCarTier tier : {eCarTier::TIER_1, eCarTier::TIER_2, eCarTier::TIER_3})
      player.SetBossChallengeState(tier, BossChallengeStateEnum::FINISHED);
    return true;
  });
  PlayedGame game(computer);
  ASSERT_TRUE(PlayedGarage(game).Enter());
  // Raised before each comparison, so the first poster is number 1. Posters 1 to 3 have to be on
  // show and any after them hidden, which relies on their order under Posters.
  int banner = 0;
  for (const SceneObject* poster : World::Find("Posters")->Children())
    EXPECT_EQ(poster->IsActive(), ++banner <= 3);
  game.Picture("Workshop");
}

}  // namespace

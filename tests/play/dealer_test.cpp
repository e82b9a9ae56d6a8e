// The makers, the showroom, and buying a car there.
#include <gtest/gtest.h>

#include "data/cars/car_database.h"
#include "data/currency_database.h"
#include "economy/arrival_manager.h"
#include "engine/draw/camera.h"
#include "handover/dealer.h"
#include "screens/garage/scene_manager_garage.h"
#include "screens/showroom/scene_manager_showroom.h"
#include "screens/showroom/showroom_camera_manager.h"
#include "screens/showroom/showroom_screen.h"
#include "support/played_dealer.h"
#include "support/played_garage.h"
#include "ui/lists/horizontal_list.h"
#include "ui/popups/pop_up_manager.h"
#include "ui/stack/vexa_screen_manager.h"
#include "visuals/car/car_visuals.h"

namespace {

constexpr const char* kCar = "FordThunderbird";

// Returns the computer it was given, so that the player can be stored inside the initialiser of
// the game, before the game starts and reads him.
const Computer& WithRichPlayer(Computer& computer) {
  PlayedGarage::StorePlayer(computer, [](PlayerProfile& player) {
    player.AddCash(200000);
    player.AddGold(2000);
  });
  return computer;
}

// A player with one car and money for more, in his workshop.
class Dealer : public testing::Test {
 protected:
  void SetUp() override { ASSERT_TRUE(garage.Enter()); }

  static SceneManagerShowroom& Room() { return *SceneManagerShowroom::Instance(); }
  static const CarInfo& Model(const std::string& key) { return *CarDatabase::Instance().GetCar(key); }
  // Wraps the angle into 0 to 360, so that a car turned by -24.8 degrees reads as 335.2 whichever
  // way it got there.
  static float Yaw() { return Repeat(Room().CurrentCar()->LocalEuler().y, 360); }

  // The order of these members is a rule: they are made from top to bottom. The computer must
  // exist before the game that runs on it, and the game before the two helpers that play it.
  Computer computer;
  PlayedGame game{WithRichPlayer(computer)};
  PlayedGarage garage{game};
  PlayedDealer dealer{game};
};

TEST_F(Dealer, ShowsACarFromBothSidesAndWithoutMenus) {
  garage.PressTile(WorkshopScreen::MenuItems::Showroom);
  ASSERT_TRUE(game.Reach(ScreenID::Manufacturer));
  game.Wait(1);
  game.Picture("Manufacturer");
  game.Press("LeftArrow");
  game.Wait(0.5f);
  game.Picture("Manufacturer-tier");
  game.Tap("LargeIconButton");
  ASSERT_TRUE(game.Reach(ScreenID::Showroom));
  game.Picture("Showroom-back");
  // The tier was chosen by tapping the maker's large button, so the list must hold cars of the
  // lowest picture's tier and no others.
  for (const CarInfo* car : ShowroomScreen::Active()->CarsInList())
    EXPECT_EQ(car->BaseCarTier, eCarTier::TIER_5);
  ASSERT_TRUE(dealer.AwaitCar());
  game.Picture("Showroom-tier5");
  // One Escape leaves the showroom and the next the makers. Back in the workshop the showroom's
  // scene has to be gone and the player's own car switched on again.
  game.Press("Escape");
  game.Press("Escape");
  ASSERT_TRUE(garage.ReachWorkshop());
  EXPECT_FALSE(SceneManagerShowroom::Instance());
  EXPECT_TRUE(SceneManagerGarage::currentCar()->IsActive());

  ASSERT_TRUE(dealer.Enter(kCar));
  EXPECT_NEAR(Yaw(), 335.2f, 0.1f);
  EXPECT_FALSE(Room().CurrentCarVisuals()->HasRust());
  game.Picture("Showroom-loved");
  // The other side shows the same model rusty, turned to 140 degrees instead of 335.2, with the
  // camera beyond -4 on the z axis.
  ASSERT_TRUE(dealer.ShowSide(false));
  EXPECT_NEAR(Yaw(), 140, 0.1f);
  EXPECT_TRUE(Room().CurrentCarVisuals()->HasRust());
  EXPECT_LT(Camera::Main()->Owner()->Position().z, -4);
  game.Picture("Showroom");

  ASSERT_TRUE(dealer.ShowSide(true));
  game.Tap("728,200");  // the second paint
  game.Wait(0.5f);
  EXPECT_EQ(Room().CurrentCarVisuals()->CurrentColorIndex(), 1);
  game.Tap("640,400");
  ASSERT_TRUE(game.Reach(ScreenID::ShowroomFreeCam, 30));
  game.Wait(1.2f);
  game.Picture("ShowroomFreeCam");
  // Six long drags in the same direction ask for far more turning than is allowed, so the camera
  // ends at its limit and not wherever the last drag happened to stop.
  for (int i = 0; i < 6; ++i) game.Play("drag 1100,400 200,300 0.3s");
  game.Wait(2);
  game.Picture("ShowroomFreeCam-turned");
  // Only the direction on the ground is compared. Normalising x and z takes out the camera's
  // distance and height, so the check is about the angle alone.
  const Vector3 place = Camera::Main()->Owner()->Position();
  EXPECT_NEAR(glm::normalize(Vector2(place.x, place.z)).x, -0.76f, 0.07f) << "it stops at its limit";
  game.Press("Escape");
  // Coming back from the free camera must keep both the car and the second paint, which was chosen
  // before it was opened.
  ASSERT_TRUE(game.Reach(ScreenID::Showroom, 30));
  ASSERT_TRUE(dealer.AwaitCar());
  EXPECT_EQ(ShowroomScreen::Active()->ColourList()->SelectedIndex(), 1);
  EXPECT_EQ(Room().CurrentCarInfo()->Key, kCar);
}

// The cash is read before the purchase, and afterwards exactly the model's price must be missing.
// The new car becomes the current one, and its tyres are at level 0, so it comes without that
// upgrade.
TEST_F(Dealer, DeliversForCashAfterAWait) {
  const int cash = Player().GetCurrentCash();
  ASSERT_TRUE(dealer.BuyAndDrive(kCar));
  EXPECT_EQ(Player().GetCurrentCash(), cash - Model(kCar).BuyPrice(false));
  EXPECT_EQ(Player().GetCurrentCar()->StatusOf(eUpgradeType::TYRES).levelFitted, 0);
}

}  // namespace

/*
 * Checks what moves or reads the GUI camera: shakes, zooms, conversions between pixels and units,
 * and grabbed pictures. Most tests use the shared fixture and step its game by whole frames of a
 * sixtieth of a second, so the expected values follow from the frame count. The grabs need real
 * pixels and therefore make a small game of their own that draws.
 */
#include "engine/draw/draw.h"
#include "ui/cameras/gui_camera_shake.h"
#include "ui/cameras/screen_grabber.h"
#include "ui/cameras/ui_utils.h"
#include "ui/spare/gui_camera_zoom.h"
#include "ui/ui_fixture.h"

class Cameras : public UiFixture {};

TEST_F(Cameras, OverlappingShakesLeaveTheCameraWhereItWas) {
  SceneObject* camera = GUICamera::Instance()->Owner();
  const Vector3 rest = camera->Position();
  auto* first = camera->Add<GUICameraShake>();
  first->SetCurve(Curve::Linear(0, 20, 0.6f, 20));
  mGame.Step(10);
  EXPECT_NE(camera->Position(), rest);
  // The second shake starts while the first has the camera out of place. After 30 more frames the
  // first has had 40, or 0.67 of its 0.6 seconds, and is gone; the second has had 0.5. A Ref can
  // tell whether its shake is still there, a plain pointer can't.
  const Ref<GUICameraShake> second = camera->Add<GUICameraShake>();
  second->SetCurve(Curve::Linear(0, 20, 0.6f, 20));
  mGame.Step(30);
  EXPECT_TRUE(second);
  EXPECT_EQ(camera->GetAll<GUICameraShake>().size(), 1u);
  second->ShakeOver();
  EXPECT_EQ(camera->Position(), rest);
}

TEST_F(Cameras, AZoomEndsAtOne) {
  SceneObject* camera = GUICamera::Instance()->Owner();
  auto* zoom = camera->Add<GUICameraZoom>();
  *static_cast<Curve*>(zoom->Field("ZoomCurve")) = Curve::Linear(0, 1, 0.5f, 2);
  // The curve climbs from 1 to 2 in half a second. After 20 frames, a third of a second, it is at
  // 1.67; after 40 it is over, and the size is back at 1.8 rather than at twice that.
  zoom->StartZoom();
  mGame.Step(20);
  EXPECT_NEAR(camera->Get<Camera>()->Size, 1.8f * (1 + 20 / 30.0f), 1e-3f);
  mGame.Step(20);
  EXPECT_NEAR(camera->Get<Camera>()->Size, 1.8f, 1e-5f);
}

TEST_F(Cameras, PlacesOnTheScreenBecomeUnits) {
  // 200 pixels make a unit here, so 200 to the right and 100 down become 1 and -0.5.
  const Vector3 point = GUICamera::Instance()->ScreenToCameraSpace({640 + 200, 360 - 100, 0});
  EXPECT_NEAR(point.x, 1, 1e-4f);
  EXPECT_NEAR(point.y, -0.5f, 1e-4f);
  EXPECT_EQ(GUICamera::PixelToHomScreenCoords({1280, 0}), Vector2(1, -1));
}

TEST_F(Cameras, OffsetsGrowWithTheScreen) {
  auto* sign = new SceneObject("Sign");
  sign->SetLocalPosition(1, 1, 1);
  // The offsets add up: x gets 5.12 - 2.56 = 2.56, which counts as 3.2 on this screen, and y gets
  // 1.92, which counts as 1.8. The 1 for z is added as it is.
  UIUtils::XAdjustWithResolution(sign, 5.12f);
  UIUtils::YAdjustWithResolution(sign, 3.84f);
  UIUtils::AdjustPositionWithResolution(sign, {-2.56f, -1.92f, 1});
  UIUtils::AdjustPositionWithResolution(nullptr, {1, 1, 1});
  EXPECT_LT(glm::distance(sign->LocalPosition(), {1 + 3.2f, 1 + 1.8f, 2}), 1e-5f);
}

TEST(Grabs, KeepTheNextFinishedPicture) {
  TestGame game(TestGame::Drawing, 320, 180);
  auto* camera = (new SceneObject("GUICamera"))->Add<Camera>();
  camera->Background = {1, 0.5f, 0, 1};
  auto* grabber = camera->Owner()->Add<ScreenGrabber>();
  game.Step();
  EXPECT_FALSE(grabber->GrabReady());
  grabber->Grab();
  game.Step();
  ASSERT_TRUE(grabber->GrabReady());
  // The picture has to keep the colour of the frame it was taken in, not this later one.
  camera->Background = Colours::Black;
  game.Step();
  const Image picture = grabber->GetGrabTexture()->Read();
  EXPECT_EQ(picture.Width, 320);
  EXPECT_EQ(picture.Pixels[0], 255);
  EXPECT_NEAR(picture.Pixels[1], 128, 1);

  Draw::TargetsLost();
  EXPECT_TRUE(grabber->GrabReady()) << "it was fetched in time";
  // This time the targets go right after the frame of the grab, with no further frame or Read
  // between, so there is no picture to hand out.
  grabber->Grab();
  game.Step();
  Draw::TargetsLost();
  EXPECT_FALSE(grabber->GetGrabTexture());
}

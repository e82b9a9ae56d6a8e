/*
 * Has the snapshot manager draw a car's picture, puts it on a stage built from a template, and
 * starts sharing from there. Share makes the instance, Take asks for the picture, and Show is
 * called back with it to reveal the stage. The instance destroys its own object once
 * ScreenshotCapture::Poses reports false.
 */
#include "objectives/new_car_photo.h"

#include <algorithm>

#include "cars/car_database.h"
#include "engine/app/screen.h"
#include "engine/kit/sprite.h"
#include "engine/kit/text_sprite.h"
#include "engine/object/template.h"
#include "profile/player_profile.h"
#include "screens/showroom/room/scene_manager_showroom.h"
#include "social/screenshot_capture.h"
#include "social/social_controller.h"
#include "texts/localisation_manager.h"
#include "ui/cameras/gui_camera.h"
#include "visuals/snapshots/car_snapshot_manager.h"

COMPONENT(NewCarPhoto)

static constexpr float kWidth = 1100;  // of the car's picture, where the screen has room for it

static Ref<NewCarPhoto> gPhoto;

void NewCarPhoto::Share(const std::string& carKey) {
  if (gPhoto) return;  // he has pressed twice
  gPhoto = BuildTemplate("Garage/NewCarPhoto")->Get<NewCarPhoto>();
  gPhoto->Take(carKey);
}

// The car comes into a slot that nobody looks at: where the garage's stands, or the showroom's.
void NewCarPhoto::Take(const std::string& carKey) {
  using Slot = CarSnapshotManager::Slot;
  // A screen scale of 1.5 asks for 1650 pixels; the clamp keeps the request between 1100 and 2200.
  const CarSnapshotConfig picture{CarSnapshotType::VSScreenLeft,
                                  RoundToInt(kWidth * Clamp(Screen::Scale(), 1.0f, 2.0f))};
  const bool isAtDealer = SceneManagerShowroom::IfThere() != nullptr;
  mName = CarDatabase::Instance().GetCarShortName(carKey);
  Name->Text = ToUpper(LocalisationManager::Translate(CarDatabase::Instance().GetCar(carKey)->LongName()));
  ScreenshotCapture::Poses.Add({this, [this](bool poses) {
                                  if (!poses) Destroy(Owner());
                                }});
  CarSnapshotManager::Instance().GenerateSnapshot(
      *Player().GetCarFromID(carKey), picture, isAtDealer ? Slot::GarageCar : Slot::CarSelectCar,
      isAtDealer ? Slot::GarageLivery : Slot::CarSelectLivery, {this, &NewCarPhoto::Show});
}

void NewCarPhoto::Show(Asset<Texture> picture) {
  const float room = 0.86f * GUICamera::ScreenWorldWidth() * kPixelsPerUnit;
  // Divides by the real width, so a picture of 2200 pixels is shown at 0.5 where there is room for
  // 1100. Without a picture the stage still comes up and sharing goes on.
  if (picture) Car->Show(picture, std::min(kWidth, room) / static_cast<float>(picture->Width()));
  Stage->SetActive(true);
  SocialController::OnShareButton(SocialController::MessageType::NEW_CAR, mName, false);
}

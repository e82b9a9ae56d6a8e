// The showroom without its menus: the car, and its name.
#include "cars/car_database.h"
#include "handover/dealer.h"
#include "screens/showroom/room/scene_manager_showroom.h"
#include "screens/showroom/room/showroom_camera_manager.h"
#include "ui/stack/screens/dealer_screens.h"
#include "ui/stack/vexa_screen.h"
#include "widgets/bars/common_ui.h"

// Shows the car's long name in an overlay of the navigation bar. It sets the camera's IsZoomedIn
// itself, so the flag also holds when the screen comes or goes without SwitchToZoomed or
// SwitchToUnZoomed.
class ShowroomFreeCam : public VexaScreen {
 public:
  ScreenKey ID() const override { return ScreenID::ShowroomFreeCam; }

  void OnActivate(bool alreadyOnStack) override {
    ShowroomCameraManager::Instance()->IsZoomedIn = true;
    const CarInfo& car = *CarDatabase::Instance().GetCar(Handover::Dealer.LastSelectedCar);
    // On a return to this screen the room may hold another car or none, so the selected one is
    // loaded again.
    if (alreadyOnStack) SceneManagerShowroom::Instance()->LoadCarInShowroom(car);
    CommonUI::Instance()->NavBar()->SetOverlayTitle(car.LongName());
    CommonUI::Instance()->NavBar()->ShowOverlay(true);
  }

  void OnDeactivate() override {
    CommonUI::Instance()->NavBar()->ShowOverlay(false);
    if (const Ref camera = ShowroomCameraManager::IfThere()) camera->IsZoomedIn = false;
  }
};

COMPONENT(ShowroomFreeCam)

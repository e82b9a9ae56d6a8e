/*
 * Answers whether the garage is zoomed in and passes on requests to zoom out; without a camera the
 * answer is false and a request does nothing.
 */
#include "screens/garage/garage_camera_manager.h"

#include "handover/garage.h"

AT_START {
  Ask::IsGarageZoomedIn.AnswerWith([] {
    const Ref<GarageCameraManager> camera = GarageCameraManager::Instance();
    return camera && camera->IsZoomedIn();
  });
  Handover::GarageZoomOutWanted.Add(+[] {
    if (const Ref<GarageCameraManager> camera = GarageCameraManager::Instance()) camera->SwitchToUnZoomed();
  });
}

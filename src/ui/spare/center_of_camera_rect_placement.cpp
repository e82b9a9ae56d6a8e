/*
 * Turns the middle of the main camera's pixel area into a local position, at creation and again in
 * each frame.
 */
#include "ui/spare/center_of_camera_rect_placement.h"

#include "engine/app/screen.h"
#include "engine/draw/camera.h"
#include "ui/cameras/resolution_manager.h"

COMPONENT(CenterOfCameraRectPlacement)

void CenterOfCameraRectPlacement::UpdatePos() {
  const Camera* camera = Camera::Main();
  if (!camera) return;
  const Rect view = camera->PixelArea();
  // Height is taken off because y counts down from the top edge: a view from 0 to 1080 on a screen
  // 1080 high gives -540 before the division.
  Owner()->SetLocalPosition(
      (view.X + view.Width / 2) / ResolutionManager::PixelDensity,
      (view.Y + view.Height / 2 - static_cast<float>(Screen::Height())) / ResolutionManager::PixelDensity,
      Owner()->LocalPosition().z);
}

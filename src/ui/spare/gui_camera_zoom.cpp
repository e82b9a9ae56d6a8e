/*
 * Runs a curve over the elapsed seconds on the zoom of the UI camera, and can blank a camera by
 * emptying its list of layers.
 */
#include "ui/spare/gui_camera_zoom.h"

#include "engine/object/time.h"
#include "ui/cameras/gui_camera.h"

COMPONENT(GUICameraZoom)
COMPONENT(HideCamera)

void GUICameraZoom::StartZoom() {
  mElapsed = 0;
  mPlaying = true;
}

void GUICameraZoom::StopZoom() {
  // OnDestroy comes here too, when the UI camera may already be gone.
  if (GUICamera::IfThere()) GUICamera::Instance()->SetCameraZoom(1);
  mPlaying = false;
}

void GUICameraZoom::OnFrame() {
  if (!mPlaying) return;
  mElapsed += Time::Delta();
  // From the curve's last time on the zoom is 1, whatever value the curve ends with.
  if (mElapsed < ZoomCurve.LastTime())
    GUICamera::Instance()->SetCameraZoom(ZoomCurve.At(mElapsed));
  else
    StopZoom();
}

void HideCamera::OnCreate() {
  mLayers = Get<Camera>()->Layers;
}
void HideCamera::Hide() {
  Get<Camera>()->Layers.clear();
}
void HideCamera::Show() {
  Get<Camera>()->Layers = mLayers;
}

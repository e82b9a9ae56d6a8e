#include "ui/spare/grab_pass.h"

#include "engine/draw/draw.h"
#include "engine/draw/same_picture.h"
#include "ui/cameras/gui_camera.h"
#include "ui/cameras/screen_grabber.h"

COMPONENT(GrabPass)

void GrabPass::OnCreate() {
  Draw::TargetsLost.Add(this, &GrabPass::GrabAnew);
}

// Cameras that drew before are in the picture; what the UI camera is about to draw is not.
void GrabPass::OnDraw(Camera& camera) {
  if (!mWanted || !GUICamera::IfThere() || camera.Owner() != GUICamera::Instance()->Owner() ||
      !SamePicture::IsTimeForOnce())
    return;
  mWanted = false;
  ScreenGrabber::CopyScreen(mTexture);
}

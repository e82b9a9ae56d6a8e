/*
 * Fits two sprites to the GUI camera's view once, when created, or destroys both where medium
 * detail isn't allowed.
 */
#include "visuals/spare/twin_vignette.h"

#include "engine/kit/sprite.h"
#include "platform/detail_allowed.h"
#include "ui/cameras/gui_camera.h"

COMPONENT(TwinVignette)

void TwinVignette::OnCreate() {
  for (const Ref<SceneObject>& half : {Left, Right}) {
    if (!IsDetailAllowed(EnvShaderLOD::Med)) {
      Destroy(half);
      continue;
    }
    half->Get<Sprite>()->SetSize(GUICamera::ScreenWorldWidth() * 0.5f, GUICamera::ScreenWorldHeight());
    // Any scale from the template would multiply the size that was just set.
    half->SetLocalScale(1);
  }
}

/*
 * Copies currentNitrous into the face's material and shows or hides the face and its children in
 * each frame; Reset calls OnFrame itself, so the emptied button is gone at once.
 */
#include "race_scene/hud/controls/nitrous_button_display.h"

#include "engine/draw/renderer.h"

COMPONENT(NitrousButtonDisplay)

void NitrousButtonDisplay::Reset() {
  displayOverride = false;
  currentNitrous = 0;
  OnFrame();
}

void NitrousButtonDisplay::OnFrame() {
  const Ref<Renderer> face = Get<Renderer>();
  if (face->OwnMaterial()->GetFloat("_Amount") != currentNitrous)
    face->OwnMaterial()->SetFloat("_Amount", currentNitrous);
  const bool isShown = currentNitrous > 0 && anyNitrousAvailable && !displayOverride;
  face->SetShown(isShown);
  for (SceneObject* child : Owner()->Children()) child->SetActive(isShown);
}

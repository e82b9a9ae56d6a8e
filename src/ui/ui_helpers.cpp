/*
 * Changes the alpha of a renderer's tint and keeps its colour.
 */
#include "ui/ui_helpers.h"

#include "engine/draw/renderer.h"

void UIHelpers::SetAlpha(const Component* component, float alpha) {
  const Ref renderer = component->Get<Renderer>();
  if (!renderer || !renderer->SharedMaterial() || !renderer->SharedMaterial()->Has("_Tint")) return;
  // The shared material is only asked whether it has a tint; the change is written to the own one.
  Material* material = renderer->OwnMaterial();
  material->SetColour("_Tint", material->GetColour("_Tint").WithAlpha(alpha));
}

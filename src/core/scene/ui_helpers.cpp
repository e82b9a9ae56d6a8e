/*
 * Changes how opaque things are drawn, through the "_Tint" of a renderer's material or the tint of
 * each piece below an object. The material is checked before OwnMaterial is called.
 */
#include "core/scene/ui_helpers.h"

#include "engine/draw/renderer.h"
#include "engine/kit/ui_piece.h"

void UIHelpers::SetAlpha(const Component* component, float alpha) {
  const Ref renderer = component->Get<Renderer>();
  if (!renderer || !renderer->SharedMaterial() || !renderer->SharedMaterial()->Has("_Tint")) return;
  Material* material = renderer->OwnMaterial();
  material->SetColour("_Tint", material->GetColour("_Tint").WithAlpha(alpha));
}

void UIHelpers::SetAlphaOfPieces(const SceneObject& whole, float alpha) {
  for (UiPiece* piece : whole.GetAllBelow<UiPiece>(true)) piece->Tint.A = alpha;
}

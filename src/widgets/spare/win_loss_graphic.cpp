/*
 * Turns the share of wins into a direction for the material to clip by.
 */
#include "widgets/spare/win_loss_graphic.h"

#include "engine/draw/renderer.h"

COMPONENT(WinLossGraphic)

Vector2 WinLossGraphic::ClipAxis() const {
  const Vector2 losing(0, -1), even(-1, 0), winning(0, 1);
  if (Wins + Loses <= 0) return even;
  const float won = Wins / (Wins + Loses);
  // Three wins and one loss give 0.75, halfway from even to winning: (-0.5, 0.5).
  return won > 0.5f ? Lerp(even, winning, 2 * (won - 0.5f)) : Lerp(losing, even, 2 * won);
}

void WinLossGraphic::ShaderVariableSetUp() {
  Material* material = Get<Renderer>()->OwnMaterial();
  material->SetFloat("_ClipAxisX", ClipAxis().x);
  material->SetFloat("_ClipAxisY", ClipAxis().y);
}

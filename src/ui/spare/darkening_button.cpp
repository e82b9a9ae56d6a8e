/*
 * A tap that TryTap accepts tints the picture with OnTapColor for 0.2 seconds, then with
 * OnResetColor.
 */
#include "ui/spare/darkening_button.h"

#include "engine/kit/sprite.h"

COMPONENT(DarkeningButton)

void DarkeningButton::OnTap() {
  if (TryTap()) StartRoutine(Darken(), "Darken");
}

Routine DarkeningButton::Darken() {
  image->Tint = OnTapColor;
  co_await Seconds{0.2f};
  image->Tint = OnResetColor;
}

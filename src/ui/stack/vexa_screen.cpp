#include "ui/stack/vexa_screen.h"

COMPONENT(VexaScreen)

// Screen anchors leave the z of their objects alone, so what they place comes along.
void VexaScreen::Hide(Vector3 offset) {
  if (std::exchange(mHidden, true)) return;
  mOriginalPosition = Owner()->Position();
  Owner()->SetPosition(mOriginalPosition + offset);
}

void VexaScreen::Unhide() {
  if (std::exchange(mHidden, false)) Owner()->SetPosition(mOriginalPosition);
}

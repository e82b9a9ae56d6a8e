#include "ui/vexa_screen.h"

#include "ui/widgets/common_ui.h"
#include "ui/widgets/navigation_bar.h"

COMPONENT(VexaScreen)

void VexaScreen::OnDeactivate() {
  CommonUI::Instance()->NavBar()->ShowOverlayInstant(false);
  BaseScreen::OnDeactivate();
}

// Screen anchors leave the z of their objects alone, so what they place comes along.
void VexaScreen::Hide(Vector3 offset) {
  if (std::exchange(mHidden, true)) return;
  mOriginalPosition = Owner()->Position();
  Owner()->SetPosition(mOriginalPosition + offset);
}

void VexaScreen::Unhide() {
  if (std::exchange(mHidden, false)) Owner()->SetPosition(mOriginalPosition);
}

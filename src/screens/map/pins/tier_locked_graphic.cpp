/*
 * Puts the given title on the sign without changing it.
 */
#include "screens/map/pins/tier_locked_graphic.h"

COMPONENT(TierLockedGraphic)

void TierLockedGraphic::Setup(const std::string& title) {
  TierTitle->Text = title;
}

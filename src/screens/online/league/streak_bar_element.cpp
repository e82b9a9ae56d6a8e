/*
 * Shows either the element or its surround, by one switch.
 */
#include "screens/online/league/streak_bar_element.h"

COMPONENT(StreakBarElement)

void StreakBarElement::SetLightOn(bool state) {
  element->SetActive(state);
  elementSurround->SetActive(!state);
}

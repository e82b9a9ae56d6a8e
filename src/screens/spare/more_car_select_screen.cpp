// Out of the row of cars by itself.
// Would be used by a garage that leads back as soon as a car was chosen.
#include "screens/garage/car_select/car_select_screen.h"

Routine CarSelectScreen::PopBackInABit() {
  co_await Seconds(0.25f);
  mWantsToLeave = true;
}

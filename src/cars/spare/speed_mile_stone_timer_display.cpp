/*
 * Applies the component macro to a class that has only data.
 */
#include "cars/spare/speed_mile_stone_timer_display.h"

COMPONENT(SpeedMileStoneTimerDisplay)

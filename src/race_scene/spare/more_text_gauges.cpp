/*
 * Holds the COMPONENT line of GearDisplay, which adds nothing to its base.
 */
#include "race_scene/spare/more_text_gauges.h"

COMPONENT(GearDisplay)

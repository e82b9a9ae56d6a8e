/*
 * Registers SmokeBackground with the component system, and does nothing else.
 */
#include "ui/widgets/smoke_background.h"

COMPONENT(SmokeBackground)

/*
 * Switches its whole object off when created, until Show is called.
 */
#include "ui/backgrounds/smoke_background.h"

COMPONENT(SmokeBackground)

/*
 * Needs only the COMPONENT line, since SetValue is pure virtual.
 */
#include "ui/timelines/anim_parameter.h"

COMPONENT(AnimParameter)

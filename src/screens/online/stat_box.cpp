/*
 * Holds just the COMPONENT lines; both classes are coded in the header.
 */
#include "screens/online/stat_box.h"

COMPONENT(StatBox)
COMPONENT(StatList)

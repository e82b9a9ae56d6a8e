#include "widgets/panels/consumable_icon_anim.h"

COMPONENT(ConsumableIconAnim)

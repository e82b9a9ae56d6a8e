/*
 * Registers the widgets from Buckle to TiledBackground with the component system, and has no other
 * code.
 */
#include "ui/widgets/buckle.h"
#include "ui/widgets/generic_list_item.h"
#include "ui/widgets/menu_background.h"
#include "ui/widgets/menu_gradient_background.h"
#include "ui/widgets/smoke_background.h"
#include "ui/widgets/tiled_background.h"

COMPONENT(Buckle)
COMPONENT(GenericListItem)
COMPONENT(MenuBackground)
COMPONENT(MenuGradientBackground)
COMPONENT(SmokeBackground)
COMPONENT(TiledBackground)

/*
 * Holds nothing but the component entry for NavBarTextButton.
 */
#include "widgets/spare/more_navigation_bar.h"

COMPONENT(NavBarTextButton)

/*
 * Makes a component of a button that takes all its behaviour from RuntimeTextButton.
 */
#include "widgets/spare/nav_bar_text_button.h"

COMPONENT(NavBarTextButton)

// A text button for the top bar.
// Would be used by the template of the top bar.
#pragma once

#include "engine/base/curve.h"
#include "engine/object/component.h"
#include "ui/controls/runtime_text_button.h"
#include "ui/stack/i_persistant_ui.h"
#include "widgets/bars/navigation_bar.h"

class NavBarTextButton : public RuntimeTextButton {};

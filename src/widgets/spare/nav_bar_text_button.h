// More of what navigation_bar.h has, for content to come: no template uses them yet.
#pragma once

#include "engine/base/curve.h"
#include "engine/object/component.h"
#include "ui/controls/runtime_text_button.h"
#include "ui/stack/i_persistant_ui.h"
#include "widgets/bars/navigation_bar.h"

class NavBarTextButton : public RuntimeTextButton {};

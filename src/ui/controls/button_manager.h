// The styles of buttons, and the template in "RuntimeButtons/" for each.
#pragma once

#include <string>

#include "engine/base/reflect.h"

ENUM(VexaButtonType, Black, Orange, Dual_UNUSED, Green, Twitter, Back, Facebook, SmallFacebook,
     DebugScreenButton, Rumours_UNUSED, GreenCompact, BlackCompact, BlackTextCompact, OrangeJoinLeft,
     OrangeJoinMiddle, OrangeJoinRight, OrangeChrome, GooglePlus, Price)

namespace ButtonManager {

std::string GetTemplatePath(VexaButtonType type);  // "FancySmallOrange"; empty for the unused ones

}  // namespace ButtonManager

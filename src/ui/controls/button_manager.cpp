/*
 * Finds the template name of a button style by using the enum's value as an index into a table.
 */
#include "ui/controls/button_manager.h"

#include <array>

std::string ButtonManager::GetTemplatePath(VexaButtonType type) {
  // Entry for entry in the order of VexaButtonType: Orange is 1 and finds "FancySmallOrange". The
  // empty names at 2 and 9 keep the places of the unused styles; without them every later style
  // would get its neighbour's template.
  constexpr std::array kNames{"FancySmallBlack",
                              "FancySmallOrange",
                              "",
                              "FancySmallGreen",
                              "TwitterBlackSmall",
                              "BackButton",
                              "FacebookButton",
                              "SmallFacebookButton",
                              "DebugBlackSmall",
                              "",
                              "GreenCompact",
                              "BlackCompact",
                              "BlackTextCompact",
                              "OrangeJoinLeft",
                              "OrangeJoinMiddle",
                              "OrangeJoinRight",
                              "FancySmallOrangeChrome",
                              "GooglePlusButton",
                              "PriceButton"};
  const auto index = static_cast<size_t>(type);
  // A negative value turns into a huge size_t, so this one test covers both ends.
  return index < kNames.size() ? kNames[index] : "";
}

// Advice to be read while waiting. The tips are texts with numbers from 000 on: write the next one, and it is found.
#pragma once

#include <string>

namespace TipsManager {

// In the player's language.
std::string GetRandomSingleplayerTip();
std::string GetRandomMultiplayerTip();

}  // namespace TipsManager

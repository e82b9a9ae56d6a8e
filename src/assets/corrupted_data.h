// Where those who read the game's data say that it is damaged. The player is told.
#pragma once

#include <string>

#include "engine/object/event.h"

namespace CorruptedData {

enum Effect { GameGoesOn, GameEnds };
inline Event<const std::string&, Effect> Found;  // with the name of the asset or file

}  // namespace CorruptedData

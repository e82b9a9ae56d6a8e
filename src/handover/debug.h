// What the developer's tools hear of the game.
#pragma once

#include <string_view>

#include "engine/object/event.h"

namespace Handover {
inline Event<std::string_view>
    SoundPlayed;  // the audio manager raises it, with the name of the sound's event
}

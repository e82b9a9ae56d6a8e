// The finished picture of a frame, for whoever wants to keep it.
#pragma once

#include <functional>

#include "engine/draw/pictures/image.h"

namespace ScreenCapture {

void Request(
    std::function<void(const Image&)> take);  // called after this frame, or the next one that is drawn

// ---- For the loop
bool IsRequested();
void Serve();

}  // namespace ScreenCapture

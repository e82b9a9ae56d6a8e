// Small pictures of how the game should look. They lie beside this file, as name.png.
#pragma once

#include "engine/draw/pictures/image.h"

// Fails the test when more has changed than another graphics driver would change, and says what to look at.
// ./check --renew-pictures takes the new picture for right instead, also after two branches have renewed the same one.
void ExpectLikeReference(const std::string& name, const Image& picture);

// The driver's room for the large textures that went last. One car follows another with pictures of the same sizes, and
// room that is made anew costs more than filling it.
#pragma once

#include "engine/draw/pictures/texture.h"

namespace SpareTextures {

unsigned Take(const Texture& texture);  // OpenGL's name for it: a spare one that fits, or a new one
void Give(const Texture& texture, unsigned handle);  // or deletes it
void DeleteAll();

}  // namespace SpareTextures

// Small pictures and letters side by side in big textures, so that all that is drawn with them goes out
// together.
#pragma once

#include <memory>
#include <vector>

#include "engine/draw/texture.h"

// Where a picture lies: a texture, and the part of it in texture coordinates.
struct AtlasPlace {
  Asset<Texture> Page;
  Rect Area{0, 0, 1, 1};
};

class Atlas {
 public:
  // The place of a picture that was loaded or made. Big ones, tiled ones, cubemaps and render targets stay
  // where they are: their place is the whole of their own texture.
  static AtlasPlace Find(const Asset<Texture>& picture);
  // Puts new pixels there, such as a letter's. They stay until the program ends.
  static AtlasPlace Add(const Image& image);
};

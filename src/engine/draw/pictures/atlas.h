// Small pictures and letters side by side in big textures, so that all that is drawn with them goes out
// together.
#pragma once

#include <memory>

#include "engine/draw/pictures/texture.h"

// Where pixels lie: a texture, and their part of it in texture coordinates. Whoever draws with it keeps it.
struct AtlasPlace {
  Asset<Texture> Page;
  Rect Area{0, 0, 1, 1};
  std::shared_ptr<int> User;  // keeps its row from being used anew
  uint32_t Version = 0;       // of the picture, when it was put there
};

class Atlas {
 public:
  // The place of a picture. Big ones, tiled ones, cubemaps and render targets stay in a texture of their own.
  static AtlasPlace Find(const Asset<Texture>& picture);
  // Puts new pixels there, such as a letter's.
  static AtlasPlace Add(const Image& image);
};

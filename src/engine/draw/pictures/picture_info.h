// What the game must know of a picture beside its pixels. The content builder writes it next to the picture,
// for "Icons/Play" as textures/Icons/Play.json, where the texture itself finds its size, too.
#pragma once

#include <array>
#include <string_view>
#include <vector>

#include "engine/base/maths.h"

class JsonDict;

enum class PictureEdge { Top, Right, Bottom, Left };

struct PictureInfo {
  int Width = 0, Height = 0;  // to the game, which counts coarser pixels; 0 when there is no such picture

  // Of the pieces of a pane: how many pixels come before the first opaque one on each line that goes in from
  // an edge. Lines from the top and bottom count from the left, those from the right and left from the
  // bottom.
  std::array<std::vector<int>, 4> Clear;
  // Line -1 goes through the middle. -1 when there is no such line, or it wasn't measured.
  int CountClear(PictureEdge edge, int line = -1) const;

  // Kept from then on.
  static const PictureInfo& Find(std::string_view path);

  void Read(const JsonDict& json);
  void Write(JsonDict& json) const;
};

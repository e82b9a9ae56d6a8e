// What the first bytes of a packed image tell, for whoever can do without its pixels.
#pragma once

#include "engine/draw/pictures/image.h"

inline constexpr size_t kImageHeadSize = 12;
// Its size, and no pixels. Nothing when it is damaged, or something else.
std::optional<Image> ReadImageHead(std::string_view head);

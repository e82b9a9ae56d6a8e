// Lays built pictures side by side on one sheet, to see whether they fit together:
//   picture_sheet OUT.png [PATTERN...]     picture_sheet buttons.png 'Buttons/*' 'Icons/Play'
#include <fnmatch.h>

#include <algorithm>
#include <cstdio>
#include <cstring>

#include "engine/base/file.h"
#include "engine/draw/pictures/image.h"
#include "engine/object/content.h"

namespace {

constexpr int kWidth = 1600, kGap = 12;
constexpr Colour kGround{0.16f, 0.19f, 0.23f};

// Rows of an Image count from the bottom, while top counts from the upper edge. On a sheet 100
// high, a picture 20 high at top 12 fills rows 68 to 87.
void Paint(Image& sheet, const Image& picture, int left, int top) {
  for (int y = 0; y < picture.Height; ++y)
    for (int x = 0; x < picture.Width; ++x) {
      const int toX = left + x, toY = sheet.Height - top - picture.Height + y;
      const Colour colour = picture.At(x, y);
      // Alpha is only the weight: at 0 the sheet's colour stays, at 1 the picture's replaces it.
      sheet.Set(toX, toY, Lerp(sheet.At(toX, toY), Colour(colour.R, colour.G, colour.B), colour.A));
    }
}

}  // namespace

int main(int count, char** arguments) {
  if (count < 2) {
    std::fputs("picture_sheet OUT.png [PATTERN...]\n", stderr);
    return 2;
  }
  struct Placed {
    Image Picture;
    int Left, Top;
  };
  // Places are settled first and painted later, since the sheet's height is known only after the
  // last row.
  std::vector<Placed> all;
  int left = kGap, top = kGap, rowHeight = 0;
  for (const std::string& file : ListFiles(Content::Folder() + "/textures", true)) {
    if (file.ends_with(".json")) continue;
    const std::string name = file.substr(0, file.rfind('.'));
    const auto fits = [&](const char* pattern) { return fnmatch(pattern, name.c_str(), 0) == 0; };
    if (count > 2 && std::none_of(arguments + 2, arguments + count, fits)) continue;
    Image picture = Image::Load(name).value_or(Image());
    // A picture 500 wide at 1100 would end at 1612 with its gap, past 1600, and so opens a new
    // row.
    if (left + picture.Width + kGap > kWidth && left > kGap) {
      left = kGap;
      top += rowHeight + kGap;
      rowHeight = 0;
    }
    std::printf("%5d %5d  %s\n", left, top, name.c_str());
    rowHeight = std::max(rowHeight, picture.Height);
    // Worked out before the picture is moved away.
    const int next = left + picture.Width + kGap;
    all.push_back({std::move(picture), left, top});
    left = next;
  }
  if (all.empty()) {
    std::fputs("picture_sheet: no picture has such a name\n", stderr);
    return 1;
  }
  Image sheet(kWidth, top + rowHeight + kGap, kGround);
  for (const Placed& each : all) Paint(sheet, each.Picture, each.Left, each.Top);
  const FileResult written = WriteFile(arguments[1], sheet.ToPng());
  if (!written) std::fprintf(stderr, "%s\n", written.Error().c_str());
  return written ? 0 : 1;
}

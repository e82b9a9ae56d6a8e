// Pictures. content/pictures/Icons/Play.svg becomes the texture "Icons/Play", drawn finer than the game
// counts, so that it is crisp in large windows.
//
// A file Play.json beside it says more, and can make many pictures of one drawing:
//   { "drawing": "_Button.svg",      // another one than Play.svg; names with _ make no picture by themselves
//     "values": { "edge": "8" },     // what the drawing writes as {edge}
//     "variants": {                  // a picture each, named after it
//       "Orange": { "face": "Orange" },
//       "DarkOrange": { "like": "Orange", "shade": "Dark" } },     // with what another one has
//     "cut": { "Left": [0, 0, 24, 48], "Middle": [24, 0, 8, 48] }, // parts from the top left: OrangeLeft...
//     "wrap": "Repeat", "filter": "Mipmaps", "scale": 1,
//     "seamless": true,              // noise, which goes on where it repeats
//     "drawnOut": 80,                // sideways, by so many of the game's pixels, as it is seen at speed
//     "edges": true }                // measures how far in its opaque pixels begin
#include <algorithm>
#include <array>
#include <cmath>

#include "content/pictures/clear_pixels.h"
#include "content/pictures/drawing.h"
#include "content/pictures/drawn_out.h"
#include "content/pictures/seamless.h"
#include "engine/base/field_limits.h"
#include "engine/draw/pictures/picture_info.h"
#include "engine/draw/pictures/texture.h"

namespace {

constexpr const char* kStyle = "pictures/_Style.svg";
// Stored pixels for each of the game's, which sees 720 of them from top to bottom. Pictures that fill much of
// the screen are backgrounds: 1080 are enough there.
constexpr float kFine = 2, kLargeFine = 1.5f;
constexpr int kLargeSide = 640;

struct Sheet {
  std::string drawing;
  Drawing::Values values;
  std::map<std::string, Drawing::Values> variants;
  std::map<std::string, std::array<int, 4>> cut;
  TextureWrap wrap = TextureWrap::Clamp;
  TextureFilter filter = TextureFilter::Linear;
  float scale = 0, drawnOut = 0;
  bool edges = false, seamless = false;

  RECORD(drawing, values, variants, cut, wrap, filter, scale, edges, seamless, drawnOut)
};
LIMITS(Sheet, {"cut", 0, 4096}, {"scale", 0.1, 8}, {"drawnOut", 0, 1000})

// x and y from the top left, all in the game's pixels.
Image Cut(const Image& image, const std::array<int, 4>& part, float scale) {
  const auto pixels = [scale](int length) {
    return static_cast<int>(std::lround(static_cast<float>(length) * scale));
  };
  // Rounded by their edges, parts that touch go on doing so, and none reaches beyond the image.
  const int left = pixels(part[0]), below = pixels(part[1] + part[3]), bottom = image.Height - below;
  Image cut(pixels(part[0] + part[2]) - left, below - pixels(part[1]));
  for (int y = 0; y < cut.Height; ++y)
    std::copy_n(image.Pixel(left, bottom + y), static_cast<size_t>(cut.Width) * 4, cut.Pixel(0, y));
  return cut;
}

// For each line that goes in from an edge, how many of the game's pixels come before the first opaque one.
std::array<std::vector<int>, 4> MeasureClear(const Image& image, int width, int height) {
  // A pixel of the game is opaque when all that it covers is.
  const auto isOpaque = [&](int x, int y) {
    for (int py = y * image.Height / height; py < (y + 1) * image.Height / height; ++py)
      for (int px = x * image.Width / width; px < (x + 1) * image.Width / width; ++px)
        if (image.Pixel(px, py)[3] != 255) return false;
    return true;
  };
  const auto measure = [](int lines, int length, const auto& isOpaqueAt) {
    std::vector<int> counts;
    for (int line = 0; line < lines; ++line) {
      int count = 0;
      while (count < length && !isOpaqueAt(line, count)) ++count;
      counts.push_back(count);
    }
    return counts;
  };
  return {measure(width, height, [&](int line, int step) { return isOpaque(line, height - 1 - step); }),
          measure(height, width, [&](int line, int step) { return isOpaque(width - 1 - step, line); }),
          measure(width, height, [&](int line, int step) { return isOpaque(line, step); }),
          measure(height, width, [&](int line, int step) { return isOpaque(step, line); })};
}

class PictureKind : public Kind {
 public:
  std::string Name() const override { return "pictures"; }
  Strings Sources() const override { return {"pictures/*.svg", "pictures/*.json"}; }
  Strings Code() const override { return {"tools/content/pictures/pictures.cpp"}; }

  void Make(Item& item) override {
    const std::string folder = item.Path().substr(0, item.Path().rfind('/') + 1);
    const std::string name = item.Name().substr(item.Name().rfind('/') + 1);
    const std::string sheetPath = folder + name + ".json";
    if (name.starts_with('_')) return;  // a part of others
    Sheet sheet;
    sheet.drawing = name + ".svg";
    if (item.Path() != sheetPath) {
      if (item.Exists(sheetPath)) return;  // which makes the picture
    } else {
      ReadAs(item.Json(), sheet, item.Problems());
      item.StopIfFaulty();
    }
    if (sheet.variants.empty()) sheet.variants[name];
    const Source source{folder + sheet.drawing, item.Read(folder + sheet.drawing), item.Read(kStyle)};
    for (auto& [variant, values] : sheet.variants) {
      // What it is like may be like a third.
      const Drawing::Values* last = &values;
      for (size_t i = 0; i < sheet.variants.size() && last->contains("like"); ++i) {
        const auto other = sheet.variants.find(last->at("like"));
        if (other == sheet.variants.end())
          throw Mistake{item.Path(), 0, variant + " is like " + last->at("like") + ", which isn't there"};
        last = &other->second;
        values.insert(last->begin(), last->end());
      }
      values.insert(sheet.values.begin(), sheet.values.end());
      MakeVariant(item, sheet, source, folder.substr(folder.find('/') + 1) + variant, values);
    }
  }

 private:
  struct Source {
    std::string File, Text, Style;
  };

  static void MakeVariant(Item& item, const Sheet& sheet, const Source& source, const std::string& path,
                          const Drawing::Values& values) {
    const Drawing drawing(source.File, source.Text, source.Style, values);
    for (Mistake& mistake : drawing.FindWrongNames()) item.Mistake(std::move(mistake));
    PictureInfo info;
    info.Width = drawing.Width();
    info.Height = drawing.Height();
    const bool isLarge = std::max(info.Width, info.Height) > kLargeSide;
    const float scale = sheet.scale > 0 ? sheet.scale : isLarge ? kLargeFine : kFine;
    Image image = drawing.Draw(scale);
    if (sheet.seamless) JoinEdges(image);
    if (sheet.drawnOut > 0)
      DrawOut(image, static_cast<int>(std::lround(sheet.drawnOut * scale)),
              sheet.wrap == TextureWrap::Repeat);
    if (sheet.cut.empty()) WritePicture(item, sheet, path, std::move(image), info);
    for (const auto& [part, area] : sheet.cut) {
      if (area[0] < 0 || area[1] < 0 || area[2] <= 0 || area[3] <= 0 || area[0] + area[2] > info.Width ||
          area[1] + area[3] > info.Height)
        throw Mistake{item.Path(), 0, "the part \"" + part + "\" reaches beyond the drawing"};
      PictureInfo partInfo = info;
      partInfo.Width = area[2];
      partInfo.Height = area[3];
      WritePicture(item, sheet, path + part, Cut(image, area, scale), partInfo);
    }
  }

  static void WritePicture(Item& item, const Sheet& sheet, const std::string& path, Image image,
                           PictureInfo info) {
    if (sheet.edges) info.Clear = MeasureClear(image, info.Width, info.Height);
    SpreadEdges(image);
    JsonDict json;
    info.Write(json);
    if (sheet.wrap != TextureWrap::Clamp) json.SetEnum("wrap", sheet.wrap);
    if (sheet.filter != TextureFilter::Linear) json.SetEnum("filter", sheet.filter);
    item.Write("textures/" + path + ".pixels", image.Pack());
    item.Write("textures/" + path + ".json", json.ToString());
    item.Define("texture", path);
  }
};

const AddKind<PictureKind> kPictures;

}  // namespace

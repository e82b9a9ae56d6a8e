// Pictures with a round part of another one set into them, such as a face on a pin. In content/insets/*.json:
//
//   { "Pins/Flint": { "Base": "Pins/Red", "Inset": "People/Flint", "Into": [0.5, 0.4, 0.3], "From": [0.5, 0.4, 0.35] } }
//
// A circle is its middle, from the top left, and its radius; all as shares, the radius of the picture's width.
#include <map>

#include "content/kind.h"
#include "engine/base/field_limits.h"
#include "engine/draw/pictures/image.h"

namespace {

struct Composition {
  std::string Base, Inset;
  Vector3 Into{0.5f}, From{0.5f};
  RECORD(Base, Inset, Into, From)
};
LIMITS(Composition, {"Into From", 0.001, 1})

Image Built(Item& item, const std::string& path) {
  std::optional<Image> image = Image::Unpack(item.ReadBuilt("textures/" + path + ".pixels"));
  if (const std::string text = item.Text(); !image)
    throw Mistake{item.Path(), LineAt(text, text.find('"' + path + '"')), "there is no picture " + path};
  return std::move(*image);
}

// In the image's pixels.
Vector3 Circle(const Image& image, Vector3 shares) {
  return Vector3(shares.x, 1 - shares.y, shares.z) * Vector3(image.Width, image.Height, image.Width);
}

Colour Between(const Image& image, Vector2 place) {
  const glm::ivec2 low(glm::floor(place));
  const Vector2 share = glm::fract(place);
  return Lerp(Lerp(image.At(low.x, low.y), image.At(low.x + 1, low.y), share.x),
              Lerp(image.At(low.x, low.y + 1), image.At(low.x + 1, low.y + 1), share.x), share.y);
}

Image Compose(Image base, const Image& inset, const Composition& how) {
  const Vector3 into = Circle(base, how.Into), from = Circle(inset, how.From);
  for (int y = 0; y < base.Height; ++y)
    for (int x = 0; x < base.Width; ++x) {
      const Vector2 off = Vector2(x, y) + 0.5f - Vector2(into);
      const Colour over = Between(inset, Vector2(from) + off * (from.z / into.z));
      base.Set(x, y, Lerp(base.At(x, y), over.WithAlpha(1), over.A * Clamp01(into.z - glm::length(off))));
    }
  return base;
}

class Insets : public Kind {
 public:
  std::string Name() const override { return "insets"; }
  Strings Sources() const override { return {"insets/*.json"}; }
  Strings Code() const override { return {"tools/content/pictures/insets.cpp"}; }
  bool PacksBuiltFiles() const override { return true; }

  void Make(Item& item) override {
    std::map<std::string, Composition> insets;
    ReadAs(item.Json(), insets, item.Problems());
    for (const auto& [path, how] : insets) {
      item.Write("textures/" + path + ".pixels",
                 Compose(Built(item, how.Base), Built(item, how.Inset), how).Pack());
      item.Write("textures/" + path + ".json", item.ReadBuilt("textures/" + how.Base + ".json"));
      item.Define("texture", path);
    }
  }
};
const AddKind<Insets> kInsets;

}  // namespace

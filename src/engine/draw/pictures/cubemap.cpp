/*
 * Loads six square pictures from a folder as one cubemap and hands them to OpenGL. LoadCubemap
 * gathers the sides in the order of kSides, and Upload relies on that same order for OpenGL's six
 * targets. The pixels wait in mSides until Upload has sent them.
 */
#include "engine/draw/pictures/cubemap.h"

#include <epoxy/gl.h>

#include "engine/base/log.h"
#include "engine/object/content.h"

namespace {

constexpr const char* kSides[] = {"Right", "Left", "Up", "Down", "Front", "Back"};

std::shared_ptr<Resource> LoadCubemap(const std::string& path) {
  std::array<Image, 6> sides;
  for (size_t i = 0; i < 6; ++i) {
    const std::string side = path + "/" + kSides[i];
    std::optional<Image> image = Image::Load(side);
    // Without a first side there is no cubemap of this name. Once it has been found, a fault in
    // one of the others is reported, and a black cubemap takes its place.
    if (!image && i == 0) return nullptr;
    if (!image || image->Empty() || image->Width != image->Height ||
        (i > 0 && image->Width != sides[0].Width)) {
      LogError(
          "textures/{0}: the side of a cubemap is missing, damaged, or not a square as large as the others",
          side);
      return std::make_shared<Cubemap>(16);
    }
    sides[i] = std::move(*image);
  }
  return std::make_shared<Cubemap>(std::move(sides));
}
ASSET_KIND(Cubemap, "cubemap", LoadCubemap)

}  // namespace

Cubemap::Cubemap(std::array<Image, 6> sides, std::string name) : mSides(std::move(sides)) {
  mName = std::move(name);
  mWidth = mHeight = mPixelWidth = mPixelHeight = mSides[0].Width;
  // SpareTextures keeps no texture with mipmaps, so this also keeps cubemaps out of its flat
  // spares.
  mFilter = TextureFilter::Mipmaps;
}

Cubemap::Cubemap(int size, std::string name)
    : Cubemap({Image(size, size, Colours::Black), Image(size, size, Colours::Black),
               Image(size, size, Colours::Black), Image(size, size, Colours::Black),
               Image(size, size, Colours::Black), Image(size, size, Colours::Black)},
              std::move(name)) {}

const Asset<Cubemap>& Cubemap::Black() {
  static const Asset<Cubemap> black = std::make_shared<Cubemap>(1, "black");
  return black;
}

unsigned Cubemap::Target() const {
  return GL_TEXTURE_CUBE_MAP;
}

void Cubemap::Upload() const {
  for (GLenum i = 0; i < 6; ++i) {
    // OpenGL numbers the six targets consecutively from +x, and wants the top row of a side first,
    // while Image begins at the bottom.
    glTexImage2D(GL_TEXTURE_CUBE_MAP_POSITIVE_X + i, 0, GL_RGBA8, mPixelWidth, mPixelHeight, 0, GL_RGBA,
                 GL_UNSIGNED_BYTE, mSides[i].UpsideDown().Pixels.data());
    mSides[i] = {};
  }
}

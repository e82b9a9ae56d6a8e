/*
 * Holds a picture in main memory until a shader needs it, then moves it to the graphics card and
 * drops the copy. SetPixels, SetWrap and SetFilter mostly just note what is wanted; Handle does
 * the outstanding work, uploading while mWaiting is set and calling Settle while mSettled isn't.
 * Read goes the other way and takes the pixels from wherever they lie just then: the atlas, the
 * waiting image or the card.
 */
#include "engine/draw/pictures/texture.h"

#include <epoxy/gl.h>

#include <atomic>

#include "engine/draw/graphics_card.h"
#include "engine/draw/pictures/atlas.h"
#include "engine/draw/pictures/spare_textures.h"

namespace {

const bool kHasStandIn = Assets::SetStandIn(KeyOf<Texture>(), [] { return Texture::Missing().Shared(); });

// An image as OpenGL is given it: all of it, or only its alpha. Valid as long as the image.
class GivenPixels {
 public:
  // An image has four bytes for each pixel, and Alpha8 keeps the last of them: 2 by 2 pixels are
  // 16 bytes, of which numbers 3, 7, 11 and 15 are copied. For other formats Data points straight
  // into the image.
  GivenPixels(const Image& image, PixelFormat format) {
    if (format != PixelFormat::Alpha8) {
      Data = image.Pixels.data();
      return;
    }
    mAlpha.resize(image.Pixels.size() / 4);
    for (size_t i = 0; i < mAlpha.size(); ++i) mAlpha[i] = image.Pixels[i * 4 + 3];
    Order = GL_RED;
    Data = mAlpha.data();
  }

  GLenum Order = GL_RGBA;
  const uint8_t* Data;

 private:
  std::vector<uint8_t> mAlpha;
};

// No two textures share one, so that a new texture in the memory of an old one isn't taken for it.
uint32_t NextVersion() {
  // Atomic, so that textures made on different threads can't get the same number. The first is 1,
  // which leaves 0 to textures that never had pixels set.
  static std::atomic<uint32_t> sVersions = 0;
  return ++sVersions;
}

// The area is given in fractions of the page: X = 0.25 on a page 1024 pixels wide is column 256.
// The whole page is read first, so even a small picture costs as much as its page.
Image ReadFrom(const AtlasPlace& place) {
  const Image page = place.Page->Read();
  const int x = RoundToInt(place.Area.X * static_cast<float>(page.Width));
  const int y = RoundToInt(place.Area.Y * static_cast<float>(page.Height));
  Image image(RoundToInt(place.Area.Width * static_cast<float>(page.Width)),
              RoundToInt(place.Area.Height * static_cast<float>(page.Height)));
  // Row by row, because the rows of the page are longer than those of the picture cut out of it.
  for (int row = 0; row < image.Height; ++row)
    std::memcpy(image.Pixel(0, row), page.Pixel(x, y + row), static_cast<size_t>(image.Width) * 4);
  return image;
}

Asset<Texture> OnePixel(Colour colour, const char* name) {
  return std::make_shared<Texture>(Image(1, 1, colour), name);
}

}  // namespace

// ---- Ready-made ones

Image Texture::MissingPicture() {
  Image image(16, 16);
  // Squares of 4 pixels: at (5, 0) the sum is 1 + 0, odd and so pink; at (5, 5) it is 1 + 1, even
  // and so dark.
  for (int y = 0; y < 16; ++y)
    for (int x = 0; x < 16; ++x)
      image.Set(x, y, (x / 4 + y / 4) % 2 ? Colour(1, 0, 0.8f) : Colour(0.1f, 0.1f, 0.1f));
  return image;
}

const Asset<Texture>& Texture::Missing() {
  static const Asset<Texture> missing = std::make_shared<Texture>(MissingPicture(), "missing");
  return missing;
}

Asset<Texture> Texture::Named(std::string_view name) {
  // All four are made by the first call, whatever name it asks for, and are shared from then on.
  static const Asset<Texture> white = OnePixel(Colours::White, "white"),
                              black = OnePixel(Colours::Black, "black"),
                              grey = OnePixel(Colours::Grey, "grey"),
                              normal = OnePixel({0.5f, 0.5f, 1}, "normal");
  for (const Asset<Texture>* texture : {&white, &black, &grey, &normal})
    if ((*texture)->Name() == name) return *texture;
  return nullptr;
}

Asset<Texture> Texture::Decode(std::string_view file, std::string name) {
  std::optional<Image> image = Image::Decode(file);
  if (!image) return nullptr;
  return std::make_shared<Texture>(std::move(*image), std::move(name));
}

// ---- One

Texture::Texture(Image image, std::string name, PixelFormat format)
    : mName(std::move(name)), mFormat(format) {
  SetPixels(std::move(image));
}

Texture::~Texture() {
  if (mHandle) SpareTextures::Give(*this, mHandle);
}

// Needs no graphics card, as nothing is uploaded here. The size to the game falls back to that of
// the image, so SetSize has to come afterwards.
void Texture::SetPixels(Image image) {
  mWidth = mPixelWidth = image.Width;
  mHeight = mPixelHeight = image.Height;
  mImage = std::move(image);
  mWaiting = true;
  mVersion = NextVersion();
}

void Texture::SetPixels(const Image& part, int x, int y) {
  // What sticks out on the right or at the top is cut off: 10 columns put at x = 60 into a width
  // of 64 leave 4. A negative corner isn't cut, but drops the whole part.
  const int width = std::min(part.Width, mPixelWidth - x), height = std::min(part.Height, mPixelHeight - y);
  if (x < 0 || y < 0 || width <= 0 || height <= 0) return;
  mVersion = NextVersion();
  if (!mWaiting && mHandle) {
    GraphicsCard::BindTexture(GraphicsCard::kSpareUnit, GL_TEXTURE_2D, mHandle);
    const GivenPixels given(part, mFormat);
    // Once cut, a row is shorter than the part's own, and OpenGL must know how far apart the rows
    // lie. It is set back to 0 below, since it would hold for every later upload.
    glPixelStorei(GL_UNPACK_ROW_LENGTH, part.Width);
    // Alpha8 has one byte per pixel, so rows needn't end on a multiple of 4, which OpenGL expects
    // by default.
    glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
    glTexSubImage2D(GL_TEXTURE_2D, 0, x, y, width, height, given.Order, GL_UNSIGNED_BYTE, given.Data);
    glPixelStorei(GL_UNPACK_ROW_LENGTH, 0);
    if (mFilter == TextureFilter::Mipmaps) glGenerateMipmap(GL_TEXTURE_2D);
    return;
  }
  // The pixels may lie only in the atlas; they are fetched first, so that the part is written over
  // the full picture. Naming the class keeps an overriding Read out of this.
  if (mImage.Empty()) mImage = Texture::Read();
  for (int row = 0; row < height; ++row)
    std::memcpy(mImage.Pixel(x, y + row), part.Pixel(0, row), static_cast<size_t>(width) * 4);
}

void Texture::SetWrap(TextureWrap wrap) {
  mWrap = wrap;
  mSettled = false;
}

void Texture::SetFilter(TextureFilter filter) {
  mFilter = filter;
  mSettled = false;
}

unsigned Texture::Target() const {
  return GL_TEXTURE_2D;
}

unsigned Texture::Handle() const {
  // Nothing is lost without a card: the image goes on waiting for a later call.
  if (!GraphicsCard::IsRunning()) return 0;
  if (!mHandle) mHandle = SpareTextures::Take(*this);
  if (mWaiting) {
    if (mImage.Empty() && mAtlasPlace) mImage = ReadFrom(*mAtlasPlace);
    GraphicsCard::BindTexture(GraphicsCard::kSpareUnit, Target(), mHandle);
    glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
    // Told beforehand, a driver makes room for the mipmaps at once, and needn't move the picture.
    if (mFilter == TextureFilter::Mipmaps)
      glTexParameteri(Target(), GL_TEXTURE_MIN_FILTER, GL_LINEAR_MIPMAP_LINEAR);
    // Cleared before Upload, so that a call of Handle from inside it wouldn't upload again. New
    // storage also needs its settings and mipmaps made anew, hence mSettled.
    mWaiting = mSettled = false;
    Upload();
  }
  if (!mSettled) Settle();
  return mHandle;
}

void Texture::Upload() const {
  const GivenPixels given(mImage, mFormat);
  glTexImage2D(GL_TEXTURE_2D, 0, static_cast<GLint>(GraphicsCard::StoredFormat(mFormat)), mPixelWidth,
               mPixelHeight, 0, given.Order, GL_UNSIGNED_BYTE, given.Data);
  // From here on the card has the only copy, and Read must fetch it from there.
  mImage = {};
}

void Texture::Settle() const {
  mSettled = true;
  const unsigned target = Target();
  GraphicsCard::BindTexture(GraphicsCard::kSpareUnit, target, mHandle);
  // In the order of TextureWrap, whose value is the index; the two must be changed together.
  constexpr GLint kWraps[] = {GL_CLAMP_TO_EDGE, GL_REPEAT, GL_MIRRORED_REPEAT};
  const GLint wrap = kWraps[static_cast<int>(mWrap)];
  glTexParameteri(target, GL_TEXTURE_WRAP_S, wrap);
  glTexParameteri(target, GL_TEXTURE_WRAP_T, wrap);
  const bool nearest = mFilter == TextureFilter::Nearest, mipmaps = mFilter == TextureFilter::Mipmaps;
  glTexParameteri(target, GL_TEXTURE_MAG_FILTER, nearest ? GL_NEAREST : GL_LINEAR);
  glTexParameteri(target, GL_TEXTURE_MIN_FILTER,
                  mipmaps   ? GL_LINEAR_MIPMAP_LINEAR
                  : nearest ? GL_NEAREST
                            : GL_LINEAR);
  if (mipmaps) {
    glGenerateMipmap(target);
    GraphicsCard::Sharpen(target);
  }
  if (mFormat == PixelFormat::Rgb8) glTexParameteri(target, GL_TEXTURE_SWIZZLE_A, GL_ONE);
  if (mFormat == PixelFormat::Alpha8) {
    // The card stores the alpha as red. Shaders get white with that red as alpha.
    constexpr GLint kWhite[] = {GL_ONE, GL_ONE, GL_ONE, GL_RED};
    glTexParameteriv(target, GL_TEXTURE_SWIZZLE_RGBA, kWhite);
  }
}

Image Texture::Read() const {
  // Once it has a place in the atlas its pixels lie only there, and the place is its own for as long as it lives.
  if (mWaiting && mImage.Empty() && mAtlasPlace) return ReadFrom(*mAtlasPlace);
  if (mWaiting || !mHandle) return mImage;
  Image image(mPixelWidth, mPixelHeight);
  GraphicsCard::BindTexture(GraphicsCard::kSpareUnit, GL_TEXTURE_2D, mHandle);
  glPixelStorei(GL_PACK_ALIGNMENT, 1);
  glGetTexImage(GL_TEXTURE_2D, 0, GL_RGBA, GL_UNSIGNED_BYTE, image.Pixels.data());
  if (mFormat == PixelFormat::Rgb8)
    for (size_t i = 3; i < image.Pixels.size(); i += 4) image.Pixels[i] = 255;
  if (mFormat == PixelFormat::Alpha8)
    for (size_t i = 0; i < image.Pixels.size(); i += 4) {
      // What comes back from the card ignores the swizzle of Settle, so it is done by hand. The
      // alpha must be taken before red is overwritten: a stored 128 becomes 255, 255, 255, 128.
      image.Pixels[i + 3] = image.Pixels[i];
      image.Pixels[i] = image.Pixels[i + 1] = image.Pixels[i + 2] = 255;
    }
  return image;
}

/*
 * Loads pictures from the built content as textures that can give up their place on the graphics
 * card and come back. LetGo passes the OpenGL texture to SpareTextures, and the next Upload reads
 * the file again through Read. mIsAway tells that the pixels are only in the file. Without a
 * graphics card just the size is read.
 */
#include "engine/draw/pictures/stored_picture.h"

#include <epoxy/gl.h>

#include "engine/base/json.h"
#include "engine/base/log.h"
#include "engine/draw/graphics_card.h"
#include "engine/draw/pictures/cubemap.h"
#include "engine/draw/pictures/image_pack.h"
#include "engine/draw/pictures/spare_textures.h"
#include "engine/object/content.h"
#include "engine/object/read_ahead.h"

namespace {

// What stands beside the picture.
struct TextureSettings {
  // 0 leaves the size to the picture's own pixels.
  int Width = 0, Height = 0;
  TextureWrap Wrap = TextureWrap::Clamp;
  TextureFilter Filter = TextureFilter::Linear;
};

// A key that isn't there is fine. One with an unknown name is reported with its line, and either
// way the value keeps its default.
template <class E>
void ReadChoice(const JsonDict& json, std::string_view key, E& value, const std::string& file) {
  const JsonValue* stored = json.Find(key);
  if (!stored) return;
  const std::string* name = stored->As<std::string>();
  const std::optional<E> found = name ? EnumFromName<E>(*name) : std::nullopt;
  if (found)
    value = *found;
  else
    LogError("{0}:{1}: {2} is no {3}", file, stored->Line(), stored->ToString(), std::string(key));
}

TextureSettings ReadSettings(const std::string& file) {
  TextureSettings settings;
  const JsonDictPtr json = Content::ReadObject(file);
  if (!json) return settings;
  settings.Width = json->GetInt("width");
  settings.Height = json->GetInt("height");
  ReadChoice(*json, "wrap", settings.Wrap, file);
  ReadChoice(*json, "filter", settings.Filter, file);
  return settings;
}

// Handles only packed pictures. For others it returns nothing, and LoadTexture reads them itself.
std::any DecodeAhead(const std::string& path) {
  if (!GraphicsCard::IsRunning()) return {};
  std::optional<Image> image = Image::Unpack(Content::Read("textures/" + path + ".pixels").value_or(""));
  return image ? std::any(*std::move(image)) : std::any();
}
READ_AHEAD(Texture, "texture", DecodeAhead)

std::shared_ptr<Resource> LoadTexture(const std::string& path) {
  std::optional<Image> image = ReadAhead::Take<Image>("texture", path);
  if (!GraphicsCard::IsRunning())  // then hardly anybody looks at its pixels
    image = ReadImageHead(Content::ReadHead("textures/" + path + ".pixels", kImageHeadSize));
  if (!image) image = Image::Load(path);
  // There is no flat picture of this name, so it may be the folder of a cubemap.
  if (!image) return Cubemap::Load(path).Shared();
  const TextureSettings settings = ReadSettings("textures/" + path + ".json");
  // A damaged picture has a width of 0. Empty() would be the wrong question, as it is also true
  // when only the head was read.
  auto texture =
      std::make_shared<StoredPicture>(image->Width == 0 ? Texture::MissingPicture() : std::move(*image));
  texture->SetWrap(settings.Wrap);
  texture->SetFilter(settings.Filter);
  if (settings.Width > 0 && settings.Height > 0) texture->SetSize(settings.Width, settings.Height);
  return texture;
}
ASSET_KIND(Texture, "texture", LoadTexture)

}  // namespace

// mIsAway is settled before the body moves the image out. With only a head it starts as true.
StoredPicture::StoredPicture(Image image) : mIsAway(image.Empty()) {
  SetPixels(std::move(image));
}

void StoredPicture::LetGo() {
  // Nothing to give before the first upload, or while it is waiting already.
  if (mWaiting || !mHandle) return;
  SpareTextures::Give(*this, std::exchange(mHandle, 0));
  mWaiting = mIsAway = true;
}

Image StoredPicture::Read() const {
  if (!mIsAway) return Texture::Read();
  std::optional<Image> image = Image::Load(Path());
  // The file may have changed or gone since. Then a clear image of the former size stands in, so
  // that Upload always has as many pixels as it announces.
  const bool isAsBefore = image && image->Width == mPixelWidth && image->Height == mPixelHeight;
  return isAsBefore ? *std::move(image) : Image(mPixelWidth, mPixelHeight);
}

void StoredPicture::Upload() const {
  if (!mIsAway) return Texture::Upload();
  const Image image = Read();
  glTexImage2D(GL_TEXTURE_2D, 0, static_cast<GLint>(GraphicsCard::StoredFormat(mFormat)), mPixelWidth,
               mPixelHeight, 0, GL_RGBA, GL_UNSIGNED_BYTE, image.Pixels.data());
  // Only now, because Read goes to the file just as long as this is set.
  mIsAway = false;
}

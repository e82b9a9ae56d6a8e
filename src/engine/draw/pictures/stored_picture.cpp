#include "engine/draw/pictures/stored_picture.h"

#include <epoxy/gl.h>

#include "engine/draw/draw_state.h"
#include "engine/draw/pictures/spare_textures.h"

StoredPicture::StoredPicture(Image image) : mIsAway(image.Empty()) {
  SetPixels(std::move(image));
}

void StoredPicture::LetGo() {
  if (mWaiting || !mHandle) return;
  SpareTextures::Give(*this, std::exchange(mHandle, 0));
  mWaiting = mIsAway = true;
}

Image StoredPicture::Read() const {
  if (!mIsAway) return Texture::Read();
  std::optional<Image> image = Image::Load(Path());
  const bool isAsBefore = image && image->Width == mPixelWidth && image->Height == mPixelHeight;
  return isAsBefore ? *std::move(image) : Image(mPixelWidth, mPixelHeight);
}

void StoredPicture::Upload() const {
  if (!mIsAway) return Texture::Upload();
  const Image image = Read();
  glTexImage2D(GL_TEXTURE_2D, 0, static_cast<GLint>(DrawState::StoredFormat(mFormat)), mPixelWidth,
               mPixelHeight, 0, GL_RGBA, GL_UNSIGNED_BYTE, image.Pixels.data());
  mIsAway = false;
}

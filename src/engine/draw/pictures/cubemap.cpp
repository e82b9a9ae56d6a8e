#include "engine/draw/pictures/cubemap.h"

#include <epoxy/gl.h>

#include "engine/base/log.h"
#include "engine/draw/camera.h"
#include "engine/draw/draw.h"
#include "engine/draw/draw_state.h"
#include "engine/object/content.h"

namespace {

constexpr const char* kSides[] = {"Right", "Left", "Up", "Down", "Front", "Back"};
// Pitch and yaw towards each side.
constexpr Vector3 kTurns[] = {{0, 90, 0}, {0, -90, 0}, {-90, 0, 0}, {90, 0, 0}, {0, 0, 0}, {0, 180, 0}};

std::shared_ptr<Resource> LoadCubemap(const std::string& path) {
  std::array<Image, 6> sides;
  for (size_t i = 0; i < 6; ++i) {
    const std::string side = path + "/" + kSides[i];
    std::optional<Image> image = Image::Load(side);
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
    glTexImage2D(GL_TEXTURE_CUBE_MAP_POSITIVE_X + i, 0, GL_RGBA8, mPixelWidth, mPixelHeight, 0, GL_RGBA,
                 GL_UNSIGNED_BYTE, mSides[i].UpsideDown().Pixels.data());
    mSides[i] = {};
  }
}

Image Cubemap::ReadSide(Side side) const {
  if (mWaiting || !mHandle) return mSides[static_cast<size_t>(side)];
  Image image(mPixelWidth, mPixelHeight);
  DrawState::BindTexture(DrawState::kSpareUnit, GL_TEXTURE_CUBE_MAP, mHandle);
  glPixelStorei(GL_PACK_ALIGNMENT, 1);
  glGetTexImage(GL_TEXTURE_CUBE_MAP_POSITIVE_X + static_cast<GLenum>(side), 0, GL_RGBA, GL_UNSIGNED_BYTE,
                image.Pixels.data());
  return image.UpsideDown();  // cubemaps count their rows from the top
}

void Cubemap::Capture(Vector3 place, const std::vector<std::string>& layers, float nearest, float farthest) {
  if (!Draw::IsRunning()) return;
  SceneObject* object = new SceneObject("Cubemap camera");
  object->SetActive(false);
  object->SetPosition(place);
  auto* camera = object->Add<Camera>();
  camera->FieldOfView = 90;
  camera->Near = nearest;
  camera->Far = farthest;
  camera->Layers = layers;
  camera->Target = RenderTarget::Borrow(mPixelWidth, mPixelHeight, {PixelFormat::Rgba8, true});
  unsigned buffer = 0;
  glGenFramebuffers(1, &buffer);
  const unsigned handle = Handle();
  for (size_t i = 0; i < 6; ++i) {
    object->SetLocalEuler(kTurns[i]);
    camera->Draw();
    glBindFramebuffer(GL_READ_FRAMEBUFFER, camera->Target->ReadBuffer());
    glBindFramebuffer(GL_DRAW_FRAMEBUFFER, buffer);
    glFramebufferTexture2D(GL_DRAW_FRAMEBUFFER, GL_COLOR_ATTACHMENT0,
                           GL_TEXTURE_CUBE_MAP_POSITIVE_X + static_cast<GLenum>(i), handle, 0);
    glDisable(GL_SCISSOR_TEST);
    glBlitFramebuffer(0, 0, mPixelWidth, mPixelHeight, 0, mPixelHeight, mPixelWidth, 0, GL_COLOR_BUFFER_BIT,
                      GL_NEAREST);
  }
  DrawState::RestoreTarget();
  DrawState::DeleteBuffer(buffer);
  DrawState::BindTexture(DrawState::kSpareUnit, GL_TEXTURE_CUBE_MAP, handle);
  glGenerateMipmap(GL_TEXTURE_CUBE_MAP);
  DestroyNow(object);
}

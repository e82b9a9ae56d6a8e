/*
 * Gives a texture framebuffers to be drawn into, and keeps a pool of targets to borrow. Whoever
 * draws asks for Buffer, which marks the target as rough; whoever reads asks for Handle or
 * ReadBuffer, which first bring the texture up to date. With samples there are two framebuffers:
 * mBuffer holds the samples, mSmoothBuffer the texture they are copied into. Methods that bind a
 * framebuffer for their own work end with CurrentTarget::Restore.
 */
#include "engine/draw/render_target.h"

#include <epoxy/gl.h>

#include "engine/draw/current_target.h"
#include "engine/draw/graphics_card.h"
#include "engine/draw/pictures/spare_textures.h"
#include "engine/draw/same_picture.h"

namespace {

struct Pooled {
  std::unique_ptr<RenderTarget> Target;
  uint64_t Since;  // the count of returns when it came back
};

// Never torn down: what is still borrowed when the program ends may come back at any time.
struct Pool {
  std::vector<Pooled> Free;
  uint64_t Returns = 0;
};

Pool& ThePool() {
  static auto* pool = new Pool;
  return *pool;
}

constexpr uint64_t kForgottenAfter = 64;  // returns of others

// The deleter of borrowed targets, so it runs when the last holder lets go. Age is counted in
// returns, not in time: a target that came back as number 10 survives return 74 and is deleted at
// 75, as 65 is more than 64.
void GiveBack(RenderTarget* target) {
  Pool& pool = ThePool();
  ++pool.Returns;
  std::erase_if(pool.Free, [&](const Pooled& free) { return pool.Returns - free.Since > kForgottenAfter; });
  pool.Free.push_back({std::unique_ptr<RenderTarget>(target), pool.Returns});
}

// Attaches to the framebuffer that is bound, so the caller must bind the right one first. With 0
// samples it is plain storage.
void AddStorage(unsigned& buffer, GLenum format, GLenum attachment, int samples, int width, int height) {
  glGenRenderbuffers(1, &buffer);
  glBindRenderbuffer(GL_RENDERBUFFER, buffer);
  glRenderbufferStorageMultisample(GL_RENDERBUFFER, samples, format, width, height);
  glFramebufferRenderbuffer(GL_FRAMEBUFFER, attachment, GL_RENDERBUFFER, buffer);
}

}  // namespace

Asset<RenderTarget> RenderTarget::Borrow(int width, int height, TargetFormat format) {
  std::vector<Pooled>& free = ThePool().Free;
  for (size_t i = 0; i < free.size(); ++i) {
    const RenderTarget& target = *free[i].Target;
    if (target.mPixelWidth != width || target.mPixelHeight != height || target.mSettings != format) continue;
    // Taken out of its entry before that is erased, which would delete it otherwise. The same
    // deleter brings it back to the pool next time.
    std::shared_ptr<RenderTarget> found(free[i].Target.release(), GiveBack);
    free.erase(free.begin() + static_cast<std::ptrdiff_t>(i));
    // The last holder may have changed these; a borrowed target starts like a new one.
    found->SetWrap(TextureWrap::Clamp);
    found->SetFilter(TextureFilter::Linear);
    return found;
  }
  return std::shared_ptr<RenderTarget>(new RenderTarget(width, height, format), GiveBack);
}

void RenderTarget::EmptyPool() {
  // The targets go first, because their destructors hand their textures to SpareTextures, which is
  // emptied next.
  ThePool().Free.clear();
  SpareTextures::DeleteAll();
}

RenderTarget::RenderTarget(int width, int height, TargetFormat format, std::string name) : mSettings(format) {
  mName = std::move(name);
  mFormat = format.Pixels;
  Resize(width, height);
}

RenderTarget::~RenderTarget() {
  if (CurrentTarget::Get() == this) CurrentTarget::Set(nullptr);
  Free();
}

void RenderTarget::Resize(int width, int height) {
  // At least one pixel each way. Only the old framebuffers go here; the texture keeps its handle,
  // and Upload gives it storage of the new size when it is next needed.
  mWidth = mPixelWidth = std::max(width, 1);
  mHeight = mPixelHeight = std::max(height, 1);
  Free();
  mWaiting = true;
}

// Each name is set to 0 once deleted, so calling this again, as the destructor does after a
// Resize, does no harm.
void RenderTarget::Free() const {
  if (!GraphicsCard::IsRunning()) return;
  for (unsigned* buffer : {&mBuffer, &mSmoothBuffer})
    if (*buffer) glDeleteFramebuffers(1, buffer), *buffer = 0;
  for (unsigned* storage : {&mDepth, &mColour, &mSmoothDepth})
    if (*storage) glDeleteRenderbuffers(1, storage), *storage = 0;
  mSamplesPaused = false;
}

// Runs with the texture bound.
void RenderTarget::Upload() const {
  glTexImage2D(GL_TEXTURE_2D, 0, static_cast<GLint>(GraphicsCard::StoredFormat(mFormat)), mPixelWidth,
               mPixelHeight, 0, GL_RGBA, GL_UNSIGNED_BYTE, nullptr);
  // Some drivers move a texture when it gets its mipmaps, and go on drawing into the old place.
  if (mFilter == TextureFilter::Mipmaps) glGenerateMipmap(GL_TEXTURE_2D);
  GLint most = 0;
  glGetIntegerv(GL_MAX_SAMPLES, &most);
  // No more than the card can do: 8 wanted where 4 is the most gives 4. With 1 or less, the
  // texture is drawn into directly.
  const int samples = std::min(mSettings.Samples, most);
  glGenFramebuffers(1, &mBuffer);
  glBindFramebuffer(GL_FRAMEBUFFER, mBuffer);
  if (samples > 1) {
    AddStorage(mColour, GraphicsCard::StoredFormat(mFormat), GL_COLOR_ATTACHMENT0, samples, mPixelWidth,
               mPixelHeight);
    if (mSettings.Depth)
      AddStorage(mDepth, GL_DEPTH_COMPONENT24, GL_DEPTH_ATTACHMENT, samples, mPixelWidth, mPixelHeight);
    glGenFramebuffers(1, &mSmoothBuffer);
    glBindFramebuffer(GL_FRAMEBUFFER, mSmoothBuffer);
  }
  // Goes to whichever framebuffer was bound last: mSmoothBuffer with samples, mBuffer without.
  glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, mHandle, 0);
  if (samples <= 1 && mSettings.Depth)
    AddStorage(mDepth, GL_DEPTH_COMPONENT24, GL_DEPTH_ATTACHMENT, 0, mPixelWidth, mPixelHeight);
  CurrentTarget::Restore();
}

unsigned RenderTarget::Buffer() const {
  // The base class's Handle only makes sure that everything exists. The one of this class would
  // also smooth, each time the target is about to be drawn into.
  Texture::Handle();
  mRough = true;
  return mSamplesPaused ? mSmoothBuffer : mBuffer;
}

void RenderTarget::PauseSamples() {
  if (SamePicture::Takes(this) || !mSmoothBuffer || mSamplesPaused) return;
  // Smooths the colours drawn so far, which must happen before the flag is set: Handle leaves them
  // alone while samples are paused. Afterwards Buffer gives mSmoothBuffer.
  Handle();
  mSamplesPaused = true;
  const TargetScope scope(this);
  if (!mSettings.Depth) return;
  if (!mSmoothDepth)
    AddStorage(mSmoothDepth, GL_DEPTH_COMPONENT24, GL_DEPTH_ATTACHMENT, 0, mPixelWidth, mPixelHeight);
  // The depths are copied too, so that what follows is still hidden by what was drawn before.
  Smooth(GL_DEPTH_BUFFER_BIT);
}

void RenderTarget::ResumeSamples() {
  // The samples weren't touched during the pause, so the next smoothing copies them over what was
  // drawn meanwhile.
  if (!SamePicture::Takes(this) && std::exchange(mSamplesPaused, false)) CurrentTarget::Restore();
}

unsigned RenderTarget::ReadBuffer() const {
  Handle();
  // Samples can't be read directly by glReadPixels, so where there are any, the smoothed copy is
  // given.
  return mSmoothBuffer ? mSmoothBuffer : mBuffer;
}

unsigned RenderTarget::Handle() const {
  const unsigned handle = Texture::Handle();
  if (!mRough) return handle;
  mRough = CurrentTarget::Get() == this;  // more may be drawn before it is read again
  // During a pause the drawing goes into the texture itself, and there is nothing to copy.
  if (mSmoothBuffer && !mSamplesPaused) Smooth(GL_COLOR_BUFFER_BIT);
  if (mFilter == TextureFilter::Mipmaps) {
    GraphicsCard::BindTexture(GraphicsCard::kSpareUnit, GL_TEXTURE_2D, handle);
    glGenerateMipmap(GL_TEXTURE_2D);
  }
  return handle;
}

void RenderTarget::Smooth(unsigned what) const {
  glBindFramebuffer(GL_READ_FRAMEBUFFER, mBuffer);
  glBindFramebuffer(GL_DRAW_FRAMEBUFFER, mSmoothBuffer);
  // The scissor test clips a blit as well, and would leave part of the picture as it was.
  glDisable(GL_SCISSOR_TEST);
  // Both sides have the same size, which OpenGL demands when samples are smoothed; for depths it
  // accepts no filter but GL_NEAREST.
  glBlitFramebuffer(0, 0, mPixelWidth, mPixelHeight, 0, 0, mPixelWidth, mPixelHeight, what, GL_NEAREST);
  CurrentTarget::Restore();
}

Image RenderTarget::Read(int x, int y, int width, int height) const {
  Image image(std::max(width, 0), std::max(height, 0));
  if (!GraphicsCard::IsRunning() || image.Empty()) return image;
  glBindFramebuffer(GL_READ_FRAMEBUFFER, ReadBuffer());
  glPixelStorei(GL_PACK_ALIGNMENT, 1);
  glReadPixels(x, y, width, height, GL_RGBA, GL_UNSIGNED_BYTE, image.Pixels.data());
  CurrentTarget::Restore();
  return image;
}

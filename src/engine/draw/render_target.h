// A texture that is drawn into: by cameras, by Draw::Blit, or at once while it is Draw::Target().
#pragma once

#include "engine/draw/pictures/texture.h"

struct TargetFormat {
  PixelFormat Pixels = PixelFormat::Rgba8;
  bool Depth = false;
  int Samples = 0;  // 4 smooths edges; what is read from the texture is the smooth picture

  bool operator==(const TargetFormat&) const = default;
};

// One that is to have mipmaps gets that filter before anything is drawn into it. Who keeps what he has drawn listens to
// Draw::TargetsLost, or reads it into a texture.
class RenderTarget : public Texture {
 public:
  RenderTarget(int width, int height, TargetFormat format = {}, std::string name = {});
  ~RenderTarget() override;
  // One from the pool, with unknown contents. It goes back there with its last holder.
  static Asset<RenderTarget> Borrow(int width, int height, TargetFormat format = {});
  static void EmptyPool();

  bool IsPicture() const override { return false; }
  Image Read() const override { return Read(0, 0, mPixelWidth, mPixelHeight); }
  Image Read(int x, int y, int width, int height) const;  // in pixels, from this lower left corner on
  void Resize(int width, int height);                     // loses the contents
  const TargetFormat& Settings() const { return mSettings; }
  // Smooths what is there, and draws what follows without samples, which is far cheaper: for what has no hard edges.
  void PauseSamples();
  void ResumeSamples();  // loses what was drawn meanwhile

  // ---- For the drawing layer
  unsigned Handle() const override;
  unsigned Buffer() const;      // OpenGL's framebuffer to draw into
  unsigned ReadBuffer() const;  // and the one to read from, after smoothing

 private:
  void Upload() const override;
  void Free() const;
  void Smooth(unsigned what) const;  // OpenGL's bit for colours, or for depths

  TargetFormat mSettings;
  mutable unsigned mBuffer = 0, mDepth = 0, mSmoothBuffer = 0, mColour = 0, mSmoothDepth = 0;
  mutable bool mSamplesPaused = false;
  mutable bool mRough = false;  // drawn into since it was last smoothed and its mipmaps were made
};

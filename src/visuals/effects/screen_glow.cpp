#include "visuals/effects/screen_glow.h"

#include "engine/draw/camera.h"
#include "engine/draw/draw.h"
#include "platform/detail_allowed.h"

COMPONENT(ScreenGlow)

namespace {

enum Pass { kBright, kAcross, kUp, kJoin, kAdd };

}  // namespace

void ScreenGlow::OnCreate() {
  mMaterial = Material::Make("ScreenGlow");
  if (const Ref camera = Owner()->Get<Camera>()) camera->AfterDraw.Add(this, &ScreenGlow::Shine);
}

// The bright parts are made small and soft, then smaller and softer, and both are added to the picture together.
void ScreenGlow::Shine(Camera& camera) {
  if (!IsActive() || !Draw::IsRunning() || !Draw::IsWatched() || camera.Target || Strength <= 0) return;
  if (!IsDetailAllowed(EnvShaderLOD::High)) return;  // in software it would cost as much as the whole strip
  if (EndsSamples) Draw::ScreenTarget()->PauseSamples();
  const Asset<RenderTarget> near = Soften(Draw::ScreenTarget(), Threshold), wide = Soften(near, 0);
  mMaterial->SetFloat("_Strength", Strength);
  Draw::Blit(Asset<Texture>(wide), near.Get(), mMaterial.Get(), kJoin);
  Draw::Blit(Asset<Texture>(near), nullptr, mMaterial.Get(), kAdd);
}

Asset<RenderTarget> ScreenGlow::Soften(const Asset<RenderTarget>& source, float threshold) {
  const int width = std::max(source->PixelWidth() / 4, 1), height = std::max(source->PixelHeight() / 4, 1);
  const Asset<RenderTarget> glow = RenderTarget::Borrow(width, height);
  const Asset<RenderTarget> other = RenderTarget::Borrow(width, height);
  mMaterial->SetFloat("_Threshold", threshold);
  Draw::Blit(Asset<Texture>(source), glow.Get(), mMaterial.Get(), kBright);
  Draw::Blit(Asset<Texture>(glow), other.Get(), mMaterial.Get(), kAcross);
  Draw::Blit(Asset<Texture>(other), glow.Get(), mMaterial.Get(), kUp);
  return glow;
}

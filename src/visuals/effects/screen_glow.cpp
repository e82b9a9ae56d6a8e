#include "visuals/effects/screen_glow.h"

#include "engine/draw/camera.h"
#include "engine/draw/draw.h"

COMPONENT(ScreenGlow)

void ScreenGlow::OnCreate() {
  mMaterial = Material::Make("ScreenGlow");
  if (const Ref camera = Owner()->Get<Camera>()) camera->AfterDraw.Add(this, &ScreenGlow::Shine);
}

// The bright parts are made small and soft, then smaller and softer, and both added to the picture.
void ScreenGlow::Shine(Camera& camera) {
  if (!IsActive() || !Draw::IsRunning() || !Draw::IsWatched() || camera.Target || Strength <= 0) return;
  enum Pass { kBright, kAcross, kUp, kAdd };
  const Asset<RenderTarget>& screen = Draw::ScreenTarget();
  const auto borrow = [&](int share) {
    return RenderTarget::Borrow(std::max(screen->PixelWidth() / share, 1),
                                std::max(screen->PixelHeight() / share, 1));
  };
  Asset<RenderTarget> source = screen;
  for (const int share : {4, 16}) {
    const Asset<RenderTarget> glow = borrow(share), other = borrow(share);
    mMaterial->SetFloat("_Threshold", share == 4 ? Threshold : 0.0f);
    mMaterial->SetFloat("_Strength", Strength);
    Draw::Blit(Asset<Texture>(source), glow.Get(), mMaterial.Get(), kBright);
    Draw::Blit(Asset<Texture>(glow), other.Get(), mMaterial.Get(), kAcross);
    Draw::Blit(Asset<Texture>(other), glow.Get(), mMaterial.Get(), kUp);
    Draw::Blit(Asset<Texture>(glow), nullptr, mMaterial.Get(), kAdd);
    source = glow;
  }
}

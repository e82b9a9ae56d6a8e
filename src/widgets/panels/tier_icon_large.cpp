/*
 * Shows the emblem of a car tier in that tier's colour and, on a copy put into texturiser mode,
 * turns emblems into textures. ProvideTexture queues a request and hands back a provider at once;
 * the RenderRequests routine then sets the emblem, draws it and passes the texture to the
 * request's providers, one request a frame. SetupForTexturising has to come first, or
 * ProvideTexture logs an error and returns null.
 */
#include "widgets/panels/tier_icon_large.h"

#include "cars/car_info.h"
#include "engine/base/log.h"
#include "engine/base/text.h"
#include "engine/draw/camera.h"
#include "engine/draw/render_target.h"
#include "engine/kit/sprite.h"
#include "engine/kit/text_sprite.h"
#include "widgets/panels/ui_colours.h"

COMPONENT(TierIconLarge)

namespace {

Colour AverageOfFour(const Image& image, int x, int y) {
  return (image.At(2 * x, 2 * y) + image.At(2 * x + 1, 2 * y) + image.At(2 * x, 2 * y + 1) +
          image.At(2 * x + 1, 2 * y + 1)) *
         0.25f;
}

}  // namespace

void TierIconTextureProvider::StartFetch(Callback<Asset<Texture>> whenReady) {
  if (mTexture) return whenReady(std::exchange(mTexture, nullptr));
  mWhenReady = std::move(whenReady);
}

void TierIconTextureProvider::Done(Asset<Texture> texture) {
  // The callback is taken out before it runs, so that it may start another fetch here without
  // losing it.
  if (mWhenReady) return std::exchange(mWhenReady, nullptr)(std::move(texture));
  mTexture = std::move(texture);
}

void TierIconLarge::OnCreate() {
  GlowSprite->Tint = GlowColour;
}

void TierIconLarge::SetTier(eCarTier tier) {
  TierNumber->Text = CarInfo::TierStringShort(tier, true);
  for (Sprite* sprite : ColouredSprites) sprite->Tint = UIColours::GetMainTierColour(tier);
}

void TierIconLarge::SetupForTexturising() {
  mIsTexturiser = true;
  Owner()->SetLayerOfAll("TierLogoSnapshot");
}

std::shared_ptr<ITextureProvider> TierIconLarge::ProvideTexture(eCarTier tier, int size) {
  if (!mIsTexturiser) {
    LogError("Not in texturiser mode");
    return nullptr;
  }
  const auto same = std::ranges::find_if(
      mRequests, [&](const Request& request) { return request.Tier == tier && request.Size == size; });
  // Equal requests that still wait in the queue share one drawing. One that RenderRequests has
  // already taken off isn't found, so a late caller gets a new request instead of joining a list
  // that is being answered.
  Request& request = same != mRequests.end() ? *same : mRequests.emplace_back(Request{tier, size, {}});
  if (!mRendering.IsRunning()) mRendering = StartRoutine(RenderRequests());
  return request.Providers.emplace_back(std::make_shared<TierIconTextureProvider>());
}

Routine TierIconLarge::RenderRequests() {
  co_await NextFrame();
  while (!mRequests.empty()) {
    const Request request = std::move(mRequests.front());
    mRequests.pop_front();
    SetTier(request.Tier);
    co_await EndOfFrame();
    const Asset<Texture> texture = DoRender(request.Tier, request.Size);
    for (const auto& provider : request.Providers) provider->Done(texture);
    co_await NextFrame();
  }
}

// Drawn twice as large, for smooth edges.
Asset<Texture> TierIconLarge::DoRender(eCarTier tier, int size) {
  // The tier only names the texture. The picture is whatever the emblem shows now, so SetTier must
  // have run.
  if (!RenderCamera) return nullptr;
  const Asset<RenderTarget> target = RenderTarget::Borrow(2 * size, 2 * size);
  RenderCamera->Target = target;
  RenderCamera->Draw();
  RenderCamera->Target = nullptr;
  const Image large = target->Read();
  if (large.Empty()) return nullptr;

  Image picture(size, size);
  // With a size of 64 the target is 128 wide, and pixel 63 averages columns 126 and 127.
  for (int y = 0; y < size; ++y)
    for (int x = 0; x < size; ++x) picture.Set(x, y, AverageOfFour(large, x, y));
  return std::make_shared<Texture>(std::move(picture), Format("Tier {0} texture", EnumName(tier)));
}

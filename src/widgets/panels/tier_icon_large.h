// The large emblem of a tier: the template "CommonUI/TierIconLarge". A second copy, out of sight, can make
// pictures of the emblems for tiles, one in a frame.
#pragma once

#include <deque>
#include <memory>

#include "cars/physics/e_car_tier.h"
#include "engine/base/colour.h"
#include "engine/object/component.h"
#include "ui/lists/i_texture_provider.h"

class Camera;
class Sprite;
class TextSprite;

class TierIconTextureProvider : public ITextureProvider {
 public:
  void StartFetch(Callback<Asset<Texture>> whenReady) override;
  void CancelFetch() override { mWhenReady = nullptr; }
  void Done(Asset<Texture> texture);

 private:
  Callback<Asset<Texture>> mWhenReady;
  Asset<Texture> mTexture;  // came before anybody asked
};

class TierIconLarge : public Component {
 public:
  void SetTier(eCarTier tier);

  void SetupForTexturising();
  std::shared_ptr<ITextureProvider> ProvideTexture(eCarTier tier, int size);  // in pixels
  Asset<Texture> DoRender(eCarTier tier, int size);                           // as it stands

 private:
  struct Request {
    eCarTier Tier;
    int Size;
    std::vector<std::shared_ptr<TierIconTextureProvider>> Providers;
  };

  void OnCreate() override;
  Routine RenderRequests();

  std::vector<Ref<Sprite>> ColouredSprites;
  Ref<TextSprite> TierNumber;
  Ref<Sprite> GlowSprite;
  Colour GlowColour = Colours::White;
  Ref<Camera> RenderCamera;

  bool mIsTexturiser = false;
  std::deque<Request> mRequests;
  RunningRoutine mRendering;

  FIELDS(Component, ColouredSprites, TierNumber, GlowSprite, GlowColour, RenderCamera)
};

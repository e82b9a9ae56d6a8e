// The tile of a pack of cash or gold, on the shop's pages and in the mini store.
#pragma once

#include "engine/object/event.h"
#include "handover/shop.h"
#include "offers/product_manager.h"
#include "ui/controls/base_runtime_control.h"

class DummyTextButton;
class Sprite;
class TextSprite;
class WindowPaneBatched;

class ShopListItem : public Component {
 public:
  using State = BaseRuntimeControl::State;

  void Create(const ProductData& product, ShopItemType type);
  void CreateDummy();  // an empty place
  const std::optional<ProductData>& Product() const { return mProduct; }

  State CurrentState() const { return mState; }
  void SetCurrentState(State state);
  virtual void OnClick();

  Event<ShopListItem*> Tap;
  Ref<Sprite> Highlight;  // shown while the keys have chosen it

 protected:
  void SetCorrectAnim(ShopItemType type, int frameIndex);
  void SetTitle(const std::string& title);
  void WakeButton(const std::string& label);  // all of the tile is pressed with it

 private:
  void OnCreate() override;
  void OnFrame() override;
  void ShowSticker(VexaProduct::StickerType sticker);
  void ShowBonus(const std::string& bonus);

  Ref<TextSprite> TitleText, SubTitleText, BonusText, StickerText;
  Ref<Sprite> CashOverlay, GoldOverlay, Light;
  Ref<SceneObject> SilverLabel, RedLabel;  // behind the sticker's text, and behind the bonus
  Ref<WindowPaneBatched> WindowPane;
  Ref<DummyTextButton> Button;

  std::optional<ProductData> mProduct;
  State mState = State::Disabled;
  Colour mFrameTint;

  FIELDS(Component, TitleText, SubTitleText, BonusText, StickerText, CashOverlay, GoldOverlay, Light,
         SilverLabel, RedLabel, WindowPane, Button, Highlight)
  METHODS(Component, OnClick)
};

/*
 * Drives a shop tile through three looks: disabled, active and pressed. A tile starts as a dummy
 * with its extras hidden, and Create or a subclass fills it and ends in WakeButton, which makes it
 * active. From then on OnFrame follows the touch button and dims the tile while it is held.
 * OnClick passes the tile to the listeners of Tap.
 */
#include "screens/shop/shop_list_item.h"

#include "economy/currency_utils.h"
#include "engine/base/random.h"
#include "engine/kit/sprite.h"
#include "engine/kit/text_sprite.h"
#include "texts/localisation_manager.h"
#include "ui/backgrounds/window_pane_batched.h"
#include "ui/controls/dummy_text_button.h"
#include "ui/controls/runtime_button.h"

COMPONENT(ShopListItem)

void ShopListItem::OnCreate() {
  // Saved before CreateDummy, whose change of state already tints the frame from this value.
  mFrameTint = WindowPane->FrameTint;
  CreateDummy();
}

void ShopListItem::CreateDummy() {
  for (Sprite* picture : {CashOverlay, GoldOverlay, Light}) picture->Owner()->SetActive(false);
  for (SceneObject* label : {SilverLabel, RedLabel}) label->SetActive(false);
  SetCurrentState(State::Disabled);
}

void ShopListItem::Create(const ProductData& product, ShopItemType type) {
  // Storing the product is what makes OnClick respond.
  mProduct = product;
  const VexaProduct& pack = product.Product;
  const bool isGold = type == ShopItemType::Gold;
  const auto toText = isGold ? &CurrencyUtils::GetGoldString : &CurrencyUtils::GetCashString;
  ShowSticker(pack.StickerIndex);
  // The bonus label was hidden when the tile was created, and is shown only for a bonus above
  // zero.
  if (const int bonus = isGold ? pack.GoldBonus : pack.CashBonus; bonus > 0) ShowBonus(toText(bonus, false));
  SetCorrectAnim(type, product.AnimFrameIndex);
  SetTitle(product.Listing.Title);
  SubTitleText->Text = product.Listing.Price;
  WakeButton(toText(isGold ? pack.TotalGold() : pack.TotalCash(), false));
}

void ShopListItem::ShowSticker(VexaProduct::StickerType sticker) {
  constexpr const char* kTexts[] = {"TEXT_SHOP_BEST_VALUE", "TEXT_SHOP_MOST_POPULAR", "TEXT_SHOP_RECOMMENDED",
                                    "TEXT_SHOP_GOOD_VALUE", "TEXT_SHOP_GREAT_DEAL"};
  SilverLabel->SetActive(sticker != VexaProduct::StickerType::None);
  SilverLabel->SetLocalEuler({0, 0, GameRandom().Range(-20.0f, 20.0f)});
  // The texts have to follow the enum's order, with value 1 taking the first. A value of 0 wraps
  // round to the largest size_t, fails the check below and gives no text.
  const size_t index = static_cast<size_t>(sticker) - 1;
  StickerText->Text = index < std::size(kTexts) ? LocalisationManager::Translate(kTexts[index]) : "";
  LocalisationManager::AdjustText(*StickerText, 0.4f);
}

void ShopListItem::ShowBonus(const std::string& bonus) {
  RedLabel->SetActive(true);
  RedLabel->SetLocalEuler({0, 0, GameRandom().Range(-60.0f, -20.0f)});
  BonusText->Text = bonus;
  LocalisationManager::AdjustText(*BonusText, 0.4f);
}

// Packs beyond the last picture share it.
void ShopListItem::SetCorrectAnim(ShopItemType type, int frameIndex) {
  Sprite& picture = type == ShopItemType::Gold ? *GoldOverlay : *CashOverlay;
  picture.Owner()->SetActive(true);
  // With 6 frames, index 4 shows frame 4, and index 8 shows the last, 5.
  picture.ShowFrame(std::min(frameIndex, static_cast<int>(picture.Animations.at(0).Frames.size()) - 1));
  Light->Owner()->SetActive(true);
}

void ShopListItem::SetTitle(const std::string& title) {
  TitleText->Text = title;
  LocalisationManager::AdjustText(*TitleText, WindowPane->Width - 0.2f);
}

void ShopListItem::WakeButton(const std::string& label) {
  Button->ForceAwake();
  Button->SetText(label, true, true);
  Button->Runtime()->EnableFeatureCreepFridayHack();
  ::Button& touch = *Button->Runtime()->UIButton();
  // The touch area covers the whole window pane, so a tap anywhere on the tile counts. It moves to
  // the tile's x and y but keeps its own depth.
  touch.SetSize(WindowPane->Width, WindowPane->Height);
  touch.Owner()->SetPosition({Vector2(Owner()->Position()), touch.Owner()->Position().z});
  SetCurrentState(State::Active);
}

void ShopListItem::SetCurrentState(State state) {
  mState = state;
  const float light = state == State::Pressed ? 0.7f : state == State::Disabled ? 0.4f : 1;
  CashOverlay->Tint = GoldOverlay->Tint = {light, light, light};
  // Scaled from the saved tint and not from the current one, which would grow darker with each
  // call. A red of 0.5 becomes 0.35 when pressed and returns to 0.5 when active.
  WindowPane->FrameTint = {mFrameTint.R * light, mFrameTint.G * light, mFrameTint.B * light};
}

void ShopListItem::OnFrame() {
  // A disabled tile ignores the button, so a dummy stays dim until WakeButton is called.
  if (mState != State::Active && mState != State::Pressed) return;
  SetCurrentState(Button->Runtime()->UIButton()->WillClick() ? State::Pressed : State::Active);
}

void ShopListItem::OnClick() {
  // A tile without a product stays silent. The gold-spending tile has none either, and overrides
  // this method.
  if (mProduct) Tap(this);
}

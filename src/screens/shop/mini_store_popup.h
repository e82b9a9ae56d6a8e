// The shop's small brother: up to three ways to make up for what the player lacks. The top bar's cart stands in
// front of it.
#pragma once

#include "engine/object/template.h"
#include "screens/shop/choice_by_keys.h"
#include "ui/popups/pop_up_dialogue.h"

class BubbleMessage;
class ShopListItem;

class MiniStorePopup : public PopUpDialogue {
 public:
  void Setup(std::shared_ptr<const PopUp> popUp) override;
  void OnCloseButton() override;

 private:
  void OnDestroy() override;
  void OnFrame() override;
  void FillSlot(size_t slot);
  Routine ShowShopButtonMessage(float delay);

  void OnStoreItemTapped(ShopListItem* tile);
  void OnUseGoldItemTapped(ShopListItem* tile);
  void OnShopButtonTapped();
  void CloseAndRun(PopUpButtonAction action);
  void LogMetric(const std::string& bought, int goldSpent) const;

  std::vector<Ref<SceneObject>> Slots;
  Asset<Template> CashTile, GoldTile, UseGoldTile;

  ChoiceByKeys mKeys;
  Ref<BubbleMessage> mShopButtonMessage;

  FIELDS(PopUpDialogue, Slots, CashTile, GoldTile, UseGoldTile)
};

// What the agent says in the place of the shop's wares: why there are none, and where to earn what the player
// came for.
#pragma once

#include "engine/object/component.h"
#include "handover/shop.h"

class TextSprite;

class ShopNotice : public Component {
 public:
  void Show(const std::string& title, const std::string& status, ShopItemType wanted);  // text ids
  void Hide() { Owner()->SetActive(false); }

 private:
  Ref<TextSprite> Title, Status, WaysTitle;
  Ref<SceneObject> CashWays, GoldWays;

  FIELDS(Component, Title, Status, WaysTitle, CashWays, GoldWays)
};

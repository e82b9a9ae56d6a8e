// One of the two rivals before an online race: his face and name, his car, and whom he has hired.
#pragma once

#include <memory>

#include "cars/e_car_consumables.h"
#include "engine/draw/pictures/texture.h"
#include "engine/object/component.h"

class AvatarPicture;
class CarStatsElem;
class ParticleSystem;
class PlayerInfo;
class Sprite;
class TextSprite;

class PlayerBox : public Component {
 public:
  // Without a picture of the car, its place stays empty.
  void SetBoxProfile(const std::shared_ptr<PlayerInfo>& card, Asset<Texture> carPicture, bool localPlayer);
  void UpdateConsumables(PlayerInfo& racer, bool localPlayer);  // lights the icons of those who work for him
  bool HasBeenSetup() const { return mHasBeenSetup; }
  Sprite& IconOf(eCarConsumables member) const;

  // ---- What the intro moves
  Ref<SceneObject> PlayerPanel;
  Ref<Sprite> CarSnapshotSprite, TierRPBackground;
  Ref<ParticleSystem> Sparks;
  Ref<::CarStatsElem> CarStatsElem;
  Ref<TextSprite> RpText;

 private:
  Ref<TextSprite> PlayerNameText, CarNameText;
  Ref<AvatarPicture> Avatar;
  Ref<Sprite> Consumable_Engine, Consumable_PRAgent, Consumable_Tyre, Consumable_N2O;

  bool mHasBeenSetup = false;

  FIELDS(Component, PlayerPanel, CarSnapshotSprite, TierRPBackground, Sparks, CarStatsElem, RpText,
         PlayerNameText, CarNameText, Avatar, Consumable_Engine, Consumable_PRAgent, Consumable_Tyre,
         Consumable_N2O)
};

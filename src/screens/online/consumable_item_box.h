// The card of somebody whom the player can hire for his race team.
//
// STAND-IN: only its front, with a face, as the story shows it. It can't be pressed, and nobody can be hired.
#pragma once

#include "economy/e_car_consumables.h"
#include "engine/object/component.h"

class Sprite;

class ConsumableItemBox : public Component {
 public:
  void SetPassive() {}
  void SetConsumableType(eCarConsumables type);
  void SetFrontToFullSize() {}
  void SetAlpha(float alpha);
  float CharacterWidth() const;

 private:
  Ref<Sprite> Character;

  FIELDS(Component, Character)
};

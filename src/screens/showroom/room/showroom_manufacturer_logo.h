// On a maker's badge, the sign that hangs at the dealer's: what it shows, and what the wall behind it wears.
#pragma once

#include "engine/draw/pictures/texture.h"
#include "engine/object/component.h"

class ShowroomManufacturerLogo : public Component {
 public:
  Asset<Texture> logoTexture, backpanelTexture;

 private:
  void OnCreate() override;

  FIELDS(Component, logoTexture, backpanelTexture)
};

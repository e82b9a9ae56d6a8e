// A colour in which the HUD speaks, as a gradient over the letters. The HUD has one of these for each name.
#pragma once

#include "engine/base/colour.h"
#include "engine/object/component.h"

class Material;

class RaceHUDMessageColor : public Component {
 public:
  CLASS_ENUM(eName, None, White, Green, Amber, Red)

  static Ref<RaceHUDMessageColor> Named(eName name);  // null when nobody defines it
  static void SetColor(Material* material, eName name);

  eName Name = eName::None;
  Colour TintHigh{1, 1, 1, 1}, TintMid{0.7f, 0.7f, 0.7f, 1}, TintLow{0.3f, 0.3f, 0.3f, 1};

 private:
  void OnCreate() override;

  FIELDS(Component, Name, TintHigh, TintMid, TintLow)
};

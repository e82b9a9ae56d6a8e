// The gradient behind screens without a scene.
#pragma once

#include "engine/object/component.h"

class MenuGradientBackground : public Component {
 public:
  void Show(bool /*useBlendShader*/) {}
  void Hide() {}
  void SetColour(Colour /*tint*/) {}
  void SetFade(float /*fade*/) {}
};

// A pattern behind a whole screen, in one or two columns.
#pragma once

#include "engine/draw/material.h"
#include "engine/object/component.h"

class TiledBackground : public Component {
 public:
  void Show(const Asset<Material>& /*material*/, bool /*twoColumns*/, float /*splitFromRight*/,
            const Asset<Material>& /*materialRight*/) {}
  void Hide() {}
};

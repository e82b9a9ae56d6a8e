// More of what loading_signs.h has, for content to come: no template uses them yet.
#pragma once

#include "engine/object/component.h"
#include "widgets/loading/loading_icon_rotator.h"

// On a text: one dot, two dots, none.
class LoadingDots : public Component {
 private:
  void OnFrame() override;

  size_t mDots = 0;
  float mTimer = 0;

  FIELDS(Component)
};

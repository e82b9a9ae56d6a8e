// One of the buttons that a popup lists.
#pragma once

#include "engine/base/maths.h"
#include "engine/object/callback.h"
#include "ui/controls/button_manager.h"

struct ButtonDetails {
  std::string Label;
  VexaButtonType Type{};
  Callback<> Action;
  std::string BubbleMessage;  // a hint beside the button
  Vector2 BubbleOffset{0};
  float BubbleNipplePos = 0.5f;
  bool Disabled = false;
  bool SaysNo = false;  // as the back key does
  float Width = 0.96f;
};

// The spots of a lens flare that have one colour, and fade together.
#pragma once

#include "engine/base/colour.h"
#include "engine/object/component.h"

class FlareElement;

class FlareGroup : public Component {
 public:
  // These change the colour from the alpha that was saved; UpdateColor shows it.
  void SaveAlpha() { mOldAlpha = GroupColor.A; }
  void InitialiseColor() { GroupColor.A = mOldAlpha; }
  void FadeColorDelta(float less) { GroupColor.A = mOldAlpha - less; }
  void FadeColorMultiply(float factor) { GroupColor.A = mOldAlpha * factor; }
  void UpdateColor();

  Colour GroupColor = Colours::White;
  std::vector<Ref<FlareElement>> Elements;  // on its object and below

 private:
  void OnCreate() override;

  float mOldAlpha = 1;

  FIELDS(Component, GroupColor)
};

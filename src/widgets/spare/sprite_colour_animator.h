// Blends sprites and texts from one colour to another along a curve, once for each start.
// Would be used by a template with words or pictures that change colour.
#pragma once

#include "engine/base/colour.h"
#include "engine/base/curve.h"
#include "engine/object/component.h"

class UiPiece;

class SpriteColourAnimator : public Component {
 public:
  void StartColourAnimation();
  void StopColourAnimation() { mTime = -1; }  // the colours stay
  void ResetColourAnimation();
  void UpdateColours(float posOnAnimCurve);

  Curve AnimCurve = Curve::Linear(0, 0, 1, 1);
  Colour StartColour = Colours::White, EndColour = Colours::White;
  float LengthInSeconds = 1;
  std::vector<Ref<UiPiece>> SpritesToColour, TextSpritesToColour;

 private:
  void OnFrame() override;

  float mTime = -1;  // negative while it rests

  FIELDS(Component, AnimCurve, StartColour, EndColour, LengthInSeconds, SpritesToColour, TextSpritesToColour)
};

struct SpriteColourAnimationEvent {
  CLASS_ENUM(eEventType, StartAnimation, StopAnimation, ResetAnimation)

  std::string EventID;
  std::vector<Ref<SpriteColourAnimator>> ColourAnimators;
  eEventType EventType = eEventType::StartAnimation;
  RECORD(EventID, ColourAnimators, EventType)
};

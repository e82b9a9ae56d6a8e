// Draws the grain of the road, and what stands beside it, out into streaks as the camera speeds along, as a film's
// exposure would. At a metre in each frame crisp things would only flicker.
//
// Shaders get _RoadFlow: z * x + y is the place in the road's picture, and z the length of a streak in metres.
#pragma once

#include "engine/object/component.h"

class RoadBlur : public Component {
 public:
  float HalfSharpAt = 12;  // metres in a second, at which the grain is twice as long

 private:
  void OnDraw(Camera& camera) override;
  void Follow(float cameraZ);

  uint64_t mFrame = 0;
  float mCameraZ = 0, mSpeed = 0;
  bool mIsCut = false;        // its leap is no speed; that of the next frame holds at once
  float mScale = 1;           // of the picture along the road
  float mPlaceInPicture = 0;  // metres: what lies under the camera

  FIELDS(Component, HalfSharpAt)
};

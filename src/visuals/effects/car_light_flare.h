// The glare of a car's lamp, which shines along its object's z. It faces the camera, grows as the camera looks
// into the light, and fades while something stands between the two.
#pragma once

#include <vector>

#include "engine/object/component.h"

class Collider;

class CarLightFlare : public Component {
 public:
  // Flares take turns in looking for what hides them: each does so in one frame of four.
  static inline int GlobalColliderUpdateIndex = 0;
  static constexpr int ColliderUpdateMask = 3;

  void AddColliders(const std::vector<Ref<Collider>>& colliders);
  void ClearColliders();
  void ResetToFullSize();
  void UpdateToCamera(const Camera& camera);

  bool RequiresCollider = false;  // it shows only while it has colliders
  float AngleLimit = 80;          // degrees; a lower one makes it shrink sooner off its axis
  float Size = 0;                 // how far it has faded in
  bool Visible = false;           // as last found

 private:
  void OnCreate() override;
  void OnDraw(Camera& camera) override;
  void Fade(Vector3 toCamera);
  bool IsHidden(Vector3 toCamera) const;
  void Vanish();

  std::vector<Ref<Collider>> mColliders;
  float mOriginalScale = 1;
  Vector3 mForwardInCar{0, 0, 1};
  int mColliderUpdateIndex = 0;
  bool mSkipNextRaycast = false;
  uint64_t mFrame = 0;  // in which it has last faded

  FIELDS(Component, RequiresCollider, AngleLimit)
};

// Marks the place of a flare in a car's model, and becomes one.
class CarLightFlareData : public Component {
 private:
  void OnCreate() override;
  FIELDS(Component)
};

// What all pins have in common: they can be pressed, and though they are flat they keep to a spot of the city.
#pragma once

#include "engine/object/component.h"

class Button;
class MeshRenderer;

class BasePin : public Component {
 public:
  virtual void Cleanup() {}  // before it goes back to the cache
  virtual void SetAlpha(float alpha) = 0;

  void AddCallback(Callback<> pressed) { mCallbacks += pressed; }
  void RemoveCallbacks() { mCallbacks = nullptr; }

  // It takes the spot of the ground that lies behind it once the city has come to rest where this object is.
  void SetupPosition(const SceneObject& restingMap, const MeshRenderer& ground, SceneObject* city);
  Ref<SceneObject> Spot() const { return mSpot; }  // null before that

 protected:
  void SetupCommon(bool passive);  // a passive pin stays where it is put

 private:
  void OnLateFrame() override;
  void OnDestroy() override;
  void OnPress() { mCallbacks(); }

  Callback<> mCallbacks;
  Ref<SceneObject> mSpot;
  bool mFollowsSpot = false, mIsPassive = false;

  METHODS(Component, OnPress)
};

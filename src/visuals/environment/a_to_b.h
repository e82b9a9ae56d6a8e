// Now and then one of some props, such as a train or a plane, travels from one marker to another.
#pragma once

#include "engine/object/component.h"

class AtoB : public Component {
 public:
  void WaitForNext();

  float MinWait = 0, MaxWait = 60;
  float MinSpeed = 30, MaxSpeed = 50;
  Ref<SceneObject> StartPos, EndPos;
  std::vector<Ref<SceneObject>> Objects;

 private:
  void OnCreate() override;
  void OnFrame() override;
  void SetOff();

  float mWait = 0;
  Ref<SceneObject> mTraveller;
  float mProgress = 0, mSpeed = 0;  // in shares of the way

  FIELDS(Component, MinWait, MaxWait, MinSpeed, MaxSpeed, StartPos, EndPos, Objects)
};

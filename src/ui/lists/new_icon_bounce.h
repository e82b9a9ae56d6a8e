// Makes a badge hop twice every four seconds, and the badges of a row one after the other.
#pragma once

#include "engine/object/component.h"

class NewIconBounce : public Component {
 public:
  void Reset() { mTimer = 0; }  // it hops a second from now
  void SetDepth(float depth);

 private:
  void OnStart() override { mStartPosition = Owner()->LocalPosition(); }
  void OnFrame() override;

  float BigBounceTime = 0.5f, BigBounceSize = 0.1f, SmallBounceTime = 0.25f, SmallBounceSize = 0.04f;

  Vector3 mStartPosition{0};
  float mTimer = 0;

  FIELDS(Component, BigBounceTime, BigBounceSize, SmallBounceTime, SmallBounceSize)
};

// One face of one strip of a movie poster. A strip is a prism that turns by a third.
#pragma once

#include "engine/object/component.h"

class Sprite;

class MoviePosterPiece : public Component {
 public:
  // Seconds, for all posters. The screen that shows one sets it and moves it on. Strips rest while it is
  // negative.
  static inline float AnimTime = 0;

 private:
  void OnCreate() override;
  void OnStart() override;
  void OnFrame() override;
  float Progress() const;
  void Turn(float progress);

  bool Front = false;  // the face that turns in; the other one turns out
  int Index = 0;       // strip 4 turns first, strip 0 last

  std::vector<Ref<Sprite>> mSprites;
  Vector3 mAxis{0};      // where the prism turns
  float mRadius = 0;     // from there to its faces
  float mLastTime = -1;  // how far it had turned, from 0 to 1

  FIELDS(Component, Front, Index)
};

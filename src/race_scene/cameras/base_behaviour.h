// One step in working out a shot's camera. A shot hands its state through its behaviours in every frame.
#pragma once

#include <limits>

#include "engine/object/component.h"
#include "race_scene/cameras/camera_state.h"

class BaseBehaviour : public Component {
 public:
  static constexpr float kEndless = std::numeric_limits<float>::infinity();

  // Seconds that it still gives the shot, which ends when any behaviour answers 0 or less.
  virtual float TimeToEnd(const CameraState&) const { return kEndless; }
  virtual void OnActivate() {}  // each time its shot starts
  virtual void OnUpdate(CameraState& state) = 0;

  FIELDS(Component)
};

// Lines the spline near its object with particles, whose colours change while the object is inside the tunnel.
// It needs a SplineTracker.
// Would be used by a scene whose spline is a tunnel.
#pragma once

#include <map>

#include "engine/base/curve.h"
#include "engine/object/component.h"
#include "engine/object/template.h"

class SplineEmitter : public Component {
 public:
  using LifeColours = std::array<Colour, 5>;  // of a particle, from its birth to its end

  Asset<Template> emitter;  // its first child has the particles
  float distance = 20;      // within which samples have one
  LifeColours activeColors{}, inactiveColors{};
  float emitterScaleFactor = 1.2f;
  float colorChangeSpeed = 0.5f;
  Curve colourChangeOverTime = Curve::EaseInOut(0, 0, 1000, 1);
  int numberOfSplinePointsToCheckPerFrame = 90;

 private:
  void OnCreate() override { MixColours(); }
  void OnFrame() override;

  void CheckSample(int index);
  void MixColours();
  void Paint(const SceneObject& placed) const;

  std::map<int, Ref<SceneObject>> mEmitters;  // by sample
  int mNextSample = 0;
  LifeColours mColours{};
  float mColourChange = 0;  // 1 with the active ones

  FIELDS(Component, emitter, distance, activeColors, inactiveColors, emitterScaleFactor, colorChangeSpeed,
         colourChangeOverTime, numberOfSplinePointsToCheckPerFrame)
};

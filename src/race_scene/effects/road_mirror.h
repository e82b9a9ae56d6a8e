// What the wet road mirrors. Before the main camera draws, the layer "Mirrored" and the cars are drawn from below
// into a small picture, which is blurred and handed to all shaders as _RoadMirror. The road lies at height 0.
#pragma once

#include "engine/draw/render_target.h"
#include "engine/draw/shading/material.h"
#include "engine/object/component.h"

class CarVisuals;

class RoadMirror : public Component {
 private:
  void OnCreate() override;
  void OnDraw(Camera& camera) override;
  void OnDestroy() override;
  void FitTargets(bool fine);
  void DrawCars(Camera& mirror);
  void DrawCar(CarVisuals& car);

  Ref<Camera> mCamera;
  Asset<RenderTarget> mBlurred;
  Asset<Material> mBlur, mCarLook;
};

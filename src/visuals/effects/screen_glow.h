// Bright lights shine beyond their edges, as through a lens. On a camera: it works on all that has been drawn
// when the camera is done. The lowest level of detail does without.
#pragma once

#include "engine/draw/shading/material.h"
#include "engine/object/component.h"

class Camera;
class RenderTarget;

class ScreenGlow : public Component {
 public:
  float Strength = 0.55f;
  float Threshold = 0.72f;   // of the brightest channel: what is darker doesn't glow
  bool EndsSamples = false;  // where nothing with hard edges is drawn after it

 private:
  void OnCreate() override;
  void Shine(Camera& camera);
  Asset<RenderTarget> Soften(const Asset<RenderTarget>& source, float threshold);  // at a quarter of its size

  Asset<Material> mMaterial;
  FIELDS(Component, Strength, Threshold, EndsSamples)
};

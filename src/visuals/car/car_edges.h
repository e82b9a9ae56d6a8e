// Takes the steps out of the cars' edges where the screen has no samples. On a camera: when it is done, what it has
// drawn around each car is blurred along its edges. In software the whole picture would cost too much.
#pragma once

#include "engine/draw/shading/material.h"
#include "engine/object/component.h"

class Camera;

class CarEdges : public Component {
 private:
  void OnCreate() override;
  void Smooth(Camera& camera);

  Asset<Material> mMaterial;
};

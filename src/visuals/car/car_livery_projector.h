// Stamps one picture of a livery on a car's body when that is baked. It shines along its object's z. The
// object's scale is half the picture's width and height, and how deep it reaches; a negative one flips it.
#pragma once

#include <vector>

#include "engine/base/colour.h"
#include "engine/object/asset.h"
#include "engine/object/component.h"

class Texture;

class CarLiveryProjector : public Component {
 public:
  Vector2 TextureFlip() const;
  // From the world into the picture: -1 to 1 across it, and 0 to 1 in depth.
  Matrix4 WorldToPicture() const;

  std::vector<Asset<Texture>> liveryTextures;  // as the body gets better: painted, stencilled, vinyl
  Colour liveryTint = Colours::White;          // of the last bake
  bool unwrapped = false;                      // not projected, but drawn into a part of the body's texture
  Vector4 unwrappedBakeUVs{0};                 // that part, in texels: x, y, width, height
  bool enableSymmetryX = false;                // on the car's other side, too
  bool stencilMask = false;
  float stencilMaskScale = 1, stencilMaskStrength = 1;

 private:
  void OnCreate() override;

  FIELDS(Component, liveryTextures, liveryTint, unwrapped, unwrappedBakeUVs, enableSymmetryX, stencilMask,
         stencilMaskScale, stencilMaskStrength)
};

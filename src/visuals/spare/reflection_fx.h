// On a camera: draws the scene mirrored in a level floor, for the floor's materials. They read the picture at
// their own place on the screen. Its alpha is 0 where nothing is mirrored, if clearColor's is.
// Would be used by a scene with water or a polished floor.
#pragma once

#include "engine/draw/render_target.h"
#include "engine/draw/shading/material.h"
#include "engine/object/component.h"

class ReflectionFx : public Component {
 public:
  void HighQuality() { highQuality = true; }
  Ref<Camera> ReflectionCamera() const { return mMirror; }

  // Mirrors places in the plane of all p with dot(plane, (p, 1)) = 0.
  static Matrix4 CalculateReflectionMatrix(Vector4 plane);

  std::vector<Ref<SceneObject>> reflectiveObjects;  // the first one is the floor
  std::vector<std::string> reflectionMask;          // the layers that are mirrored
  std::vector<Asset<Material>> reflectiveMaterials;
  // For all that has the tag "Reflection". Without one, everything is drawn as it is.
  Asset<Shader> replacementShader;
  bool highQuality = true;  // three quarters of the camera's pixels each way, or else half
  Colour clearColor = Colours::Black;
  std::string reflectionSampler = "_ReflectionTex";
  float clipPlaneOffset = 0.07f;

 private:
  void OnCreate() override;
  void OnEnable() override;
  void OnDisable() override;
  void OnDestroy() override;
  void OnDraw(Camera& camera) override;

  void CreateReflectionCamera();
  void FitTexture(const Camera& camera);
  void RenderReflection(const Camera& camera, float floorHeight);

  Ref<Camera> mMirror;
  std::vector<Asset<Texture>> mInitialTextures;  // of the materials

  FIELDS(Component, reflectiveObjects, reflectionMask, reflectiveMaterials, replacementShader, highQuality,
         clearColor, reflectionSampler, clipPlaneOffset)
};

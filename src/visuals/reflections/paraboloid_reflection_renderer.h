// On a camera: before it draws, what stands around a car is drawn into two maps, each one half of all that is
// seen from there. Shaders read them with content/shaders/Common/Paraboloid.glsl.
#pragma once

#include "engine/draw/render_target.h"
#include "engine/draw/shading/material.h"
#include "engine/object/component.h"

class MeshRenderer;

ENUM(ParaboloidFrontVector, X, Z)

class ParaboloidReflectionRenderer : public Component {
 public:
  enum Pass { Lit, Backdrop, Lightmapped };

  // Without meshes it switches itself off.
  void Setup(int renderTextureSize, std::vector<Ref<MeshRenderer>> meshesToRender, SceneObject* parent);

  // None while it is switched off, and new ones each time it is switched on or their size changes.
  const Asset<RenderTarget>& FrontParaboloid() const { return mFront.Map; }
  const Asset<RenderTarget>& RearParaboloid() const { return mRear.Map; }
  Ref<SceneObject> RenderOrigin() const { return mEye; }

  int RenderTextureSize() const { return mSize; }
  void SetRenderTextureSize(int size);
  ParaboloidFrontVector FrontVector() const { return mFrontVector; }
  void SetFrontVector(ParaboloidFrontVector front);
  Ref<SceneObject> EyeParentObject() const { return mEyeParent; }
  void SetEyeParentObject(SceneObject* parent);

  static Pass GetPassNumberForMesh(const MeshRenderer& mesh);

  std::vector<Ref<MeshRenderer>> MeshesToRender;
  Colour ClearColor = Colours::Clear;  // where it is clear, cars go on mirroring their cubemap
  // Moves every pixel of the maps by what its red and green differ from a half.
  Asset<Texture> PerPixelDistortionTexture;
  bool EnablePerPixelDistortion = false;

 private:
  struct Side {
    Ref<Camera> View;  // gives matrices, and never draws
    Asset<RenderTarget> Map;
  };

  void OnCreate() override;
  void OnEnable() override;
  void OnDisable() override;
  void OnDraw(Camera& camera) override;

  void SetupInternal();
  void OrientCameras();
  void UpdateRenderTextures();
  void RenderOneSide(const Side& side);
  void DrawMeshes(const Camera& view, RenderTarget* target);

  int mSize = 512;
  ParaboloidFrontVector mFrontVector = ParaboloidFrontVector::Z;
  Ref<SceneObject> mEyeParent, mEye;
  Side mFront, mRear;
  Asset<Material> mDistortion, mPerPixelDistortion;

  FIELDS(Component, MeshesToRender, ClearColor, PerPixelDistortionTexture, EnablePerPixelDistortion)
};

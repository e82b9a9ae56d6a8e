// How a car looks, and the only way to change that: paint, livery and wear, lights and reflections, wheels.
// Every car has one as soon as it is built from its template.
//
//   const Ref visuals = car->Get<CarVisuals>();
//   visuals->DirectionalLight = ...;
//   visuals->SetShaderLod(CarQualitySettings::GarageLod());
//   visuals->SetReflectionCubemap(cubemap);
//   visuals->SetCurrentColorIndex(owned.AppliedColourIndex);
//   visuals->SetupRestorationStages(owned.UpgradeStatus);
//   visuals->ApplyLivery(livery, false, {this, &Garage::OnPainted});  // the car has no paint before this
#pragma once

#include <array>
#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "visuals/car/car_visuals_data.h"

class Camera;
class CarBaseTextureBaker;
class CarLightFlare;
class Collider;
class GarageCarVisuals;
class Light;
class Material;
class MeshRenderer;
class RaceCarVisuals;
class RenderTarget;
class ShowroomCarVisuals;
struct CarUpgradeStatus;
enum class CarShaderLod : int;

ENUM(CarReflectionTechnique, CubeMap, CubeMapPlusScroll, Paraboloid)

class CarVisuals : public Component {
 public:
  using Nodes = std::vector<Ref<SceneObject>>;
  using MaterialSet = std::vector<Asset<Material>>;
  using BakeCallback = Callback<CarBaseTextureBaker*>;  // with null for a car that has no paint mask

  // ---- The model. x to the right, z forward; the ground between the axles is the origin.
  const Ref<SceneObject>& BodyNode() const { return mBodyNode; }  // all that rests on the springs
  const Ref<SceneObject>& BodyMeshNode() const { return mBodyMeshNode; }
  const Ref<SceneObject>& ShadowNode() const { return mShadowNode; }
  const Ref<Collider>& BodyCollider() const { return mBodyCollider; }
  const Bounds& BodyBounds() const { return mBodyBounds; }  // in the world, when the car was made
  const Nodes& Flares() const { return mFlares; }
  const Nodes& Wheels3D() const { return mWheels; }
  const Nodes& WheelSpokes() const { return mWheelSpokes; }
  const Nodes& LiveryTargets() const { return mLiveryTargets; }
  const std::vector<Vector3>& DefaultWheelRotations() const { return mDefaultWheelRotations; }
  const std::vector<Ref<CarLightFlare>>& HeadlightFlares();

  // The level belongs to the shaders, so all cars follow. This car takes the meshes that go with it.
  void SetShaderLod(CarShaderLod lod);
  static CarShaderLod CurrentShaderLod();
  void SetLayer(std::string_view layer) { Owner()->SetLayerOfAll(layer); }
  void SetLayer(int layer) { Owner()->SetLayerOfAll(layer); }
  // Where the camera must look to have the car in the middle of its picture.
  Vector3 GetSnapshotLookAtPos(const Camera& camera) const;
  static Vector3 RotatePointAroundPivot(Vector3 point, Vector3 pivot, Vector3 degrees);
  void ResetBodyTransform();

  // The companion in the present scene. Each sets and clears its own.
  Ref<GarageCarVisuals> GarageVisuals;
  Ref<ShowroomCarVisuals> ShowroomVisuals;
  Ref<RaceCarVisuals> RaceVisuals;

  // ---- Materials: this car's own copies, by their roles
  MaterialSet Materials, LitMaterials, BakeMaterials, DetailMaterials, ScrollTexMaterials,
      ReflectiveMaterials, EffectMaterials, WheelMaterials, WheelSpokeMaterials;
  Asset<Material> MainBodyMaterial, WindowMaterial, HeadlightMaterial, InteriorMaterial, NumberPlateMaterial;

  // ---- Paint. What is changed here shows after the next ApplyLivery.
  static const std::array<Colour, 8> LiveryColors;
  std::vector<CarColorSet> CarColors;  // flip paints come last; call MakeBakeDirty after a change
  std::vector<SplitCarColorSet> SplitCarColors;
  CarDamageLevels DamageLevels;
  Asset<Texture> RustTexture, ManufacturerWheelTexture;

  int CurrentColorIndex() const;  // never beyond the last
  int CurrentSplitColorIndex() const;
  int CurrentLiveryColorIndex() const;
  bool UseSplitCarColors() const { return mUseSplitColors; }
  int SplitCarColorMaskIndex() const { return mSplitMaskIndex; }  // 0: the roof, 1: below the shoulder
  void SetCurrentColorIndex(int index) { Change(mColorIndex, index); }
  void SetCurrentSplitColorIndex(int index) { Change(mSplitColorIndex, index); }
  void SetCurrentLiveryColorIndex(int index) { Change(mLiveryColorIndex, index); }
  void SetUseSplitCarColors(bool use) { Change(mUseSplitColors, use); }
  void SetSplitCarColorMaskIndex(int index) { Change(mSplitMaskIndex, index); }
  Colour CurrentBaseColorPrimary() const;
  Colour CurrentBaseColorSecondary() const;
  Colour CurrentBaseSpecColor() const;
  Colour CurrentRimLightColor() const;
  bool CurrentColorIsFlip() const;

  // ---- Restoration, from 0 (a wreck) to 5
  float BodyRestorationStage() const { return mBodyStage.Now; }
  float TyreRestorationStage() const { return mTyreStage.Now; }
  void SetBodyRestorationStage(float stage);
  void SetTyreRestorationStage(float stage);
  void SetupRestorationStages(std::span<const CarUpgradeStatus> upgrades);  // the fitted body and tyres
  void SetTargetRestorationStages(int body, int tyres);                     // goes there within a moment
  bool HasRust() const { return mBodyStage.Now <= CarVisualsData::LastRustStage; }

  // ---- Bakes paint, wear and livery (or none) into the body's texture, now or after this frame's drawing.
  // The callback comes when that is done; inside the call when nothing has changed.
  void ApplyLivery(SceneObject* livery, bool immediately, BakeCallback callback = nullptr);
  void MakeBakeDirty() { mIsBakeDirty = true; }
  Ref<SceneObject> CurrentlyAppliedLivery;
  std::string CurrentlyAppliedLiveryObjName() const;  // empty without one
  bool HasBeenBakedPreviously = false;
  const Asset<Texture>& MaskTexture() const { return mMaskTexture; }
  const Asset<RenderTarget>& BakedTexture() const { return mBakedTexture; }

  // At the lowest level of a race only open cars have a driver, and he always shows.
  void ShowDriver(bool show);
  void ShowForSaleSign(bool show);
  bool ShowingDriver() const { return mShowingDriver; }
  bool ShowingForSale() const { return mShowingForSale; }
  void ApplyNumberPlate(Asset<Texture> plate);
  const Asset<Texture>& CurrentlyAppliedNumberPlateTex() const { return mNumberPlate; }

  // ---- Light. The scene hands over its lights, and calls UpdateLighting whenever it has changed one.
  Ref<Light> DirectionalLight, DirectionalLight2;
  Ref<Light> AmbientLight, MidLight;  // all around: from below, and from above
  Ref<Light> SpecLight;               // the colour and strength of the points of light on the clear coat
  bool AllLightsPresent() const { return DirectionalLight && AmbientLight && MidLight && SpecLight; }
  void UpdateLighting();
  void UpdateDynamicLighting();  // only the second directional light and the highlight's
  void ResetHeadLightFlaresToFullSize();

  // ---- Reflections
  static CarReflectionTechnique ReflectionTechnique();
  void SetReflectionCubemap(const Asset<Texture>& cubemap);
  void SetScrollTexture(const Asset<Texture>& lamps);
  void SetParaboloids(const Asset<Texture>& front, const Asset<Texture>& rear);
  void ClearReflectionTextures();
  void UpdateEnvMapScrollMaterials(float speedMph, float seconds);
  void ResetEnvMapScrollVars() { mScrollOffset = mScrollRotation = 0; }

  // ---- Wheels
  void UpdateWheelBlurMaterials(float speedMph);
  void Rotate3DWheels(float speedMph, float seconds);
  void SetRandom3DWheelRotations(float frontWheelAngle);
  void Reset3DWheelRotations();
  void Save3DWheelRotations();
  void Restore3DWheelRotations();
  void SwitchToRaceWheels();  // leaves out what can't be seen from the right of the car
  void SwitchToFrontendWheels();
  bool ShowingRaceWheels() const { return mShowingRaceWheels; }

 private:
  friend class CarVisualsCameraUpdater;
  template <class T, auto VisitFields, auto... Hooks>
  friend struct ComponentClass;
  struct Shine {  // as a material was authored
    float Reflection = 0, Specular = 0;
  };
  struct Stage {
    float Now = 0, From = 0, To = 0;
  };

  CarVisuals();
  ~CarVisuals() override;
  void OnCreate() override;
  void OnStart() override;
  void OnFrame() override;

  void Discover(const SceneObject& parent);
  void Classify(SceneObject& node);
  void TakeMaterial(MeshRenderer& renderer);
  void MergeGroundFlares();
  void MakeBaker();
  void FaceCamera(const Camera& camera);

  template <class T>
  void Change(T& value, T to) {
    if (std::exchange(value, to) != to) mIsBakeDirty = true;
  }
  Colour CurrentColour(Colour CarColorSet::* plain, Colour SplitCarColorSet::* split) const;
  void AdvanceRestoration();
  void ChooseTyres();
  void ApplyDamage();

  Ref<SceneObject> mBodyNode, mBodyMeshNode, mShadowNode, mForSaleSign;
  Ref<Collider> mBodyCollider;
  Bounds mBodyBounds;
  Vector3 mDefaultBodyPosition{0};
  Quaternion mDefaultBodyRotation{1, 0, 0, 0};
  Nodes mFlares, mWheels, mWheelSpokes, mLiveryTargets, mFrontFlares, mRearFlares;
  std::vector<Ref<CarLightFlare>> mHeadlightFlares;
  std::vector<Vector3> mDefaultWheelRotations;
  std::vector<Quaternion> mSavedWheelRotations;
  bool mFrontFlaresShown = true, mRearFlaresShown = true;
  bool mShowingDriver = false, mShowingForSale = false, mShowingRaceWheels = false;
  int mFrames = 0;

  Shine mBodyShine, mWindowShine, mDetailShine, mWheelShine, mSpokeShine;
  Asset<Texture> mMaskTexture, mStockWheelTexture, mNumberPlate;
  Asset<RenderTarget> mBakedTexture;
  std::unique_ptr<CarBaseTextureBaker> mBaker;
  bool mIsBakeDirty = true, mUseSplitColors = false;
  int mColorIndex = 0, mSplitColorIndex = 0, mLiveryColorIndex = 0, mSplitMaskIndex = 0;
  Stage mBodyStage, mTyreStage;
  float mStageProgress = 0;
  float mScrollOffset = 0, mScrollRotation = 0;

  FIELDS(Component)
};

// On the body's mesh: tells the car from where it is about to be seen.
class CarVisualsCameraUpdater : public Component {
 public:
  Ref<CarVisuals> Visuals;

 private:
  void OnDraw(Camera& camera) override;

  FIELDS(Component, Visuals)
};

/*
 * Draws a car's body texture in passes and hands it to the car's materials. A Bake lives for one
 * run and draws into the car's render target. CarBaseTextureBaker decides when that happens:
 * queued with callbacks, at once, or again after targets were lost. All these ways end in
 * BakeBaseTexture, which uses the livery stored last.
 */
#include "visuals/car/car_base_texture_baker.h"

#include "engine/base/text.h"
#include "engine/draw/draw.h"
#include "engine/draw/mesh_renderer.h"
#include "platform/base_device.h"
#include "visuals/car/car_livery_projector.h"

namespace {

struct BakeShaders {
  static Asset<Shader> Load(const char* name) { return Shader::Load(std::string("BakingShaders/") + name); }
  static const BakeShaders& Get() {
    // Never deleted, so the shaders stay loaded between bakes and no destructor has to run at
    // exit.
    static const auto* shaders = new BakeShaders;
    return *shaders;
  }

  Asset<Shader> Colour = Load("CarBaseColorBake"), Shade = Load("CarBaseAOBake");
  Asset<Shader> Rust = Load("CarRustBake"), Variation = Load("CarVariationBake");
  // For pictures in colour, and for those that are only a shape.
  std::array<Asset<Shader>, 2> Projected{Load("CarLiveryProjBake_LiveryRGB"),
                                         Load("CarLiveryProjBake_LiveryAlpha8")};
  // Index 0 is for colour and 1 for Alpha8, as in Projected; LiveryPass picks by that number.
  std::array<Asset<Shader>, 2> Unwrapped{Load("CarLiveryUnwrappedBake_LiveryRGB"),
                                         Load("CarLiveryUnwrappedBake_LiveryAlpha8")};
};

// One run through all passes, in the car's own texture. A pass reads what is there from a copy.
class Bake {
 public:
  explicit Bake(CarVisuals& car)
      : mCar(car),
        mLevels(car.DamageLevels),
        mStage(car.BodyRestorationStage()),
        mTarget(car.BakedTexture()),
        mSource(RenderTarget::Borrow(mTarget->PixelWidth(), mTarget->PixelHeight())),
        mScope(mTarget.Get()) {}

  void Run(SceneObject* livery) {
    Paint();
    // The stage can be a fraction and is cut down to a whole one, so the last stage with an effect
    // keeps it right up to the next whole number.
    if (TruncateToInt(mStage) <= CarVisualsData::LastVariationStage) Fade();
    if (TruncateToInt(mStage) <= CarVisualsData::LastRustStage && mCar.RustTexture) Rust();
    if (livery) StampAll(*livery);
    Shade();
  }

 private:
  void Paint() {
    // At most one of the two masks gets a 1: index 0 marks red and index 1 green. Without split
    // colours both get 0.
    const auto covers = [&](int mask) {
      return mCar.UseSplitCarColors() && mCar.SplitCarColorMaskIndex() == mask ? 1.0f : 0.0f;
    };
    Material pass(BakeShaders::Get().Colour);
    pass.SetMainTexture(mCar.MaskTexture());
    pass.SetColour("_PrimaryColor", mCar.CurrentBaseColorPrimary());
    pass.SetColour("_SecondaryColor", mCar.CurrentBaseColorSecondary());
    pass.SetFloat("_RedMask", covers(0));
    pass.SetFloat("_GreenMask", covers(1));
    Draw::Full(pass);
  }

  void Fade() {
    Material pass(BakeShaders::Get().Variation);
    pass.SetTexture("_SourceTex", DrawnSoFar());
    pass.SetTexture("_VariationTex", mCar.MaskTexture());
    // The range ends one past the last stage, because Run still calls this for the fractions above
    // that stage.
    pass.SetFloat("_Intensity", CarDamageLevels::GetFractionalValue(mLevels.Variation, mStage, 0,
                                                                    CarVisualsData::LastVariationStage + 1));
    pass.SetFloat("_SpecOffset", mLevels.VariationSpecOffset);
    pass.SetFloat("_SpecMul", mLevels.VariationSpecMul);
    Draw::Full(pass);
  }

  void Rust() {
    // Turned round, so more rust means a lower threshold: 0.3 from the curve gives 0.7.
    const float threshold =
        1 - CarDamageLevels::GetFractionalValue(mLevels.Rust, mStage, 0, CarVisualsData::LastRustStage + 1);
    Material pass(BakeShaders::Get().Rust);
    pass.SetTexture("_SourceTex", DrawnSoFar());
    pass.SetTexture("_RustTex", mCar.RustTexture);
    pass.SetFloat("_Threshold", threshold);
    pass.SetFloat("_ThresholdMul", mLevels.ThresholdMul(threshold));
    pass.SetFloat("_SpecMul", mLevels.RustSpecMul);
    Draw::Full(pass);
  }

  void StampAll(SceneObject& livery) {
    // Projection goes through world space, so the livery has to stand exactly where the car does
    // before any projector's matrix is taken.
    livery.SetPosition(mCar.Owner()->Position());
    livery.SetRotation(mCar.Owner()->Rotation());
    // Rounds to the nearest stage and takes two stages per picture: 1.4 gives 0, 1.5 gives 1 and
    // 3.5 gives 2. Below zero it stays at 0.
    const auto finish = static_cast<size_t>(std::max(0, TruncateToInt(mStage + 0.5f) / 2));
    for (CarLiveryProjector* projector : livery.GetAllBelow<CarLiveryProjector>(true)) {
      // A negative index falls back to the first colour. The tint is set before the check below,
      // so projectors without a picture get it too.
      projector->liveryTint =
          CarVisuals::LiveryColors[static_cast<size_t>(std::max(0, mCar.CurrentLiveryColorIndex()))];
      // A projector that has no picture for this finish leaves no mark.
      if (finish >= projector->liveryTextures.size() || !projector->liveryTextures[finish]) continue;
      Material pass = LiveryPass(*projector, projector->liveryTextures[finish]);
      if (projector->unwrapped) {
        StampUnwrapped(*projector, pass);
        continue;
      }
      // The mirrored stamp goes first, so the one on the projector's own side is drawn last where
      // the two meet.
      if (projector->enableSymmetryX) Project(*projector, pass, AcrossTheCar());
      Project(*projector, pass, Matrix4(1));
    }
  }

  Material LiveryPass(const CarLiveryProjector& projector, const Asset<Texture>& picture) const {
    const BakeShaders& shaders = BakeShaders::Get();
    // Used as an index: 0 for a picture in colour, 1 for a shape.
    const size_t isShape = picture->Format() == PixelFormat::Alpha8;
    picture->SetWrap(TextureWrap::Clamp);
    Material pass((projector.unwrapped ? shaders.Unwrapped : shaders.Projected)[isShape]);
    pass.SetTexture("_LiveryTex", picture);
    const Colour tint = projector.liveryTint;
    // An alpha of 0 counts as not set and becomes opaque, while any other alpha is kept.
    pass.SetColour("_LiveryTint", tint.A == 0 ? tint.WithAlpha(1) : tint);
    // Gloss changes at the whole stages 2 and 4, not where the picture changes: at 1.5 the second
    // picture still has the gloss of paint.
    pass.SetFloat("_SpecMul", mStage < 2   ? mLevels.LiveryPaintSpecMul
                              : mStage < 4 ? mLevels.LiveryStencilSpecMul
                                           : mLevels.LiveryVinylSpecMul);
    if (projector.stencilMask && mStage >= 1.5f && mStage <= 3.5f)
      pass.SetTexture("_StencilMask", Texture::Load("CarBakeTextures/Stencil_Mask"));
    pass.SetFloat("_StencilMaskScale", projector.stencilMaskScale);
    pass.SetFloat("_StencilMaskStrength", projector.stencilMaskStrength);
    return pass;
  }

  void StampUnwrapped(const CarLiveryProjector& projector, Material& pass) {
    const bool isLow = BaseDevice::ActiveDevice()->DeviceQuality == AssetQuality::Low;
    const Vector4 part =
        projector.unwrappedBakeUVs / static_cast<float>(isLow ? 1024 : mTarget->PixelWidth());
    pass.SetTexture("_SourceTex", DrawnSoFar());
    // Scale in xy, then offset, for a space from -1 to 1. A part 512 wide at x 256 in a texture of
    // 1024 has scale 0.5 and offset 0.5 + 2 * 0.25 - 1 = 0, so it lies in the middle.
    pass.SetVector("_LiveryTransform", {part.z, part.w, part.z + 2 * part.x - 1, part.w + 2 * part.y - 1});
    Draw::Full(pass);
  }

  // The meshes are drawn flat, where they lie in the texture. All else stays as it is.
  void Project(const CarLiveryProjector& projector, Material& pass, const Matrix4& mirror) {
    pass.SetVector("_LiveryFlip", Vector4(projector.TextureFlip(), 0, 0));
    for (const Ref<SceneObject>& target : mCar.LiveryTargets()) {
      const Ref renderer = target ? target->Get<MeshRenderer>() : nullptr;
      if (!renderer || !renderer->Shape) continue;
      // Copied again for each mesh, so that a mesh also sees what those before it have drawn.
      pass.SetMainTexture(DrawnSoFar());
      // Read from the right: from the mesh into the world, across the car if mirrored, then into
      // the picture.
      pass.SetMatrix("_ProjectorWVP", projector.WorldToPicture() * mirror * target->WorldMatrix());
      Draw::NowUnprojected(*renderer->Shape, Matrix4(1), pass);
    }
  }

  Matrix4 AcrossTheCar() const {
    // Goes into the car's space, turns x round there and comes back, so a point 0.8 to one side
    // lands 0.8 to the other. The car's scale is left out, as the mirror plane doesn't depend on
    // it.
    const Matrix4 car = MatrixOf(mCar.Owner()->Position(), mCar.Owner()->Rotation(), Vector3(1));
    return car * MatrixOf(Vector3(0), Quaternion(1, 0, 0, 0), {-1, 1, 1}) * glm::inverse(car);
  }

  void Shade() {
    Material pass(BakeShaders::Get().Shade);
    pass.SetMainTexture(mCar.MaskTexture());
    Draw::Full(pass);
  }

  Asset<Texture> DrawnSoFar() const {
    // A texture can't be reliably read while it is being drawn to, hence the copy. Every call
    // overwrites the one before, so a pass must be drawn before the next call.
    Draw::Blit(mTarget, mSource.Get());
    return mSource;
  }

  CarVisuals& mCar;
  const CarDamageLevels& mLevels;
  float mStage;
  // The order of these members counts. mSource takes its size from mTarget, mScope needs mTarget
  // to be set, and on destruction the scope ends before either texture is let go.
  Asset<RenderTarget> mTarget, mSource;
  TargetScope mScope;
};

}  // namespace

CarBaseTextureBaker::CarBaseTextureBaker(CarVisuals* visuals) : mVisuals(visuals) {
  // The baked picture exists only in a render target, so it has to be drawn again once those are
  // lost.
  Draw::TargetsLost.Add(this, &CarBaseTextureBaker::BakeAnew);
}

void CarBaseTextureBaker::BakeTexture(SceneObject* livery, const CarVisuals::BakeCallback& callback) {
  // When the car is gone the request is dropped, and its callback is not called.
  if (!mVisuals) return;
  mLivery = livery;
  mCallbacks += callback;
  if (std::exchange(mIsWaiting, true)) return;
  // Two cars may have the same name, and neither may stand in the other's way.
  static int requests = 0;
  Draw::AddWork(Format("base texture for {0} #{1}", mVisuals->Owner()->Name(), ++requests),
                {this, &CarBaseTextureBaker::BakeAndAnswer});
}

void CarBaseTextureBaker::BakeTextureNow(SceneObject* livery) {
  // A queued bake is not cancelled by this: it still runs later, with this livery unless another
  // follows, and answers its callbacks.
  mLivery = livery;
  BakeBaseTexture();
}

void CarBaseTextureBaker::BakeAndAnswer() {
  // Cleared before the bake, so that a callback asking for another bake gets one queued.
  mIsWaiting = false;
  if (!mVisuals) return;
  BakeBaseTexture();
  // The list is emptied before it is called, so callbacks added meanwhile wait for the next bake
  // and none is called twice.
  std::exchange(mCallbacks, nullptr)(this);
}

// One that has had no bake yet still waits for its paint.
void CarBaseTextureBaker::BakeAnew() {
  if (mVisuals && mVisuals->HasBeenBakedPreviously) BakeBaseTexture();
}

void CarBaseTextureBaker::BakeBaseTexture() {
  if (!mVisuals) return;
  // The Bake is gone at the end of this statement, and its target scope with it, before the
  // materials get the texture.
  Bake(*mVisuals).Run(mLivery);
  for (const Asset<Material>& material : mVisuals->BakeMaterials)
    material->SetMainTexture(mVisuals->BakedTexture());
  // From now on BakeAnew may repeat the bake.
  mVisuals->HasBeenBakedPreviously = true;
  mVisuals->UpdateLighting();
}

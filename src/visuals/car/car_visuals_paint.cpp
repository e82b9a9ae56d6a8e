// Paint, liveries, and the stages of a car's restoration.
#include "cars/car_upgrade_status.h"
#include "engine/draw/shading/material.h"
#include "engine/object/time.h"
#include "platform/car_quality_settings.h"
#include "visuals/car/car_base_texture_baker.h"
#include "visuals/car/car_visuals.h"

namespace {

// What nobody would choose, so that a missing paint is seen.
constexpr Colour kNoPaint{1, 0, 1}, kNoSplitPaint = Colours::Green;
// Progress runs from 0 to 1, so at 8 a second a change of stage is over in an eighth of a second.
constexpr float kStageChangesInASecond = 8;

// Limits an index from above only: 9 in a list of eight gives 7, while an empty list gives -1. A
// negative index passes through unchanged, so callers must test for it before they look anything
// up.
int AtMostLast(int index, const auto& list) {
  return std::min(index, static_cast<int>(list.size()) - 1);
}

}  // namespace

const std::array<Colour, 8> CarVisuals::LiveryColors{{{0.993f, 0.993f, 0.993f},
                                                      {0, 0, 0},
                                                      {0.679f, 0.153f, 0.114f},
                                                      {0.824f, 0.416f, 0.083f},
                                                      {0.895f, 0.808f, 0.114f},
                                                      {0.263f, 0.377f, 0.255f},
                                                      {0.302f, 0.746f, 0.871f},
                                                      {0.177f, 0.397f, 0.691f}}};

// The stored index stays as it was set. Only what is read is limited, so it may be set before the
// list is filled.
int CarVisuals::CurrentColorIndex() const {
  return AtMostLast(mColorIndex, CarColors);
}

int CarVisuals::CurrentSplitColorIndex() const {
  return AtMostLast(mSplitColorIndex, SplitCarColors);
}

int CarVisuals::CurrentLiveryColorIndex() const {
  return AtMostLast(mLiveryColorIndex, LiveryColors);
}

// The two member pointers name the same property in either table, so one lookup serves both kinds
// of paint. A negative index, as from an empty table, gives kNoPaint here for split paints too.
Colour CarVisuals::CurrentColour(Colour CarColorSet::*plain, Colour SplitCarColorSet::*split) const {
  const int index = mUseSplitColors ? CurrentSplitColorIndex() : CurrentColorIndex();
  if (index < 0) return kNoPaint;
  const auto at = static_cast<size_t>(index);
  return mUseSplitColors ? SplitCarColors[at].*split : CarColors[at].*plain;
}

// Differs from CurrentColour in two ways: a negative index falls back to the first paint of a
// filled table, and an empty split table has a marker colour of its own.
Colour CarVisuals::CurrentBaseColorPrimary() const {
  const auto orFirst = [](int index) { return static_cast<size_t>(std::max(index, 0)); };
  if (!mUseSplitColors)
    return CarColors.empty() ? kNoPaint : CarColors[orFirst(CurrentColorIndex())].BaseColor;
  if (SplitCarColors.empty()) return kNoSplitPaint;
  return SplitCarColors[orFirst(CurrentSplitColorIndex())].BaseColorPrimary;
}

Colour CarVisuals::CurrentBaseColorSecondary() const {
  return CurrentColour(&CarColorSet::BaseColor, &SplitCarColorSet::BaseColorSecondary);
}

Colour CarVisuals::CurrentBaseSpecColor() const {
  return CurrentColour(&CarColorSet::BaseSpecColor, &SplitCarColorSet::BaseSpecColor);
}

Colour CarVisuals::CurrentRimLightColor() const {
  return CurrentColour(&CarColorSet::RimLightColor, &SplitCarColorSet::RimLightColor);
}

bool CarVisuals::CurrentColorIsFlip() const {
  const int index = CurrentColorIndex();
  // The index is tested before the lookup, so an empty table gives false. Split paints have no
  // flip here.
  return !mUseSplitColors && index >= 0 && CarColors[static_cast<size_t>(index)].FlipPaint;
}

// ---- Restoration

void CarVisuals::SetBodyRestorationStage(float stage) {
  Change(mBodyStage.Now, stage);
  // With both ends equal to the present stage, AdvanceRestoration finds nothing left to do and a
  // running change of the body ends here.
  mBodyStage.From = mBodyStage.To = stage;
}

void CarVisuals::SetTyreRestorationStage(float stage) {
  Change(mTyreStage.Now, stage);
  mTyreStage.From = mTyreStage.To = stage;
  ChooseTyres();
}

// The upgrades are indexed by their type. A type beyond the end of the list counts as stage 0, so
// an empty list gives the unrestored car.
void CarVisuals::SetupRestorationStages(std::span<const CarUpgradeStatus> upgrades) {
  const auto fitted = [&](eUpgradeType type) {
    const auto index = static_cast<size_t>(type);
    return index < upgrades.size() ? static_cast<float>(upgrades[index].levelFitted) : 0.0f;
  };
  SetBodyRestorationStage(fitted(eUpgradeType::BODY));
  SetTyreRestorationStage(fitted(eUpgradeType::TYRES));
}

// Both changes start from what is shown now, so a new target given halfway doesn't make the car
// jump. They share one progress, which starts again even if only one of the targets is new.
void CarVisuals::SetTargetRestorationStages(int body, int tyres) {
  mBodyStage = {mBodyStage.Now, mBodyStage.Now, static_cast<float>(body)};
  mTyreStage = {mTyreStage.Now, mTyreStage.Now, static_cast<float>(tyres)};
  mStageProgress = 0;
}

// The sine makes the change quick at first and gentle at the end: from stage 1 to 3, half the
// progress gives 1 + 2 * 0.71, about 2.41. At full progress the target itself is copied, so the
// exact comparison above ends the work.
void CarVisuals::AdvanceRestoration() {
  if (mBodyStage.Now == mBodyStage.To && mTyreStage.Now == mTyreStage.To) return;
  mStageProgress += Time::Delta() * kStageChangesInASecond;
  for (Stage* stage : {&mBodyStage, &mTyreStage})
    stage->Now =
        mStageProgress >= 1 ? stage->To : Lerp(stage->From, stage->To, std::sin(mStageProgress * kPi * 0.5f));
  ChooseTyres();
  // The livery is the same as before, so without this mark ApplyLivery could answer with the old
  // bake and leave the paint at the former stage.
  MakeBakeDirty();
  ApplyLivery(CurrentlyAppliedLivery, false);
}

void CarVisuals::ChooseTyres() {
  // The fraction is cut off, so while the stage is still moving up to the last one the stock
  // texture stays. The manufacturer's appears on arrival, if there is one.
  const bool isBest = TruncateToInt(mTyreStage.Now) + 1 == CarVisualsData::NumRestorationStages;
  for (const Asset<Material>& wheel : WheelMaterials)
    wheel->SetMainTexture(isBest && ManufacturerWheelTexture ? ManufacturerWheelTexture : mStockWheelTexture);
}

// ---- Baking

void CarVisuals::ApplyLivery(SceneObject* livery, bool immediately, BakeCallback callback) {
  // The exchange stands first so that the mark is cleared whichever condition decides. A null
  // livery counts as changed each time, so bare paint is baked anew on every call.
  const bool isDirty = std::exchange(mIsBakeDirty, false) || !livery || livery != CurrentlyAppliedLivery;
  if (!mBaker) return callback(nullptr);
  // What is the same as a bake that is still to come isn't there yet.
  if (!isDirty && !mBaker->IsWaiting()) return callback(mBaker.get());
  CurrentlyAppliedLivery = livery;
  // The materials get the values of the present stage before the baker is started, whether it
  // works at once or later.
  ApplyDamage();
  if (!immediately) return mBaker->BakeTexture(livery, callback);
  // BakeTexture is handed the callback, but BakeTextureNow isn't, so here the answer is given by
  // hand after the bake.
  mBaker->BakeTextureNow(livery);
  callback(mBaker.get());
}

std::string CarVisuals::CurrentlyAppliedLiveryObjName() const {
  return CurrentlyAppliedLivery ? CurrentlyAppliedLivery->Name() : "";
}

// On all that isn't baked, wear is a matter of the shader's values.
void CarVisuals::ApplyDamage() {
  using Levels = CarDamageLevels;
  const Levels& levels = DamageLevels;
  const float body = mBodyStage.Now, tyres = mTyreStage.Now;
  // Turns an amount of damage into a threshold: 0.3 in the table gives 0.7, and more damage gives
  // a lower one.
  const auto threshold = [](const Levels::Table& damage, float stage) {
    return 1 - Levels::GetFractionalValue(damage, stage, 0);
  };
  // The factor from the table is applied to the authored shine, not to what the material holds
  // now, so repeated calls don't dull it further and further.
  const auto polish = [](Material& material, Shine authored, const Levels::Table& reflection,
                         const Levels::Table& specular, float stage) {
    material.SetFloat("_ReflectionIntensity",
                      Levels::GetFractionalValue(reflection, stage, 1) * authored.Reflection);
    material.SetFloat("_SpecIntensity", Levels::GetFractionalValue(specular, stage, 1) * authored.Specular);
  };
  // Sets the damage values and then the shine from the general tables. Baked paints skip this and
  // get only polish, with the tables for the body.
  const auto wear = [&](Material& material, Shine authored, float stage, float from, float steepness) {
    material.SetFloat("_DamageThreshold", from);
    material.SetFloat("_DamageThresholdMul", steepness);
    material.SetFloat("_DamageSpecMul", levels.RustSpecMul);
    polish(material, authored, levels.Reflection, levels.Spec, stage);
  };

  for (const Asset<Material>& paint : BakeMaterials)
    polish(*paint, mBodyShine, levels.BodyReflection, levels.BodySpec, body);
  const float details = threshold(levels.DetailDamage, body), wheels = threshold(levels.WheelDamage, tyres);
  for (const Asset<Material>& detail : DetailMaterials)
    wear(*detail, mDetailShine, body, details, levels.ThresholdMul(details));
  for (const Asset<Material>& wheel : WheelMaterials)
    wear(*wheel, mWheelShine, tyres, wheels, levels.ThresholdMul(wheels));
  for (const Asset<Material>& spokes : WheelSpokeMaterials)
    wear(*spokes, mSpokeShine, tyres, wheels, levels.RustThresholdMul);
  // A table value above 1 would make the threshold negative, as 1.2 gives -0.2, so it is held at 0
  // before the steepness is derived from it.
  const float windows = std::max(threshold(levels.WindowDamage, body), 0.0f);
  if (WindowMaterial) wear(*WindowMaterial, mWindowShine, body, windows, levels.ThresholdMul(windows));
  // Up to the last rust stage the threshold is half the stage, so 1 gives 0.5 and fractions move
  // it smoothly. Beyond that stage it is fixed at 1.
  const float lamps = TruncateToInt(body) > CarVisualsData::LastRustStage ? 1 : body * 0.5f;
  if (HeadlightMaterial) wear(*HeadlightMaterial, mWheelShine, body, lamps, 1);
}

// ---- Driver and plate

void CarVisuals::ShowDriver(bool show) {
  // What is kept is whether the driver is really shown, not what was asked for: at the lowest race
  // detail he stays hidden.
  mShowingDriver = show && CurrentShaderLod() != CarShaderLod::RaceLow;
  if (InteriorMaterial) InteriorMaterial->SetFloat("_KillPixelThreshold", mShowingDriver ? 1.5f : 0.5f);
}

void CarVisuals::ApplyNumberPlate(Asset<Texture> plate) {
  if (!NumberPlateMaterial) return;
  // The material takes the plate before the move below empties the parameter.
  NumberPlateMaterial->SetMainTexture(plate);
  mNumberPlate = std::move(plate);
}

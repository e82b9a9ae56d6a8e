/*
 * Adds properties that timeline elements can animate; the SetValue methods write to the target or
 * to something reached through it. Two variables also prepare themselves in Reset: the named
 * position looks up its three places, and the scale percentage records the size that its factors
 * are multiplied with.
 */
#include "ui/spare/more_anim_variables.h"

#include "core/scene/ui_helpers.h"
#include "engine/kit/sprite.h"
#include "engine/kit/text_sprite.h"
#include "ui/backgrounds/window_pane_batched.h"
#include "ui/controls/dummy_text_button.h"
#include "ui/controls/runtime_button.h"

COMPONENT(VariableTransformPositionNamed)
COMPONENT(VariableTransformRotation)
COMPONENT(VariableTransformScalePercentage)
COMPONENT(VariableSpriteAlpha)
COMPONENT(VariableSpriteRootAlphaOnMaterial)
COMPONENT(VariableSpriteTextColor)
COMPONENT(VariableButtonAlpha)
COMPONENT(VariableWindowPaneHeight)
COMPONENT(VariableWindowPaneOpacity)
COMPONENT(VariableShaderFloat)
COMPONENT(VariableShaderColor)

void VariableTransformPositionNamed::Reset() {
  // Looked up anew at each reset, and before the base class runs, so that it works with the
  // present places.
  IdleValue = PlaceOf(IdleName);
  StartValue = PlaceOf(StartName);
  EndValue = PlaceOf(EndName);
  VariableTransformPosition::Reset();
}

Vector3 VariableTransformPositionNamed::PlaceOf(std::string_view name) const {
  const Ref<SceneObject> object = mElement->FindInHost(name);
  // A name that isn't found below the host gives the origin, not an error.
  return object ? object->LocalPosition() : Vector3(0);
}

// A size of its own making doesn't count: what grows from nothing would stay nothing when it is played again.
void VariableTransformScalePercentage::Reset() {
  const SceneObject* target = Target();
  if (!target) return;
  const Vector3 size = target->LocalScale();
  const auto known = mSizes.find(target);
  // A size equal to the last one written is this variable's own work, so the initial size is kept.
  // Any other size was set elsewhere and becomes the new base. For example, an initial size of 2
  // at a value of 0.5 writes 1: a reset that finds 1 keeps 2, while one that finds 3 starts again
  // from 3.
  if (known == mSizes.end() || known->second.Written != size) mSizes[target] = {size, size};
}

void VariableTransformScalePercentage::SetValue(SceneObject& target, float value) {
  // A target that no reset has met needs its present size recorded before it is overwritten below.
  if (!mSizes.contains(&target)) Reset();
  Sizes& sizes = mSizes[&target];
  sizes.Written = sizes.Initial * value;
  // The target is switched on by any value, even 0.
  target.SetActive(true);
  target.SetLocalScale(sizes.Written);
}

void VariableSpriteAlpha::SetValue(SceneObject& target, float alpha) {
  UIHelpers::SetAlpha(&*target.Get<Sprite>(), alpha);
}

void VariableSpriteRootAlphaOnMaterial::SetValue(SceneObject& target, float alpha) {
  UIHelpers::SetAlpha(&*target.Get<UiPiece>(), alpha);
}

void VariableSpriteTextColor::SetValue(SceneObject& target, Colour value) {
  target.Get<TextSprite>()->Tint = value;
}

void VariableButtonAlpha::SetValue(SceneObject& target, float alpha) {
  // Without a runtime button the value is dropped, and is not applied later.
  if (RuntimeButton* button = target.Get<DummyTextButton>()->Runtime()) button->SetAlpha(alpha);
}

void VariableWindowPaneHeight::SetValue(SceneObject& target, float height) {
  target.Get<WindowPaneBatched>()->Height = RoundTo(height, 2);
}

void VariableWindowPaneOpacity::SetValue(SceneObject& target, float opacity) {
  target.Get<WindowPaneBatched>()->Opacity = opacity;
}

// ---- Materials

void VariableShaderFloat::SetValue(SceneObject& target, float value) {
  target.Get<Renderer>()->SharedMaterial()->SetFloat(Parameter, value);
}

void VariableShaderColor::SetValue(SceneObject& target, Colour value) {
  target.Get<Renderer>()->SharedMaterial()->SetColour(Parameter, value);
}

// A value that an element of a timeline leads from a start to an end, along a curve. It stands on the element's object.
#pragma once

#include "engine/base/colour.h"
#include "ui/timelines/anim_element.h"

ENUM(eProgressionType, Linear, Power, EaseIn, EaseOut, EaseInOut, Sinusoidal)

class AnimProgression : public Component {
 public:
  virtual void Reset() = 0;
  virtual void SetRatio(float ratio) = 0;  // of the element's time
  float Progress(float ratio) const;       // the curve, from 0 to 1

  eProgressionType Progression = eProgressionType::Linear;
  float ProgressionArgument = 1;  // the curve's power; with 1 only Sinusoidal is no straight line

 protected:
  void OnCreate() override;
  Ref<SceneObject> Target() const { return mElement ? mElement->GetTarget() : nullptr; }

  Ref<AnimElement> mElement;

  FIELDS(Component, Progression, ProgressionArgument)
};

template <class T>
class AnimVariable : public AnimProgression {
 public:
  void Reset() override { Apply(IdleValue); }
  void SetRatio(float ratio) override { Apply(Lerp(StartValue, EndValue, Progress(ratio))); }

  T IdleValue{}, StartValue{}, EndValue{};

 private:
  virtual void SetValue(SceneObject& target, T value) = 0;
  void Apply(T value) {
    if (SceneObject* target = Target()) SetValue(*target, value);
  }

  FIELDS(AnimProgression, IdleValue, StartValue, EndValue)
};

using AnimVariableFloat = AnimVariable<float>;
using AnimVariableColor = AnimVariable<Colour>;
using AnimVariableVector3 = AnimVariable<Vector3>;

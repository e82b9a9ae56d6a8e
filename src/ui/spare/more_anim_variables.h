// More that the elements of a timeline can change.
// Would be used by timelines in templates.
#pragma once

#include <map>
#include "ui/timelines/anim_progression.h"
#include "ui/timelines/anim_variables.h"

// Its three values are the places of objects below the host.
class VariableTransformPositionNamed : public VariableTransformPosition {
 public:
  void Reset() override;
  std::string IdleName, StartName, EndName;

 private:
  Vector3 PlaceOf(std::string_view name) const;

  FIELDS(VariableTransformPosition, IdleName, StartName, EndName)
};

class VariableTransformRotation : public AnimVariableVector3 {
  void SetValue(SceneObject& target, Vector3 degrees) override { target.SetLocalEuler(degrees); }
};

// Times the size that the target had at the last reset. It has no idle value.
class VariableTransformScalePercentage : public AnimVariableFloat {
 public:
  void Reset() override;

 private:
  struct Sizes {
    Vector3 Initial, Written;
  };
  void SetValue(SceneObject& target, float value) override;

  std::map<const SceneObject*, Sizes> mSizes;  // an element that is reused has several targets
};

class VariableSpriteAlpha : public AnimVariableFloat {
  void SetValue(SceneObject& target, float alpha) override;  // of its material's tint
};

class VariableSpriteRootAlphaOnMaterial : public AnimVariableFloat {
  void SetValue(SceneObject& target, float alpha) override;  // the same for a sprite or a text
};

class VariableSpriteTextColor : public AnimVariableColor {
  void SetValue(SceneObject& target, Colour value) override;
};

class VariableButtonAlpha : public AnimVariableFloat {
  void SetValue(SceneObject& target, float alpha) override;
};

class VariableWindowPaneHeight : public AnimVariableFloat {
  void SetValue(SceneObject& target, float height) override;
};

class VariableWindowPaneOpacity : public AnimVariableFloat {
  void SetValue(SceneObject& target, float opacity) override;
};

// ---- A parameter of the target's material, which others may share

class VariableShaderFloat : public AnimVariableFloat {
  void SetValue(SceneObject& target, float value) override;

 public:
  std::string Parameter;

  FIELDS(AnimVariableFloat, Parameter)
};

class VariableShaderColor : public AnimVariableColor {
  void SetValue(SceneObject& target, Colour value) override;

 public:
  std::string Parameter;

  FIELDS(AnimVariableColor, Parameter)
};

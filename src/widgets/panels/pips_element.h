// The row of dots under a list of pages: the template "CommonUI/Pips".
#pragma once

#include "engine/object/component.h"
#include "engine/object/template.h"

class Sprite;

class PipsElement : public Component {
 public:
  void SetNumPips(int count);
  void SetActivePip(int index);  // nothing when there is no such dot

 private:
  Asset<Template> PipTemplate;

  std::vector<Ref<Sprite>> mPips;
  Vector2 mStartSize{0};

  FIELDS(Component, PipTemplate)
};

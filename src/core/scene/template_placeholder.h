// Stands in a template for another one, builds it as its child when it is needed, and hands out its components.
#pragma once

#include <unordered_map>

#include "engine/object/component.h"
#include "engine/object/template.h"

class TemplatePlaceholder : public Component {
 public:
  // On the built object or below it; null when there is none. It is looked up once for each type.
  template <class T>
  Ref<T> GetBehaviourOnTemplate() {
    if (!IsReady()) return nullptr;
    Create();
    if (!mBuilt) return nullptr;
    const auto [known, isNew] = mCached.try_emplace(KeyOf<T>());
    if (isNew) known->second = mBuilt->GetBelow<T>(true);
    return static_cast<T*>(known->second.Get());
  }
  Ref<SceneObject> GetSceneObject() const { return mBuilt; }
  void Create();  // once; further calls do nothing

  Asset<Template> TemplateToCreate;
  TemplatePath PathOfTemplateToCreate;  // goes before the template when both are set
  bool DelayCreationUntilStart = false;
  Vector3 TemplateOffset{0};  // unless a screen anchor places the built object

 private:
  void OnCreate() override;
  void OnStart() override;
  bool IsReady() const { return !DelayCreationUntilStart || mStarted; }

  bool mTried = false, mStarted = false;
  Ref<SceneObject> mBuilt;
  std::unordered_map<TypeKey, Ref<Component>> mCached;

  FIELDS(Component, TemplateToCreate, PathOfTemplateToCreate, DelayCreationUntilStart, TemplateOffset)
};

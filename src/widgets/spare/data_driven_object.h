// A place on a screen for content that is delivered later, as an asset. It builds that, translates its texts and
// starts its clips.
// Would be used by a screen with room for news.
#pragma once

#include "assets/cached_loader.h"
#include "engine/object/component.h"
#include "engine/object/template.h"

class DataDrivenObject : public Component {
 public:
  using Created = Callback<Ref<SceneObject>>;  // null when the bundle has nothing for a screen

  // When the asset can't be had, nobody is called.
  void CreateDataDrivenObjectFromAssetID(const std::string& assetID, const Created& created = {});
  // ---- These answer what they have built, or null.
  Ref<SceneObject> CreateDataDrivenObject(const AssetBundle& bundle);
  Ref<SceneObject> CreateDataDrivenObject(std::string_view templatePath);
  Ref<SceneObject> CreateObject(const Asset<Template>& content);

  void DestroyChildren();
  void ResetAnimations();

  std::vector<std::string> StringFormatArgs;  // for the {0}, {1} of every text

 private:
  void OnDestroy() override;
  void TranslateTexts(const SceneObject& content) const;

  FIELDS(Component, StringFormatArgs)
};

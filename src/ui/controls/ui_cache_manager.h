// Hands out copies of UI templates, and takes them back. Those that screens build all the time, such as
// buttons, tiles and map pins, are made beforehand while the frontend loads. The template "UICacheManager"
// says which, and how many.
#pragma once

#include <string_view>

#include "engine/object/component.h"

class UICache;

class UICacheManager : public Component {
 public:
  static void Create();  // from its template
  // One without pools, which makes every copy anew, when there is none yet.
  static Ref<UICacheManager> Instance();

  void CreateInstances();   // fills the pools: the frontend is being built
  void DestroyInstances();  // a race is about to load

  // An active copy, to be put below an object of the screen; null when there is no such template. With
  // `autoRelease` it goes back at the next change of screen: what stays longer asks without, and gives it
  // back itself.
  Ref<SceneObject> GetItem(std::string_view path, bool autoRelease = true);
  void ReleaseAutoItems();
  void ReleaseItem(SceneObject* item);  // destroys what no pool has given out by hand

 private:
  void OnCreate() override;

  bool CachingEnabled = true;

  std::vector<Ref<UICache>> mPools;

  FIELDS(Component, CachingEnabled)
};

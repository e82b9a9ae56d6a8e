// Ready copies of one UI template. They wait here, switched off, until a screen takes them; see
// ui_cache_manager.h.
#pragma once

#include "engine/object/component.h"
#include "engine/object/template.h"

class UICache : public Component {
 public:
  void Initialise();  // makes the copies
  void Destroy();     // the free ones; those that are out belong to whoever has them

  // Null when none is free. A copy comes back by itself with ReleaseAutoItems, or by hand.
  SceneObject* GetItem() { return Take(mOutUntilScreenChange); }
  SceneObject* GetItemManualRelease() { return Take(mOutByHand); }
  void ReleaseAutoItems();
  bool ReleaseManualItem(SceneObject* item);  // false when it isn't one of those out by hand

  TemplatePath templatePathToCache;

 private:
  using Items = std::vector<Ref<SceneObject>>;
  SceneObject* Take(Items& out);
  void PutBack(SceneObject* item);

  int numElements = 5;

  Items mFree, mOutUntilScreenChange, mOutByHand;
  Asset<Template> mTemplate;  // stays loaded for whoever needs one more, or one of their own

  FIELDS(Component, templatePathToCache, numElements)
};

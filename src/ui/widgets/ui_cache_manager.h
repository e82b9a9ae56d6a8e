// Hands out copies of UI templates, and takes them back.
#pragma once

#include <string_view>

#include "engine/object/template.h"

class UICacheManager {
 public:
  static UICacheManager* Instance() {
    static UICacheManager manager;
    return &manager;
  }
  SceneObject* GetItem(std::string_view path, bool /*autoRelease*/ = true) { return BuildTemplate(path); }
  void ReleaseItem(SceneObject* item) { Destroy(item); }
  void ReleaseAutoItems() {}
};

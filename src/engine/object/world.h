// Everything that lives, and how to find it.
#pragma once

#include <string_view>
#include <vector>

#include "engine/object/component.h"
#include "engine/object/scene_object.h"

class World {
 public:
  static const std::vector<SceneObject*>& Roots();

  // By name, or by path from a root: "/Home/Tiles". Only active objects; with `inactive`, all of them.
  static Ref<SceneObject> Find(std::string_view nameOrPath, bool inactive = false);
  static Ref<SceneObject> FindWithTag(std::string_view tag);
  static std::vector<SceneObject*> FindAllWithTag(std::string_view tag);
  template <class T>
  static Ref<T> FindFirst(bool inactive = false) {
    for (SceneObject* root : Roots())
      if (T* found = root->GetBelow<T>(inactive)) return found;
    return nullptr;
  }
  template <class T>
  static std::vector<T*> FindAll(bool inactive = false) {
    std::vector<T*> all;
    for (SceneObject* root : Roots()) {
      const std::vector<T*> found = root->GetAllBelow<T>(inactive);
      all.insert(all.end(), found.begin(), found.end());
    }
    return all;
  }

  // Calls a hook of every active component that has it: for the layers that draw.
  static void CallDrawHooks(Camera& camera);

  // Destroys everything that doesn't outlive scenes, at once.
  static void Clear();

 private:
  friend class Component;
  friend class Frame;
  friend class SceneObject;
  friend void Destroy(SceneObject* object, float afterSeconds);
  friend void Destroy(Component* component);
  friend void DestroyNow(SceneObject* object);
  friend void DestroyNow(Component* component);

  static std::vector<SceneObject*>& Siblings(SceneObject* parent);  // its children; without one, the roots
  static SceneObject* FindAt(const std::vector<SceneObject*>& objects, std::string_view path, bool inactive);
  static Ref<SceneObject> Named(SceneObject* found, std::string_view lookedFor);
  static std::vector<SceneObject*> AllBelow(SceneObject* object);  // and it
  static void Activate(Component* component);
  static void Deactivate(Component* component);
  static void CallHook(Component* component, Hook hook);
  static void CallHooks(Hook hook);
  template <class F>
  static void TellAll(Hook hook, F call);
  static void TellPaused(bool paused);
  static void TellFocus(bool focused);
  static void RunStarts();
  static void RunCalls();
  static void DestroyQueued();
  static void FreeMemory();
  static void End(SceneObject* object);
  static void End(Component* component);
  static void DeactivateAll(SceneObject* object);
  static void MarkDestroyed(Object* object);
  static void MarkDestroyed(Component* component);
};

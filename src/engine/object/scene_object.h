// A thing in the scene: a name, a place, a parent, children, and the components that make it do something.
#pragma once

#include <iterator>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/maths.h"
#include "engine/object/class_info.h"
#include "engine/object/object.h"

class Component;
class SceneObject;

// The children that an object had when it was asked. While they are walked, any of them may be destroyed or
// moved: those that are gone by their turn are passed over.
class ChildList {
 public:
  class Iterator {
   public:
    SceneObject* operator*() const { return (*mList)[mIndex]; }
    Iterator& operator++() {
      ++mIndex;
      return *this;
    }
    // Goes on to the next one that is still there.
    bool operator==(std::default_sentinel_t) {
      while (mIndex < mList->size() && !mList->IsStillThere(mIndex)) ++mIndex;
      return mIndex == mList->size();
    }

   private:
    friend class ChildList;
    explicit Iterator(const ChildList* list) : mList(list) {}
    const ChildList* mList;
    size_t mIndex = 0;
  };

  Iterator begin() const { return Iterator(this); }
  std::default_sentinel_t end() const { return {}; }
  size_t size() const { return mChildren.size(); }
  bool empty() const { return mChildren.empty(); }
  Ref<SceneObject> operator[](size_t index) const { return mChildren.at(index); }

 private:
  friend class SceneObject;
  explicit ChildList(const SceneObject* parent);
  bool IsStillThere(size_t index) const;

  const SceneObject* mParent;
  std::vector<Ref<SceneObject>> mChildren;
};

// Layers are bits that cameras choose by. A name that is new gets the next free one of 32.
namespace Layers {
int Named(std::string_view name);  // 0 is "Default"
}  // namespace Layers

class SceneObject final : public Object {
 public:
  explicit SceneObject(std::string name = "New Object", SceneObject* parent = nullptr);

  const std::string& Name() const { return mName; }
  void SetName(std::string name) { mName = std::move(name); }
  const std::string& Tag() const { return mTag; }
  void SetTag(std::string tag) { mTag = std::move(tag); }
  int Layer() const { return mLayer; }
  void SetLayer(int layer) { mLayer = layer; }
  void SetLayerOfAll(int layer);  // and of everything below
  void SetLayerOfAll(std::string_view layer) { SetLayerOfAll(Layers::Named(layer)); }
  std::string Path() const override;  // "/Home/Tiles/Race"

  // ---- Parent and children
  SceneObject* Parent() const { return mParent; }
  // Keeps the place in the world, or the place under the parent. An object can't be put below itself.
  void SetParent(SceneObject* parent, bool keepWorldPlace = true);
  ChildList Children() const { return ChildList(this); }
  int Index() const;                                    // among its parent's children, or the roots
  bool IsBelow(const SceneObject* other) const;         // or is it
  Ref<SceneObject> Child(std::string_view path) const;  // "A/B": a child of a child; null when there is none
  Ref<SceneObject> FindBelow(std::string_view name) const;  // the first below with this name, depth first

  // ---- Active
  bool IsActive() const { return mActiveInTree; }  // with all its parents
  bool ActiveFlag() const { return mActive; }      // its own flag
  void SetActive(bool active);
  void KeepAcrossScenes();  // it and all below outlive the scene; it becomes a root

  // ---- Components
  template <class T>
  T* Add() {
    return static_cast<T*>(Add(ClassInfo::Of<T>()));
  }
  Component* Add(const ClassInfo& type);
  Component* Add(std::string_view className);  // throws when there is no such class
  const std::vector<Component*>& Components() const { return mComponents; }
  template <class T>
  Ref<T> Get() const {
    for (Component* component : mComponents)
      if (T* found = dynamic_cast<T*>(component)) return found;
    return nullptr;
  }
  template <class T>
  std::vector<T*> GetAll() const {
    std::vector<T*> found;
    Collect(found, false, true);
    return found;
  }
  Ref<Component> Get(std::string_view className, int index = 0) const;
  // On this object or below, depth first; inactive objects only where asked.
  template <class T>
  Ref<T> GetBelow(bool inactive = false) const {
    if (!inactive && !mActiveInTree) return nullptr;
    if (T* found = Get<T>()) return found;
    for (SceneObject* child : mChildren)
      if (T* found = child->GetBelow<T>(inactive)) return found;
    return nullptr;
  }
  template <class T>
  std::vector<T*> GetAllBelow(bool inactive = false) const {
    std::vector<T*> found;
    Collect(found, true, inactive);
    return found;
  }
  // On this object or the nearest above that has one.
  template <class T>
  Ref<T> GetAbove() const {
    for (const SceneObject* object = this; object; object = object->mParent)
      if (T* found = object->Get<T>()) return found;
    return nullptr;
  }
  // Calls a method by name on every component that has it. True when anybody had it.
  bool Send(std::string_view method, const Argument& argument = {});

  // ---- Place under the parent
  Vector3 LocalPosition() const { return mPosition; }
  Quaternion LocalRotation() const { return mRotation; }
  Vector3 LocalEuler() const;  // degrees
  Vector3 LocalScale() const { return mScale; }
  void SetLocalPosition(Vector3 position);
  void SetLocalPosition(float x, float y, float z) { SetLocalPosition({x, y, z}); }
  void SetLocalRotation(const Quaternion& rotation);
  void SetLocalEuler(Vector3 degrees);
  void SetLocalScale(Vector3 scale);
  void SetLocalScale(float scale) { SetLocalScale(Vector3(scale)); }

  // ---- Place in the world
  Vector3 Position() const { return Vector3(WorldMatrix()[3]); }
  Quaternion Rotation() const;
  Vector3 Euler() const;
  Vector3 Scale() const;  // along its own axes
  void SetPosition(Vector3 position);
  void SetRotation(const Quaternion& rotation);
  Vector3 Right() const { return Rotation() * Vector3(1, 0, 0); }
  Vector3 Up() const { return Rotation() * Vector3(0, 1, 0); }
  Vector3 Forward() const { return Rotation() * Vector3(0, 0, 1); }
  void LookAt(Vector3 point, Vector3 up = {0, 1, 0});
  const Matrix4& WorldMatrix() const;
  Vector3 ToWorld(Vector3 localPoint) const { return Vector3(WorldMatrix() * Vector4(localPoint, 1)); }
  Vector3 ToLocal(Vector3 worldPoint) const;
  // Goes up whenever the place in the world may have changed.
  uint32_t PlaceVersion() const { return mPlaceVersion; }

  // For an object that fixed steps move: frames see it between its last two places, steps see the true one. A
  // place that is set outside of a step is taken at once.
  void SetSmooth(bool smooth);

  // ---- Copies
  // With its values, components and children. References inside the copy point into the copy. Named
  // "X(Clone)".
  SceneObject* Copy(SceneObject* parent = nullptr) const;

 private:
  friend class ChildList;
  friend class World;
  friend class Component;
  friend class Template;
  friend class TemplateReader;
  friend class Scenes;
  friend class SmoothMotion;
  struct Unborn {};
  // One that no hook ever reaches: the model from which a template's copies are made.
  SceneObject(Unborn, std::string name, SceneObject* parent);
  ~SceneObject() override;
  static void DiscardModel(SceneObject* model) { delete model; }

  template <class Test>
  static SceneObject* FindIf(const std::vector<SceneObject*>& objects, bool inactive, const Test& matches) {
    for (SceneObject* object : objects) {
      if (!inactive && !object->IsActive()) continue;
      if (matches(object)) return object;
      if (SceneObject* found = FindIf(object->mChildren, inactive, matches)) return found;
    }
    return nullptr;
  }
  template <class T>
  void Collect(std::vector<T*>& found, bool below, bool inactive) const {
    if (!inactive && !mActiveInTree) return;
    for (Component* component : mComponents)
      if (T* match = dynamic_cast<T*>(component)) found.push_back(match);
    if (below)
      for (SceneObject* child : mChildren) child->Collect(found, true, inactive);
  }
  Component* Attach(const ClassInfo& type);  // without hooks
  void PlaceChanged();
  void Link(SceneObject* parent, int index = -1);
  void Unlink();
  SceneObject* CopyTree(SceneObject* parent, bool alive) const;
  void TakeLayer(int layer);
  void TurnReferences();
  void ForgetCopies() const;
  void UpdateActive();
  // Puts a copy of each child into the world as a root: all are there before the first hook runs.
  void BecomeRoots() const;

  std::string mName, mTag;
  SceneObject* mParent = nullptr;
  std::vector<SceneObject*> mChildren;
  std::vector<Component*> mComponents;
  Vector3 mPosition{0}, mScale{1};
  Quaternion mRotation{1, 0, 0, 0};
  mutable Matrix4 mWorldMatrix{1};
  mutable bool mMatrixValid = false;
  uint32_t mPlaceVersion = 0;
  int mLayer = 0;
  bool mActive = true, mActiveInTree = false, mAlive = true, mKept = false;
  int mSmoothIndex = -1;
};

// At the end of the frame, or at once: hooks run, references read null from then on, and the memory stays
// until the frame is over, so an object may destroy itself. Doing it twice, or to null, is harmless.
void Destroy(SceneObject* object, float afterSeconds = 0);
void Destroy(Component* component);
void DestroyNow(SceneObject* object);
void DestroyNow(Component* component);

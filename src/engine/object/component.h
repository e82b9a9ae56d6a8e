// Behaviour on a scene object. Derive from it, override the hooks that you need, and declare the class with
// COMPONENT(Name) in its .cpp.
#pragma once

#include "engine/object/callback.h"
#include "engine/object/class_info.h"
#include "engine/object/event.h"
#include "engine/object/object.h"
#include "engine/object/routine.h"

class SceneObject;

// The fields that templates may set, and copies take along; the base class comes first. FIELDS and METHODS
// stand at the end of the class: what follows them is protected, so that derived classes reach them.
#define FIELDS(Base, ...) \
 protected:               \
  RECORD_FROM(Base, __VA_ARGS__)

// The methods that can be called by name. They take no argument, or one that an Argument can hold. A method
// that returns a Routine is started on the component.
#define METHODS(Base, ...)                                                           \
 protected:                                                                          \
  const MethodTable& Methods() const override {                                      \
    using Self = std::remove_cvref_t<decltype(*this)>;                               \
    static const MethodTable table(Base::Methods(), {FOR_EACH_METHOD(__VA_ARGS__)}); \
    return table;                                                                    \
  }

class Component : public Object {
 public:
  SceneObject* Owner() const { return mOwner; }
  const ClassInfo& Class() const { return *mClass; }
  std::string Path() const override;  // "/Home/Button:DummyTextButton"

  bool IsEnabled() const { return mEnabled; }  // the component's own switch
  void SetEnabled(bool enabled);
  bool IsActive() const;  // switched on, on an active object

  // Components of the same object. Null when there is none; once this one is destroyed, that throws.
  template <class T>
  Ref<T> Get() const;
  template <class T>
  T* Add() const;

  // ---- Routines: see routine.h
  RunningRoutine StartRoutine(Routine routine, std::string name = {});  // stops one of the same name first
  void StopRoutine(std::string_view name) { RoutineRun::StopNamed(this, name); }
  void StopAllRoutines() { RoutineRun::StopAll(this); }

  // ---- Methods by name
  // Now. False when the class has no such method.
  bool Call(std::string_view method, const Argument& argument = {});
  // After a time of the game, or at the next opportunity, which also comes while the game is paused, for 0
  // seconds.
  void CallAfter(float seconds, std::string method);
  void CallAfter(float seconds, Callback<> callback);
  void CancelCalls();

  // ---- Fields by name, as files and clips set them
  template <class Visitor>
  void VisitFields(Visitor&) {}
  virtual const MethodTable& Methods() const;
  void* Field(std::string_view name, const FieldType** type = nullptr);  // null when there is none
  void FieldsWritten();  // says that fields were set from outside

  [[noreturn]] void ThrowDestroyed() const;
  static void Discard(Component* component);  // frees one that was never on an object

 protected:
  // Constructors set defaults and nothing else: the component isn't on an object yet.
  Component() = default;

 private:
  friend class SceneObject;
  friend class World;
  friend class HookList;
  friend class Frame;
  template <class T, auto VisitFields, auto... Hooks>
  friend struct ComponentClass;

  virtual void OnCreate() {}  // once, when its object is first active
  virtual void OnEnable() {}  // each time it becomes active
  virtual void OnStart() {}   // once, before any of the hooks below
  virtual void OnFixedStep() {}
  virtual void OnFrame() {}
  virtual void OnLateFrame() {}  // after all frame hooks, routines, gestures and clicks
  // Before each camera draws. In some frames they draw twice (see draw/same_picture.h): what adds up looks at
  // Time::FrameCount() and does so once.
  virtual void OnDraw(Camera&) {}
  virtual void OnDisable() {}
  virtual void OnDestroy() {}
  virtual void OnChanged() {}  // fields were written from outside
  virtual void OnAppPause(bool /*paused*/) {}
  virtual void OnAppFocus(bool /*focused*/) {}

  // For base classes, which must not depend on a class calling its base's hooks.
  virtual void BeforeCreate() {}     // an error here stands for one in OnCreate
  virtual void ActivityChanged() {}  // its object or itself was activated, deactivated or destroyed

  const ClassInfo* mClass = nullptr;
  SceneObject* mOwner = nullptr;
  uint64_t mOrder = 0;                // counts up as components are created
  uint32_t mWanted = 0, mListed = 0;  // a bit for each hook list: belongs there, and stands there
  bool mEnabled = true, mCreated = false, mActive = false, mStarted = false, mStartPending = false;
};

// FOR_EACH_METHOD(A, B) gives MethodNamed<&Self::A>("A"), MethodNamed<&Self::B>("B"), for up to some 250
// names.
#define METHOD_ENTRY(name) MethodNamed<&Self::name>(#name),
#define FOR_EACH_METHOD(...) __VA_OPT__(METHOD_EXPAND(METHOD_STEP(__VA_ARGS__)))
#define METHOD_STEP(first, ...) METHOD_ENTRY(first) __VA_OPT__(METHOD_AGAIN METHOD_PARENS(__VA_ARGS__))
#define METHOD_AGAIN() METHOD_STEP
#define METHOD_PARENS ()
#define METHOD_EXPAND(...) METHOD_EXPAND3(METHOD_EXPAND3(METHOD_EXPAND3(METHOD_EXPAND3(__VA_ARGS__))))
#define METHOD_EXPAND3(...) METHOD_EXPAND2(METHOD_EXPAND2(METHOD_EXPAND2(METHOD_EXPAND2(__VA_ARGS__))))
#define METHOD_EXPAND2(...) METHOD_EXPAND1(METHOD_EXPAND1(METHOD_EXPAND1(METHOD_EXPAND1(__VA_ARGS__))))
#define METHOD_EXPAND1(...) METHOD_EXPAND0(METHOD_EXPAND0(METHOD_EXPAND0(METHOD_EXPAND0(__VA_ARGS__))))
#define METHOD_EXPAND0(...) __VA_ARGS__

#include "engine/object/scene_object.h"

template <class T>
Ref<T> Component::Get() const {
  const Ref<T> found = mOwner->Get<T>();
  if (!found && IsDestroyed()) ThrowDestroyed();
  return found;
}
template <class T>
T* Component::Add() const {
  return mOwner->Add<T>();
}

// What can be referred to and destroyed: scene objects and their components.
#pragma once

#include <cstdint>
#include <stdexcept>
#include <string>
#include <typeinfo>

#include "engine/base/reflect.h"

// Thrown by a reference that is used although it names nothing, or something destroyed.
class NullReferenceError : public std::runtime_error {
 public:
  using std::runtime_error::runtime_error;
};

class Object {
 public:
  Object(const Object&) = delete;
  Object& operator=(const Object&) = delete;

  bool IsDestroyed() const { return mDestroyed; }
  virtual std::string Path() const = 0;  // for messages: names from the root down

  // Keeps the memory of a destroyed object, so that its routines can go on.
  void Hold() const { ++mHolds; }
  void Release() const { --mHolds; }
  virtual bool CanBeHeld() const { return true; }

 protected:
  Object();
  virtual ~Object();

 private:
  friend class RefBase;
  friend class SceneObject;
  friend class World;

  uint32_t mSlot;
  mutable int mHolds = 0;
  bool mDestroyed = false;
  bool mEnding = false;     // its destroy hooks run: none of them switches it on again
  Object* mCopy = nullptr;  // while its tree is being copied: the object's copy
};

// Base of what stands in no scene (a database, a loader) and yet listens to events or is called back. It is
// owned like any other value, on the main thread. Its routines end with it.
class PlainObject : public Object {
 public:
  ~PlainObject() override = default;
  std::string Path() const override;  // its class
  bool CanBeHeld() const final { return false; }

 protected:
  PlainObject() = default;
};

class RefBase {
 public:
  // The object, or null when there is none any more.
  Object* Target() const { return mObject && sGenerations[mSlot] == mGeneration ? mObject : nullptr; }
  void SetTarget(Object* object) {
    mObject = object;
    mGeneration = object ? sGenerations[mSlot = object->mSlot] : 0;
    if (object && object->mDestroyed) *this = {};
  }

 protected:
  [[noreturn]] void ThrowNull(const std::type_info& type) const;
  void SetMissing(std::string_view what);

 private:
  friend class Object;
  friend class World;

  static uint32_t* sGenerations;  // by slot: goes up when the object there is destroyed

  Object* mObject = nullptr;
  uint32_t mSlot = 0, mGeneration = 0;  // without an object: the number of the lookup that failed, or 0
};

// A reference to an object or component, to be stored. It reads as null once that is destroyed, and using it
// then throws. T need not be known here: Object is the first base of whatever derives from it.
template <class T>
class Ref : public RefBase {
 public:
  Ref() = default;
  Ref(std::nullptr_t) {}
  Ref(T* object) {
    static_assert(kBeginsWith<T, Object>, "the engine's class must be the first base");
    SetTarget(object);
  }
  template <class U>
    requires std::is_convertible_v<U*, T*>
  Ref(const Ref<U>& other) : RefBase(other) {
    static_assert(kBeginsWith<T, Object>, "the engine's class must be the first base");
  }
  // What a lookup answers when it finds nothing: using it throws with this name.
  static Ref Missing(std::string_view name) {
    Ref none;
    none.SetMissing(name);
    return none;
  }
  // The same object, if it is of that class.
  template <class U>
  Ref<U> As() const {
    return dynamic_cast<U*>(Get());
  }

  T* Get() const { return static_cast<T*>(static_cast<void*>(Target())); }
  operator T*() const { return Get(); }
  T* operator->() const {
    T* object = Get();
    if (!object) ThrowNull(typeid(T));
    return object;
  }
  T& operator*() const { return *operator->(); }
};

// A field that may stay empty. One that is declared as a plain Ref has an object in every template, or a null that
// says so.
template <class T>
class OptionalRef : public Ref<T> {
 public:
  using Ref<T>::Ref;
  OptionalRef() = default;
  OptionalRef(const Ref<T>& other) : Ref<T>(other) {}
};

template <class T>
struct CustomField<Ref<T>> : std::true_type {
  static constexpr void Fill(FieldType& type) {
    type.Kind = FieldKind::Reference;
    type.Target = KeyOf<T>();
  }
};
template <class T>
struct CustomField<OptionalRef<T>> : std::true_type {
  static constexpr void Fill(FieldType& type) {
    CustomField<Ref<T>>::Fill(type);
    type.IsOptional = true;
  }
};

// Logs the exception that is being handled, with the path of the object in which it happened. Hooks,
// handlers, callbacks and routines end so: an error ends the one in which it happens, never the program.
void ReportError(const Object* where, std::string_view during);

// Bases of managers: components that others find by their class, from just before their OnCreate to their destruction.
//
//   class FuelManager : public Singleton<FuelManager> { ... };    // a second one is an error
//   class StartTree : public LastMade<StartTree> { ... };         // a new one takes the place of the one before it
//   class TouchManager : public FirstMade<TouchManager> { ... };  // a new one counts only while there is no other
//   class VexaScreenManager : public LastMade<VexaScreenManager, ScreenManager> { ... };
#pragma once

#include <stdexcept>

#include "engine/base/text.h"
#include "engine/object/component.h"

template <class T>
class Singleton : public Component {
 public:
  static T& Instance() {
    if (!sInstance) Fail("No {0} instance set");
    return *sInstance;
  }
  static Ref<T> IfThere() { return sInstance; }

 private:
  void BeforeCreate() final {
    if (sInstance) Fail("Multiple instantiations of {0}");
    sInstance = static_cast<T*>(this);
  }
  [[noreturn]] static void Fail(std::string_view message) {
    throw std::logic_error(Format(message, PlainTypeName(typeid(T))));
  }

  static inline Ref<T> sInstance;
};

template <class T, class Base, bool kFirstCounts>
class OneOfSeveral : public Base {
 public:
  static Ref<T> Instance() { return &*sInstance; }
  static Ref<T> IfThere() { return sInstance; }

 protected:
  static inline Ref<T> sInstance;

 private:
  void BeforeCreate() final {
    if (!kFirstCounts || !sInstance) sInstance = static_cast<T*>(this);
  }
};
template <class T, class Base = Component>
using LastMade = OneOfSeveral<T, Base, false>;
template <class T, class Base = Component>
using FirstMade = OneOfSeveral<T, Base, true>;

// Base of a manager component of which there is one: it is Instance() from just before its OnCreate to its destruction.
//
//   class AudioManager : public Singleton<AudioManager> { ... };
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

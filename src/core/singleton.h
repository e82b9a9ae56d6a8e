// Base of a manager component of which there is one: it is Instance() from its creation to its destruction.
//
//   class AudioManager : public Singleton<AudioManager> { ... };
//
// Whoever overrides OnCreate or OnDestroy calls the one here, too.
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
  static bool Instantiated() { return sInstance != nullptr; }

 protected:
  void OnCreate() override {
    if (sInstance) Fail("Multiple instantiations of {0}");
    sInstance = static_cast<T*>(this);
  }
  void OnDestroy() override {
    if (sInstance == this) sInstance = nullptr;  // a second one was never the instance
  }

 private:
  [[noreturn]] static void Fail(std::string_view message) {
    throw std::logic_error(Format(message, PlainTypeName(typeid(T))));
  }

  static inline T* sInstance = nullptr;
};

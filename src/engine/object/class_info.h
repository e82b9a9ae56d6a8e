// What the engine knows of a component class: its name, its fields and methods, and which hooks it has.
#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <typeinfo>
#include <variant>
#include <vector>

#include "engine/base/reflect.h"
#include "engine/object/object.h"
#include "engine/object/routine.h"

class Camera;
class Component;

// ---- Methods called by name

// What goes with a call by name: nothing, a number, a text, or an object such as the button that was pressed.
using Argument = std::variant<std::monostate, int, float, bool, std::string, Object*>;

struct MethodInfo {
  std::string_view Name;
  void (*Call)(Component* self, const Argument& argument);
};

class MethodTable {
 public:
  MethodTable() = default;
  MethodTable(const MethodTable& base, std::initializer_list<MethodInfo> own);
  const MethodInfo* Find(std::string_view name) const;
  const std::vector<MethodInfo>& Methods() const { return mMethods; }

 private:
  std::vector<MethodInfo> mMethods;
};

[[noreturn]] void ThrowWrongArgument();
void StartCalledRoutine(Component* self, Routine routine);

template <class T>
T ArgumentAs(const Argument& argument) {
  using Plain = std::remove_cvref_t<T>;
  if constexpr (std::is_pointer_v<Plain>) {
    if (const auto* object = std::get_if<Object*>(&argument)) return dynamic_cast<Plain>(*object);
    return nullptr;
  } else if constexpr (std::is_convertible_v<std::string, Plain>) {
    if (const auto* text = std::get_if<std::string>(&argument)) return *text;
  } else if constexpr (std::is_enum_v<Plain>) {
    if (const auto* number = std::get_if<int>(&argument)) return static_cast<Plain>(*number);
  } else {
    if (const auto* value = std::get_if<Plain>(&argument)) return *value;
    if constexpr (std::is_same_v<Plain, float>)
      if (const auto* number = std::get_if<int>(&argument)) return static_cast<float>(*number);
  }
  ThrowWrongArgument();
}

template <auto Method>
struct MethodCaller;
template <class C, class R, R (C::*Method)()>
struct MethodCaller<Method> {
  static void Call(Component* self, const Argument&) {
    if constexpr (std::is_same_v<R, Routine>)
      StartCalledRoutine(self, (static_cast<C*>(self)->*Method)());
    else
      (static_cast<C*>(self)->*Method)();
  }
};
template <class C, class R, class P, R (C::*Method)(P)>
struct MethodCaller<Method> {
  static void Call(Component* self, const Argument& argument) {
    if constexpr (std::is_same_v<R, Routine>)
      StartCalledRoutine(self,
                         (static_cast<C*>(self)->*Method)(ArgumentAs<std::remove_cvref_t<P>>(argument)));
    else
      (static_cast<C*>(self)->*Method)(ArgumentAs<std::remove_cvref_t<P>>(argument));
  }
};
template <auto Method>
MethodInfo MethodNamed(const char* name) {
  return {name, &MethodCaller<Method>::Call};
}

// ---- Hooks

enum class Hook {
  Create,
  Enable,
  Start,
  FixedStep,
  Frame,
  LateFrame,
  Draw,
  Disable,
  Destroy,
  Changed,
  AppPause,
  AppFocus,
  Count
};

// ---- The class

std::string PlainTypeName(const std::type_info& type);  // without namespaces

class ClassInfo {
 public:
  std::string Name;
  TypeKey Key = nullptr;
  Component* (*Create)() = nullptr;  // null for an abstract class
  bool (*IsInstance)(const Object* object) = nullptr;
  void (*VisitFields)(Component* instance, FieldVisitor& visitor) = nullptr;
  uint32_t Hooks = 0;  // a bit for each that the class overrides

  bool Has(Hook hook) const { return (Hooks >> static_cast<int>(hook)) & 1u; }
  const FieldTable& Fields() const;  // of a concrete class
  // Those among them that hold references somewhere, which copies must turn to the copied objects.
  const std::vector<const FieldInfo*>& ReferenceFields() const;
  const MethodTable& Methods() const;

  // Throws when the class was not declared with COMPONENT.
  template <class T>
  static const ClassInfo& Of() {
    static const ClassInfo& info = Declared(KeyOf<T>(), typeid(T));
    return info;
  }
  static const ClassInfo* Find(TypeKey key);
  static const ClassInfo* Find(std::string_view name);
  static const ClassInfo& Declared(TypeKey key, const std::type_info& type);
  static bool Declare(const std::type_info& type, TypeKey key, Component* (*create)(),
                      bool (*isInstance)(const Object* object),
                      void (*visitFields)(Component* instance, FieldVisitor& visitor), uint32_t hooks);

 private:
  struct Details;
  const Details& Made() const;
  mutable std::shared_ptr<const Details> mDetails;
};

template <class T, auto VisitFields, auto... Hooks>
struct ComponentClass {
  // A hook that the class doesn't override is still the one of Component.
  template <class M>
  static constexpr bool kOverrides =
      !std::is_same_v<M, void (Component::*)()> && !std::is_same_v<M, void (Component::*)(bool)> &&
      !std::is_same_v<M, void (Component::*)(Camera&)>;

  static constexpr uint32_t Overridden() {
    uint32_t hooks = 0, bit = 1;
    ((hooks |= kOverrides<decltype(Hooks)> ? bit : 0, bit <<= 1), ...);
    return hooks;
  }
  static Component* Create() {
    if constexpr (std::is_abstract_v<T>)
      return nullptr;
    else
      return new T;
  }
  static bool IsInstance(const Object* object) { return dynamic_cast<const T*>(object) != nullptr; }
  static void Visit(Component* instance, FieldVisitor& visitor) {
    (static_cast<T*>(instance)->*VisitFields)(visitor);
  }

  static inline const bool kDeclared = ClassInfo::Declare(
      typeid(T), KeyOf<T>(), std::is_abstract_v<T> ? nullptr : &Create, &IsInstance, &Visit, Overridden());
};

// Makes a component class, also an abstract one, known to templates, references and Add. In its .cpp, once.
// It is an explicit instantiation because that may name private members: hooks can stay private.
#define COMPONENT(Type)                                                                                 \
  template struct ComponentClass<Type, &Type::template VisitFields<FieldVisitor>, &Type::OnCreate,      \
                                 &Type::OnEnable, &Type::OnStart, &Type::OnFixedStep, &Type::OnFrame,   \
                                 &Type::OnLateFrame, &Type::OnDraw, &Type::OnDisable, &Type::OnDestroy, \
                                 &Type::OnChanged, &Type::OnAppPause, &Type::OnAppFocus>;

#include "engine/object/class_info.h"

#include <cxxabi.h>

#include <cassert>
#include <map>
#include <unordered_map>

#include "engine/object/component.h"

MethodTable::MethodTable(const MethodTable& base, std::initializer_list<MethodInfo> own)
    : mMethods(base.mMethods) {
  mMethods.insert(mMethods.end(), own.begin(), own.end());
}

const MethodInfo* MethodTable::Find(std::string_view name) const {
  for (auto method = mMethods.rbegin(); method != mMethods.rend(); ++method)
    if (method->Name == name) return &*method;
  return nullptr;
}

void ThrowWrongArgument() {
  throw std::runtime_error("called by name with an argument of another kind");
}

void StartCalledRoutine(Component* self, Routine routine) {
  self->StartRoutine(std::move(routine));
}

std::string PlainTypeName(const std::type_info& type) {
  int status = 0;
  char* full = abi::__cxa_demangle(type.name(), nullptr, nullptr, &status);
  std::string name = status == 0 ? full : type.name();
  std::free(full);
  const size_t scope = name.rfind("::");
  return scope == std::string::npos ? name : name.substr(scope + 2);
}

// Worked out from a first instance, which never lives.
struct ClassInfo::Details {
  FieldTable Fields;
  std::vector<const FieldInfo*> References;
  const MethodTable* Methods;
};

namespace {

struct Registry {
  std::unordered_map<TypeKey, ClassInfo> ByKey;
  std::map<std::string, const ClassInfo*, std::less<>> ByName;
};

Registry& Classes() {
  static Registry registry;
  return registry;
}

// An instance whose fields its class knows.
struct Visited {
  const ClassInfo& Class;
  Component* Instance;
  void VisitFields(FieldVisitor& visitor) { Class.VisitFields(Instance, visitor); }
};

bool HoldsReferences(const FieldType& type) {
  if (type.Kind == FieldKind::Reference) return true;
  if (type.Kind == FieldKind::List) return HoldsReferences(type.Item());
  if (type.Kind == FieldKind::Record)
    for (const FieldInfo& field : type.Record().Fields())
      if (HoldsReferences(*field.Type)) return true;
  return false;
}

}  // namespace

bool ClassInfo::Declare(const std::type_info& type, TypeKey key, Component* (*create)(),
                        bool (*isInstance)(const Object* object),
                        void (*visitFields)(Component* instance, FieldVisitor& visitor), uint32_t hooks) {
  ClassInfo info;
  info.Name = PlainTypeName(type);
  info.Key = key;
  info.Create = create;
  info.IsInstance = isInstance;
  info.VisitFields = visitFields;
  info.Hooks = hooks;
  Registry& classes = Classes();
  const auto [place, added] = classes.ByKey.emplace(key, std::move(info));
  if (added && !classes.ByName.emplace(place->second.Name, &place->second).second)
    throw std::logic_error("two component classes are called " + place->second.Name);
  return added;
}

const ClassInfo* ClassInfo::Find(TypeKey key) {
  const auto found = Classes().ByKey.find(key);
  return found == Classes().ByKey.end() ? nullptr : &found->second;
}

const ClassInfo* ClassInfo::Find(std::string_view name) {
  const auto found = Classes().ByName.find(name);
  return found == Classes().ByName.end() ? nullptr : found->second;
}

const ClassInfo& ClassInfo::Declared(TypeKey key, const std::type_info& type) {
  const ClassInfo* info = Find(key);
  if (!info) throw std::logic_error("COMPONENT(" + PlainTypeName(type) + ") is missing");
  return *info;
}

const ClassInfo::Details& ClassInfo::Made() const {
  if (!mDetails) {
    if (!Create) throw std::logic_error(Name + " is abstract");
    Component* instance = Create();
    assert(static_cast<void*>(instance) == dynamic_cast<void*>(instance) &&
           "Component must be the first base");
    Visited visited{*this, instance};
    auto details =
        std::make_shared<Details>(Details{FieldTable::Of(visited, instance), {}, &instance->Methods()});
    for (const FieldInfo& field : details->Fields.Fields())
      if (HoldsReferences(*field.Type)) details->References.push_back(&field);
    Component::Discard(instance);
    mDetails = details;
  }
  return *mDetails;
}

const FieldTable& ClassInfo::Fields() const {
  return Made().Fields;
}
const std::vector<const FieldInfo*>& ClassInfo::ReferenceFields() const {
  return Made().References;
}
const MethodTable& ClassInfo::Methods() const {
  return *Made().Methods;
}

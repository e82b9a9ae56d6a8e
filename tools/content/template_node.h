// An object of a template that the builder writes.
#pragma once

#include "engine/base/json_record.h"

// Keeps fields, components and children apart and joins them only in Json(). The setters hand back
// the node itself, so calls can be chained; the helpers for vectors go through Set with a list of
// three numbers.
class TemplateNode {
 public:
  explicit TemplateNode(const std::string& name = {}) {
    if (!name.empty()) mFields.Set("name", name);
  }

  template <class... Values>
  static JsonList List(const Values&... values) {
    JsonList list;
    (list.Add(values), ...);
    return list;
  }
  static JsonList List(Vector3 value) { return List(value.x, value.y, value.z); }

  TemplateNode& Set(const char* key, JsonValue value) {
    mFields.Set(key, std::move(value));
    return *this;
  }
  TemplateNode& At(Vector3 position) { return Set("position", List(position)); }
  TemplateNode& Turned(Vector3 degrees) { return Set("rotation", List(degrees)); }
  TemplateNode& Scaled(Vector3 scale) { return Set("scale", List(scale)); }
  // Each call appends an entry with the class as its only key: With("TextSprite", {{"Text", "A"}})
  // becomes {"TextSprite": {"Text": "A"}}.
  TemplateNode& With(const char* type, std::initializer_list<std::pair<const char*, JsonValue>> fields) {
    JsonDict values, component;
    for (const auto& [name, value] : fields) values.Set(name, value);
    component.Set(type, std::move(values));
    mComponents.Add(std::move(component));
    return *this;
  }
  // The child becomes JSON here, so it has to be filled before it is added.
  TemplateNode& Add(const TemplateNode& child) {
    mChildren.Add(child.Json());
    return *this;
  }

  JsonDict Json() const {
    JsonDict json = mFields;
    if (mComponents.Count() > 0) json.Set("components", mComponents);
    if (mChildren.Count() > 0) json.Set("children", mChildren);
    return json;
  }

 private:
  JsonDict mFields;
  JsonList mComponents, mChildren;
};

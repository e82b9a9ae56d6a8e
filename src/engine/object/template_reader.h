// Reads a template or scene with the files that it starts from, whole or bit by bit.
#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/base/json.h"
#include "engine/object/component.h"
#include "engine/object/template.h"

class TemplateReader {
 public:
  TemplateReader(std::string folder, std::vector<Template::Problem>& problems)
      : mFolder(std::move(folder)), mProblems(problems) {}

  // The tree with its components, still without their values. Null when there is no such file.
  std::shared_ptr<Template> Begin(const std::string& path);
  // Reads the values of the next component, which loads what they name. False when all are read.
  bool Continue();
  bool HasUnreadableFile() const { return mHasUnreadableFile; }  // among those that it has read

 private:
  // A file that is being read, with the object that stands for its root.
  struct Scope {
    std::string File;
    SceneObject* Root;
  };
  // Fields are read once the whole tree is there, so that references find what they name.
  struct Value {
    std::string Field;
    JsonValue Json;
    Scope In;
  };
  struct Description {
    Component* Owner;
    std::vector<Value> Values;  // one for each field: the last one given
    Scope In;                   // where the component was last written down
    int Line;
  };

  void Report(const Scope& scope, int line, std::string text);
  // What a scene starts from may be a scene or a template.
  std::string FileName(const std::string& path) const;
  std::optional<JsonDictPtr> ReadTree(const std::string& path);

  void Fill(const JsonDict& tree, SceneObject* object, const Scope& scope);
  void StartFrom(const JsonValue& from, SceneObject* object, const Scope& scope);
  void FillChildren(const JsonValue& value, SceneObject* object, const Scope& scope);
  void FillComponents(const JsonValue& value, SceneObject* object, const Scope& scope);
  Component* TakeInherited(const ClassInfo& type, std::vector<Component*>& inherited, SceneObject* object);
  Description& DescriptionOf(Component* component);
  void Describe(const JsonDict& fields, Component* component, const Scope& scope, int line);

  void ReadFields(const Description& description);
  std::string ReadName(const JsonValue& json, const FieldType& kind, void* target, Component* from,
                       const Scope& scope) const;

  std::string mFolder;
  std::vector<Template::Problem>& mProblems;
  std::vector<std::string> mFiles, mOpen;
  std::vector<Description> mDescriptions;
  size_t mNext = 0;
  bool mHasUnreadableFile = false;
  bool mLacksPart = false;  // which has been reported: no reference has to find what may be there
};

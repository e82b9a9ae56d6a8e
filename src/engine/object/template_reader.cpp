/*
 * Turns a JSON file and the files that it starts from into one tree, in two passes. Begin creates
 * objects and components through Fill, which comes back to itself for children and, by way of
 * StartFrom, for the file under `from`; field values are only noted in mDescriptions. Continue
 * then reads one description per call, when the whole tree stands. Each value keeps the Scope of
 * the file that wrote it, so that "/" and reported problems refer to that file. Problems are
 * collected and reading goes on; mLacksPart carries over from the first pass and quiets complaints
 * about references in the second.
 */
#include "engine/object/template_reader.h"

#include <algorithm>

#include "engine/base/json_record.h"
#include "engine/base/lists.h"
#include "engine/base/text.h"
#include "engine/object/content.h"

namespace {

// With those below that had their layer from it, and not with those that have one of their own.
void ChangeLayer(SceneObject* object, int layer) {
  // Needed after the change, to tell who follows. From layer 0 to 5, a child on 0 goes along,
  // while one on 3 stays and so does everything below it.
  const int former = object->Layer();
  object->SetLayer(layer);
  for (SceneObject* child : object->Children())
    if (child->Layer() == former) ChangeLayer(child, layer);
}

// The values that every object has. False when the key or its kind is wrong.
bool FillPlain(const std::string& key, const JsonValue& value, SceneObject* object) {
  const std::string* text = value.As<std::string>();
  if (key == "name" && text) return object->SetName(*text), true;
  if (key == "tag" && text) return object->SetTag(*text), true;
  if (key == "layer" && text) return ChangeLayer(object, Layers::Named(*text)), true;
  if (key == "active" && value.As<bool>()) return object->SetActive(*value.As<bool>()), true;
  // One number will do for a scale. It has to be taken here, since the check for a list below
  // would refuse it.
  if (key == "scale" && value.IsNumber())
    return object->SetLocalScale(static_cast<float>(value.Number())), true;
  if (key != "position" && key != "rotation" && key != "scale") return false;
  const auto* list = value.As<JsonListPtr>();
  // A position may leave out z, which then stays 0: [3, 4] becomes (3, 4, 0). The object is
  // touched only after the loop, so a wrong entry in the list changes nothing.
  if (!list || ((*list)->Count() != 3 && !(key == "position" && (*list)->Count() == 2))) return false;
  Vector3 place(0);
  for (int i = 0; i < (*list)->Count(); ++i) {
    const JsonValue& number = (*list)->Values()[static_cast<size_t>(i)];
    if (!number.IsNumber()) return false;
    place[i] = static_cast<float>(number.Number());
  }
  if (key == "position") object->SetLocalPosition(place);
  if (key == "rotation") object->SetLocalEuler(place);
  if (key == "scale") object->SetLocalScale(place);
  return true;
}

// For what FillPlain has refused: a key that is known here had a value of the wrong form, and one
// that isn't doesn't exist on objects.
std::string Complaint(const std::string& key, const JsonValue& value) {
  for (const char* known : {"position", "rotation", "scale"})
    if (key == known) return "'" + key + "' needs three numbers";
  for (const char* known : {"name", "tag", "layer", "active"})
    if (key == known) return "'" + key + "' can't be " + NameOf(value.Kind());
  return "objects have no '" + key + "'";
}

// The object itself, or its first component of the kind.
Object* OnObject(const SceneObject* object, TypeKey kind) {
  // SceneObject is the one kind that isn't looked for among the components.
  if (kind == KeyOf<SceneObject>()) return const_cast<SceneObject*>(object);
  const ClassInfo* type = ClassInfo::Find(kind);
  if (!type) return nullptr;
  for (Component* component : object->Components())
    if (type->IsInstance(component)) return component;
  return nullptr;
}

const SceneObject* ObjectAt(const std::string& path, const SceneObject* from, const SceneObject* root) {
  // The path is empty when a name begins with its colon, as ":Timer#2" does.
  if (path.empty() || path == ".") return from;
  if (path == "/") return root;
  return path[0] == '/' ? root->Child(path.substr(1)) : from->Child(path);
}

}  // namespace

std::shared_ptr<Template> TemplateReader::Begin(const std::string& path) {
  const std::optional<JsonDictPtr> tree = ReadTree(path);
  if (!tree) return nullptr;
  auto result = std::make_shared<Template>();
  // Without a slash rfind gives npos, and adding 1 wraps it to 0, so the whole path is the name.
  // "Menus/Home" gives "Home".
  const std::string name = path.substr(path.rfind('/') + 1);
  result->mModel = new SceneObject(SceneObject::Unborn{}, name, nullptr);
  // A file that can't be read leaves a null tree here: the template then exists with a bare root,
  // and the problem is in the list.
  if (*tree) Fill(**tree, result->mModel, {path, result->mModel});
  // Copied only now, since Fill adds the files that the tree starts from.
  result->mFiles = mFiles;
  return result;
}

bool TemplateReader::Continue() {
  if (mNext == mDescriptions.size()) return false;
  // The reference stays good during the call, because descriptions are added only while Begin
  // builds the tree.
  ReadFields(mDescriptions[mNext++]);
  return true;
}

void TemplateReader::Report(const Scope& scope, int line, std::string text) {
  mProblems.push_back({FileName(scope.File), line, std::move(text)});
}

std::string TemplateReader::FileName(const std::string& path) const {
  std::string own = mFolder + "/" + path + ".json";
  // The condition covers both tests before the "?". For the folder "scenes" and the path
  // "Common/Base" it is "scenes/Common/Base.json" if that exists, otherwise
  // "templates/Common/Base.json".
  return mFolder == "templates" || Content::Exists(own) ? own : "templates/" + path + ".json";
}

// Nothing when there is no such file; an empty tree when it can't be read.
std::optional<JsonDictPtr> TemplateReader::ReadTree(const std::string& path) {
  const std::optional<std::string> text = Content::Read(FileName(path));
  if (!text) return std::nullopt;
  // Noted before it is parsed, so that a broken file is also among the template's files.
  AddOnce(mFiles, path);
  try {
    const JsonValue value = ReadJson(*text, true);
    if (const auto* tree = value.As<JsonDictPtr>()) return *tree;
    mProblems.push_back({FileName(path), value.Line(), "the file must hold an object: { ... }"});
  } catch (const JsonError& error) {
    mProblems.push_back({FileName(path), error.Line(), error.what()});
  }
  // Both a wrong outermost value and broken JSON end up here. What the file would have added is
  // unknown, so a reference that finds nothing may be no mistake of its own.
  mHasUnreadableFile = mLacksPart = true;
  return JsonDictPtr();
}

void TemplateReader::Fill(const JsonDict& tree, SceneObject* object, const Scope& scope) {
  // The order matters. What `from` brings must be there first, so that the values here replace it:
  // a position [0, 1, 0] from the base gives way to [0, 2, 0] here. The layer is set in the loop,
  // before FillChildren hands it to new children.
  if (const JsonValue* from = tree.Find("from")) StartFrom(*from, object, scope);
  for (const auto& [key, value] : tree.Keys()) {
    if (key == "from" || key == "components" || key == "children") continue;
    try {
      if (!FillPlain(key, value, object)) Report(scope, value.Line(), Complaint(key, value));
    } catch (const std::exception& error) {
      Report(scope, value.Line(), error.what());
    }
  }
  if (const JsonValue* components = tree.Find("components")) FillComponents(*components, object, scope);
  if (const JsonValue* children = tree.Find("children")) FillChildren(*children, object, scope);
}

void TemplateReader::StartFrom(const JsonValue& from, SceneObject* object, const Scope& scope) {
  const std::string* path = from.As<std::string>();
  if (!path) return Report(scope, from.Line(), "'from' must be the path of a template");
  // mOpen holds the paths that StartFrom is in the midst of. One that turns up again would lead
  // round without end.
  if (IsAmong(*path, mOpen)) return Report(scope, from.Line(), *path + " starts from itself");
  const std::optional<JsonDictPtr> tree = ReadTree(*path);
  if (!tree) {
    mLacksPart = true;
    return Report(scope, from.Line(), "there is no template " + *path);
  }
  mOpen.push_back(*path);
  // For the other file this object is the root, however deep it stands in the whole tree, so "/"
  // in that file means this object.
  if (*tree) Fill(**tree, object, {*path, object});
  // Taken off again, so that two children may start from the same file.
  mOpen.pop_back();
}

void TemplateReader::FillChildren(const JsonValue& value, SceneObject* object, const Scope& scope) {
  const auto* list = value.As<JsonListPtr>();
  if (!list) return Report(scope, value.Line(), "'children' must be a list");
  // Those from the file that this one starts from, each of which one entry here may change.
  std::vector<SceneObject*> inherited = object->mChildren;
  for (const JsonValue& entry : (*list)->Values()) {
    const auto* tree = entry.As<JsonDictPtr>();
    if (!tree) {
      Report(scope, entry.Line(), "a child must be an object: { ... }");
      continue;
    }
    const std::string name = (*tree)->GetString("name");
    const auto same = std::find_if(inherited.begin(), inherited.end(),
                                   [&](const SceneObject* child) { return child->Name() == name; });
    SceneObject* child;
    if (same != inherited.end() && !name.empty()) {
      child = *same;
      // Each inherited child is matched once. If the base has two named "Star", the first two
      // entries of that name change them in order, and a third makes a new one.
      inherited.erase(same);
    } else {
      const std::string from = (*tree)->GetString("from");
      // Only a first name. A "name" in the file that it starts from replaces it, and one in this
      // entry replaces that in turn.
      child = new SceneObject(SceneObject::Unborn{}, from.substr(from.rfind('/') + 1), object);
      child->SetLayer(object->Layer());
    }
    // The entry is written in this file, so it keeps this scope; only what its own `from` brings
    // gets another.
    Fill(**tree, child, scope);
  }
}

void TemplateReader::FillComponents(const JsonValue& value, SceneObject* object, const Scope& scope) {
  const auto* list = value.As<JsonListPtr>();
  if (!list) return Report(scope, value.Line(), "'components' must be a list");
  // A copy, in which TakeInherited sets to null those that are used up, while the object's own
  // list may change.
  std::vector<Component*> inherited = object->Components();
  for (const JsonValue& entry : (*list)->Values()) {
    const auto* one = entry.As<JsonDictPtr>();
    const JsonDictPtr* fields =
        one && (*one)->Count() == 1 ? (*one)->Keys()[0].Value.As<JsonDictPtr>() : nullptr;
    if (!fields) {
      Report(scope, entry.Line(), "a component is written { \"Class\": { fields } }");
      continue;
    }
    const std::string& name = (*one)->Keys()[0].Key;
    const ClassInfo* type = ClassInfo::Find(name);
    if (!type) {
      // References may name the component that is now missing, so they aren't blamed for it.
      mLacksPart = true;
      Report(scope, entry.Line(), "there is no component class " + name);
      continue;
    }
    Component* component = TakeInherited(*type, inherited, object);
    if (!component) {
      Report(scope, entry.Line(), name + " is only a base for others");
      continue;
    }
    Describe(**fields, component, scope, entry.Line());
  }
}

// The inherited component that an entry of this class changes: one of the class or derived from it, or one of
// a base class, in whose place a derived one then stands.
Component* TemplateReader::TakeInherited(const ClassInfo& type, std::vector<Component*>& inherited,
                                         SceneObject* object) {
  // A component of the class itself or of a derived one is changed where it is. It is struck from
  // the list, so a second entry of the same class gets the next one, or a new one.
  for (Component*& each : inherited)
    if (each && type.IsInstance(each)) return std::exchange(each, nullptr);
  if (!type.Create) return nullptr;
  // None fits, so a new one is made, and it may take over from an inherited one of a base class.
  // With PlayButton derived from Button, [Button, Sound] becomes [Button, Sound, PlayButton], and
  // then [PlayButton, Sound]. This relies on Attach having put the new one at the end.
  Component* component = object->Attach(type);
  for (Component*& each : inherited) {
    if (!each || !each->Class().IsInstance(component)) continue;
    std::vector<Component*>& all = object->mComponents;
    all.pop_back();
    *std::find(all.begin(), all.end(), each) = component;
    component->SetEnabled(each->IsEnabled());
    // The values noted for the old component pass to the new one. This comes before the
    // discarding, after which the description would point to a component that is gone.
    DescriptionOf(each).Owner = component;
    Component::Discard(std::exchange(each, nullptr));
    return component;
  }
  return component;
}

TemplateReader::Description& TemplateReader::DescriptionOf(Component* component) {
  // A component that several files describe keeps one description and its turn in the reading. The
  // reference returned is good until the next description is added, which may move them all.
  for (Description& each : mDescriptions)
    if (each.Owner == component) return each;
  mDescriptions.push_back({component, {}, {}, 0});
  return mDescriptions.back();
}

void TemplateReader::Describe(const JsonDict& fields, Component* component, const Scope& scope, int line) {
  Description& description = DescriptionOf(component);
  // The file that writes last is the one to be told of a reference left out. Values from earlier
  // files keep their own scope.
  description.In = scope;
  description.Line = line;
  for (const auto& [key, value] : fields.Keys()) {
    // Set at once, as it isn't noted as a field. If the value isn't a bool, the key is looked up
    // among the fields like any other.
    if (key == "enabled" && value.As<bool>()) {
      component->SetEnabled(*value.As<bool>());
      continue;
    }
    if (!component->Class().Fields().Find(key)) {
      Report(scope, value.Line(), component->Class().Name + " has no field " + key);
      continue;
    }
    // Only the last value of a field is kept. With Picture "Icons/A" in the base and "Icons/B"
    // here, "Icons/A" isn't read for this component at all.
    std::erase_if(description.Values, [&](const Value& former) { return former.Field == key; });
    description.Values.push_back({key, value, scope});
  }
}

void TemplateReader::ReadFields(const Description& description) {
  Component* component = description.Owner;
  const ClassInfo& type = component->Class();
  for (const Value& value : description.Values) {
    const FieldInfo* field = type.Fields().Find(value.Field);
    // The first callback takes problems with the form of a value, adding the inner field to the
    // name, as in "Sprite.Frame.Width: ...". The second resolves names, and there a missing asset
    // is reported in any case, but a reference only if no part of the tree is missing.
    JsonRecordReader reader(
        [&](const JsonProblem& problem) {
          const std::string inside = problem.Field.empty() ? "" : "." + problem.Field;
          Report(value.In, problem.Line, type.Name + "." + value.Field + inside + ": " + problem.Text);
        },
        [&](const JsonValue& json, const FieldType& kind, void* target) {
          const std::string problem = ReadName(json, kind, target, component, value.In);
          if (!problem.empty() && (kind.Kind == FieldKind::Asset || !mLacksPart))
            Report(value.In, json.Line(), type.Name + "." + value.Field + ": " + problem);
        });
    try {  // what is loaded here may fail in ways of its own
      reader.ReadValue(value.Json, *field->Type, field->In(component));
    } catch (const std::exception& error) {
      Report(value.In, value.Json.Line(), type.Name + "." + value.Field + ": " + error.what());
    }
  }
  // A reference that was left out goes to the object below that has the field's name.
  for (const FieldInfo* field : type.ReferenceFields()) {
    if (field->Type->Kind != FieldKind::Reference) continue;
    // A written value counts even if it is null or found nothing, so null keeps a reference empty
    // and a wrong name isn't reported twice.
    if (std::any_of(description.Values.begin(), description.Values.end(),
                    [&](const Value& value) { return value.Field == field->Name; }))
      continue;
    auto* reference = static_cast<RefBase*>(field->In(component));
    // The field's type decides what is taken from the object found: the object itself, or its
    // first component of that type.
    if (const SceneObject* below = component->Owner()->FindBelow(field->Name))
      reference->SetTarget(OnObject(below, field->Type->Target));
    if (!reference->Target() && !field->Type->IsOptional && !mLacksPart)
      Report(description.In, description.Line,
             Format("{0}.{1} finds nothing of its name below {2}: name something, or null", type.Name,
                    field->Name, component->Owner()->Path()));
  }
}

// What the text names: an asset, or something in the tree. The answer says what is wrong.
std::string TemplateReader::ReadName(const JsonValue& json, const FieldType& kind, void* target,
                                     Component* from, const Scope& scope) const {
  const std::string* text = json.As<std::string>();
  if (!text && !json.IsNull()) return "must name something";
  // From here on null and an empty text are the same: neither is reported.
  const std::string name = text ? *text : "";
  if (kind.Kind == FieldKind::Asset) {
    auto* asset = static_cast<AssetBase*>(target);
    asset->SetShared(Assets::Load(kind.Target, name));
    if (name.empty() || asset->Shared()) return "";
    asset->SetShared(Assets::StandIn(kind.Target));
    return std::string("there is no ") + Assets::KindName(kind.Target) + " " + name;
  }
  auto* reference = static_cast<RefBase*>(target);
  // Emptied first, so that each way out with a problem leaves no old target behind.
  reference->SetTarget(nullptr);
  if (name.empty()) return "";
  const size_t colon = name.find(':');
  const std::string path = name.substr(0, colon);
  const SceneObject* object = ObjectAt(path, from->Owner(), scope.Root);
  if (!object) return "there is no object " + path;
  if (colon == std::string::npos) {
    // Without a colon the field's type picks the component, so "A" is enough where "A:Timer" would
    // name the class.
    reference->SetTarget(OnObject(object, kind.Target));
    return reference->Target() ? "" : name + " has no component of the right kind";
  }
  const std::string which = name.substr(colon + 1);
  const size_t hash = which.find('#');
  // Written numbers count from 1, and Get counts from 0. "A:Timer#2" gives "Timer#2" after the
  // colon, then index 2, then Get("Timer", 1); without "#" it is the first.
  const int index = hash == std::string::npos ? 1 : std::atoi(which.c_str() + hash + 1);
  Component* component = object->Get(which.substr(0, hash), index - 1);
  if (!component) return "there is no component " + name;
  const ClassInfo* wanted = ClassInfo::Find(kind.Target);
  // A field for any Component takes whatever was found; other kinds need a class that the
  // component is an instance of.
  const bool fits = kind.Target == KeyOf<Component>() || (wanted && wanted->IsInstance(component));
  if (!fits) return name + " is of the wrong kind";
  reference->SetTarget(component);
  return "";
}

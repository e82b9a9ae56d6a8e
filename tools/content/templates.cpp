// Templates and scenes. They are read as the game reads them; what their fields name must exist.
#include <algorithm>

#include "content/engine_files.h"
#include "engine/draw/clips/animation.h"
#include "engine/kit/text_sprite.h"
#include "engine/object/component.h"
#include "engine/object/template.h"
#include "texts/auto_translate_glint_sprite_text.h"

namespace {

// Calls visit(fields, class) for each component that the tree writes down, and below.
template <class Visit>
void VisitTree(const JsonValue& value, const Visit& visit) {
  // What has another shape than expected is passed over without a word, and so is a component
  // whose name ClassInfo doesn't know. Hence visit gets only a known class with a dict of fields.
  const auto* tree = value.As<JsonDictPtr>();
  if (!tree) return;
  if (const JsonValue* components = (*tree)->Find("components"))
    if (const auto* list = components->As<JsonListPtr>())
      for (const JsonValue& entry : (*list)->Values())
        if (const auto* one = entry.As<JsonDictPtr>())
          for (const auto& [name, fields] : (*one)->Keys())
            if (const ClassInfo* type = ClassInfo::Find(name))
              if (const auto* dict = fields.As<JsonDictPtr>()) visit(**dict, *type);
  if (const JsonValue* children = (*tree)->Find("children"))
    if (const auto* list = children->As<JsonListPtr>())
      for (const JsonValue& child : (*list)->Values()) VisitTree(child, visit);
}

// Names go in bare, without the path above them, so two objects of one tree may define the same
// name.
void DefineObjects(Item& item, const SceneObject& object) {
  item.Define({.What = "object", .Name = object.Name(), .IsOnly = false});
  for (const SceneObject* child : object.Children()) DefineObjects(item, *child);
}

// A component answers for itself, an object for any of its components. A target that is neither
// counts as having the method, so no mistake is made of what can't be looked up here.
bool HasMethod(const Object* target, std::string_view method) {
  if (const auto* component = dynamic_cast<const Component*>(target))
    return component->Methods().Find(method);
  const auto* object = dynamic_cast<const SceneObject*>(target);
  return !object || std::ranges::any_of(object->Components(), [&](const Component* component) {
    return component->Methods().Find(method) != nullptr;
  });
}

// A method's name belongs to the reference that stands before it among the fields:
// "ScriptWithMethodToInvoke", "MethodToInvoke".
void CheckMethods(Item& item, const std::string& text, const Component& component) {
  // Stays the same from field to field until another reference comes, so the order of the class's
  // fields matters. With the fields A (reference), B (method), C (reference) and D (method), B is
  // looked up in A's target and D in C's; where C has no target, D goes unchecked.
  const Object* target = nullptr;
  for (const FieldInfo& field : component.Class().Fields().Fields()) {
    if (field.Type->Kind == FieldKind::Reference)
      target = static_cast<const RefBase*>(field.In(&component))->Target();
    if (field.Type->Kind != FieldKind::Text || std::string_view(field.Type->Names) != "MethodName") continue;
    const auto& method = *static_cast<const std::string*>(field.In(&component));
    if (method.empty() || !target || HasMethod(target, method)) continue;
    item.Mistake(LineAt(text, text.find('"' + method + '"')), target->Path() + " has no method " + method);
  }
}

// A text sprite shows what it is given. One that names a text needs a component beside it that translates.
void CheckText(Item& item, const std::string& text, const TextSprite& sprite) {
  // With its quotes, only a whole string is found: TEXT_OK doesn't stop at TEXT_OKAY.
  const size_t place = text.find('"' + sprite.Text + '"');
  if (!sprite.Text.starts_with("TEXT_") || place == text.npos) return;  // the file that it starts from has it
  // Asked for before the component is looked for, so the text has to exist even where nothing
  // translates it.
  item.Need("text", sprite.Text, LineAt(text, place));
  if (!sprite.Get<AutoTranslateGlintSpriteText>())
    item.Mistake(LineAt(text, place), sprite.Owner()->Path() + " shows " + sprite.Text +
                                          " as it stands here: it lacks an AutoTranslateGlintSpriteText");
}

void CheckObject(Item& item, const std::string& text, const SceneObject& object) {
  for (const Component* component : object.Components()) {
    CheckMethods(item, text, *component);
    if (const auto* sprite = dynamic_cast<const TextSprite*>(component)) CheckText(item, text, *sprite);
    if (const auto* animation = dynamic_cast<const Animation*>(component))
      for (const auto& [clip, fault] : animation->FindFaults()) {
        // The name is the fault's last word: one that ends in " Wheel" is looked up as Wheel.
        // Without a space rfind gives npos, and npos + 1 is 0, which takes the whole fault.
        const std::string file = "clips/" + clip + ".json", name = fault.substr(fault.rfind(' ') + 1);
        const std::string written = item.Read(file);
        item.Mistake({file, LineAt(written, written.find('"' + name + '"')), fault + " in " + object.Path()});
      }
  }
  for (const SceneObject* child : object.Children()) CheckObject(item, text, *child);
}

class TemplateKind : public Kind {
 public:
  std::string Name() const override { return "templates"; }
  Strings Sources() const override { return {"templates/*.json"}; }

  void Make(Item& item) override {
    // SceneKind inherits this method and answers "scenes", so a scene defines no template.
    if (Name() == "templates") item.Define("template", item.Name());
    const JsonValue json = item.Json();
    // The text goes out as it was read; the parsed JSON serves only to find what it names.
    item.Write(item.Path(), item.Text());
    AskEngine([&] {  // what a class knows of itself is made when it is first asked for
      VisitTree(json, [&](const JsonDict& fields, const ClassInfo& type) {
        for (const auto& [name, value] : fields.Keys())
          if (const FieldInfo* field = type.Fields().Find(name)) item.NeedNamed(value, *field->Type);
      });
    });
  }

  void Check(Item& item) override {
    CheckWithEngine(item, [&] {
      std::vector<Template::Problem> problems;
      const std::shared_ptr<Template> read = Template::Read(Name(), item.Name(), problems);
      for (const Template::Problem& problem : problems)
        item.Mistake({problem.File, problem.Line, problem.Text});
      // Problems are reported even when something was read; without a model there is nothing to
      // walk.
      if (!read || !read->Model()) return;
      DefineObjects(item, *read->Model());
      CheckObject(item, item.Text(), *read->Model());
    });
  }
};
const AddKind<TemplateKind> kTemplates;

// Scenes go through the same Make and Check as templates. Name() tells the two apart there, and is
// also handed to Template::Read.
class SceneKind : public TemplateKind {
  std::string Name() const override { return "scenes"; }
  Strings Sources() const override { return {"scenes/*.json"}; }
  Strings Needed() const override {
    return {"scenes/Start.json",        "scenes/Splash.json", "scenes/Frontend.json",
            "scenes/Intermission.json", "scenes/Race.json",   "scenes/RaceMultiHigh.json"};
  }
};
const AddKind<SceneKind> kScenes;

}  // namespace

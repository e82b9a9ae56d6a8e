// A tree of objects written down in a file, and built as often as it is needed.
//
//   { "from": "Common/CarouselScreen",
//     "components": [ { "HomeScreen": { "ScreenBackground": "Garage" } } ],
//     "children": [ { "name": "Play", "position": [0, 1, 0],
//                     "components": [ { "Sprite": { "Picture": "Icons/Play" } } ] } ] }
//
// The keys of an object: from, name, tag, layer, active, position, rotation (degrees), scale, components,
// children; of a component: its fields, and "enabled".
//
// `from` starts an object from another file: children match by name, components by type or base type, and a
// value given replaces the whole value.
//
// References are read in the file that writes them:
//   /A/B        counts from its root
//   A/B         from the object that refers; "." is that one
//   A:Timer     a component there
//   :Timer#2    the second of its kind on the object itself
// One left out goes to the object below that has the field's name. Unless it is an OptionalRef, there has to be one:
// `null` says that it stays empty.
#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "engine/object/asset.h"
#include "engine/object/scene_object.h"

class Template : public Resource {
 public:
  struct Problem {
    std::string File;
    int Line;
    std::string Text;
  };

  ~Template() override;

  // Whole before the first hook runs. Named "HomeScreen(Clone)", and on the parent's layer unless it has one.
  SceneObject* Build(SceneObject* parent = nullptr) const;
  // The object from which copies are made. It never lives: no hook reaches it.
  SceneObject* Model() const { return mModel; }
  const std::vector<std::string>& Files() const { return mFiles; }  // its own and those it starts from

  // Reads "folder/path.json" below the content folder; null when it isn't there. Mistakes go to `problems`,
  // and what is right is built all the same.
  static std::shared_ptr<Template> Read(const std::string& folder, const std::string& path,
                                        std::vector<Problem>& problems);

 private:
  friend class Scenes;
  friend class TemplateReader;
  SceneObject* mModel = nullptr;
  std::vector<std::string> mFiles;
};

// The template at this path, built; null, and an error in the log, when there is none.
Ref<SceneObject> BuildTemplate(std::string_view path, SceneObject* parent = nullptr);

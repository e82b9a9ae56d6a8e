// Loads timelines from a template and plays them on its own object, the host. What they move is found by name below
// the host, so one template serves any host that has those names.
//
//   { "children": [ { "name": "Appear",
//       "components": [ { "AnimController": {} }, { "TriggerElement": { "Element": "Slide", "Offset": 0.2 } } ],
//       "children": [ { "name": "Slide", "components": [
//         { "AnimElement": { "TargetName": "Title", "Length": 0.4 } },
//         { "VariableTransformPosition": { "StartValue": [-4, 0, 0], "Progression": "EaseOut",
//                                          "ProgressionArgument": 3 } } ] } ] } ] }
//
//   loader->Play("Appear");
#pragma once

#include <map>

#include "ui/timelines/playable.h"

class AnimLoader : public Component {
 public:
  using Parameters = std::map<std::string, std::string>;

  bool Loaded() const { return mLoadedObject != nullptr; }
  void Load();                                         // unless it is loaded
  void LoadControllerTemplate(std::string_view path);  // nothing when there is no such template
  void Unload();

  // ---- One timeline, by its object's name. One that isn't there is idle, and doesn't play.
  void Play(std::string_view name, const Parameters& parameters = {}, Callback<> finished = nullptr);
  Ref<AnimController> GetController(std::string_view name) const;
  PlayableState State(std::string_view name) const;

  // ---- All of them
  void Play();
  void Reset();
  void Finish();  // goes to their ends
  bool AnyState(PlayableState state) const;
  bool Finished() const;  // also when there are none

  TemplatePath ControllerTemplatePath;
  bool LoadOnAwake = true;
  bool AutoTrigger = true;  // plays all once, in the first frame after loading

 private:
  void OnCreate() override;
  void OnFrame() override;
  std::vector<Ref<AnimController>> All() const;

  Ref<SceneObject> mLoadedObject;
  std::map<std::string, Ref<AnimController>, std::less<>> mControllers;
  bool mTriggered = false;

  FIELDS(Component, ControllerTemplatePath, LoadOnAwake, AutoTrigger)
};

/*
 * Builds a template below its owner, files the timelines in it under the names of their objects,
 * and plays, resets or asks them singly or all together. Loading fills the map and Unload empties
 * it. Calls for one timeline go through GetController, calls for all through a copied list, so the
 * map may change while they run.
 */
#include "ui/timelines/anim_loader.h"

#include <algorithm>

#include "engine/object/template.h"
#include "ui/timelines/anim_controller.h"

COMPONENT(AnimLoader)

void AnimLoader::OnCreate() {
  if (LoadOnAwake) Load();
}

void AnimLoader::OnFrame() {
  // The exchange is reached only when the first two conditions hold, so a Load that comes late
  // still gets its start in the next frame, and only one until Unload.
  if (Loaded() && AutoTrigger && !std::exchange(mTriggered, true)) Play();
}

// ---- Loading

void AnimLoader::Load() {
  if (!Loaded()) LoadControllerTemplate(ControllerTemplatePath);
}

void AnimLoader::LoadControllerTemplate(std::string_view path) {
  const Asset<Template> source = path.empty() ? nullptr : Assets::Load<Template>(path);
  if (!source) return;
  mLoadedObject = source->Build(Owner());
  mLoadedObject->SetName(source->Model()->Name());
  // A timeline on the root is taken alone. Otherwise only the direct children of the root are
  // looked at, not what lies deeper.
  if (const Ref<AnimController> only = mLoadedObject->Get<AnimController>()) {
    mControllers[mLoadedObject->Name()] = only;
    return;
  }
  for (SceneObject* child : mLoadedObject->Children())
    if (const Ref<AnimController> timeline = child->Get<AnimController>())
      mControllers[child->Name()] = timeline;
}

void AnimLoader::Unload() {
  mControllers.clear();
  // The member is already null when Destroy runs, so Loaded() is false for whatever that call sets
  // off.
  Destroy(std::exchange(mLoadedObject, nullptr));
  mTriggered = false;
}

// ---- One timeline

Ref<AnimController> AnimLoader::GetController(std::string_view name) const {
  const auto found = mControllers.find(name);
  return found != mControllers.end() ? found->second : Ref<AnimController>::Missing(name);
}

void AnimLoader::Play(std::string_view name, const Parameters& parameters, Callback<> finished) {
  const Ref<AnimController> timeline = GetController(name);
  if (!timeline) return;
  // The parameters go in before the start, so that the timeline begins with them.
  for (const auto& [key, value] : parameters) timeline->SetParameter(key, value);
  timeline->Play(std::move(finished));
}

PlayableState AnimLoader::State(std::string_view name) const {
  const Ref<AnimController> timeline = GetController(name);
  return timeline ? timeline->State() : PlayableState::Idle;
}

// ---- All of them

// A copy: who hears that one has finished may unload them.
std::vector<Ref<AnimController>> AnimLoader::All() const {
  std::vector<Ref<AnimController>> all;
  for (const auto& [name, timeline] : mControllers)
    if (timeline) all.push_back(timeline);
  return all;
}

void AnimLoader::Play() {
  for (const auto& timeline : All()) timeline->Play();
}

void AnimLoader::Reset() {
  for (const auto& timeline : All()) timeline->Reset();
}

void AnimLoader::Finish() {
  for (const auto& timeline : All()) timeline->SetPosition(timeline->GetLength());
}

bool AnimLoader::AnyState(PlayableState state) const {
  return std::ranges::any_of(All(), [&](const auto& timeline) { return timeline->State() == state; });
}

bool AnimLoader::Finished() const {
  return std::ranges::all_of(
      All(), [](const auto& timeline) { return timeline->State() == PlayableState::Finished; });
}

#include "race_scene/strip/start_tree.h"

#include "engine/draw/mesh_renderer.h"

COMPONENT(StartTree)

// The lamps are children named after lamp and lane. The alpha of their tint is how much they shine.
void StartTree::Light(TreeLane lane, TreeLamp lamp, bool on) {
  if (const Ref<SceneObject> object = Owner()->Child(EnumName(lamp) + EnumName(lane)))
    if (const Ref renderer = object->Get<MeshRenderer>()) renderer->Tint.A = on ? 1.0f : 0.02f;
}

void StartTree::Light(TreeLamp lamp, bool on) {
  for (const TreeLane lane : {TreeLane::Left, TreeLane::Right}) Light(lane, lamp, on);
}

void StartTree::Clear() {
  for (const EnumInfo::Value& lamp : EnumValues<TreeLamp>()) Light(static_cast<TreeLamp>(lamp.Number), false);
}

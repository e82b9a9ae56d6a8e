/*
 * Gathers the listed parts that are set, has them combined in one call at the start, and then
 * destroys itself.
 */
#include "race_scene/spare/auto_combiner.h"

#include "engine/draw/mesh_renderer.h"

COMPONENT(AutoCombiner)

void AutoCombiner::OnStart() {
  std::vector<SceneObject*> parts;
  for (const Ref<SceneObject>& part : ToCombine)
    if (part) parts.push_back(part);
  CombineMeshes(parts, CombineMaterial, "GUI", Owner());
  Destroy(this);
}

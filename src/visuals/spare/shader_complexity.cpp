/*
 * Sets a detail ceiling on the shader of each material found on the meshes below an object.
 */
#include "visuals/spare/shader_complexity.h"

#include "engine/draw/mesh_renderer.h"

void ShaderComplexity::SetShaderLOD(const SceneObject& parent, int lod) {
  for (const MeshRenderer* mesh : parent.GetAllBelow<MeshRenderer>(true)) {
    // The parent's own mesh is passed over, and so are empty material slots.
    if (mesh->Owner() == &parent) continue;
    for (const Asset<Material>& material : mesh->Materials)
      if (material) material->GetShader()->SetDetailCeiling(lod);
  }
}

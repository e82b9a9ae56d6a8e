// Limits the detail with which a part of the scene is drawn.
// Would be used by a scene with parts that needn't be fine.
#pragma once

class SceneObject;

class ShaderComplexity {
 public:
  // For the meshes below the parent. Shaders are shared, so all else that has theirs follows.
  static void SetShaderLOD(const SceneObject& parent, int lod);
};

/*
 * Gives all vertices of the mesh one colour when created, and each frame, if AutoRotate is on,
 * turns the object about its z axis towards a main camera within 24 units.
 */
#include "visuals/spare/face_me.h"

#include "engine/draw/camera.h"
#include "engine/draw/mesh_renderer.h"

COMPONENT(FaceMe)

void FaceMe::SetColour() {
  const Ref<MeshRenderer> renderer = Get<MeshRenderer>();
  if (!renderer || !renderer->Shape) return;
  MeshData& mesh = renderer->Shape->Change();
  mesh.Colours.assign(mesh.Positions.size(), VertexColour);
}

void FaceMe::OnFrame() {
  constexpr float kFarthest = 24;
  const Camera* camera = AutoRotate ? Camera::Main() : nullptr;
  if (!camera) return;
  const Vector3 toCamera = camera->Owner()->Position() - Owner()->Position();
  if (glm::length(toCamera) > kFarthest) return;
  // Height counts for the distance but not for the turn: a camera at (1, 0, 1) from here gives -45
  // degrees.
  Owner()->SetLocalEuler({0, 0, -std::atan2(toCamera.z, toCamera.x) / kDegrees});
}

/*
 * Keeps a flat pin over a spot of the city. SetupPosition sends a ray through the pin's place on
 * the screen and marks where it meets the ground with an object under the city; OnLateFrame then
 * moves the pin to where that object appears. SetupCommon has to come first, as it settles whether
 * the pin is passive and so whether it follows.
 */
#include "widgets/pins/base_pin.h"

#include "engine/draw/mesh_renderer.h"
#include "ui/cameras/gui_camera.h"
#include "ui/cameras/ui_utils.h"

namespace {

// Where the ray meets the plane of the mesh's first triangle, when the mesh stands there.
std::optional<Vector3> MeetGround(const Ray& ray, const MeshData& mesh, const Matrix4& at) {
  if (mesh.Parts.empty() || mesh.Parts[0].size() < 3) return {};
  const auto corner = [&](size_t i) { return Vector3(at * Vector4(mesh.Positions[mesh.Parts[0][i]], 1)); };
  const Vector3 normal = glm::normalize(glm::cross(corner(1) - corner(0), corner(2) - corner(0)));
  const float way = glm::dot(corner(0) - ray.Origin, normal) / glm::dot(ray.Direction, normal);
  // A ray along the plane divides by zero, which isn't finite, and a negative way lies behind the
  // camera.
  if (!std::isfinite(way) || way < 0) return {};
  return ray.Origin + ray.Direction * way;
}

}  // namespace

void BasePin::SetupCommon(bool passive) {
  RemoveCallbacks();
  mIsPassive = passive;
  mFollowsSpot = false;
}

void BasePin::SetupPosition(const SceneObject& restingMap, const MeshRenderer& ground, SceneObject* city) {
  const Camera* camera = UIUtils::FindGUIPerspectiveCamera();
  if (!camera) return;
  const Ray ray = camera->ScreenRay(GUICamera::Instance()->WorldToScreenSpace(Owner()->Position()));
  const std::optional<Vector3> hit = MeetGround(
      ray, ground.Shape->Data(), restingMap.WorldMatrix() * glm::mat4_cast(ground.Owner()->LocalRotation()));
  mFollowsSpot = hit && !mIsPassive;
  if (!hit) return;
  if (!mSpot) mSpot = new SceneObject("PerspectiveSpaceProxyObject", city);
  // Measured from the resting map but set under the city, so the spot is right once the city rests
  // there, even if it is still moving now.
  mSpot->SetLocalPosition(restingMap.ToLocal(*hit));
}

void BasePin::OnLateFrame() {
  const Camera* camera = mFollowsSpot && mSpot ? UIUtils::FindGUIPerspectiveCamera() : nullptr;
  if (!camera) return;
  const Vector2 onScreen(camera->WorldToScreen(mSpot->Position()));
  const Vector2 place(GUICamera::Instance()->ScreenToWorldSpace(onScreen, 0));
  Owner()->SetPosition({place, Owner()->Position().z});
}

void BasePin::OnDestroy() {
  // The spot hangs under the city, not under the pin, and wouldn't go with it.
  if (mSpot) Destroy(mSpot);
}

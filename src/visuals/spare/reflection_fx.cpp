/*
 * Draws the scene a second time, from a camera mirrored in the floor, just before this object's
 * own camera draws. OnCreate notes the textures that the materials had, OnEnable makes the mirror
 * camera if there is none and hands its target to the materials, and OnDisable puts the old
 * textures back. The materials hold that one target for good, so a new window size resizes it in
 * place.
 */
#include "visuals/spare/reflection_fx.h"

#include "engine/app/screen.h"
#include "engine/base/text.h"
#include "engine/draw/camera.h"
#include "engine/draw/draw.h"
#include "platform/base_platform.h"

COMPONENT(ReflectionFx)

void ReflectionFx::OnCreate() {
  for (const Asset<Material>& material : reflectiveMaterials)
    mInitialTextures.push_back(material->GetTexture(reflectionSampler));
}

void ReflectionFx::OnEnable() {
  if (!mMirror) CreateReflectionCamera();
  for (const Asset<Material>& material : reflectiveMaterials)
    material->SetTexture(reflectionSampler, mMirror->Target);
}

void ReflectionFx::OnDisable() {
  for (size_t i = 0; i < reflectiveMaterials.size(); ++i)
    reflectiveMaterials[i]->SetTexture(reflectionSampler,
                                       i < mInitialTextures.size() ? mInitialTextures[i] : nullptr);
}

void ReflectionFx::OnDestroy() {
  if (mMirror) Destroy(mMirror->Owner());
}

void ReflectionFx::CreateReflectionCamera() {
  const Ref<Camera> camera = Get<Camera>();
  mMirror = (new SceneObject(Owner()->Name() + " Reflection", Owner()))->Add<Camera>();
  // Kept out of the frame's own drawing, since RenderReflection calls Draw itself at the right
  // moment.
  mMirror->SetEnabled(false);
  // A reflection turns the winding of triangles round, so front and back faces change places.
  mMirror->SetMirrored(true);
  mMirror->Depth = camera->Depth - 1;
  // One pixel is only a start; FitTexture gives it the real size straight after.
  mMirror->Target = std::make_shared<RenderTarget>(
      1, 1, TargetFormat{.Depth = true}, Format("ReflectionFx.CreateTextureFor({0})", Owner()->Name()));
  mMirror->Target->SetFilter(TextureFilter::Mipmaps);  // for floors that blur it
  FitTexture(*camera);
  BasePlatform::ActivePlatform().PrepareRenderTexture(*mMirror->Target);
}

// The window may be given another size at any time.
void ReflectionFx::FitTexture(const Camera& camera) {
  // A camera area of 1920 by 1080 at high quality and a screen scale of 1 gives 1440 by 810. The
  // screen's scale is left out for a camera that has a target of its own.
  const float share = (highQuality ? 0.75f : 0.5f) * (camera.Target ? 1 : Screen::Scale());
  const Rect area = camera.PixelArea();
  const int width = std::max(TruncateToInt(area.Width * share), 1);
  const int height = std::max(TruncateToInt(area.Height * share), 1);
  RenderTarget& target = *mMirror->Target;
  if (target.PixelWidth() != width || target.PixelHeight() != height) target.Resize(width, height);
}

// Here, and no earlier in the frame, the camera is sure to stand where it draws from.
void ReflectionFx::OnDraw(Camera& camera) {
  if (camera.Owner() != Owner() || !mMirror || reflectiveObjects.empty() || !reflectiveObjects[0]) return;
  if (!camera.Target && !Draw::IsWatched()) return;
  FitTexture(camera);
  RenderReflection(camera, reflectiveObjects[0]->Position().y);
}

Matrix4 ReflectionFx::CalculateReflectionMatrix(Vector4 plane) {
  // Takes from each point twice its distance to the plane, along the normal, which must have
  // length 1. With the plane (0, 1, 0, -2), a point at height 5 is 3 above it and lands at 5 - 6 =
  // -1.
  return Matrix4(1) - 2.0f * glm::outerProduct(Vector4(Vector3(plane), 0), plane);
}

void ReflectionFx::RenderReflection(const Camera& camera, float floorHeight) {
  // The plane lies clipPlaneOffset above the floor: for a floor at 0 and the default offset, at a
  // height of 0.07.
  const Vector4 floor(0, 1, 0, -floorHeight - clipPlaneOffset);
  const Matrix4 mirror = CalculateReflectionMatrix(floor), view = camera.ViewMatrix() * mirror;
  mMirror->Layers = reflectionMask;
  mMirror->Background = clearColor;
  mMirror->Far = camera.Far;
  mMirror->Owner()->SetPosition(Vector3(mirror * Vector4(Owner()->Position(), 1)));
  mMirror->Owner()->SetRotation(FromEuler(Owner()->Euler() * Vector3(-1, 1, 1)));
  // Position and rotation can't express a reflection, so the view is set as a matrix. The floor's
  // plane is then brought into that view by the inverse transpose, as planes need, to become the
  // near clipping plane.
  mMirror->SetViewMatrix(view);
  // Nothing below the floor is seen in it.
  mMirror->SetProjectionMatrix(camera.ObliqueProjection(glm::transpose(glm::inverse(view)) * floor));
  mMirror->Draw(replacementShader, replacementShader ? "Reflection" : "");
}

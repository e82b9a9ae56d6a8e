/*
 * Draws the chosen meshes twice, from two views that look opposite ways from one eye.
 * SetupInternal builds the eye, views and maps together, and OnDisable drops them together, so
 * mEye alone tells whether they exist. OnDraw then fills the front map and the rear map, either
 * directly or through a borrowed target that a second material distorts. The setters store their
 * values while there is no eye, and SetupInternal applies them later.
 */
#include "visuals/reflections/paraboloid_reflection_renderer.h"

#include "engine/base/text.h"
#include "engine/draw/camera.h"
#include "engine/draw/draw.h"
#include "engine/draw/mesh_renderer.h"
#include "platform/base_platform.h"

COMPONENT(ParaboloidReflectionRenderer)

namespace {

constexpr float kNear = 0.3f, kFar = 1000;
constexpr float kBehindEye = 0.6f;  // so that the two halves overlap

Camera* MakeView(const char* name, SceneObject* eye) {
  auto* view = (new SceneObject(name, eye))->Add<Camera>();
  view->SetEnabled(false);
  view->FieldOfView = 90;
  view->Near = kNear;
  view->Far = kFar;
  view->Layers.clear();
  view->Clear = ClearMode::Nothing;
  return view;
}

Asset<RenderTarget> MakeMap(int size, const std::string& name) {
  const Asset<RenderTarget> map = std::make_shared<RenderTarget>(size, size, TargetFormat{.Depth = true},
                                                                 "ParaboloidReflectionRenderer." + name);
  BasePlatform::ActivePlatform().PrepareRenderTexture(*map);
  return map;
}

}  // namespace

void ParaboloidReflectionRenderer::OnCreate() {
  mDistortion = Material::Make("ParaboloidReflections/ParaboloidDistortion");
  mPerPixelDistortion = Material::Make("ParaboloidReflections/ParaboloidPerPixelDistortion");
}

void ParaboloidReflectionRenderer::OnEnable() {
  // Meshes that are already set are enough to build everything here, without Setup.
  if (!mEye) SetupInternal();
}

void ParaboloidReflectionRenderer::OnDisable() {
  // Emptying mEye is what lets the next OnEnable or Setup build again.
  Destroy(std::exchange(mEye, nullptr));
  mFront = mRear = {};
}

void ParaboloidReflectionRenderer::Setup(int renderTextureSize, std::vector<Ref<MeshRenderer>> meshesToRender,
                                         SceneObject* parent) {
  SetRenderTextureSize(renderTextureSize);
  // The meshes must be in place before SetEnabled, as OnEnable may run SetupInternal, which
  // switches the component off when there are none.
  MeshesToRender = std::move(meshesToRender);
  SetEyeParentObject(parent);
  SetEnabled(true);
  // Does the work when enabling hasn't built the eye, for instance because the component was on
  // already.
  if (!mEye) SetupInternal();
}

void ParaboloidReflectionRenderer::SetupInternal() {
  if (MeshesToRender.empty()) return SetEnabled(false);
  mEye = new SceneObject("Dual Paraboloid Renderer Eye", mEyeParent);
  mFront.View = MakeView("Front Paraboloid Camera", mEye);
  mRear.View = MakeView("Rear Paraboloid Camera", mEye);
  OrientCameras();
  UpdateRenderTextures();
}

void ParaboloidReflectionRenderer::SetRenderTextureSize(int size) {
  // The size is stored in any case, but maps are made anew just for a real change while the eye
  // exists.
  if (std::exchange(mSize, size) != size && mEye) UpdateRenderTextures();
}

void ParaboloidReflectionRenderer::SetFrontVector(ParaboloidFrontVector front) {
  mFrontVector = front;
  if (mEye) OrientCameras();
}

void ParaboloidReflectionRenderer::SetEyeParentObject(SceneObject* parent) {
  mEyeParent = parent;
  if (!mEye) return;
  mEye->SetParent(parent, false);
  mEye->SetLocalPosition(Vector3(0));
}

void ParaboloidReflectionRenderer::OrientCameras() {
  const bool alongX = mFrontVector == ParaboloidFrontVector::X;
  const Vector3 front = alongX ? Vector3(1, 0, 0) : Vector3(0, 0, 1);
  for (const auto& [side, direction] : {std::pair(&mFront, front), std::pair(&mRear, -front)}) {
    // For Z, the front view stands at z = -0.6 and looks towards +z, the rear one at 0.6 and looks
    // towards -z. Both therefore cover the strip between them.
    side->View->Owner()->SetLocalPosition(direction * -kBehindEye);
    side->View->Owner()->SetLocalRotation(LookRotation(direction));
  }
}

void ParaboloidReflectionRenderer::UpdateRenderTextures() {
  mFront.Map = MakeMap(mSize, "_frontParaboloidTarget");
  mRear.Map = MakeMap(mSize, "_rearParaboloidTarget");
}

ParaboloidReflectionRenderer::Pass ParaboloidReflectionRenderer::GetPassNumberForMesh(
    const MeshRenderer& mesh) {
  // A lightmap goes before the name, so a lightmapped backdrop counts as Lightmapped. A negative
  // index means no lightmap, and a mesh without a material is Lit.
  if (mesh.Lightmap >= 0) return Lightmapped;
  const Asset<Material> material = mesh.SharedMaterial();
  return material && ToLower(material->GetShader()->Name()).find("backdrop") != std::string::npos ? Backdrop
                                                                                                  : Lit;
}

void ParaboloidReflectionRenderer::OnDraw(Camera& camera) {
  // Draws of other cameras are passed over, so the maps are filled for this object's camera alone.
  if (camera.Owner() != Owner() || !mEye || !Draw::IsRunning() || !Draw::IsWatched()) return;
  Draw::SetGlobalMatrix("_ParaboloidView", mFront.View->ViewMatrix());
  RenderOneSide(mFront);
  RenderOneSide(mRear);
}

void ParaboloidReflectionRenderer::RenderOneSide(const Side& side) {
  if (!EnablePerPixelDistortion || !PerPixelDistortionTexture) return DrawMeshes(*side.View, side.Map.Get());
  // The distortion reads one picture while it writes another, so the meshes go to a target of the
  // map's size and settings first.
  const Asset<RenderTarget> original = RenderTarget::Borrow(mSize, mSize, side.Map->Settings());
  DrawMeshes(*side.View, original.Get());
  mPerPixelDistortion->SetTexture("_OriginalTex", original);
  mPerPixelDistortion->SetTexture("_DeformationTex", PerPixelDistortionTexture);
  Draw::Blit(nullptr, side.Map.Get(), mPerPixelDistortion.Get());
  // Otherwise the material would still refer to the borrowed target after this call.
  mPerPixelDistortion->SetTexture("_OriginalTex", nullptr);
}

void ParaboloidReflectionRenderer::DrawMeshes(const Camera& view, RenderTarget* target) {
  const TargetScope scope(target);
  Draw::Clear(ClearColor);
  // The views' own values give (1, 0.3, 1000, 0.001).
  Draw::SetGlobalVector("_Proj", {1, view.Near, view.Far, 1 / view.Far});
  const Matrix4 toView = view.ViewMatrix();
  for (const Ref<MeshRenderer>& mesh : MeshesToRender) {
    if (!mesh || !mesh->Shape) continue;
    const Asset<Material> own = mesh->SharedMaterial();
    // One material serves all meshes, so its texture and matrix must be set again before each
    // draw. Clearing the texture keeps a mesh without one from showing its predecessor's.
    mDistortion->SetMainTexture(own && own->Has("_MainTex") ? own->MainTexture() : nullptr);
    mDistortion->SetMatrix("_ModelView", toView * mesh->Owner()->WorldMatrix());
    const Pass pass = GetPassNumberForMesh(*mesh);
    if (pass == Lightmapped && static_cast<size_t>(mesh->Lightmap) < Lightmaps::All().size()) {
      mDistortion->SetTexture("_BakedLight", Lightmaps::All()[mesh->Lightmap]);
      mDistortion->SetVector("_BakedLightPlace", mesh->LightmapPlace);
    }
    // The mesh's place is already in _ModelView, hence the identity. The value of Pass is the
    // shader's pass number, so the enum's order must match the shader.
    Draw::NowUnprojected(*mesh->Shape, Matrix4(1), *mDistortion, pass);
  }
}

// The model: its nodes and materials, and what of it is drawn for which camera.
#include "visuals/car/car_visuals.h"

#include <algorithm>
#include <climits>

#include "engine/base/text.h"
#include "engine/draw/camera.h"
#include "engine/draw/collider.h"
#include "engine/draw/mesh_renderer.h"
#include "engine/object/template.h"
#include "platform/car_quality_settings.h"
#include "platform/detail_allowed.h"
#include "visuals/car/car_base_texture_baker.h"
#include "visuals/car/coarse_mesh.h"
#include "visuals/effects/car_light_flare.h"

COMPONENT(CarVisuals)
COMPONENT(CarVisualsCameraUpdater)

namespace {

// One value for all cars, because the detail ceiling is set on shaders, and cars share those.
CarShaderLod gShaderLod = CarShaderLod::Max;

bool Has(std::string_view text, std::string_view part) {
  return text.find(part) != text.npos;
}

// Empty for a node without a renderer or material, so callers can compare without checking. The
// view refers to the shader's own name and must not outlive it.
std::string_view ShaderOf(const SceneObject* node) {
  const Ref renderer = node ? node->Get<Renderer>() : nullptr;
  const Asset<Material> material = renderer ? renderer->SharedMaterial() : nullptr;
  return material ? std::string_view(material->GetShader()->Name()) : "";
}

bool IsWheel(const SceneObject& node) {
  constexpr std::string_view kShader = "Vexa/CarWheels";
  // Only the topmost node with the wheel shader counts, so a mesh nested in a wheel isn't taken
  // for another wheel.
  return ShaderOf(&node) == kShader && ShaderOf(node.Parent()) != kShader;
}

// Reads the parent without a check, so it must not be given a root. Discover only passes on
// children.
bool IsBodyMesh(const SceneObject& node) {
  const Ref renderer = node.Get<MeshRenderer>();
  return renderer && renderer->Shape && ToLower(node.Parent()->Name()) == "body" &&
         Has(ToLower(renderer->Shape->Name()), "body");
}

// The builder stores cars without what their shaders don't read, so this seldom has to copy a mesh.
void StripUnreadData(MeshRenderer& renderer) {
  if (!renderer.Shape || renderer.Materials.empty()) return;
  // One material that reads a kind of data is enough to keep it for the whole mesh.
  bool readsSurface = false, readsColours = false;
  for (const Asset<Material>& material : renderer.Materials) {
    if (!material) continue;
    const std::string& shader = material->GetShader()->Name();
    readsSurface |= shader != "Vexa/CarInterior";
    readsColours |= shader == "Vexa/CarGlassTransparent" || shader == "Vexa/CarLights" ||
                    shader == "Vexa/CarInterior" || shader == "Vexa/CarWheelSpokes";
  }
  const MeshData& data = renderer.Shape->Data();
  const bool hasSurface = !data.Normals.empty() || !data.Uv.empty();
  // Nothing to drop, so the mesh stays shared. A second set of UVs is always dropped.
  if (data.Uv2.empty() && (readsSurface || !hasSurface) && (readsColours || data.Colours.empty())) return;
  // Built as a new mesh, because other renderers may hold the old one.
  MeshData stripped{.Positions = data.Positions, .Parts = data.Parts};
  if (readsSurface) stripped.Normals = data.Normals, stripped.Uv = data.Uv;
  if (readsColours) stripped.Colours = data.Colours;
  renderer.Shape = std::make_shared<Mesh>(std::move(stripped), renderer.Shape->Name());
}

// Otherwise it would go with the last car, and be read again for the next.
void KeepWhatAllCarsShare() {
  [[maybe_unused]] static const auto* kept = new Asset(Assets::Load<Template>("Cars/Common/Car"));
}

// Acts on the node's own renderer; a node that is gone or has none is passed over.
void Show(const Ref<SceneObject>& node, bool show) {
  if (const Ref renderer = node ? node->Get<Renderer>() : nullptr) renderer->SetShown(show);
}

}  // namespace

CarVisuals::CarVisuals() = default;
// Defined here, where the baker's full type is known, which deleting mBaker needs.
CarVisuals::~CarVisuals() = default;

void CarVisuals::OnCreate() {
  KeepWhatAllCarsShare();
  // Fills the lists of nodes and materials, so it has to come before all the steps that read them.
  Discover(*Owner());
  mSavedWheelRotations.resize(mWheels.size(), Quaternion(1, 0, 0, 0));
  MergeGroundFlares();
  // Without a mask there is nothing to bake from, and the car has no baker.
  if (mMaskTexture) MakeBaker();
  if (mBodyNode) {
    // The rest pose, for ResetBodyTransform.
    mDefaultBodyPosition = mBodyNode->LocalPosition();
    mDefaultBodyRotation = mBodyNode->LocalRotation();
  }
  for (MeshRenderer* renderer : Owner()->GetAllBelow<MeshRenderer>(true)) StripUnreadData(*renderer);
}

// Each node comes before its children, so where the first match is kept the outer node wins.
void CarVisuals::Discover(const SceneObject& parent) {
  for (SceneObject* node : parent.Children()) {
    Classify(*node);
    if (const Ref renderer = node->Get<MeshRenderer>()) {
      if (node->Tag() == "LiveryTarget") mLiveryTargets.push_back(node);
      if (renderer->SharedMaterial()) TakeMaterial(*renderer);
    }
    Discover(*node);
  }
}

// The order of the tests matters, as a name can fit several: "bodycollider" contains "body" too,
// but has to end as the collider.
void CarVisuals::Classify(SceneObject& node) {
  const std::string name = ToLower(node.Name());
  if (Has(name, "flare")) {
    mFlares.push_back(&node);
  } else if (Has(name, "collider")) {
    mBodyCollider = node.Get<Collider>();
    if (mBodyCollider) mBodyCollider->SetEnabled(true);
  } else if (name.starts_with("3dwheel")) {
    if (!IsWheel(node)) return;
    mWheels.push_back(&node);
    // Added together with mWheels, so both share their indices. mWheelSpokes may be shorter, as a
    // wheel without children adds nothing to it, and can't be indexed by wheel.
    mDefaultWheelRotations.push_back(node.LocalEuler());
    if (!node.Children().empty()) mWheelSpokes.push_back(node.Children()[0]);
  } else if (name == "body") {
    mBodyNode = &node;
  } else if (!mBodyMeshNode && (name == "chassis" || Has(name, "body"))) {
    // Besides the chassis only a mesh named for the body, right below the "body" node, will do.
    // The first one found is kept.
    if (name != "chassis" && !IsBodyMesh(node)) return;
    mBodyMeshNode = &node;
    // Taken in world space at this moment; it doesn't follow the car.
    if (const Ref renderer = node.Get<Renderer>()) mBodyBounds = renderer->WorldBounds();
  } else if (name == "carshadow") {
    mShadowNode = &node;
  } else if (Has(name, "forsale")) {
    mForSaleSign = &node;
  }
}

// The sets that a material belongs to, by the name of its shader.
static std::vector<CarVisuals::MaterialSet*> SetsOf(CarVisuals& car, const std::string& role) {
  CarVisuals::MaterialSet *all = &car.Materials, *lit = &car.LitMaterials,
                          *mirrors = &car.ReflectiveMaterials, *scrolls = &car.ScrollTexMaterials;
  // Built for each call, since the sets belong to the given car. Shadow and ground flares are kept
  // out of Materials, so the detail ceiling in SetShaderLod isn't set through them.
  const std::pair<const char*, std::vector<CarVisuals::MaterialSet*>> roles[] = {
      {"carbody", {all, lit, mirrors, scrolls, &car.BakeMaterials}},
      {"carbody+", {all, lit, mirrors, scrolls, &car.BakeMaterials}},
      {"carbodynobake", {all, lit, mirrors, scrolls}},
      {"carglass", {all, lit, mirrors, scrolls}},
      {"carglasstransparent", {all, lit, mirrors, scrolls}},
      {"carwheels", {all, lit, mirrors, &car.WheelMaterials}},
      {"carwheelspokes", {all, lit, mirrors, &car.WheelSpokeMaterials}},
      {"carlights", {all, lit, mirrors}},  // lenses and bowls mirror, like all else
      {"carforsale", {all, lit}},
      {"carinterior", {all}},
      {"carshadow", {&car.EffectMaterials}},
      {"cargroundflare", {&car.EffectMaterials}}};
  for (const auto& [name, sets] : roles)
    if (role == name) return sets;
  // A shader that isn't listed puts its material in no set, so nothing that goes through the sets
  // will touch it.
  return {};
}

void CarVisuals::TakeMaterial(MeshRenderer& renderer) {
  // Comes before the material is read, so the sets hold the one that this renderer goes on using.
  renderer.OwnMaterial();
  const Asset<Material> material = renderer.SharedMaterial();
  const std::string& shader = material->GetShader()->Name();
  // "Vexa/CarBody" becomes "carbody". Without a slash rfind gives npos, and adding 1 wraps to 0,
  // which keeps the whole name.
  const std::string role = ToLower(shader.substr(shader.rfind('/') + 1));
  for (MaterialSet* set : SetsOf(*this, role)) set->push_back(material);
  const auto shine = [&] {
    return Shine{material->GetFloat("_ReflectionIntensity"), material->GetFloat("_SpecIntensity")};
  };
  const auto picture = [&] {
    const Asset<Texture> texture = material->MainTexture();
    return texture && texture->IsPicture() ? texture : nullptr;
  };

  if (role == "carbody" || role == "carbody+") {
    // A body material without a picture leaves an earlier find alone; of several with one, the
    // last wins. The shine below is taken either way.
    if (picture()) mMaskTexture = picture(), MainBodyMaterial = material;
    mBodyShine = shine();
  } else if (role == "carbodynobake" && Has(material->Name(), "numplate")) {
    NumberPlateMaterial = material;
  } else if (role == "carbodynobake") {
    DetailMaterials.push_back(material);
    mDetailShine = shine();
  } else if (role == "carglass" || role == "carglasstransparent") {
    WindowMaterial = material;
    mWindowShine = shine();
  } else if (role == "carwheels") {
    if (picture()) mStockWheelTexture = picture();
    mWheelShine = shine();
  } else if (role == "carwheelspokes") {
    mSpokeShine = shine();
  } else if (role == "carlights") {
    HeadlightMaterial = material;
  } else if (role == "carinterior") {
    InteriorMaterial = material;
  }
}

void CarVisuals::MergeGroundFlares() {
  // Joins the head glows into one mesh and the tail glows into another, so that each group is
  // drawn in one go.
  const Ref<SceneObject> setup = Owner()->Child("CarLightSetup");
  if (!setup) return;
  std::vector<SceneObject*> heads, tails;
  for (SceneObject* glow : setup->Children()) {
    const std::string name = ToLower(glow->Name());
    // A name with both words counts as a head glow.
    if (!Has(name, "head") && !Has(name, "tail")) continue;
    (Has(name, "head") ? heads : tails).push_back(glow);
    std::erase(mFlares, glow);
  }
  for (const auto& [glows, name] :
       {std::pair(&heads, "HeadlightFlaresGround"), std::pair(&tails, "TailLightFlaresGround")}) {
    if (glows->size() < 2) continue;
    // The first glow's material serves the whole group, so all glows of a group have to look
    // alike.
    SceneObject* merged =
        CombineMeshes(*glows, glows->front()->Get<Renderer>()->SharedMaterial(), "Default", setup);
    merged->SetName(name);
    mFlares.push_back(merged);
  }
}

void CarVisuals::MakeBaker() {
  mBaker = std::make_unique<CarBaseTextureBaker>(this);
  // Where drawing is dear, a bake of the full size would hold up the game.
  const bool isCheap = !IsDetailAllowed(EnvShaderLOD::High);
  // Only the width is limited: a mask of 2048 by 1024 gives 1024 by 1024 where drawing is dear.
  // INT_MAX leaves the width as it is.
  mBakedTexture = std::make_shared<RenderTarget>(
      std::min(mMaskTexture->PixelWidth(), isCheap ? 1024 : INT_MAX), mMaskTexture->PixelHeight(),
      TargetFormat{}, "CarVisuals.base_texture_baked");
  if (!isCheap) mBakedTexture->SetFilter(TextureFilter::Mipmaps);
}

void CarVisuals::OnStart() {
  if (!mBodyMeshNode) return;
  // The updater sits on the body's mesh node, whose layer decides for which cameras FaceCamera
  // runs.
  mBodyMeshNode->Add<CarVisualsCameraUpdater>()->Visuals = this;
  const Quaternion body = mBodyNode ? mBodyNode->LocalRotation() : Quaternion(1, 0, 0, 0);
  // Front or rear is judged after the body's own rotation: if that is half a turn about y, a flare
  // at z 2 ends at -2 and counts as rear.
  for (const Ref<CarLightFlare>& flare : HeadlightFlares())
    ((body * flare->Owner()->LocalPosition()).z >= 0 ? mFrontFlares : mRearFlares).push_back(flare->Owner());
}

void CarVisuals::OnFrame() {
  // Stops at 2, which is all that FaceCamera waits for, so it can't overflow.
  mFrames = std::min(mFrames + 1, 2);
  AdvanceRestoration();
}

const std::vector<Ref<CarLightFlare>>& CarVisuals::HeadlightFlares() {
  // Gathered on the first call and then kept. While none are found, each call looks again.
  if (mHeadlightFlares.empty())
    for (const Ref<SceneObject>& node : mFlares)
      if (const Ref flare = node ? node->Get<CarLightFlare>() : nullptr) mHeadlightFlares.push_back(flare);
  return mHeadlightFlares;
}

void CarVisuals::SetShaderLod(CarShaderLod lod) {
  gShaderLod = lod;
  // The ceiling goes to the shader and not to the material, so it also holds for other cars drawn
  // with that shader.
  for (const Asset<Material>& material : Materials)
    material->GetShader()->SetDetailCeiling(static_cast<int>(lod));
  if (InteriorMaterial) InteriorMaterial->SetFloat("_DriverStays", lod == CarShaderLod::RaceLow ? 1 : 0);
  for (CoarseMesh* mesh : Owner()->GetAllBelow<CoarseMesh>(true))
    mesh->Use(lod == CarShaderLod::RaceLow || lod == CarShaderLod::FrontendLow);
}

CarShaderLod CarVisuals::CurrentShaderLod() {
  return gShaderLod;
}

void CarVisuals::ResetBodyTransform() {
  if (!mBodyNode) return;
  mBodyNode->SetLocalPosition(mDefaultBodyPosition);
  mBodyNode->SetLocalRotation(mDefaultBodyRotation);
}

// ---- What a camera sees

void CarVisualsCameraUpdater::OnDraw(Camera& camera) {
  if (Visuals && camera.SeesLayer(Owner()->Layer())) Visuals->FaceCamera(camera);
}

// Runs for each camera that is about to draw the car, so what is shown always suits the current
// one. It waits until two frames have been counted.
void CarVisuals::FaceCamera(const Camera& camera) {
  if (mFrames < 2) return;
  // Positive when the camera is in front of the plane through the car's origin, across its forward
  // direction.
  const bool isAhead = glm::dot(Owner()->Forward(), camera.Owner()->Position() - Owner()->Position()) >= 0;
  // Renderers are touched only when the camera has changed sides.
  if (std::exchange(mFrontFlaresShown, isAhead) != isAhead)
    for (const Ref<SceneObject>& flare : mFrontFlares) Show(flare, isAhead);
  // The same test for the rear: the new value is !isAhead, so an old value equal to isAhead means
  // a change.
  if (std::exchange(mRearFlaresShown, !isAhead) == isAhead)
    for (const Ref<SceneObject>& flare : mRearFlares) Show(flare, !isAhead);
  if (!mShowingRaceWheels) return;
  // Of the wheels at negative x only those at the camera's end are drawn: seen from ahead, z 1.3
  // is shown and -1.3 hidden. Wheels at x 0 or more are left alone.
  for (const Ref<SceneObject>& wheel : mWheels)
    if (wheel && wheel->LocalPosition().x < 0) Show(wheel, isAhead == (wheel->LocalPosition().z >= 0));
}

void CarVisuals::SwitchToRaceWheels() {
  mShowingRaceWheels = true;
  // The side is read from the parent, since the spokes' own position is relative to their wheel.
  for (const Ref<SceneObject>& spokes : mWheelSpokes)
    if (spokes && spokes->Parent()->LocalPosition().x < 0) Show(spokes, false);
}

void CarVisuals::SwitchToFrontendWheels() {
  // FaceCamera leaves the wheels alone from here on, so any that it has hidden must be shown again
  // now.
  mShowingRaceWheels = false;
  for (const Nodes* nodes : {&mWheels, &mWheelSpokes})
    for (const Ref<SceneObject>& node : *nodes) Show(node, true);
}

void CarVisuals::ShowForSaleSign(bool show) {
  mShowingForSale = show;
  Show(mForSaleSign, show);
}

void CarVisuals::ResetHeadLightFlaresToFullSize() {
  for (const Ref<CarLightFlare>& flare : HeadlightFlares()) {
    Show(flare->Owner(), true);
    flare->ResetToFullSize();
  }
  // The flags have to match what is shown, or FaceCamera would see no change and leave the far
  // side's flares on.
  mFrontFlaresShown = mRearFlaresShown = true;
}

// Finds a point to look at that puts the car midway between its outermost corners on the screen,
// which in perspective isn't the same as its centre in the world. Needs a body collider.
Vector3 CarVisuals::GetSnapshotLookAtPos(const Camera& camera) const {
  const Bounds bounds = mBodyCollider->WorldBounds();
  const Vector3 centre = bounds.Centre(), half = bounds.Size() / 2.0f;
  const Vector3 yaw(0, mBodyCollider->Owner()->Euler().y, 0);
  constexpr float kFar = std::numeric_limits<float>::max();
  // Starts beyond any real place, so the first corner becomes both the leftmost and the rightmost.
  Vector3 left(kFar), right(-kFar);
  float distance = -1;
  // The four corners lie at half height, as y stays 0, so the body's height plays no part.
  for (const Vector3 way : {Vector3(1, 0, 1), Vector3(-1, 0, 1), Vector3(1, 0, -1), Vector3(-1, 0, -1)}) {
    const Vector3 corner = RotatePointAroundPivot(centre + half * way, centre, yaw);
    const Vector3 seen = camera.WorldToScreen(corner);
    if (seen.x > right.x) right = seen;
    if (seen.x < left.x) left = seen;
    distance = std::max(distance, glm::distance(camera.Owner()->Position(), corner));
  }
  // Corners seen at x 200 and 600 give a ray through 400. The point lies along it as far away as
  // the farthest corner.
  const Ray ray = camera.ScreenRay(Vector2(left + right) / 2.0f);
  return ray.Origin + ray.Direction * distance;
}

Vector3 CarVisuals::RotatePointAroundPivot(Vector3 point, Vector3 pivot, Vector3 degrees) {
  // The offset from the pivot is turned and then added back, so the pivot itself stays in place.
  return pivot + FromEuler(degrees) * (point - pivot);
}

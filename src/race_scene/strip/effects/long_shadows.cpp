/*
 * Draws each car's shadow by looking at the cars along the sun's rays and laying that picture on
 * the road. OnCreate derives the picture's axes from the sun's position once, so later moves of
 * the sun don't change them. For the main camera, OnDraw first places the pieces of ground with
 * LieBeside and only then fills their targets with DrawOutlines, which needs the From and Size set
 * there.
 */
#include "race_scene/strip/effects/long_shadows.h"

#include "engine/draw/camera.h"
#include "engine/draw/draw.h"
#include "engine/draw/mesh_renderer.h"
#include "engine/draw/shading/light.h"
#include "platform/detail_allowed.h"
#include "race_scene/competitor_manager.h"
#include "race_scene/strip/lights/race_car_lighting_cross_fade.h"
#include "race_scene/strip/lights/race_car_lighting_processor.h"
#include "race_scene/strip/race_environment_settings.h"
#include "visuals/car/car_visuals.h"

COMPONENT(LongShadows)

namespace {

constexpr float kMargin = 0.25f;    // around a car's outline, for soft edges
constexpr float kSoftness = 0.02f;  // of an edge, for each metre between the car and the ground

// How much of the sun reaches a car: none where something beside the strip stands before it.
float SunOn(const RaceCompetitor& competitor) {
  const RaceEnvironmentSettings& strip = *RaceEnvironmentSettings::Instance();
  const bool isPlayer = competitor.CompetitorType == eRaceCompetitorType::LOCAL_COMPETITOR;
  // Without lights, or without a sun among them, the car counts as fully lit. The weight is held
  // between 0 and 1, the intensity isn't.
  const Ref lights = isPlayer ? strip.HumanLightingManager : strip.AiLightingManager;
  const Ref sun = lights ? lights->Get<RaceCarSunLightingProcessor>() : nullptr;
  return sun ? Clamp01(sun->Weight) * sun->Intensity : 1;
}

}  // namespace

void LongShadows::OnCreate() {
  // Needs a sun above the horizon and not straight overhead: at height 0 mLength would divide by
  // zero, and from overhead mAway would have no direction.
  const Vector3 up(0, 1, 0), toSun = glm::normalize(Sun->Owner()->Position());
  mAway = -glm::normalize(toSun * Vector3(1, 0, 1));
  mAside = glm::cross(up, mAway);
  mUpwards = glm::normalize(up - toSun * toSun.y);
  // The lower the sun, the more ground a metre of the picture covers: at 30 degrees toSun.y is
  // 0.5, which makes it 2 metres.
  mLength = 1 / toSun.y;
  mOutline = Material::Make("Transparent");  // plain white
  const bool fine = IsDetailAllowed(EnvShaderLOD::High);
  for (Shadow& shadow : mShadows) {
    auto* ground = new SceneObject("LongShadow", Owner());
    ground->SetRotation(LookRotation(mAway));
    shadow.OnGround = ground->Add<MeshRenderer>();
    shadow.OnGround->Shape = Mesh::Load("Cars/Common/Ground");
    shadow.OnGround->SetSharedMaterial(Material::Make("Effects/LongShadow"));
    shadow.OnGround->SetShown(false);
    shadow.Outlines =
        std::make_shared<RenderTarget>(fine ? 384 : 192, fine ? 128 : 64, TargetFormat{}, "long shadow");
    shadow.OnGround->SharedMaterial()->SetMainTexture(shadow.Outlines);
  }
}

Vector2 LongShadows::SeenFromSun(Vector3 place) const {
  return {glm::dot(place, mAside), glm::dot(place, mUpwards)};
}

void LongShadows::OnDraw(Camera& camera) {
  if (&camera != Camera::Main()) return;
  // Hidden first, so a car that is gone or inactive leaves no shadow behind.
  for (Shadow& shadow : mShadows) shadow.OnGround->SetShown(false);
  const auto& competitors = CompetitorManager::Instance()->CompetitorList();
  const size_t cars = std::min(competitors.size(), mShadows.size());
  for (size_t i = 0; i < cars; ++i)
    if (const Ref car = competitors[i]->CarVisuals; car && car->IsActive())
      LieBeside(*competitors[i], mShadows[i]);
  if (!Draw::IsRunning() || !Draw::IsWatched()) return;
  for (const Shadow& shadow : mShadows)
    if (shadow.OnGround->IsShown()) DrawOutlines(shadow);

  // Where both lie over each other, the first one has what the other would draw.
  const auto& [first, second] = mShadows;
  // Turns a place in the second picture, from 0 to 1, into one in the first. With From 2 against 0
  // and both sizes 4, the scale is 1 and the offset 0.5. If the first isn't shown, a scale of 0
  // and an offset of -1 put every place outside it.
  const Vector2 scale = second.Size / first.Size, offset = (second.From - first.From) / first.Size;
  second.OnGround->SharedMaterial()->SetVector(
      "_Taken", first.OnGround->IsShown() ? Vector4(scale, offset) : Vector4(0, 0, -1, -1));
}

void LongShadows::LieBeside(const RaceCompetitor& competitor, Shadow& shadow) const {
  const SceneObject& car = *competitor.CarVisuals->Owner();
  const Vector3 size = competitor.CarVisuals->BodyBounds().Size(), place = car.Position();
  const float height = size.y + competitor.CarVisuals->BodyBounds().Min.y;
  Vector2 half(0);
  // Two corners are enough: the other two are their mirror images through the middle, with the
  // same absolute values.
  for (const float x : {-0.5f, 0.5f})
    half = glm::max(half, glm::abs(SeenFromSun(size * Vector3(x, 0, 0.5f))));
  const Vector2 middle = SeenFromSun(place);
  shadow.From = middle - half - kMargin;
  shadow.Size = half * 2.0f + Vector2(0, height * mUpwards.y) + 2 * kMargin;

  const Vector2 centre = shadow.From + shadow.Size * 0.5f;
  SceneObject* ground = shadow.OnGround->Owner();
  ground->SetPosition(mAside * centre.x + mAway * (centre.y * mLength) + Vector3(0, 0.004f, 0));
  ground->SetLocalScale({shadow.Size.x, 1, shadow.Size.y * mLength});
  Material& look = *shadow.OnGround->SharedMaterial();
  look.SetFloat("_Sun", SunOn(competitor));
  const float soft = kSoftness * mLength;
  // The softness is a share of the picture's height and is converted for its width: in a picture 6
  // wide and 3 high, 0.04 becomes 0.02 across, which is as many metres.
  look.SetVector("_Softness", {(middle.y - shadow.From.y) / shadow.Size.y,
                               soft * shadow.Size.y / shadow.Size.x, soft, 0});
  shadow.OnGround->SetShown(true);
}

void LongShadows::DrawOutlines(const Shadow& shadow) const {
  const TargetScope scope(shadow.Outlines.Get());
  Draw::Clear(Colours::Black);
  // From the strip to the target, whose middle is 0 and whose edges are -1 and 1.
  const Vector2 scale = 2.0f / shadow.Size, middle = shadow.From + shadow.Size * 0.5f;
  const Vector3 x = mAside * scale.x, y = mUpwards * scale.y;
  const Matrix4 toTarget(Vector4(x.x, y.x, 0, 0), Vector4(x.y, y.y, 0, 0), Vector4(x.z, y.z, 0, 0),
                         Vector4(-middle * scale, 0, 1));
  for (const auto& competitor : CompetitorManager::Instance()->CompetitorList())
    if (const Ref car = competitor->CarVisuals; car && car->IsActive())
      Draw::NowUnprojected(*car->Owner()->Child("ImageInRoad")->Get<MeshRenderer>()->Shape,
                           toTarget * car->BodyNode()->WorldMatrix(), *mOutline);
}

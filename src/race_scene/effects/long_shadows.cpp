/*
 * Draws a car's outline, as seen along the sun's rays, into a texture, and lays that on the ground
 * as a stretched flat mesh. OnCreate derives the axes of the sun's picture once, so a sun that
 * moves later changes nothing here. For the main camera, OnDraw hides both shadows and then
 * handles the cars that are active. LieBeside must run before DrawOutline, as it sets the From and
 * Size into which the outline is fitted.
 */
#include "race_scene/effects/long_shadows.h"

#include <glm/gtc/matrix_transform.hpp>

#include "engine/draw/camera.h"
#include "engine/draw/draw.h"
#include "engine/draw/mesh_renderer.h"
#include "engine/draw/shading/light.h"
#include "platform/detail_allowed.h"
#include "race_scene/race/competitor_manager.h"
#include "race_scene/strip/race_car_lighting_cross_fade.h"
#include "race_scene/strip/race_car_lighting_processor.h"
#include "race_scene/strip/race_environment_settings.h"
#include "visuals/car/car_visuals.h"

COMPONENT(LongShadows)

namespace {

constexpr float kMargin = 0.25f;      // around a car's outline, for soft edges
constexpr float kSoftness = 0.02f;    // of an edge, for each metre between the car and the ground
constexpr float kSamePose = 0.0015f;  // a body that moves by less keeps its outline

// How much of the sun reaches a car: little where something beside the strip stands before it.
float SunOn(const RaceCompetitor& competitor) {
  // The strip's settings must exist by now. A lane without a lighting manager or a sun processor
  // counts as fully lit; a Weight of 0.5 and an Intensity of 0.8 give 0.4.
  const RaceEnvironmentSettings& strip = *RaceEnvironmentSettings::Instance();
  const bool isPlayer = competitor.CompetitorType == eRaceCompetitorType::LOCAL_COMPETITOR;
  const Ref lights = isPlayer ? strip.HumanLightingManager : strip.AiLightingManager;
  const Ref sun = lights ? lights->Get<RaceCarSunLightingProcessor>() : nullptr;
  return sun ? Clamp01(sun->Weight) * sun->Intensity : 1;
}

// The caller passes the pose last drawn, not that of the last frame, so slow moves add up until
// one element is off by more than the limit.
bool IsSamePose(const Matrix4& a, const Matrix4& b) {
  for (int i = 0; i < 4; ++i)
    if (glm::any(glm::greaterThan(glm::abs(a[i] - b[i]), Vector4(kSamePose)))) return false;
  return true;
}

}  // namespace

void LongShadows::OnCreate() {
  // The light's position serves as its direction from the origin. It has to stand above the
  // horizon and not straight overhead, or the divisions below have nothing to work with.
  const Vector3 up(0, 1, 0), toSun = glm::normalize(Sun->Owner()->Position());
  mAway = -glm::normalize(toSun * Vector3(1, 0, 1));
  mAside = glm::cross(up, mAway);
  // Up, less its part along the ray, which leaves an axis square to the sun's view.
  mUpwards = glm::normalize(up - toSun * toSun.y);
  // With toSun.y at 0.1, one metre up the picture covers 10 metres of ground.
  mLength = 1 / toSun.y;
  mPlain = Material::Make("Transparent");
  const bool fine = IsDetailAllowed(EnvShaderLOD::High);
  for (Shadow& shadow : mShadows) {
    auto* ground = new SceneObject("LongShadow", Owner());
    ground->SetRotation(LookRotation(mAway));
    shadow.OnGround = ground->Add<MeshRenderer>();
    shadow.OnGround->Shape = Mesh::Load("Race/Airfield/LongShadow");
    shadow.OnGround->SetSharedMaterial(Material::Make("Effects/LongShadow"));
    shadow.OnGround->SetShown(false);
    // The low sun draws out its height, so that needs the pixels.
    shadow.Outline = std::make_shared<RenderTarget>(fine ? 384 : 96, 128, TargetFormat{}, "long shadow");
    if (fine) shadow.Outline->SetFilter(TextureFilter::Mipmaps);  // for soft edges
    shadow.OnGround->SharedMaterial()->SetMainTexture(shadow.Outline);
  }
  Draw::TargetsLost.Add(this, &LongShadows::ForgetOutlines);
}

void LongShadows::ForgetOutlines() {
  // A real pose has a 1 in its last corner, so it differs from all zeros, and the next DrawOutline
  // paints the lost picture anew.
  for (Shadow& shadow : mShadows) shadow.DrawnPose = Matrix4(0);
}

Vector2 LongShadows::SeenFromSun(Vector3 place) const {
  return {glm::dot(place, mAside), glm::dot(place, mUpwards)};
}

void LongShadows::OnDraw(Camera& camera) {
  if (&camera != Camera::Main()) return;
  for (const Shadow& shadow : mShadows) shadow.OnGround->SetShown(false);
  const auto& competitors = CompetitorManager::Instance()->CompetitorList();
  for (size_t i = 0; i < std::min(competitors.size(), mShadows.size()); ++i) {
    const Ref car = competitors[i]->CarVisuals;
    if (!car || !car->IsActive()) continue;
    LieBeside(*competitors[i], mShadows[i]);
    if (Draw::IsRunning() && Draw::IsWatched()) DrawOutline(*competitors[i], mShadows[i]);
  }
  // Where both lie over each other, the second one only adds what the first has left.
  const auto& [first, second] = mShadows;
  const bool both = first.OnGround->IsShown() && second.OnGround->IsShown();
  Material& look = *second.OnGround->SharedMaterial();
  look.SetTexture("_Other", both ? first.Outline : nullptr);
  if (!both) return;
  // Scale and offset that lead from a place in the second outline to the same place in the first,
  // as shares of the first one's size. With both 5 m wide and their From 2.5 m apart, the offset
  // is 0.5.
  look.SetVector("_OtherPlace",
                 Vector4(second.Size, second.From - first.From) / Vector4(first.Size, first.Size));
  look.SetVector("_OtherSoftness", first.OnGround->SharedMaterial()->GetVector("_Softness"));
}

void LongShadows::LieBeside(const RaceCompetitor& competitor, Shadow& shadow) const {
  const Bounds& body = competitor.CarVisuals->BodyBounds();
  const Vector2 middle = SeenFromSun(competitor.CarVisuals->Owner()->Position());
  // Two corners of the footprint are enough: the other two are their mirror images, with the same
  // absolute values.
  Vector2 half(0);
  for (const float x : {-0.5f, 0.5f})
    half = glm::max(half, glm::abs(SeenFromSun(body.Size() * Vector3(x, 0, 0.5f))));
  shadow.From = middle - half - kMargin;
  // Height is added at the top alone. A Min.y of 0.2 and a Size.y of 1.2 put the roof 1.4 m above
  // the car's origin, and mUpwards.y shortens that for the slanting view.
  shadow.Size = half * 2.0f + Vector2(0, (body.Size().y + body.Min.y) * mUpwards.y) + 2 * kMargin;

  const Vector2 centre = shadow.From + shadow.Size * 0.5f;
  SceneObject* ground = shadow.OnGround->Owner();
  ground->SetPosition(mAside * centre.x + mAway * (centre.y * mLength));
  ground->SetLocalScale({shadow.Size.x, 1, shadow.Size.y * mLength});
  const float standsAt = (middle.y - shadow.From.y) / shadow.Size.y;
  // Counted in rows of the outline, for a distance as long as the whole picture is high, so the
  // size in metres cancels out: 0.02 * 10 * 128 = 25.6 at an mLength of 10.
  const float soft = kSoftness * mLength * static_cast<float>(shadow.Outline->PixelHeight());
  shadow.OnGround->SharedMaterial()->SetVector("_Softness", {standsAt, soft, SunOn(competitor), 0});
  shadow.OnGround->SetShown(true);
}

void LongShadows::DrawOutline(const RaceCompetitor& competitor, Shadow& shadow) const {
  const CarVisuals& car = *competitor.CarVisuals;
  const Vector3 place = car.Owner()->Position();
  // Taking out the car's place means that driving straight on leaves the pose alone; pitching,
  // rolling or bouncing of the body changes it.
  const Matrix4 pose = glm::translate(Matrix4(1), -place) * car.BodyNode()->WorldMatrix();
  if (IsSamePose(pose, shadow.DrawnPose)) return;
  shadow.DrawnPose = pose;
  const TargetScope scope(shadow.Outline.Get());
  Draw::Clear(Colours::Black);
  // From around the car to the target, whose edges are -1 and 1.
  const Vector2 scale = 2.0f / shadow.Size, middle = shadow.From + shadow.Size * 0.5f - SeenFromSun(place);
  // A picture 5 m wide gives a scale of 0.4, so a point 2.5 m beside its middle lands on the edge,
  // at 1. The matrix below has zeros for depth, which flattens the car.
  const Vector3 x = mAside * scale.x, y = mUpwards * scale.y;
  const Matrix4 toTarget(Vector4(x.x, y.x, 0, 0), Vector4(x.y, y.y, 0, 0), Vector4(x.z, y.z, 0, 0),
                         Vector4(-middle * scale, 0, 1));
  Draw::NowUnprojected(*car.Owner()->Child("ImageInRoad")->Get<MeshRenderer>()->Shape, toTarget * pose,
                       *mPlain);
}

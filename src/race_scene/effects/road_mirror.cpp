/*
 * Renders the scene a second time, upside down about height 0, then blurs the result into the
 * texture that shaders read. A camera of its own does this, driven by hand from OnDraw with the
 * main camera's matrices. FitTargets has to come first, as it makes the targets that the drawing
 * and the blur write to. The cars are added by DrawCars, as a handler that runs after the mirror
 * camera's draw.
 */
#include "race_scene/effects/road_mirror.h"

#include <glm/gtc/matrix_transform.hpp>

#include "engine/draw/camera.h"
#include "engine/draw/draw.h"
#include "engine/draw/mesh_renderer.h"
#include "platform/detail_allowed.h"
#include "race_scene/race/competitor_manager.h"
#include "visuals/car/car_visuals.h"
#include "visuals/effects/car_light_flare.h"

COMPONENT(RoadMirror)

namespace {

// Rows of the picture, whatever the window: it is blurred anyway, and that leaves no more than the coarse number.
constexpr int kFineRows = 288, kCoarseRows = 144;

bool IsFine() {
  return IsDetailAllowed(EnvShaderLOD::High);
}

}  // namespace

void RoadMirror::OnCreate() {
  mBlur = Material::Make("Race/MirrorBlur");
  mCarLook = Material::Make("Race/CarImage");
  mCamera = (new SceneObject("Mirror Camera", Owner()))->Add<Camera>();
  // It draws when OnDraw calls it, not by itself.
  mCamera->SetEnabled(false);
  // Turning y over reverses the winding of triangles, so front and back faces change places.
  mCamera->SetMirrored(true);
  mCamera->Layers = {"Mirrored"};
  mCamera->AfterDraw.Add(this, &RoadMirror::DrawCars);
}

void RoadMirror::OnDestroy() {
  // The global texture would otherwise outlast this object.
  Draw::SetGlobalTexture("_RoadMirror", nullptr);
}

void RoadMirror::OnDraw(Camera& camera) {
  if (&camera != Camera::Main() || !Draw::IsRunning() || !Draw::IsWatched()) return;
  FitTargets(IsFine());
  const Vector3 upsideDown{1, -1, 1};
  mCamera->Owner()->SetPosition(camera.Owner()->Position() * upsideDown);
  // The scale applies to world places before the view does, so a lamp at height 3 is seen at -3.
  mCamera->SetViewMatrix(glm::scale(camera.ViewMatrix(), upsideDown));
  mCamera->SetProjectionMatrix(camera.ProjectionMatrix());
  mCamera->Draw();
  Draw::Blit(Asset<Texture>(mCamera->Target), mBlurred.Get(), mBlur.Get());
}

void RoadMirror::FitTargets(bool fine) {
  const RenderTarget& screen = *Draw::ScreenTarget();
  const int height = fine ? kFineRows : kCoarseRows;
  // Multiplying first keeps the whole-number division exact enough: 288 * 1920 / 1080 = 512, while
  // 288 / 1080 would be 0.
  const int width = height * screen.PixelWidth() / screen.PixelHeight();
  // Compares the blurred picture's width but the sharp one's height, as the blurred one has the
  // coarse number of rows at either detail.
  if (mBlurred && mBlurred->PixelWidth() == width && mCamera->Target->PixelHeight() == height) return;
  mCamera->Target = std::make_shared<RenderTarget>(width, height, TargetFormat{.Depth = true}, "road mirror");
  mBlurred = std::make_shared<RenderTarget>(width, kCoarseRows, TargetFormat{}, "blurred road mirror");
  Draw::SetGlobalTexture("_RoadMirror", Asset<Texture>(mBlurred));
}

void RoadMirror::DrawCars(Camera&) {
  for (const auto& competitor : CompetitorManager::Instance()->CompetitorList())
    if (const Ref car = competitor->CarVisuals; car && car->IsActive()) DrawCar(*car);
}

void RoadMirror::DrawCar(CarVisuals& car) {
  const auto draw = [](const SceneObject& part, const Material& look) {
    Draw::Now(*part.Get<MeshRenderer>()->Shape, part.WorldMatrix(), look);
  };
  // One material serves all cars, so its texture has to be set right before each car is drawn.
  mCarLook->SetMainTexture(car.BakedTexture());
  draw(*car.Owner()->Child("ImageInRoad"), *mCarLook);
  for (const Ref<CarLightFlare>& flare : car.HeadlightFlares())
    if (flare->IsActive()) draw(*flare->Owner(), *flare->Get<MeshRenderer>()->SharedMaterial());
}

/*
 * For each draw of the main camera, draws the scene upside down into a small picture, blurs it and
 * hands it to the shaders as _RoadMirror. OnDraw fits the targets to the screen, sets the mirror
 * camera after the main one and draws with it by hand; the end of that draw calls DrawCarImages.
 * In fine detail the cars come in as layers, otherwise as one coloured mesh each.
 */
#include "race_scene/strip/road_mirror.h"

#include <glm/gtc/matrix_transform.hpp>

#include "engine/draw/camera.h"
#include "engine/draw/draw.h"
#include "race_scene/competitor_manager.h"
#include "visuals/car/car_visuals.h"

COMPONENT(RoadMirror)

namespace {

// Rows of the picture, whatever the window: it is blurred anyway.
constexpr int kFineRows = 360, kCoarseRows = 144;

bool IsFine() {
  return Shader::GlobalDetailCeiling() >= 600;
}

}  // namespace

void RoadMirror::OnCreate() {
  mBlur = Material::Make("Race/MirrorBlur");
  mCarLook = Material::Make("Race/CarImage");
  mCamera = (new SceneObject("Mirror Camera", Owner()))->Add<Camera>();
  mCamera->SetEnabled(false);
  mCamera->SetMirrored(true);
  mCamera->AfterDraw.Add(this, &RoadMirror::DrawCarImages);
}

void RoadMirror::OnDestroy() {
  Draw::SetGlobalTexture("_RoadMirror", nullptr);
}

void RoadMirror::OnDraw(Camera& camera) {
  if (&camera != Camera::Main() || !Draw::IsRunning() || !Draw::IsWatched()) return;
  FitTargets(IsFine());
  const Vector3 upsideDown{1, -1, 1};
  mCamera->Owner()->SetPosition(camera.Owner()->Position() * upsideDown);
  // The flip comes before the view: a point at height 2 is drawn where one at -2 would be. So the
  // mirror lies at y 0.
  mCamera->SetViewMatrix(glm::scale(camera.ViewMatrix(), upsideDown));
  mCamera->SetProjectionMatrix(camera.ProjectionMatrix());
  mCamera->Draw();
  Draw::Blit(Asset<Texture>(mCamera->Target), mBlurred.Get(), mBlur.Get());
}

void RoadMirror::FitTargets(bool fine) {
  const RenderTarget& screen = *Draw::ScreenTarget();
  const int height = fine ? kFineRows : kCoarseRows;
  // Multiplied before it is divided, as these are whole numbers: a screen of 1920 by 1080 gives
  // 640 by 360, or 256 by 144 when coarse.
  const int width = height * screen.PixelWidth() / screen.PixelHeight();
  // The height also tells fine from coarse, so if the size still fits, the layers set below do
  // too.
  if (mBlurred && mBlurred->PixelWidth() == width && mBlurred->PixelHeight() == height) return;
  mCamera->Target = std::make_shared<RenderTarget>(width, height, TargetFormat{.Depth = true}, "road mirror");
  mBlurred = std::make_shared<RenderTarget>(width, height, TargetFormat{}, "blurred road mirror");
  Draw::SetGlobalTexture("_RoadMirror", Asset<Texture>(mBlurred));
  mCamera->Layers = {"Mirrored"};
  if (fine) mCamera->Layers.insert(mCamera->Layers.end(), {"RaceHumanCar", "RaceAICar"});
}

void RoadMirror::DrawCarImages(Camera&) {
  // In fine detail the mirror camera's layers already hold the cars.
  if (IsFine() || !CarImage) return;
  for (const auto& competitor : CompetitorManager::Instance()->CompetitorList()) {
    const Ref car = competitor->CarVisuals;
    if (!car || !car->IsActive()) continue;
    mCarLook->SetColour("_Color", car->CurrentBaseColorPrimary());
    const Vector3 size = car->BodyBounds().Size();
    Draw::Now(*CarImage, glm::scale(car->Owner()->WorldMatrix(), size), *mCarLook);
  }
}

/*
 * Draws a car into an offscreen target and turns the result into a texture and a cached image.
 * Both ways in ask the cache first and meet in TakePicture, which lends the studio to the car,
 * dresses it, renders and stores. Cars that must be loaded wait in a queue that one routine works
 * off from the front; a car that is already there is served inside the call. The first entry stays
 * in the queue until its callback has returned, and both the routine and the loader's answer rely
 * on that.
 */
#include "visuals/snapshots/car_snapshot_manager.h"

#include "cars/car_info.h"
#include "engine/app/screen.h"
#include "engine/base/lists.h"
#include "engine/base/text.h"
#include "engine/draw/camera.h"
#include "engine/draw/draw.h"
#include "engine/draw/mesh_renderer.h"
#include "engine/draw/shading/light.h"
#include "platform/base_platform.h"
#include "platform/car_quality_settings.h"
#include "visuals/car/car_visuals.h"
#include "visuals/car/garage_car_loader.h"
#include "visuals/snapshots/car_snapshot_visuals.h"

COMPONENT(CarSnapshotManager)

namespace {

constexpr Vector2 kCarsShare(0.88f, 0.78f);  // of the picture, at most; the rest is for its shadow

// Pixels for each of the picture's own.
int Fineness(CarSnapshotConfig config) {
  // A width of 256 is drawn with 512 pixels on a scaled screen; a width above 512 isn't doubled.
  return Screen::Scale() > 1.2f && config.Size <= 512 ? 2 : 1;
}

// The camera's projection, zoomed and shifted until the car fills the picture, be it long or short.
Matrix4 FittedProjection(const Camera& camera, const CarVisuals& car) {
  const Matrix4 projection = camera.ProjectionMatrix(), toScreen = projection * camera.ViewMatrix();
  // The bounds start inside out, so the first corner sets both. If no part counts they stay so,
  // and the plain projection is returned below.
  Vector2 low(1e6f), high(-1e6f);
  for (const MeshRenderer* part : car.Owner()->GetAllBelow<MeshRenderer>()) {
    const Asset<Material> material = part->SharedMaterial();
    // Parts without one of the car's lit materials don't widen the bounds, so they can't make the
    // car smaller.
    if (!part->Shape || !material || !IsAmong(material, car.LitMaterials)) continue;
    const Matrix4 place = toScreen * part->Owner()->WorldMatrix();
    for (const Vector3& corner : part->Shape->Data().Positions) {
      const Vector4 seen = place * Vector4(corner, 1);
      low = glm::min(low, Vector2(seen) / seen.w);
      high = glm::max(high, Vector2(seen) / seen.w);
    }
  }
  if (high.x <= low.x || high.y <= low.y) return projection;
  // The screen runs from -1 to 1, hence the 2: a share of 0.88 is 1.76 wide. A car from -0.4 to
  // 0.6 gets room.x 1.76. The smaller of the two zooms serves both directions, so that the car
  // isn't stretched.
  const Vector2 room = 2.0f * kCarsShare / (high - low);
  const float zoom = std::min(room.x, room.y);
  // The shift brings the middle of the bounds to 0. In the example above, if 1.76 is the zoom, it
  // is -0.176, and the car then runs from -0.88 to 0.88. Depth is left as it was.
  return MatrixOf(Vector3((low + high) * (-zoom / 2), 0), Quaternion(1, 0, 0, 0), {zoom, zoom, 1}) *
         projection;
}

Asset<RenderTarget> BorrowTarget(int width, int height, TargetFormat format) {
  const Asset<RenderTarget> target = RenderTarget::Borrow(width, height, format);
  BasePlatform::ActivePlatform().PrepareRenderTexture(*target);
  return target;
}

// What is drawn over nothing comes out multiplied with its alpha, and the glow of lamps has no alpha at all.
void SeparateAlpha(Image& image) {
  for (uint8_t* pixel = image.Pixels.data(); pixel != image.Pixels.data() + image.Pixels.size(); pixel += 4) {
    // The brightest byte becomes the alpha, so no colour can pass 255 when divided by it. A glow
    // of 100, 50, 0 with alpha 0 becomes 255, 127, 0 with alpha 100.
    const int alpha = pixel[3] = *std::max_element(pixel, pixel + 4);
    if (alpha == 0 || alpha == 255) continue;
    for (int channel = 0; channel < 3; ++channel)
      pixel[channel] = static_cast<uint8_t>(pixel[channel] * 255 / alpha);
  }
}

// The shadow and the lamps' glow fade out where the picture ends, and aren't cut off.
void FadeEdges(Image& image) {
  const int margin = std::max(image.Width / 18, 1);
  for (int y = 0; y < image.Height; ++y)
    for (int x = 0; x < image.Width; ++x) {
      const int inside = std::min({x, y, image.Width - 1 - x, image.Height - 1 - y});
      uint8_t& alpha = image.Pixel(x, y)[3];
      // Opaque pixels are spared, so a car that reaches the margin stays solid. In a picture 512
      // wide the margin is 28, and a pixel 7 from the edge keeps a quarter of its alpha.
      if (inside < margin && alpha < 255) alpha = static_cast<uint8_t>(alpha * inside / margin);
    }
}

void Dress(CarVisuals& car, const CarGarageInstance& info, SceneObject* livery) {
  car.SetupRestorationStages(info.UpgradeStatus);
  car.SetCurrentColorIndex(info.AppliedColourIndex);
  car.SetCurrentLiveryColorIndex(info.AppliedLiveryColorIndex);
  // With no livery given, the one the car already wears is applied again.
  car.ApplyLivery(livery ? livery : car.CurrentlyAppliedLivery.Get(), true);
  NumberPlate plate = info.NumberPlate;  // one of its own: the player's stays as it is
  if (plate.StaleTexture()) plate.RenderImmediate();
  car.ApplyNumberPlate(plate.Texture());
  car.ResetHeadLightFlaresToFullSize();
}

}  // namespace

void CarSnapshotManager::OnCreate() {
  // This sets the folder and the build that cache names are made of; OnProfileChanged does it
  // again with the player's name.
  SetCachePath("temp");
}

// ---- Cars that have to be loaded

void CarSnapshotManager::GenerateSnapshot(const std::string& carDBKey, SnapshotTaken callback) {
  GenerateSnapshot(CarGarageInstance(carDBKey), {}, Slot::AICar, Slot::AICarLivery, std::move(callback));
}

void CarSnapshotManager::GenerateSnapshot(const CarGarageInstance& info, CarSnapshotConfig config,
                                          Slot carSlot, Slot liverySlot, SnapshotTaken callback) {
  if (const Asset<Texture> cached = LoadSnapshotFromCache(info, config)) return callback(cached);
  mCarLoads.push_back({info, config, carSlot, liverySlot, std::move(callback)});
  // More than one entry means that the routine is already running and will get to this one. A
  // second routine would work on the same front entry.
  if (mCarLoads.size() == 1) StartRoutine(LoadCars());
}

Routine CarSnapshotManager::LoadCars() {
  const Ref<AsyncSwitching> slots = AsyncSwitching::Instance();
  for (; !mCarLoads.empty(); mCarLoads.pop_front()) {
    // The reference stays good while callers add requests, as a deque doesn't move its elements on
    // push_back.
    CarLoad& load = mCarLoads.front();
    load.Picture = LoadSnapshotFromCache(load.Info, load.Config);  // the one before may have been the same
    if (!load.Picture && load.Info.CarInfo()) {
      GarageCarLoader loader(std::make_shared<CarGarageInstance>(load.Info), load.CarSlot, load.LiverySlot,
                             Owner());
      // OnCarLoaded fills in load.Picture. If a slot is taken over, the wait below ends without
      // that, the callback gets null and the queue moves on.
      loader.Load({this, &CarSnapshotManager::OnCarLoaded}, {});
      // A slot answers only the last who asked, so somebody else may take it away without a word.
      while (slots->OwesAnswerTo(load.CarSlot, Owner()) || slots->OwesAnswerTo(load.LiverySlot, Owner()))
        co_await NextFrame();
    }
    load.Done(load.Picture);
  }
}

void CarSnapshotManager::OnCarLoaded(CarGaragePtr info, SceneObject* car, SceneObject* livery) {
  CarLoad& load = mCarLoads.front();
  const std::string& inSlot = AsyncSwitching::Instance()->CurrentName(load.CarSlot);
  // The slot may hold another car by now; then no picture is taken, or it would be cached under
  // the wrong name.
  if (!EqualsIgnoringCase(inSlot, info->CarInfo()->ModelTemplateString)) return;
  load.Picture = TakePicture(*info, load.Config, car, livery);
  car->SetActive(false);
}

// ---- Cars that are there

void CarSnapshotManager::GenerateSnapshot(const CarGarageInstance& info, CarSnapshotConfig config,
                                          SceneObject* car, SceneObject* livery, SnapshotTaken callback) {
  const Asset<Texture> cached = LoadSnapshotFromCache(info, config);
  callback(cached ? cached : TakePicture(info, config, car, livery));
}

Asset<Texture> CarSnapshotManager::TakePicture(const CarGarageInstance& info, CarSnapshotConfig config,
                                               SceneObject* car, SceneObject* livery) {
  const Ref<CarVisuals> visuals = car && car->IsActive() ? car->Get<CarVisuals>() : nullptr;
  if (!visuals || !info.CarInfo()) return nullptr;
  const bool fromOtherSide =
      config.Type == CarSnapshotType::VSScreenRight || config.Type == CarSnapshotType::BundleOfferCarRight;

  // This must come before Dress, as it notes the car's own plate for putting back. Its destructor
  // runs when the function returns, after the rendering.
  const CarSnapshotVisuals inStudio(
      *visuals, info.CarInfo()->DisplayCarWheelAngle * (fromOtherSide ? -1.0f : 1.0f), *this);
  Dress(*visuals, info, livery);
  // The studio's light is mirrored just while the car takes it over; the second flip undoes the
  // first.
  if (fromOtherSide) FlipSnapshotDirectionalLight();
  visuals->UpdateLighting();
  if (fromOtherSide) FlipSnapshotDirectionalLight();

  Image image = Render(config, *visuals);
  // The image is moved away in the next line, so it has to be stored before.
  CacheSnapshotOnDisk(info, config, image);
  return ToTexture(std::move(image), config.Size, "Fresh car snapshot for " + info.CarDBKey);
}

void CarSnapshotManager::FlipSnapshotDirectionalLight() const {
  SceneObject* light = DirectionalLight->Owner();
  const Quaternion turn = light->LocalRotation();
  light->SetLocalPosition(light->LocalPosition() * Vector3(-1, 1, 1));
  // Mirrored left to right: a turn of 30 degrees about the upright axis becomes -30, while a tilt
  // about x stays.
  light->SetLocalRotation({turn.w, turn.x, -turn.y, -turn.z});
}

Camera& CarSnapshotManager::CameraFor(CarSnapshotType type) const {
  // The order must match CarSnapshotType, whose value is the index. The remainder keeps an unknown
  // value inside the array.
  const Ref<Camera> byType[] = {SnapshotCamera, VsSnapshotCameraRight,    VsSnapshotCameraLeft,
                                PrizeCarCamera, BundleOfferCarCameraLeft, BundleOfferCarCameraRight};
  return *byType[static_cast<size_t>(type) % std::size(byType)];
}

Image CarSnapshotManager::Render(CarSnapshotConfig config, const CarVisuals& car) const {
  const int width = config.Size * Fineness(config), height = config.Height() * Fineness(config);
  if (!Draw::IsRunning()) return Image(width, height);
  // With downsampling, a picture of 512 by 512 is drawn at 1024 by 1024 and shrunk by the Blit.
  const int oversize = CarQualitySettings::RenderSnapshotsWithDownsampledAA() ? 2 : 1;
  const Asset<RenderTarget> large =
      BorrowTarget(width * oversize, height * oversize, {.Depth = true, .Samples = Draw::Samples()});

  Camera& camera = CameraFor(config.Type);
  camera.Target = large;
  // The last picture's projection is dropped first, so that the new fit doesn't build on the old
  // one.
  camera.SetProjectionMatrix({});
  camera.Owner()->LookAt(PlacementNode->Position());
  camera.Owner()->LookAt(car.GetSnapshotLookAtPos(camera));
  // The fit reads the view matrix, so the camera must have its final direction by now.
  camera.SetProjectionMatrix(FittedProjection(camera, car));
  const Vector4 fog = Draw::GlobalVector("_FogCoefs");
  // Fog is a global value for all drawing, so it is put back right after this camera.
  Draw::SetGlobalVector("_FogCoefs", Vector4(0));
  camera.Draw();
  Draw::SetGlobalVector("_FogCoefs", fog);
  camera.Target = nullptr;

  const Asset<RenderTarget> picture = BorrowTarget(width, height, {});
  Draw::Blit(large, picture.Get());
  Image image = picture->Read();
  // The alpha is separated before the edges fade. The other way round, the brightest channel would
  // lift the faded alpha again.
  SeparateAlpha(image);
  FadeEdges(image);
  return image;
}

Asset<Texture> CarSnapshotManager::ToTexture(Image image, int size, std::string name) {
  // The size is the width the texture reports, whatever its pixels: an image of 512 by 256 at size
  // 256 reports 256 by 128.
  const int height = size * image.Height / image.Width;
  const Asset<Texture> texture = std::make_shared<Texture>(std::move(image), std::move(name));
  texture->SetSize(size, height);
  texture->SetFilter(TextureFilter::Mipmaps);
  return texture;
}

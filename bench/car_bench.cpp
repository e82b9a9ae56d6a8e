// What a car costs: a bake beside one plain pass over a target of its size, and the frames in which one is made,
// first drawn, and drawn again.
#include <benchmark/benchmark.h>

#include "debug/car_show.h"
#include "engine/draw/camera.h"
#include "engine/object/asset_bundle.h"
#include "engine/object/template.h"
#include "game.h"

#include "engine/draw/draw.h"
#include "platform/car_quality_settings.h"
#include "visuals/car/car_visuals.h"

namespace {

// A stage with a camera that draws when it is told to. The argument is 1 for the low profile.
class Studio {
 public:
  Studio(benchmark::State& state, CarShaderLod lod) : mLod(lod) {
    Game();
    Shader::SetGlobalDetailCeiling(state.range(0) ? 400 : 700);

    mStage = BuildTemplate("Debug/CarStage");
    mStage->FindBelow("Floor")->SetActive(false);
    mCamera = mStage->FindBelow("Camera")->Get<Camera>();
    mCamera->Layers = {"Studio"};
    mCamera->Target = RenderTarget::Borrow(1280, 720, {.Depth = true});
    DestroyNow(mCamera->Owner()->Get("ScreenGlow"));
  }
  ~Studio() { DestroyNow(mStage); }

  static std::shared_ptr<AssetBundle> Read(const char* bundle) {
    const BundleLoad load(Content::Folder() + "/AssetBundles/High/" + bundle + ".High.1", 1);
    while (!load.IsDone()) Game().RunFrame();
    return load.Bundle();
  }
  CarVisuals& Make(const AssetBundle& bundle) {
    const Ref<SceneObject> table = mStage->FindBelow("Table");
    CarVisuals& car = *bundle.Load<Template>()->Build(table)->Get<CarVisuals>();
    car.Owner()->Child("ImageInRoad")->SetActive(false);
    car.SetLayer("Studio");
    car.SetShaderLod(mLod);
    return car;
  }
  CarVisuals& Painted(CarVisuals& car) {
    mStage->GetBelow<CarShow>()->Dress(car, 0);
    return car;
  }
  void Draw() {
    mCamera->Draw();
    mCamera->Target->Read(0, 0, 1, 1);
  }

 private:
  CarShaderLod mLod;
  Ref<SceneObject> mStage;
  Ref<Camera> mCamera;
};

void PlainPassOverACarsTexture(benchmark::State& state) {
  Studio studio(state, CarShaderLod::FrontendSuper);
  const Asset<RenderTarget> target = studio.Make(*Studio::Read("fordgt")).BakedTexture();
  const Asset<RenderTarget> source = RenderTarget::Borrow(target->PixelWidth(), target->PixelHeight());
  const Asset<Material> plain = Material::Make("Flat");
  for (auto _ : state) {
    Draw::Blit(source, target.Get(), plain.Get());
    target->Read(0, 0, 1, 1);
  }
}

// The second argument is the body's stage, the third whether it has a livery.
void BakeCar(benchmark::State& state) {
  Studio studio(state, CarShaderLod::FrontendSuper);
  CarVisuals& car = studio.Make(*Studio::Read("fordgt"));
  SceneObject* livery =
      state.range(2) ? BuildTemplate("Liveries/fordgt_livery_stripes", car.Owner()) : nullptr;
  car.SetBodyRestorationStage(static_cast<float>(state.range(1)));
  car.ApplyLivery(livery, true);
  for (auto _ : state) {
    car.MakeBakeDirty();
    car.ApplyLivery(livery, true);
    car.BakedTexture()->Handle();  // which makes its mipmaps
    car.BakedTexture()->Read(0, 0, 1, 1);
  }
}

// What is left for the main thread once the bundle has come; with the second argument, up to its first picture.
void MakeCar(benchmark::State& state) {
  Studio studio(state, CarShaderLod::FrontendSuper);
  for (auto _ : state) {
    state.PauseTiming();
    const std::shared_ptr<AssetBundle> bundle = Studio::Read("fordgt");
    state.ResumeTiming();
    CarVisuals& car = studio.Make(*bundle);
    if (state.range(1)) studio.Painted(car), studio.Draw();
    state.PauseTiming();
    DestroyNow(car.Owner());
    Game().RunFrame();
    state.ResumeTiming();
  }
}

// The second argument is the car's level of detail; 0 is the frame without a car.
void DrawCar(benchmark::State& state) {
  Studio studio(state, static_cast<CarShaderLod>(state.range(1)));
  if (state.range(1)) studio.Painted(studio.Make(*Studio::Read("fordgt")));
  studio.Draw();
  for (auto _ : state) studio.Draw();
}

BENCHMARK(PlainPassOverACarsTexture)
    ->DenseRange(0, 1)
    ->Unit(benchmark::kMillisecond)
    ->UseRealTime()
    ->MeasureProcessCPUTime();
BENCHMARK(BakeCar)
    ->ArgsProduct({{0, 1}, {0, 5}, {0, 1}})
    ->Unit(benchmark::kMillisecond)
    ->UseRealTime()
    ->MeasureProcessCPUTime();
BENCHMARK(MakeCar)
    ->ArgsProduct({{0, 1}, {0, 1}})
    ->Unit(benchmark::kMillisecond)
    ->UseRealTime()
    ->MeasureProcessCPUTime()
    ->Iterations(12);
BENCHMARK(DrawCar)
    ->Args({1, 0})
    ->Args({1, 400})
    ->Args({1, 600})
    ->Args({0, 603})
    ->Unit(benchmark::kMillisecond)
    ->UseRealTime()
    ->MeasureProcessCPUTime();

}  // namespace

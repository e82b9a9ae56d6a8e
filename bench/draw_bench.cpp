// A frame with 2,000 sprites and 300 texts, beside one bare call that draws the same corners. The target is
// small, so that what is measured is the way there and not the pixels.
#include <benchmark/benchmark.h>

#include "engine/app/window.h"
#include "engine/draw/camera.h"
#include "engine/draw/draw.h"
#include "engine/draw/mesh_renderer.h"
#include "engine/object/frame.h"
#include "engine/object/world.h"
#include "window.h"

namespace {

// A text is a row of 20 squares, so a screen has 2,000 + 300 * 20 = 8,000 squares with 32,000
// corners.
constexpr int kSprites = 2000, kTexts = 300, kLetters = 20;

// Made at the first call, which in these benchmarks comes after OpenWindow, and never freed. All
// sprites and texts share this one material.
Asset<Material> Look() {
  static const auto* look = new Asset<Material>(std::make_shared<Material>(Shader::Compile("Sprite", R"(
@queue Transparent
@texture _MainTex white
passed vec2 Uv;
passed vec4 Tint;
@pass Main
@blend alpha
@cull off
@vertex
void main() { Uv = VertexUv; Tint = VertexColour; gl_Position = ToScreen(ToWorld(VertexPosition)); }
@fragment
void main() { Output = texture(_MainTex, Uv) * Tint; })")));
  return *look;
}

// Puts squares side by side, four corners each, with the corner doubling as the place in the
// texture. A square is 0.02 wide: number 3 reaches from 0.06 to 0.08.
std::vector<QuadVertex> Row(int count) {
  std::vector<QuadVertex> quads;
  for (int i = 0; i < count; ++i)
    for (const Vector2 corner : {Vector2(0, 0), Vector2(0, 1), Vector2(1, 1), Vector2(1, 0)})
      quads.push_back(
          {Vector3(corner.x + static_cast<float>(i), corner.y, 0) * 0.02f, Colours::White, corner});
  return quads;
}

// The objects stay in the world after this returns, so whoever calls it ends with World::Clear.
std::vector<SceneObject*> FillScreen() {
  auto* camera = (new SceneObject("Camera"))->Add<Camera>();
  camera->Owner()->SetPosition({0, 0, -10});
  camera->Orthographic = true;
  std::vector<SceneObject*> objects;
  for (int i = 0; i < kSprites + kTexts; ++i) {
    auto* object = new SceneObject("Sprite");
    // Rows of 60: object 61 is in column 1 of row 1, at -2.9, -1.42.
    object->SetPosition(
        {static_cast<float>(i % 60) * 0.1f - 3, static_cast<float>(i / 60) * 0.08f - 1.5f, 0});
    auto* renderer = object->Add<QuadRenderer>();
    renderer->Materials = {Look()};
    renderer->SetQuads(Row(i < kSprites ? 1 : kLetters));
    objects.push_back(object);
  }
  return objects;
}

void BareCall(benchmark::State& state) {
  OpenWindow();
  // The same number of squares as on the full screen, built before the loop so that only the
  // drawing is timed.
  const std::vector<QuadVertex> quads = Row(kSprites + kTexts * kLetters);
  for (auto _ : state) {
    Draw::Clear(Colours::Black);
    Draw::Now(quads, *Look());
    Finish();
  }
}

void StillScreen(benchmark::State& state) {
  OpenWindow();
  FillScreen();
  for (auto _ : state) {
    Frame::Run(0.001);
    Finish();
  }
  state.counters["calls"] = Draw::LastFrame().Calls;
  World::Clear();
}

void EverythingMoves(benchmark::State& state) {
  OpenWindow();
  const std::vector<SceneObject*> objects = FillScreen();
  // The sign flips in each round, so the objects swing between two places 0.01 apart and don't
  // drift out of the picture however long the run is.
  float shift = 0.01f;
  for (auto _ : state) {
    shift = -shift;
    for (SceneObject* object : objects)
      object->SetLocalPosition(object->LocalPosition() + Vector3(shift, 0, 0));
    Frame::Run(0.001);
    Finish();
  }
  state.counters["calls"] = Draw::LastFrame().Calls;
  World::Clear();
}

// 100 boxes in sight; the others are switched off, or behind the camera.
void BoxesOutOfSight(benchmark::State& state) {
  // The camera is at -10. The first 100 boxes form a grid of 10 by 10 at depth 10, in front of it;
  // the later ones repeat the same grid at -100, behind it. Box 57 is at 7, 5.
  OpenWindow();
  auto* camera = (new SceneObject("Camera"))->Add<Camera>();
  camera->Owner()->SetPosition({0, 0, -10});
  static const auto* look = new Asset<Material>(std::make_shared<Material>(Shader::Plain()));
  for (int i = 0; i < 100 + state.range(0); ++i) {
    auto* object = new SceneObject("Box");
    object->SetPosition(
        {static_cast<float>(i % 10), static_cast<float>(i / 10 % 10), i < 100 ? 10.0f : -100.0f});
    auto* renderer = object->Add<MeshRenderer>();
    renderer->Shape = Mesh::UnitCube();
    renderer->Materials = {*look};
    if (i >= 100 && state.range(1)) object->SetActive(false);
  }
  for (auto _ : state) {
    Frame::Run(0.001);
    Finish();
  }
  World::Clear();
}

BENCHMARK(BareCall)->Unit(benchmark::kMicrosecond);
BENCHMARK(StillScreen)->Unit(benchmark::kMicrosecond);
BENCHMARK(EverythingMoves)->Unit(benchmark::kMicrosecond);
// First the 100 boxes alone, then with 10,000 that are switched off, then with 10,000 that are on
// but behind the camera. The first is what the other two are held against.
BENCHMARK(BoxesOutOfSight)
    ->ArgNames({"more", "off"})
    ->Args({0, 0})
    ->Args({10000, 1})
    ->Args({10000, 0})
    ->Unit(benchmark::kMicrosecond);

}  // namespace

// A full screen of 2,000 sprites and 300 texts, beside a bare draw of the same corners. The window is small,
// so that filling pixels doesn't count.
#include <benchmark/benchmark.h>

#include "engine/draw/camera.h"
#include "engine/draw/draw.h"
#include "engine/kit/combined_pieces.h"
#include "engine/kit/sprite.h"
#include "engine/kit/text_sprite.h"
#include "engine/object/frame.h"
#include "engine/object/world.h"
#include "window.h"

namespace {

// The benchmark's argument is cast to this, and its range runs from the first name to the last. A
// new kind of change has to stay within that range to be measured.
enum Change { Nothing, Tints, Places, Texts };

class FullScreen {
 public:
  // Leaves a screen that has already been through one frame, so that what new objects cost at
  // first is not in the measured loop.
  FullScreen() {
    OpenWindow();
    auto* eye = (new SceneObject("GUICamera"))->Add<Camera>();
    eye->Owner()->SetPosition({0, 0, -10});
    eye->Orthographic = true;
    std::vector<Asset<Texture>> pictures;
    // Fifty textures of different widths, 20 to 69. Each is used by 40 sprites, and neighbours in
    // a row never share one.
    for (int i = 0; i < 50; ++i)
      pictures.push_back(std::make_shared<Texture>(Image(20 + i, 20, Colours::Grey)));
    for (int i = 0; i < 2000; ++i) {
      auto* sprite = (new SceneObject("sprite"))->Add<Sprite>();
      sprite->Owner()->SetPosition(
          {static_cast<float>(i % 50) / 8 - 3, static_cast<float>(i / 50) / 12 - 1.7f, 0.1f});
      sprite->Picture = pictures[static_cast<size_t>(i % 50)];
      mPieces.push_back(sprite);
    }
    for (int i = 0; i < 300; ++i) {
      auto* text = (new SceneObject("text"))->Add<TextSprite>();
      // Texts are at depth 0 and sprites at 0.1, so the texts are nearer to the camera at -10.
      text->Owner()->SetPosition(
          {static_cast<float>(i % 10) / 2 - 2, static_cast<float>(i / 10) / 9 - 1.6f, 0});
      text->Text = "Ⓢ12,500 a lap";
      mPieces.push_back(text);
      mTexts.push_back(text);
    }
    Frame::Run(0.01);
  }
  // Clears the whole world and not just these pieces, so there can be only one such screen at a
  // time.
  ~FullScreen() { World::Clear(); }

  void Combine() {
    std::vector<SceneObject*> objects;
    for (const UiPiece* piece : mPieces) objects.push_back(piece->Owner());
    CombinedPieces::Make(objects, nullptr, "Default", nullptr);
  }

  void Apply(Change change) {
    ++mStep;
    // Goes 0.01, 0.02 and so on to 0.99, then 0, so it differs from the value before it in every
    // step and a tint really changes.
    const float part = static_cast<float>(mStep % 100) / 100;
    if (change == Tints)
      for (UiPiece* piece : mPieces) piece->Tint.A = part;
    // Moves add up, unlike tints: a hundred steps shift a piece by 0.0495 in all.
    if (change == Places)
      for (UiPiece* piece : mPieces)
        piece->Owner()->SetLocalPosition(piece->Owner()->LocalPosition() + part * 0.001f);
    if (change == Texts)
      for (TextSprite* text : mTexts) text->Text = "Ⓢ" + std::to_string(mStep) + " a lap";
  }

 private:
  // Not owned: the world holds the objects until the destructor clears it. The texts are in both
  // lists.
  std::vector<UiPiece*> mPieces;
  std::vector<TextSprite*> mTexts;
  int mStep = 0;
};

}  // namespace

static void SpritesAndTexts(benchmark::State& state) {
  FullScreen screen;
  for (auto _ : state) {
    screen.Apply(static_cast<Change>(state.range(0)));
    Frame::Run(0.01);
    Finish();
  }
  // Read while the screen still stands; the counts are those of the last frame alone.
  state.counters["calls"] = Draw::LastFrame().Calls;
  state.counters["triangles"] = Draw::LastFrame().Triangles;
}
BENCHMARK(SpritesAndTexts)->ArgName("changing")->DenseRange(Nothing, Texts)->Unit(benchmark::kMicrosecond);

// All of them as one piece that never changes.
static void BareDrawOfTheSameCorners(benchmark::State& state) {
  FullScreen screen;
  // Combined and drawn once before the loop, which then has only the finished piece to draw.
  screen.Combine();
  Frame::Run(0.01);
  for (auto _ : state) {
    Frame::Run(0.01);
    Finish();
  }
  state.counters["triangles"] = Draw::LastFrame().Triangles;
}
BENCHMARK(BareDrawOfTheSameCorners)->Unit(benchmark::kMicrosecond);

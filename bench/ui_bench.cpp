// What a screen of five tiles and three buttons costs to fill, from templates and from the copies that are
// made beforehand. A change of screen has 16 ms for everything. The bare objects are the lower bound.
#include <benchmark/benchmark.h>

#include "engine/object/world.h"
#include "texts/localisation_manager.h"
#include "ui/controls/dummy_text_button.h"
#include "ui/controls/ui_cache_manager.h"
#include "ui/lists/static_list.h"
#include "widgets/tiles/vexa_carousel_item_builder.h"

namespace {

// Counts the object itself too, so one without children gives 1.
int CountObjects(const SceneObject* object) {
  int count = 1;
  for (const SceneObject* child : object->Children()) count += CountObjects(child);
  return count;
}

// The list and the buttons hang below the returned object, so the caller gets rid of them by
// destroying it alone.
SceneObject* BuildScreen() {
  auto* screen = new SceneObject("Screen");
  auto* tiles = (new SceneObject("Tiles", screen))->Add<StaticList>();
  for (int i = 0; i < 5; ++i)
    VexaCarouselItemBuilder::AddBasicMenuItemToList(tiles, i, "TEXT_BUTTON_OK", Texture::Load("Menu/Next"),
                                                    GenericListItem::ShowRightDivider);
  tiles->MarkAllItemsAdded();
  for (int i = 0; i < 3; ++i) {
    auto* button = (new SceneObject("Button", screen))->Add<DummyTextButton>();
    button->ButtonType = VexaButtonType::Orange;
    button->Text = "TEXT_BUTTON_OK";
    // Comes after the type and the text, so that the button wakes with both set.
    button->ForceAwake();
  }
  return screen;
}

// With argument 0 the tiles and buttons come from templates, with 1 CreateInstances has made
// copies before the clock starts.
void FillScreen(benchmark::State& state) {
  LocalisationManager::OnAssetSystemLoad();
  UICacheManager::Create();
  if (state.range(0)) UICacheManager::Instance()->CreateInstances();
  for (auto _ : state) {
    SceneObject* screen = BuildScreen();
    // Clearing away is off the clock. The list is emptied and the items are released while the
    // screen still exists; it goes last, and the next pass builds a new one.
    state.PauseTiming();
    screen->GetBelow<StaticList>()->Clear();
    UICacheManager::Instance()->ReleaseAutoItems();
    DestroyNow(screen);
    state.ResumeTiming();
  }
  World::Clear();
}
BENCHMARK(FillScreen)->ArgName("made beforehand")->Arg(0)->Arg(1)->Unit(benchmark::kMicrosecond);

// Makes as many objects as the screen has, but without components and all directly below one root.
void MakeBareObjects(benchmark::State& state) {
  // Built only to be counted; it stays until World::Clear.
  SceneObject* screen = BuildScreen();
  const int count = CountObjects(screen);
  for (auto _ : state) {
    auto* root = new SceneObject("Root");
    // Starts at 1 because the root is one of the count: for 30 objects, 29 pieces.
    for (int i = 1; i < count; ++i) new SceneObject("Piece", root);
    state.PauseTiming();
    DestroyNow(root);
    state.ResumeTiming();
  }
  World::Clear();
}
BENCHMARK(MakeBareObjects)->Unit(benchmark::kMicrosecond);

}  // namespace

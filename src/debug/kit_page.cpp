// The page for those who write screens: ./play --show Kit. Its template shows what can be written down; the
// states that only code gives are set here.
#include <algorithm>

#include "engine/app/screen.h"
#include "ui/cameras/gui_camera.h"
#include "ui/controls/dummy_text_button.h"
#include "ui/lists/buckle.h"
#include "ui/lists/horizontal_list.h"
#include "widgets/tiles/colour_swatch_list_item.h"
#include "widgets/tiles/vexa_carousel_item_builder.h"

// Puts controls that the template has already placed into their special states. The references and
// pictures come from the template's fields, and OnStart uses them unchecked, so they must be
// filled in.
class KitPage : public Component {
 private:
  void OnStart() override {
    Screen::Resized.Add(this, &KitPage::FitToScreen);
    // The event reports later changes of size, so the first fit is made by hand.
    FitToScreen();
    HeldButton->SetCurrentState(BaseRuntimeControl::State::Highlight);
    DisabledButton->SetCurrentState(BaseRuntimeControl::State::Disabled);
    Swatch->Create({0.9f, 0.1f, 0.1f}, {0.95f, 0.95f, 0.95f}, 0);
    LockedSwatch->Create({0.1f, 0.35f, 0.8f}, {0.1f, 0.35f, 0.8f}, 1);
    LockedSwatch->Lock();
    PaintBracket->SetWidth(0.52f);
    AddTiles();
  }

  void FitToScreen() {
    constexpr float kWidth = 6.4f;
    // Shrinks the page on narrow screens but does not enlarge it: a width of 4.8 gives 0.75, and
    // one above 6.4 stays at 1.
    Page->SetLocalScale(std::min(1.0f, GUICamera::ScreenWorldWidth() / kWidth));
  }

  void AddTiles() {
    std::vector<BasicMenuListItem*> tiles;
    for (const Asset<Texture>& picture : Pictures)
      tiles.push_back(VexaCarouselItemBuilder::AddBasicMenuItemToList(
          Tiles, static_cast<int>(tiles.size()), "TEXT_BUTTON_OK", picture, kDividedTile));
    // One state per tile, with tile 3 left plain and selected. The highest index is 6, so fewer
    // than seven pictures make at() throw.
    tiles.at(0)->GreyOutThisItem(true);
    tiles.at(1)->Lock(true);
    tiles.at(2)->ShowNew(true);
    tiles.at(4)->ShowFeatureCarOverlay(true);
    tiles.at(5)->ShowFutureFeatureCarOverlay(true);
    tiles.at(6)->ShowSpecialOfferOverlay(true, -0.03f);
    Tiles->SetSelectedIndex(3);
    Tiles->MarkAllItemsAdded();
    // Taken from the list, so that the bracket fits the tiles it surrounds.
    Bracket->SetWidth(Tiles->ItemWidth());
  }

  Ref<SceneObject> Page;
  Ref<DummyTextButton> HeldButton, DisabledButton;
  Ref<HorizontalList> Tiles;
  Ref<Buckle> Bracket, PaintBracket;
  Ref<ColourSwatchListItem> Swatch, LockedSwatch;
  std::vector<Asset<Texture>> Pictures;  // seven of them

  FIELDS(Component, Page, HeldButton, DisabledButton, Tiles, Bracket, PaintBracket, Swatch, LockedSwatch,
         Pictures)
};
COMPONENT(KitPage)

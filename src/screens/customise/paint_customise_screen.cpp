/*
 * Offers the car's paints as a row of swatches and puts a chosen one on the car at once, with no
 * price. OnFrame waits for the car, notes its colour and fills the row; from then on OnSettled
 * paints, stores and bakes each choice. OnDeactivate compares the colour with the one noted at the
 * start and hands it over if it differs. An index of -1 means that the row hasn't been filled yet.
 */
#include "screens/customise/paint_customise_screen.h"

#include <algorithm>

#include "handover/garage.h"
#include "profile/player_profile.h"
#include "profile/topics/player_seen.h"
#include "ui/lists/horizontal_list.h"
#include "ui/popups/pop_up_manager.h"
#include "visuals/car/car_visuals.h"
#include "widgets/tiles/colour_swatch_list_item.h"
#include "widgets/tiles/vexa_carousel_item_builder.h"

COMPONENT(PaintCustomiseScreen)

namespace {

// Stages count from 0, so this is the last one.
constexpr int kFlipPaintStage = CarVisualsData::NumRestorationStages - 1;

}  // namespace

// The colours are the model's, so the row is filled as soon as the car is there.
void PaintCustomiseScreen::OnFrame() {
  if (const Ref visuals = GarageCar(); visuals && mInitialCarColorIndex == -1) {
    // Noted before any choice can change it, and no longer -1, so this block runs only once.
    mInitialCarColorIndex = visuals->CurrentColorIndex();
    AddCarColourSwatches(*visuals);
    CreateCrosshair("Misc/PaintBuckle");
    ExplainFlipPaint(*visuals);
  }
}

void PaintCustomiseScreen::AddCarColourSwatches(const CarVisuals& visuals) {
  const CarGaragePtr car = Player().GetCurrentCar();
  // Owning the stage is enough to open these paints, even while a lower one is fitted.
  // ExplainFlipPaint looks at the fitted one instead.
  const bool isUnlocked = car->StatusOf(eUpgradeType::BODY).levelOwned >= kFlipPaintStage;
  const bool isNew = isUnlocked && car->HighestPaintStageSeen < kFlipPaintStage;
  for (const CarColorSet& paint : visuals.CarColors) {
    // The number of items so far becomes the swatch's index. It therefore matches the place in
    // CarColors, and OnSettled can pass it straight to the car.
    ColourSwatchListItem* swatch = VexaCarouselItemBuilder::AddColourSwatchItemToList(
        ColourList(), paint.BaseColor, paint.FlipPaint ? paint.BaseSpecColor : Colours::White,
        ColourList()->NumItems());
    if (paint.FlipPaint && !isUnlocked) swatch->Lock();
    swatch->ShowNew(paint.FlipPaint && isNew);
  }
  mIgnoreSelection = true;
  ColourList()->SetSelectedIndex(visuals.CurrentColorIndex());
  mIgnoreSelection = false;
  MarkAllItemsAddedToCarousels();
}

void PaintCustomiseScreen::ExplainFlipPaint(const CarVisuals& visuals) {
  if (Player().Seen().HaveShownFlipPaintPopUp ||
      std::ranges::none_of(visuals.CarColors, &CarColorSet::FlipPaint) ||
      Player().GetCurrentCar()->StatusOf(eUpgradeType::BODY).levelFitted != kFlipPaintStage)
    return;
  // Remembered only if the pop-up was really taken on; otherwise it is tried again on a later
  // visit.
  Player().Seen().HaveShownFlipPaintPopUp =
      PopUpManager::Instance()->TryShowPopUp(PopUp::Named("Customise/FlipPaint"));
}

void PaintCustomiseScreen::OnSettled() {
  const Ref visuals = GarageCar();
  auto* swatch = static_cast<ColourSwatchListItem*>(ColourList()->SelectedItem());
  // On a locked swatch the car keeps the paint it had, and nothing is stored.
  if (!visuals || !swatch || swatch->IsLocked()) return;
  swatch->ShowNew(false);
  visuals->SetCurrentColorIndex(swatch->ColorIndex());
  Player().GetCurrentCar()->AppliedColourIndex = swatch->ColorIndex();
  // The livery on the car goes into the bake again, so that a new paint doesn't lose it.
  RequestBake(visuals->CurrentlyAppliedLivery, {});
}

void PaintCustomiseScreen::OnBackup() {
  Player().GetCurrentCar()->ClearNewPaint();
  Leave();
}

void PaintCustomiseScreen::OnDeactivate() {
  // If he tried colour 5 but went back to the first one, 2, nothing is handed over; nor if the car
  // never came or has gone.
  if (const Ref visuals = GarageCar();
      visuals && mInitialCarColorIndex != -1 && visuals->CurrentColorIndex() != mInitialCarColorIndex)
    Handover::Garage.NewPaintColor = visuals->CurrentColorIndex();
  RepaintScreen::OnDeactivate();
}

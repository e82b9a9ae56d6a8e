/*
 * Buys cars in the real showroom by taps and keys, going from the workshop to the maker, along the
 * row to the car, to one of its two sides and through the purchase. BuyAndDrive chains these steps
 * and ends in the workshop, after a delivery if there is one. Nothing but the game is kept between
 * calls: each step reads the live screen, so it must be called where the one before has left off.
 * A step that fails stops the chain.
 */
#include "support/played_dealer.h"

#include "cars/car_database.h"
#include "cars/manufacturer_database.h"
#include "economy/arrival_manager.h"
#include "screens/showroom/room/scene_manager_showroom.h"
#include "screens/showroom/room/showroom_camera_manager.h"
#include "screens/showroom/showroom_screen.h"
#include "support/on_screen.h"
#include "support/played_garage.h"
#include "ui/controls/dummy_text_button.h"
#include "ui/lists/horizontal_list.h"
#include "ui/lists/list_item.h"
#include "ui/stack/screens/dealer_screens.h"
#include "ui/stack/vexa_screen_manager.h"
#include "widgets/panels/cost_container.h"

namespace {

// Limits the key presses of a search, so that a tile that isn't there can't hold up the test for
// ever.
constexpr int kMostTiles = 40;
constexpr const char* kWait = "Choice2";

bool IsChosenTile(const std::string& label) {
  const auto& screen = Live<VexaCarouselScreen>();
  return screen.CarouselList()->SelectedItem()->Owner()->Name() == "Item: <" + label + ">";
}

}  // namespace

bool PlayedDealer::ChooseMakerOf(const std::string& car) {
  PlayedGarage(mGame).PressTile(WorkshopScreen::MenuItems::Showroom);
  if (!mGame.Reach(ScreenID::Manufacturer)) return false;
  const Manufacturer& maker =
      *ManufacturerDatabase::Instance().Get(CarDatabase::Instance().GetCarManufacturerID(car));
  // The tiles are named by their translated labels, so the maker's name is translated before it is
  // compared.
  for (int i = 0; i < kMostTiles && !IsChosenTile(LocalisationManager::Translate(maker.translatedName()));
       ++i)
    mGame.Press("RightArrow");
  mGame.Press("Return");
  return true;
}

bool PlayedDealer::Enter(const std::string& car) {
  return ChooseMakerOf(car) && mGame.Reach(ScreenID::Showroom) && Choose(car);
}

bool PlayedDealer::Choose(const std::string& car) {
  const Ref screen = ShowroomScreen::Active();
  const auto& cars = screen->CarsInList();
  // With the car at place 3 and the selection at 5, he presses left. A car that isn't in the row
  // gets the place behind the last one, so he presses right until the limit and the result is
  // false.
  const auto place = std::ranges::find(cars, car, &CarInfo::Key) - cars.begin();
  for (int i = 0; i < kMostTiles && screen->SelectedCar()->Key != car; ++i)
    mGame.Press(screen->ModelList()->SelectedIndex() < place ? "RightArrow" : "LeftArrow");
  return screen->SelectedCar()->Key == car && AwaitCar();
}

bool PlayedDealer::AwaitCar() {
  const bool isThere = mGame.StepUntil([] {
    const Ref screen = ShowroomScreen::Active();
    return screen && SceneManagerShowroom::Instance()->CurrentCarInfo() == screen->SelectedCar() &&
           ShowroomCameraManager::Instance()->IsFrontCamEnabled() && screen->CostBox()->IsActive();
  });
  // Waits a little longer after the car, camera and price box are there, before the next press.
  mGame.Wait(0.6f);
  return isThere;
}

bool PlayedDealer::ShowSide(bool loved) {
  // The button is tapped only when the other side is showing.
  if (SceneManagerShowroom::Instance()->ShowingLovedCar() != loved)
    mGame.Tap(loved ? "DummyLovedButton" : "DummyUnlovedButton");
  return AwaitCar() && SceneManagerShowroom::Instance()->ShowingLovedCar() == loved;
}

// Of two prices, cash is the upper one.
bool PlayedDealer::Buy(CostType currency) {
  const Ref box = ShowroomScreen::Active()->CostBox();
  // With a single price the lower button is the one to tap, whatever the currency.
  const bool hasBoth = box->Size() == CostContainer::SizeMode::Big;
  // Cash and gold are added up, so one comparison serves both currencies. From 20000 cash and 50
  // gold, a price of 15000 cash leaves 5050, less than 20050, and the purchase counts.
  const int before = Player().GetCurrentCash() + Player().GetCurrentGold();
  mGame.Tap(hasBoth && currency == CostType::CASH ? "BlackButtonTop" : "BlackButtonBot");
  if (!mGame.ReachPopUp()) return false;
  mGame.Confirm();
  return Player().GetCurrentCash() + Player().GetCurrentGold() < before;
}

bool PlayedDealer::BuyAndDrive(const std::string& car, CostType currency, bool loved) {
  if (!Enter(car) || !ShowSide(loved) || !Buy(currency) || !mGame.ReachPopUp()) return false;
  if (const Arrival* arrival = ArrivalManager::Instance().GetArrivalForCar(car)) {
    // The remaining time is read before the clock is moved, and one second more puts it past the
    // arrival.
    const int seconds = arrival->GetRemainingSeconds();
    mGame.Tap(kWait);
    mGame.LeaveFor(seconds + 1);
    if (!mGame.StepUntil([&] { return Player().IsCarOwned(car); }) || !mGame.ReachPopUp(300)) return false;
    mGame.Cancel();
    mGame.Tap("BlueButton");
  } else {
    mGame.Confirm();
  }
  // Both ways must end in the workshop with the new car selected, not merely owned.
  return PlayedGarage(mGame).ReachWorkshop() && Player().CurrentlySelectedCarDBKey() == car;
}

/*
 * Sorts the cars, builds them into pages of up to eight, and sends a press on a car to the garage
 * or the dealer. PopulateItemLists is the centre: a new sort order, a car that was given and
 * ShowCar all call it, and CurrentCar, Page and mKeepsPage tell it where to open the list. OnFrame
 * drives the pool that lends graphics to the cars in view. Leaving may have to wait: mWantsToLeave
 * stays set while a snapshot is being taken, and OnFrame asks again until that is over.
 */
#include "screens/garage/car_select/car_select_screen.h"

#include "audio/audio_event.h"
#include "audio/audio_manager.h"
#include "career/feature_car_controller.h"
#include "cars/car_database.h"
#include "economy/arrival_manager.h"
#include "engine/app/screen.h"
#include "engine/kit/text_sprite.h"
#include "guidance/objective_manager.h"
#include "handover/dealer.h"
#include "handover/garage.h"
#include "online/seasons/season_utilities.h"
#include "profile/player_profile.h"
#include "race_scene/race/clean_down_manager.h"
#include "screens/garage/car_select/car_page_list_item.h"
#include "screens/garage/car_select/single_car_select_item.h"
#include "texts/localisation_manager.h"
#include "ui/attention.h"
#include "ui/backgrounds/tiled_background.h"
#include "ui/cameras/gui_camera.h"
#include "ui/controls/dummy_text_button.h"
#include "ui/lists/horizontal_list.h"
#include "ui/stack/screens/dealer_screens.h"
#include "ui/stack/vexa_screen_manager.h"
#include "widgets/bars/common_ui.h"
#include "widgets/bars/xp_stats.h"
#include "widgets/car_info_ui.h"
#include "widgets/panels/pips_element.h"

COMPONENT(CarSelectScreen)

void CarSelectScreen::OnActivate(bool alreadyOnStack) {
  // The key is taken out of the handover, so it counts for one activation. On a fresh visit
  // without one, CurrentCar is emptied here and then falls back to the player's selected car; on a
  // return it stays as it was.
  const std::string wanted = std::exchange(Handover::Garage.OnLoadCar, "");
  if (!alreadyOnStack || !wanted.empty()) CurrentCar = wanted;
  if (CurrentCar.empty()) CurrentCar = Player().CurrentlySelectedCarDBKey();
  // PopulateItemLists reads and clears this, so it is set before the base class is activated. A
  // wanted car goes before the old page, as it may lie on another.
  mKeepsPage = alreadyOnStack && wanted.empty();
  VexaCarouselScreen::OnActivate(alreadyOnStack);
  UpdateSortButtons();
  SetCarsOwnedText();
  if (const Ref wall = VexaScreenManager::Instance()->GetTiledBackground())
    GetHorizontalList()->OnItemMoveEvent.Add(wall, &TiledBackground::SetTextureOffset);
  Screen::Resized.Add(this, &CarSelectScreen::OnScreenResize);
  PlayerProfile::PlayerGivenCar.Add(this, &CarSelectScreen::OnPlayerGivenCar);
}

void CarSelectScreen::OnDeactivate() {
  VexaCarouselScreen::OnDeactivate();
  if (PlayerProfile::Active()) Player().UpdateCurrentPhysicsSetup();
}

void CarSelectScreen::OnFrame() {
  if (!PlayerProfile::Active() || CarouselList()->NumItems() == 0) return;  // it isn't activated yet
  mItemPool.Update();
  if (mWantsToLeave) RequestBackup();
  // The order of the two tests matters: the flag is used up only once attention is free, so a busy
  // moment puts the check off and doesn't cancel it.
  if (Attention::IsFree() && !std::exchange(mHaveCheckedForLevelUp, true))
    CommonUI::Instance()->GetXPStats()->DoLevelUpCheck();
}

void CarSelectScreen::RequestBackup() {
  // The objectives are asked at the first request, not again while it waits for a snapshot.
  // ChooseCar sets mWantsToLeave itself, and so passes by this question.
  if (!mWantsToLeave && !ObjectiveManager::Instance()->GarageCanLeaveScreen()) return;
  mWantsToLeave = SingleCarSelectItem::LoadingCarForSnapshot();
  if (!mWantsToLeave && VexaScreenManager::Instance()->CurrentState() == ScreenManager::State::IDLE)
    VexaCarouselScreen::RequestBackup();
}

// ---- The pages

// Cars that he neither owns nor waits for come last, the slowest first, whatever the order.
std::vector<const CarInfo*> CarSelectScreen::SortedCars(GarageSortOrder order) {
  const bool byTier = order == GarageSortOrder::TierAscending || order == GarageSortOrder::TierDecending;
  const bool isDescending =
      order == GarageSortOrder::NameDecending || order == GarageSortOrder::TierDecending;
  // Tuples compare from left to right. For the name orders tier and index are the same for every
  // car, which leaves the name to decide; for the tier orders the name settles ties of tier and
  // index. Upper case keeps small letters from sorting after all capitals.
  const auto rank = [byTier](const CarInfo* car) {
    const CarGaragePtr own = Player().GetCarFromID(car->Key);
    const int index = own ? own->CurrentPPIndex : car->BasePerformanceIndex;
    return std::tuple(byTier ? car->BaseCarTier : eCarTier::TIER_1, byTier ? index : 0,
                      ToUpper(CarDatabase::Instance().GetCarShortName(car->Key)));
  };
  std::vector<const CarInfo*> cars = CarDatabase::Instance().GetAllCars();
  // Moves the cars that he owns or waits for to the front and returns the range of the rest, so
  // others.begin() is the border between the two groups.
  const auto others = std::ranges::stable_partition(cars, [](const CarInfo* car) {
    return Player().IsCarOwned(car->Key) || ArrivalManager::Instance().isCarOnOrder(car->Key);
  });
  std::ranges::stable_sort(cars.begin(), others.begin(), {}, rank);
  // Just the front group is turned round; the rest keeps its rising order by index.
  if (isDescending) std::reverse(cars.begin(), others.begin());
  std::ranges::stable_sort(others, {}, &CarInfo::BasePerformanceIndex);
  return cars;
}

void CarSelectScreen::PopulateItemLists() {
  constexpr size_t kOnPage = CarPageListItem::NUM_CARS_ON_PAGE;
  // Kept before the rebuilding starts, because SelectedItemChanged overwrites Page. The loop below
  // has a page of its own that hides this one.
  const int page = Page;
  VexaCarouselScreen::PopulateItemLists();
  // This empties the pool's list of items, so it has to come before the pages, whose cars enter
  // themselves in it.
  mItemPool.InitPool(1, CarDisplayTemplate, 12, Center);
  HorizontalList& list = *GetHorizontalList();
  list.DesiredMenuItemWidth = GUICamera::ScreenWorldWidth();
  const std::vector<const CarInfo*> cars = SortedCars(Player().OptionGarageSortOrder);
  // 19 cars make pages of 8, 8 and 3; the car at place 17 is then on page 17 / 8 = 2, the third.
  for (size_t first = 0; first < cars.size(); first += kOnPage) {
    const Ref page = ListItemTemplate()->Build(list.Owner())->Get<CarPageListItem>();
    page->Create(std::span(cars).subspan(first, std::min(kOnPage, cars.size() - first)),
                 {list.ItemWidth(), list.Height}, mItemPool);
    AddListItem(0, page);
  }
  const auto current = std::ranges::find(cars, CurrentCar, &CarInfo::Key);
  // A key that isn't in the list opens the first page.
  const auto place = current == cars.end() ? 0 : static_cast<size_t>(current - cars.begin());
  Pips->SetNumPips(list.NumItems());
  // The exchange makes mKeepsPage hold for one rebuilding; the next one goes to the page of
  // CurrentCar again, unless the flag is set anew.
  list.SetSelectedIndex(std::exchange(mKeepsPage, false) ? page : static_cast<int>(place / kOnPage));
  MarkAllItemsAddedToCarousels();
  HighlightTheCorrectCar();
  CarInfoUI::Instance()->SetCurrentCarIDKey(CurrentCar, true);
}

void CarSelectScreen::SelectedItemChanged(ListItem*) {
  Page = GetHorizontalList()->SelectedIndex();
  Pips->SetActivePip(Page);
}

void CarSelectScreen::OnPlayerGivenCar(const PlayerGivenCarEventArgs&) {
  // The new car can move others to different pages, but the player stays at the page number that
  // he was looking at.
  mKeepsPage = true;
  PopulateItemLists();
  SetCarsOwnedText();
}

void CarSelectScreen::ShowCar(const std::string& carKey) {
  // Changes what this screen marks, while the player's selected car in the profile is left to
  // ChooseCar.
  CurrentCar = carKey;
  PopulateItemLists();
}

// The pages are as wide as the window.
void CarSelectScreen::OnScreenResize() {
  VexaScreenManager::Instance()->ScreenStackHasChanged(true);
}

Ref<SceneObject> CarSelectScreen::FirstCarTransform() const {
  // Needs pages that have been made, with a car on the first: at(0) throws on an empty one. As
  // SortedCars puts owned cars in front, this is normally one of his.
  return CarouselList()->GetItem(0)->Get<CarPageListItem>()->CarItems().at(0)->Owner();
}

void CarSelectScreen::HighlightTheCorrectCar() {
  // Goes over all the cars, so the one that was chosen before loses its mark in the same pass. A
  // locked car isn't marked even if its key is CurrentCar.
  for (SingleCarSelectItem* car : Owner()->GetAllBelow<SingleCarSelectItem>(true))
    car->SetMode(car->CarKey() == CurrentCar && !car->LockedElement() ? CarSelectItemMode::Selected
                                                                      : CarSelectItemMode::Normal);
}

// ---- Choosing

void CarSelectScreen::OnItemClick(ListItem* item) {
  // For a tap this is the car under the finger, otherwise the selected one; a page without either
  // gives null, and the press does nothing.
  const Ref car = item->Get<CarPageListItem>()->PressedCar();
  if (!car) return;
  if (!car->LockedElement()) return ChooseCar(car->CarKey());
  // The dealer stays closed to objectives that come before OfferFreeLivery in the enum, and while
  // a snapshot is being taken.
  const bool isInFirstSteps = Ask::CurrentObjective() < ObjectiveEnum::OfferFreeLivery;
  if (!isInFirstSteps && !SingleCarSelectItem::LoadingCarForSnapshot()) GoToDealer(car->CarKey());
}

// A second press takes him back to the garage with it.
void CarSelectScreen::ChooseCar(const std::string& carKey) {
  // Has to be read before the profile is given the new key below, or each press would look like a
  // second one.
  const bool wasCurrent = carKey == Player().CurrentlySelectedCarDBKey();
  AudioManager::PlaySound(AudioEvent::Frontend_Forward);
  Player().SetCurrentlySelectedCarDBKey(CurrentCar = carKey);
  CarInfoUI::Instance()->SetCurrentCarIDKey(carKey);
  HighlightTheCorrectCar();
  // The override is asked on a second press alone, and can keep him here. Otherwise the flag makes
  // OnFrame request the way back, which then waits for a running snapshot.
  if (wasCurrent && !ObjectiveManager::Instance()->OnCarSelectCarTapOverride()) mWantsToLeave = true;
}

void CarSelectScreen::GoToDealer(const std::string& carKey) {
  if (!ArrivalManager::Instance().isCarOnOrder(carKey))
    return VexaScreenManager::Instance()->PushScreen(ScreenID::Manufacturer);
  // A car on order is opened directly in the showroom of its manufacturer. The handover is filled
  // before the push, so that it is ready when the showroom opens.
  Handover::Dealer.ScreenMode = ShowroomMode::Manufacturer;
  Handover::Dealer.CurrentManufacturer = CarDatabase::Instance().GetCar(carKey)->ManufacturerID;
  Handover::Dealer.LastSelectedCar = carKey;
  VexaScreenManager::Instance()->PushScreen(ScreenID::Showroom);
}

// ---- Below the pages

void CarSelectScreen::SetSortOrder(GarageSortOrder order) {
  // The exchange stores the order and returns the old one, so pressing the chosen button again
  // rebuilds nothing.
  if (std::exchange(Player().OptionGarageSortOrder, order) == order) return;
  PopulateItemLists();
  UpdateSortButtons();
  CleanDownManager::Instance()->OnCarSort();
}

void CarSelectScreen::UpdateSortButtons() {
  constexpr Colour kChosen{1, 0.6f, 0.15f};
  const std::string first = CarInfo::TierStringShort(eCarTier::TIER_1, true),
                    last = CarInfo::TierStringShort(eCarTier::TIER_5, true);
  const std::tuple<DummyTextButton*, GarageSortOrder, std::string> buttons[] = {
      {SortNameAscendingButton, GarageSortOrder::NameAscending, "A-Z"},
      {SortNameDecendingButton, GarageSortOrder::NameDecending, "Z-A"},
      {SortTierAscendingButton, GarageSortOrder::TierAscending, first + "-" + last},
      {SortTierDecendingButton, GarageSortOrder::TierDecending, last + "-" + first}};
  for (const auto& [button, order, label] : buttons) {
    const bool isChosen = order == Player().OptionGarageSortOrder;
    button->SetText(label, true, true);
    button->SetCurrentState(isChosen ? BaseRuntimeControl::State::Highlight
                                     : BaseRuntimeControl::State::Active);
    button->GetTextSprite()->Tint = isChosen ? kChosen : Colours::White;
  }
}

void CarSelectScreen::SetCarsOwnedText() {
  // A car counts towards the total if it passes both tests, so the total can be smaller than the
  // number of cars on the pages.
  const auto total = std::ranges::count_if(CarDatabase::Instance().GetAllCars(), [](const CarInfo* car) {
    return FeatureCarController::AllowCarInShowroom(car->Key) &&
           SeasonUtilities::CanCarBeUnlockedBySeason(*car);
  });
  CarsOwnedText->Text = Format("{0} {1}/{2}", LocalisationManager::Translate("TEXT_STATS_SCREEN_CARS_OWNED:"),
                               static_cast<int>(Player().CarsOwned.size()), static_cast<int>(total));
}

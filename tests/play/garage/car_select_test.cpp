// Choosing among the player's cars.
#include <gmock/gmock.h>

#include "cars/car_database.h"
#include "economy/arrival_manager.h"
#include "engine/object/world.h"
#include "handover/game_systems.h"
#include "profile/player_profile.h"
#include "screens/garage/car_select/car_select_screen.h"
#include "screens/garage/car_select/single_car_select_item.h"
#include "screens/garage/car_select/single_car_select_item_gfx.h"
#include "support/on_screen.h"
#include "support/played_garage.h"
#include "ui/lists/horizontal_list.h"
#include "ui/stack/screens/garage_screens.h"
#include "ui/stack/screens/home_screens.h"
#include "ui/stack/screens/system_screens.h"
#include "ui/stack/vexa_screen_manager.h"

namespace {

class MyCars : public testing::Test {
 protected:
  // Every fourth car of the catalogue is his. An older version of the game has graded them otherwise.
  MyCars() {
    // The last argument changes from one given car to the next: true for number 0, false for 4,
    // true for 8. Taking each index from 999 turns the grades round, so that 300 is stored as 699
    // and the game has something to put right when it loads.
    PlayedGarage::StorePlayer(mComputer, [](PlayerProfile& player) {
      const auto cars = CarDatabase::Instance().GetAllCars();
      for (size_t i = 0; i < cars.size(); i += 4)
        player.GiveCar(cars[i]->Key, static_cast<int>(i % 3), 0, false, i % 8 == 0);
      for (const CarGaragePtr& car : player.CarsOwned) car->CurrentPPIndex = 999 - car->CurrentPPIndex;
    });
    // The game is made only now, after the player is stored, because it reads him as it starts.
    // That is why it is optional.
    mGame.emplace(mComputer);
  }
  void Enter() {
    PlayedGarage garage(*mGame);
    ASSERT_TRUE(garage.Enter());
    garage.PressTile(WorkshopScreen::MenuItems::CarSelect);
    ASSERT_TRUE(mGame->Reach(ScreenID::CarSelect));
    mGame->Wait(2);
  }
  // Sorts by the order the player has chosen at the time of the call, so the result changes once a
  // sort button is tapped.
  static std::vector<const CarInfo*> InOrder() {
    return CarSelectScreen::SortedCars(Player().OptionGarageSortOrder);
  }
  void TurnToFirstPage() {
    for (int page = 0; page < 2; ++page) mGame->Press("LeftArrow");
    mGame->Wait(1);
  }

  Computer mComputer;
  std::optional<PlayedGame> mGame;
};

TEST_F(MyCars, OneClickChoosesACarAndASecondTakesItToTheGarage) {
  Enter();
  TurnToFirstPage();
  // Takes the second car in the list, or the third if the second is already his current one.
  // Otherwise the tap would count as the second click and leave the screen.
  const std::string other = InOrder()[InOrder()[1]->Key == Player().CurrentlySelectedCarDBKey() ? 2 : 1]->Key;
  mGame->Tap(other);
  EXPECT_EQ(Player().CurrentlySelectedCarDBKey(), other);
  mGame->Wait(1);
  mGame->Picture("CarSelect");
  EXPECT_EQ(mGame->CurrentScreen(), ScreenID::CarSelect);
  mGame->Press("Return");
  EXPECT_TRUE(PlayedGarage(*mGame).ReachWorkshop());
}

TEST_F(MyCars, OwnedCarsFollowTheChosenOrderAndTheOthersAlwaysRise) {
  Enter();
  mGame->Tap("SortTierDecendingButton");
  const std::vector<const CarInfo*> cars = InOrder();
  // His own cars come first in the list, so cutting it at the number he owns parts them from the
  // rest.
  const auto owned = std::span(cars).first(Player().CarsOwned.size()),
             others = std::span(cars).subspan(owned.size());
  EXPECT_TRUE(std::ranges::all_of(owned, [](const CarInfo* car) { return Player().IsCarOwned(car->Key); }));
  // The button sorts only his own cars, here from the highest tier down. The others keep rising by
  // performance whatever is chosen.
  EXPECT_TRUE(std::ranges::is_sorted(owned, std::greater(), &CarInfo::BaseCarTier));
  EXPECT_TRUE(std::ranges::is_sorted(others, {}, &CarInfo::BasePerformanceIndex));
  const Ref current = World::Find(Player().CurrentlySelectedCarDBKey())->Get<SingleCarSelectItem>();
  EXPECT_TRUE(current->IsOnScreen()) << "it opens on his car's page";
  EXPECT_EQ(current->Mode(), CarSelectItemMode::Selected);
}

TEST_F(MyCars, AreGradedAsThisVersionOfTheGameDoes) {
  Enter();
  for (const CarGaragePtr& car : Player().CarsOwned) {
    // A car whose body is still at level 0 must have exactly the catalogue's index, and an
    // upgraded one more than that. The stored, turned-round grades would fail both.
    const bool isAsFound = car->StatusOf(eUpgradeType::BODY).levelFitted == 0;
    const int asFound = car->CarInfo()->BasePerformanceIndex;
    EXPECT_TRUE(isAsFound ? car->CurrentPPIndex == asFound : car->CurrentPPIndex > asFound) << car->CarDBKey;
  }
}

TEST_F(MyCars, HaveALastPageHoweverFewStandOnIt) {
  Enter();
  // The cars are copied because the catalogue they point into is replaced below.
  std::vector<CarInfo> cars;
  for (const CarInfo* car : InOrder()) cars.push_back(*car);
  // The counts go down since each resize cuts the same list shorter. A page holds eight, so 17
  // cars need 3 pages, 16 and 9 need 2, and a single car still gets one.
  for (const size_t count : {17, 16, 9, 1}) {
    cars.resize(count);
    CarDatabase::Instance().SetupCarDatabase(cars);
    auto& screen = Live<CarSelectScreen>();
    screen.ShowCar(cars.back().Key);
    EXPECT_EQ(screen.GetHorizontalList()->NumItems(), (static_cast<int>(count) + 7) / 8) << count << " cars";
  }
}

TEST_F(MyCars, LeafingThroughNeedsFewFramesAndStopsNoPictures) {
  ASSERT_TRUE(mGame->Reach(ScreenID::Home));
  // The second car of the catalogue isn't his, since he has only every fourth. With 500 seconds to
  // go it stays on its way for the whole test.
  ArrivalManager::Instance().AddArrival({.deliveryTimeSecs = 500,
                                         .arrivalType = ArrivalType::Car,
                                         .carId = CarDatabase::Instance().GetAllCars()[1]->Key});
  Enter();
  mGame->Tap("SortTierAscendingButton");
  TurnToFirstPage();
  mGame->Press("RightArrow");
  mGame->Wait(1);
  mGame->Picture("CarSelect-locked");
  // The pages turn faster than the pictures can be taken. Afterwards no car may still be loading
  // for one, and at most two pages of eight cars may exist.
  mGame->Play("key LeftArrow\n+8 key RightArrow\n+2 key RightArrow\n+2 key RightArrow");
  mGame->Wait(2);
  EXPECT_FALSE(SingleCarSelectItem::LoadingCarForSnapshot());
  EXPECT_LE(World::FindAll<SingleCarSelectItemGFX>(true).size(), 16u);
  mGame->Press("Escape");
  EXPECT_TRUE(mGame->Reach(ScreenID::Workshop, 60));
}

TEST_F(MyCars, ADeliveryIsCountedAndShownAndNothingElseTurnsThePage) {
  Enter();
  const std::string ordered = CarDatabase::Instance().GetAllCars()[1]->Key;
  const auto page = [] { return Live<CarSelectScreen>().GetHorizontalList()->SelectedIndex(); };
  // Gives an empty string when no car on the screen is selected.
  const auto chosen = [] {
    for (const SingleCarSelectItem* car : World::FindAll<SingleCarSelectItem>())
      if (car->Mode() == CarSelectItemMode::Selected) return car->CarKey();
    return std::string();
  };
  // Goes well away from the first page, so that a jump back to it would be noticed when the window
  // changes its size.
  for (int pages = 0; pages < 3; ++pages) mGame->Press("RightArrow");
  mGame->Wait(1);
  const int farther = page();
  ASSERT_GT(farther, 1);
  mGame->Play("resize 1400x720");
  mGame->Wait(1);
  EXPECT_EQ(page(), farther);

  const std::string count = TextOf(LiveScreen(), "CarsOwnedText");
  ArrivalManager::Instance().AddArrival(
      {.deliveryTimeSecs = 1, .arrivalType = ArrivalType::Car, .carId = ordered});
  // Being away for two seconds outlasts the delivery of one second, so the car arrives meanwhile
  // and is announced on return.
  mGame->LeaveFor(2);
  ASSERT_TRUE(mGame->ReachPopUp());
  EXPECT_NE(TextOf(LiveScreen(), "CarsOwnedText"), count);
  mGame->Confirm();
  mGame->Wait(1);
  EXPECT_EQ(chosen(), ordered);
  EXPECT_TRUE(World::Find(ordered)->Get<SingleCarSelectItem>()->IsOnScreen());
  EXPECT_NE(Player().CurrentlySelectedCarDBKey(), ordered) << "it is only shown to him";
}

TEST_F(MyCars, CanBeLeftAfterANewStartHasInterruptedAPicture) {
  ASSERT_TRUE(PlayedGarage(*mGame).Enter());
  // Opened directly and not through Enter, whose wait could let the loading finish. The restart
  // has to strike while a car is being loaded for its picture.
  VexaScreenManager::Instance()->PushScreen(ScreenID::CarSelect);
  ASSERT_TRUE(mGame->StepUntil(&SingleCarSelectItem::LoadingCarForSnapshot));
  GameSystems::KickBackToSafePlaceAndReload(KickbackReason::AssetDBChanged);
  ASSERT_TRUE(mGame->Reach(ScreenID::Splash));
  // The interrupted loading must leave nothing behind that keeps the screen from opening, or from
  // being left, in the new start.
  Enter();
  mGame->Press("Escape");
  EXPECT_TRUE(mGame->Reach(ScreenID::Workshop));
}

}  // namespace

// Buying, receiving and fitting parts, and the mechanic's tuning.
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "cars/car_info.h"
#include "cars/car_physics_setup_creator.h"
#include "cars/livery_unlock_database.h"
#include "data/currency_database.h"
#include "economy/arrival_manager.h"
#include "engine/object/world.h"
#include "engine/sound/sound.h"
#include "handover/garage.h"
#include "profile/player_profile.h"
#include "race/race_results_tracker.h"
#include "screens/garage/scene_manager_garage.h"
#include "screens/garage/upgrades/tuning_screen.h"
#include "screens/garage/upgrades/upgrade_prices.h"
#include "support/on_screen.h"
#include "support/played_garage.h"
#include "support/purse.h"
#include "ui/popups/pop_up_manager.h"
#include "ui/stack/screens/garage_screens.h"
#include "ui/stack/screens/shop_screens.h"
#include "ui/stack/vexa_screen_manager.h"
#include "visuals/car/car_visuals.h"

namespace {

using Mode = TuningScreen::BlueButtonPressMode;
constexpr eUpgradeType kEngine = eUpgradeType::ENGINE;

// A copy, so it has to be asked for again after each purchase.
CarUpgradeStatus Engine() {
  return Player().GetCurrentCar()->StatusOf(kEngine);
}
// The stage must exist for the current car, as the pointer is followed unchecked.
const CarUpgradeData& EngineStage(int stage) {
  return *Player().GetCurrentCar()->CarInfo()->Upgrade(kEngine, stage);
}

// A rich player, so far from his next level that nothing comes in between.
void Store(Computer& computer, CarUpgradeStatus engine) {
  // The status holds the stage owned and then the stage fitted: {4, 3} is a fourth part that has
  // come but isn't on the car yet. It is written before the game starts, which then loads it like
  // any saved player.
  PlayedGarage::StorePlayer(computer, [engine](PlayerProfile& player) {
    player.AddCash(200000);
    player.AddGold(500);
    for (int i = 0; i < 30; ++i) player.IncrementPlayerLevel();
    player.GetCurrentCar()->StatusOf(kEngine) = engine;
  });
}

// A failed ASSERT in here leaves this function and not the test that called it.
void Open(PlayedGame& game) {
  PlayedGarage garage(game);
  ASSERT_TRUE(garage.Enter());
  ASSERT_TRUE(garage.EnterUpgrades(kEngine));
}

// It ends with the confirmation. Whatever popup follows is left to the caller, who may want to
// read it.
void Buy(PlayedGame& game, const char* button) {
  game.Tap(button);
  ASSERT_TRUE(game.ReachPopUp());
  game.Wait(0.5f);
  game.Confirm();
}

TEST(Upgrades, KeysAreHeardAsClicksAre) {
  Computer computer;
  Store(computer, {});
  PlayedGame game(computer);
  Open(game);
  // The capture lives for one key press, so each list holds the sounds of that key alone.
  const auto heardAfter = [&](const char* key) {
    const SoundCapture sounds;
    game.Press(key);
    return sounds.Posts();
  };
  EXPECT_THAT(heardAfter("DownArrow"), testing::ElementsAre("Play Frontend/Forward"));
  EXPECT_THAT(heardAfter("DownArrow"), testing::IsEmpty()) << "there is no stage below";
  EXPECT_THAT(heardAfter("RightArrow"), testing::ElementsAre("Play Frontend/MapScroll"));
  EXPECT_THAT(heardAfter("Return"), testing::Contains("Play Frontend/Forward"));
}

// The question names a price, and no part.
TEST(Upgrades, APressOnAPriceMeansNoPartThatHeChoosesInTheSameMoment) {
  Computer computer;
  Store(computer, {1, 1});
  PlayedGame game(computer);
  Open(game);
  for (const char* choice : {"key RightArrow", "wheel -1", "key DownArrow"})
    for (const char* meanwhile : {"", "+1 "}) {
      // The choice comes either in the same moment as the release or, with "+1 ", just after it,
      // as in "+6 release", "+1 key RightArrow". In both cases the price pressed may no longer be
      // that of the part selected, so no question may appear.
      game.Play(Format("press BlackButtonTop\n+6 release\n{0}{1}", meanwhile, choice));
      EXPECT_FALSE(game.ReachPopUp(30)) << meanwhile << choice;
      // Brings the selector back to the proposed stage, as the choice just made may have moved it
      // and the next round needs the same start.
      Live<TuningScreen>().GoViewUpgrade(kEngine);
      game.Wait(0.5f);
    }
  // The counterpart: the arrow is still held when Return goes down, yet it came first, so the
  // purchase is meant for the part it chose.
  game.Play("key down RightArrow\n+1 key down Return\n+5 key up RightArrow\nkey up Return");
  EXPECT_TRUE(game.ReachPopUp(30)) << "one key after the other is no such moment, however slow the computer";
}

TEST(Upgrades, APartIsPaidFittedAndSavedAtOnce) {
  Computer computer;
  Store(computer, {});
  computer.Run([](PlayedGame& game) {
    // There has to be a result to lose: looking at parts must keep Best, and fitting one must
    // clear it.
    RaceResultsTracker::SetYou(std::make_shared<RaceResultsData>());
    Open(game);
    game.Picture("Tuning");
    EXPECT_TRUE(RaceResultsTracker::Best) << "a look at the parts makes the car no faster";
    const int cash = Player().GetCurrentCash(), index = Player().GetCurrentCar()->CurrentPPIndex;
    game.Press("Return");
    ASSERT_TRUE(game.ReachPopUp());
    game.Wait(0.5f);
    game.Confirm();
    game.Picture("Tuning-fitted");
    EXPECT_EQ(Player().GetCurrentCash(), cash - EngineStage(1).CostInCash());
    // Stage 1 is on the car now, so the selector has moved on to the next one to buy.
    EXPECT_EQ(Live<TuningScreen>().SelectedStage(), 2);
    EXPECT_FALSE(RaceResultsTracker::Best);
    // Loaded from storage under the same name, so it shows what was saved and not what the running
    // game has in memory.
    PlayerProfile stored(Player().Name());
    ASSERT_TRUE(stored.Load());
    EXPECT_EQ(stored.GetCurrentCar()->StatusOf(kEngine), (CarUpgradeStatus{1, 1}));
    game.Wait(1);
    EXPECT_GT(Player().GetCurrentCar()->CurrentPPIndex, index);
  });
}

TEST(Upgrades, WhatWasOnlyLookedAtIsNotRaced) {
  Computer computer;
  Store(computer, {});
  PlayedGame game(computer);
  PlayedGarage garage(game);
  ASSERT_TRUE(garage.Enter());
  // Brings the setup up to date before its power is noted, as this is the value to compare with
  // after the visit.
  Player().UpdateCurrentPhysicsSetup();
  const int power = Player().PlayerPhysicsSetup->New.HP;
  ASSERT_TRUE(garage.EnterUpgrades(kEngine));
  // The second Escape arrives while the first is still being carried out, and must neither get
  // lost in between nor keep the looked-at part on the car.
  game.Play("key Escape\n+3 key Escape");
  ASSERT_TRUE(garage.ReachWorkshop()) << "however often he asks to leave";
  EXPECT_EQ(Player().PlayerPhysicsSetup->New.HP, power);
}

TEST(Upgrades, AnImportForCashIsWaitedForAndThenFitted) {
  Computer computer;
  Store(computer, {3, 3});
  PlayedGame game(computer);
  Open(game);
  game.Picture("Tuning-import");
  game.Press("Return");
  ASSERT_TRUE(game.ReachPopUp());
  game.Wait(0.5f);
  game.Confirm();
  ASSERT_TRUE(game.ReachPopUp());
  // The second popup is closed without an answer, which leaves the part on its way: paid for, but
  // the status stays {3, 3}.
  PopUpManager::Instance()->KillPopUp();
  game.Wait(0.5f);
  EXPECT_EQ(Engine(), (CarUpgradeStatus{3, 3}));
  EXPECT_EQ(Live<TuningScreen>().ActionMode(), Mode::DeliverPart);
  game.Picture("Tuning-waiting");

  // Away for the full delivery time. After that the part is there but not fitted, so Return now
  // fits it instead of buying.
  game.LeaveFor(60.0 * CurrencyDatabase::PartDeliveryTime(eCarTier::TIER_1));
  game.Wait(2);
  game.CloseNotices();
  ASSERT_EQ(Live<TuningScreen>().ActionMode(), Mode::FitPart);
  game.Press("Return");
  EXPECT_EQ(Engine(), (CarUpgradeStatus{4, 4}));
  EXPECT_EQ(Live<TuningScreen>().SelectedStage(), 5);
}

// Here the second popup is answered with its first button, and the part arrives at once. The
// status goes from {3, 3} to {4, 3} with the index unchanged, and to {4, 4} with a higher one.
TEST(Upgrades, TheCourierBringsAPartAndOnlyFittingItMakesTheCarFaster) {
  Computer computer;
  Store(computer, {3, 3});
  PlayedGame game(computer);
  Open(game);
  const int index = Player().GetCurrentCar()->CurrentPPIndex;
  game.Press("Return");
  ASSERT_TRUE(game.ReachPopUp());
  game.Wait(0.5f);
  game.Confirm();
  ASSERT_TRUE(game.ReachPopUp());
  CurrentPopUp()->Buttons.front().Action();
  game.Wait(1);
  EXPECT_EQ(Engine(), (CarUpgradeStatus{4, 3}));
  EXPECT_EQ(Player().GetCurrentCar()->CurrentPPIndex, index);
  game.Press("Return");
  game.Wait(1);
  EXPECT_EQ(Engine(), (CarUpgradeStatus{4, 4}));
  EXPECT_GT(Player().GetCurrentCar()->CurrentPPIndex, index);
}

TEST(Upgrades, GoldAndFreeUpgradesNeedNoDelivery) {
  Computer computer;
  Store(computer, {3, 3});
  PlayedGame game(computer);
  Open(game);
  Player().AddFreeUpgrade(5);
  // Gold is noted with the price of stage 4 already taken off. Stage 5 is then covered by the free
  // upgrade, so at the end neither gold nor cash may have moved any further.
  const int cash = Player().GetCurrentCash(), gold = Player().GetCurrentGold() - EngineStage(4).GoldPrice();
  Buy(game, "BlackButtonBot");
  EXPECT_EQ(Engine(), (CarUpgradeStatus{4, 4}));
  game.Wait(2);
  game.CloseNotices();  // of his tyres
  game.Picture("Tuning-free");
  game.Press("Return");
  ASSERT_TRUE(game.ReachPopUp());
  game.CloseNotices();
  EXPECT_EQ(Engine(), (CarUpgradeStatus{5, 5}));
  // Stage 5 is the last, so the selector has nowhere to go and stays.
  EXPECT_EQ(Live<TuningScreen>().SelectedStage(), 5);
  EXPECT_EQ(Player().GetFreeUpgradesLeft(5), 0);
  EXPECT_EQ(Player().GetCurrentGold(), gold);
  EXPECT_EQ(Player().GetCurrentCash(), cash);
}

TEST(Upgrades, ProposesAStageAndKeepsTheSelectorWithinReach) {
  Computer computer;
  Store(computer, {});
  PlayedGame game(computer);
  Open(game);
  // Normally the proposal is a part owned but not fitted, else the next to buy: {2, 1} gives 2 and
  // {2, 2} gives 3. In express mode the unfitted part is passed over, so {2, 1} gives 3, and {5,
  // 3} has nothing left to buy and stays at 3. The highest stage within reach is one above the
  // stage owned, and at most 5.
  const struct {
    CarUpgradeStatus Status;
    bool Express, OnOwned;
    int Proposed;
    Mode Action;
    int Highest;
  } cases[] = {{{2, 2}, false, false, 3, Mode::BuyPart, 3}, {{2, 1}, false, false, 2, Mode::FitPart, 3},
               {{2, 2}, false, true, 2, Mode::None, 3},     {{5, 5}, false, false, 5, Mode::None, 5},
               {{2, 1}, true, false, 3, Mode::BuyPart, 3},  {{5, 3}, true, false, 3, Mode::None, 5}};
  for (const auto& row : cases) {
    Player().GetCurrentCar()->StatusOf(kEngine) = row.Status;
    // The status was changed behind the game's back, so the setup has to follow before the screen
    // is asked again.
    Player().UpdateCurrentCarSetup();
    Handover::Garage.ExpressMode = row.Express;
    Handover::Garage.StartScreenOnCurrentOwned = row.OnOwned;
    Live<TuningScreen>().GoViewUpgrade(kEngine);
    EXPECT_EQ(Live<TuningScreen>().SelectedStage(), row.Proposed) << &row - cases;
    EXPECT_EQ(Live<TuningScreen>().ActionMode(), row.Action) << &row - cases;
    // No row starts more than two stages below its highest, so three presses also push against the
    // end.
    for (int i = 0; i < 3; ++i) game.Press("UpArrow");
    EXPECT_EQ(Live<TuningScreen>().SelectedStage(), row.Highest) << &row - cases;
  }
}

TEST(Upgrades, CostNothingToWhoCannotPayAndOnlyGoldAtTheTrack) {
  Computer computer;
  Store(computer, {});
  PlayedGame game(computer);
  Open(game);
  // The gold stays, so the popup is about the cash that the first stage costs.
  SetCash(0);
  game.Press("Return");
  ASSERT_TRUE(game.ReachPopUp());
  EXPECT_EQ(Engine(), CarUpgradeStatus{});
  EXPECT_EQ(Player().GetCurrentCash(), 0);

  // Even with a free upgrade at hand, stage 1 must cost at least 1 gold here. The exchange hands
  // back the last price and keeps the new one, so each stage is compared with the one before it
  // and none may be cheaper.
  Player().AddFreeUpgrade(1);
  int before = 1;
  for (int stage = 1; stage <= 5; ++stage) {
    const ItemCost cost = UpgradePrices::Of(*Player().GetCurrentCar(), EngineStage(stage), true);
    EXPECT_EQ(cost.CashCost, 0);
    EXPECT_GE(cost.GoldCost, std::exchange(before, cost.GoldCost));
  }
}

// A screen pushed on top leaves the tuning screen on the stack, and the mode with it. Going back
// to the workshop takes the tuning screen off, and the mode must end there, or the next visit
// would show the track's prices.
TEST(Upgrades, TheTracksPricesOutlastAVisitToTheShopButNotTheScreen) {
  Computer computer;
  Store(computer, {});
  PlayedGame game(computer);
  Open(game);
  Handover::Garage.ExpressMode = true;
  VexaScreenManager::Instance()->PushScreen(ScreenID::ShopOverview);
  ASSERT_TRUE(game.Reach(ScreenID::ShopOverview));
  EXPECT_TRUE(Handover::Garage.ExpressMode);

  VexaScreenManager::Instance()->PopToScreen(ScreenID::Workshop);
  ASSERT_TRUE(game.Reach(ScreenID::Workshop));
  EXPECT_FALSE(Handover::Garage.ExpressMode);
}

TEST(Upgrades, TheAgentSpeaksOfSmokeOnceInAVisit) {
  Computer computer;
  // From stage 2 there are just three parts left to buy, 3, 4 and 5: one for each call of smokes
  // below.
  Store(computer, {2, 2});
  PlayedGame game(computer);
  Open(game);
  const auto smokes = [&game] {
    Buy(game, "BlackButtonBot");
    const bool isSaid = game.ReachPopUp() && PopUpTitle() == "TEXT_POPUPS_NAG_WHEELSPIN_TITLE";
    if (!isSaid) return false;
    game.Wait(0.5f);
    game.Picture("Tuning-smoke");
    game.Confirm();
    return true;
  };
  EXPECT_TRUE(smokes());
  // Covering the screen and coming back is still the same visit, so the next purchase stays
  // silent. Going out to the workshop and in again begins a new one.
  VexaScreenManager::Instance()->PushScreen(ScreenID::Customise);  // as a new level is shown
  game.Wait(0.5f);
  game.Press("Escape");
  ASSERT_TRUE(game.Reach(ScreenID::Tuning));
  EXPECT_FALSE(smokes());
  game.Press("Escape");
  ASSERT_TRUE(PlayedGarage(game).ReachWorkshop() && PlayedGarage(game).EnterUpgrades(kEngine));
  EXPECT_TRUE(smokes());
}

TEST(Upgrades, ALiveryComesOffWithTheBodyThatItNeeds) {
  Computer computer;
  PlayedGarage::StorePlayer(computer, [](PlayerProfile& player) {
    player.GetCurrentCar()->StatusOf(eUpgradeType::BODY) = {2, 2};
    player.GetCurrentCar()->AppliedLiveryName = "test_livery";
  });
  PlayedGame game(computer);
  PlayedGarage garage(game);
  ASSERT_TRUE(garage.Enter());
  ASSERT_TRUE(garage.EnterUpgrades(eUpgradeType::BODY));
  LiveryUnlockDatabase::Instance().ProcessEventAssetDataString(
      R"({"UnlockData": [{"Name": "test_livery", "UnlockLevel": 1}]})");
  // With {2, 2} the selector starts at 3, and this brings it to 2. The loop then goes down to 1,
  // where the livery with its unlock level of 1 still holds, and to 0, where it must come off.
  game.Press("DownArrow");
  for (const auto& [stage, livery] : {std::pair{1, "test_livery"}, {0, ""}}) {
    game.Press("DownArrow");
    game.Press("Return");
    EXPECT_EQ(SceneManagerGarage::Instance()->currentCarVisuals->BodyRestorationStage(), stage);
    EXPECT_EQ(Player().GetCurrentCar()->AppliedLiveryName, livery);
    game.Picture("Tuning-body");
  }
}

TEST(Mechanic, SellsTheOffersOfTheBestCarOwnedUntilTheCarIsTuned) {
  Computer computer;
  PlayedGarage::StorePlayer(computer, [](PlayerProfile& player) {
    // The first car is chosen again after the gift, so the offers of tier 3 must come from a car
    // that he owns but isn't driving.
    const std::string first = player.CurrentlySelectedCarDBKey();
    player.GiveCar("ChevroletCamaroZL1", 0, 0, false, false);
    player.SetCurrentlySelectedCarDBKey(first);
    player.AddGold(100);
  });
  PlayedGame game(computer);
  ASSERT_TRUE(PlayedGarage(game).Enter());
  VexaScreenManager::Instance()->PushScreen(ScreenID::Mechanic);
  ASSERT_TRUE(game.Reach(ScreenID::Mechanic));
  game.Picture("Mechanic");
  // Counted from 0, so entry 1 is the one behind the button "Offer2".
  const MechanicData offer = CurrencyDatabase::CurrentMechanicScreenData(eCarTier::TIER_3).at(1);
  const int gold = Player().GetCurrentGold();
  Buy(game, "Offer2");
  EXPECT_EQ(Player().MechanicTuningRacesRemaining, offer.AmountOfRaces);
  EXPECT_EQ(Player().GetCurrentGold(), gold - offer.Cost);
  // While tuned races remain the offers are gone, and Return leads out to the workshop instead of
  // buying once more.
  EXPECT_FALSE(World::Find("Offer2"));
  game.Wait(0.5f);
  game.Picture("Mechanic-tuned");
  game.Press("Return");
  EXPECT_TRUE(game.Reach(ScreenID::Workshop));
}

}  // namespace

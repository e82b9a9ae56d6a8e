// The shop as it is shipped, with nothing on sale, and with a store behind it.
#include <gmock/gmock.h>

#include "career/boost_nitrous.h"
#include "economy/iap_database.h"
#include "economy/unlimited_fuel_manager.h"
#include "engine/app/screen.h"
#include "handover/story.h"
#include "net/polled_network_state.h"
#include "offers/mini_store_database.h"
#include "offers/purchase.h"
#include "screens/shop/fuel_upgrade_shop_screen.h"
#include "screens/shop/shop_screen.h"
#include "support/on_screen.h"
#include "support/played_game.h"
#include "support/purse.h"
#include "support/servers/scripted_play_games.h"
#include "support/servers/test_store.h"
#include "ui/stack/screens/home_screens.h"
#include "ui/stack/screens/shop_screens.h"
#include "ui/stack/vexa_screen_manager.h"

namespace {

using Result = Store::Result;
using State = ShopScreen::State;
using testing::ElementsAre;

class Shop : public testing::Test {
 protected:
  Shop() { EXPECT_TRUE(mGame.ReachHome()); }
  static State ShopState() {
    const auto* shop = dynamic_cast<ShopScreen*>(VexaScreenManager::Instance()->ActiveScreen());
    return shop ? shop->CurrentState() : State::None;
  }
  void Open(ShopItemType type) {
    Handover::Shop.InitialiseForSelectPurchase(type);
    VexaScreenManager::Instance()->PushScreen(ScreenID::Shop);
    mGame.Wait(0.5f);
  }
  void Answer(TestStore& store, Result result) {
    store.Answer(result);
    mGame.Wait(0.5f);
  }
  // He has 1000 in cash and 10 in gold.
  void TryToBuy(ItemCost cost) {
    SetMoney(1000, 10);
    Purchase purchase{.Item = ItemTypeId("test"), .Cost = cost};
    purchase.PayWith = cost.CashCost > 0 ? CostType::CASH : CostType::GOLD;
    purchase.NotEnoughCashText = purchase.NotEnoughGoldText = "TEXT_POPUPS_INSUFFICIENT_GOLD_BODY_UPGRADE";
    purchase.Begin();
    ASSERT_TRUE(mGame.ReachPopUp());
  }

  PlayedGame mGame;
};

TEST_F(Shop, WithoutAStoreEveryWayInSaysSoAndLeadsBack) {
  const IAPConfiguration& extras = IAPDatabase::Instance().Configuration;
  EXPECT_FALSE(extras.UpgradedGasTankAvailable || extras.UnlimitedFuelActive ||
               extras.WholeTeamConsumableActive)
      << "he would be offered what he can't buy";
  mGame.Tap("ShopButton");
  mGame.Picture("ShopOverview-empty");
  mGame.Tap("CashButton");
  EXPECT_EQ(ShopState(), State::ThereAreNoProducts);
  mGame.Picture("Shop-empty-cash");
  mGame.Press("Escape");
  EXPECT_EQ(mGame.CurrentScreen(), ScreenID::ShopOverview);
  mGame.Press("Escape");

  TryToBuy({.GoldCost = 50});
  EXPECT_THAT(PopUpBody(), testing::HasSubstr("✪40"));
  mGame.Picture("NotEnoughGold");
  mGame.Confirm();
  EXPECT_EQ(mGame.CurrentScreen(), ScreenID::Home) << "he isn't led to empty shelves";

  mGame.Tap("ShopButton");
  mGame.Tap("GoldButton");
  mGame.Picture("Shop-empty");
  mGame.Press("Return");
  EXPECT_EQ(mGame.CurrentScreen(), ScreenID::Home);

  PolledNetworkState::ForceOffline();  // a network wouldn't help
  for (const ShopItemType type :
       {ShopItemType::SuperNitro, ShopItemType::RaceCrew, ShopItemType::DirectPurchase}) {
    Open(type);
    EXPECT_EQ(ShopState(), State::ThereAreNoProducts);
    mGame.Tap("LeaveButton");
    EXPECT_EQ(mGame.CurrentScreen(), ScreenID::Home);
  }
}

TEST_F(Shop, APackIsCreditedOnceAndOnlyWhenItIsPaid) {
  TestStore store;
  const int gold = Player().GetCurrentGold(), cash = Player().GetCurrentCash();
  mGame.Tap("ShopButton");
  mGame.Picture("ShopOverview");
  mGame.Tap("GoldButton");
  mGame.Picture("Shop-gold");
  mGame.Press("Return");
  EXPECT_THAT(store.Asked, ElementsAre()) << "Enter doesn't say which";

  mGame.Tap("Pack1");
  mGame.Picture("Shop-waiting");
  mGame.Tap("Pack0");
  Answer(store, Result::Cancelled);
  EXPECT_EQ(PopUpTitle(), "");
  mGame.Tap("Pack1");
  Answer(store, Result::Failed);
  EXPECT_EQ(PopUpTitle(), "TEXT_UPGRADES_ERROR");
  mGame.Confirm();
  EXPECT_EQ(Player().GetCurrentGold(), gold);

  mGame.Tap("Pack1");
  Answer(store, Result::Bought);
  Answer(store, Result::Bought);
  mGame.Confirm();
  EXPECT_EQ(Player().GetCurrentGold(), gold + 55);
  EXPECT_THAT(store.Asked, ElementsAre("gold2", "gold2", "gold2"));

  // He doesn't wait for the answer.
  mGame.Press("Escape");
  mGame.Tap("CashButton");
  mGame.Play("wheel -1");
  mGame.Wait(1);
  mGame.Picture("Shop-cash");
  mGame.Play(Format("tap {0},400", Screen::Width() / 2));
  mGame.Wait(0.5f);
  mGame.Press("Escape");
  EXPECT_EQ(mGame.CurrentScreen(), ScreenID::ShopOverview);
  Answer(store, Result::Bought);
  EXPECT_EQ(Player().GetCurrentCash(), cash + 450'000);

  mGame.Tap("CashButton");
  PolledNetworkState::ForceOffline();
  mGame.Wait(0.5f);
  EXPECT_EQ(ShopState(), State::NoNetwork);
}

TEST_F(Shop, TheArrowsChooseAPackOnAnyPageAndEnterBuysIt) {
  TestStore store;
  mGame.Tap("ShopButton");
  mGame.Press("RightArrow");
  mGame.Press("Return");
  for (int i = 0; i < 5; ++i) mGame.Press("RightArrow");
  mGame.Wait(1);
  mGame.Picture("Shop-keys");
  mGame.Press("Return");
  mGame.Press("Return");
  EXPECT_THAT(store.Asked, ElementsAre("gold5"));
  Answer(store, Result::Bought);
  mGame.Press("Return");
  EXPECT_THAT(store.Asked, ElementsAre("gold5")) << "that Enter was the popup's";

  mGame.Play("wheel 1");
  mGame.Wait(1);
  mGame.Press("Return");
  EXPECT_THAT(store.Asked, ElementsAre("gold5")) << "the chosen pack is out of sight";
}

TEST_F(Shop, OneProductIsBoughtAtOnceAndTheShopIsLeftHoweverThatEnds) {
  using Product = FuelProduct;
  TestStore store;
  store.Withheld = {"gastank"};
  FuelUpgradeShopScreen::PushWithProduct(Product::UpgradeTank);
  mGame.Wait(0.5f);
  mGame.Tap("BuyButton");
  EXPECT_EQ(PopUpTitle(), "TEXT_UPGRADES_ERROR");
  mGame.Confirm();
  store.Withheld.clear();
  mGame.Tap("BuyButton");
  Answer(store, Result::Cancelled);
  EXPECT_EQ(mGame.CurrentScreen(), ScreenID::FuelUpgradeShop);
  EXPECT_FALSE(Player().HasUpgradedFuelTank);
  mGame.Press("Escape");

  for (const Product product : {Product::UpgradeTank, Product::UnlimitedFuel}) {
    FuelUpgradeShopScreen::PushWithProduct(product);
    mGame.Wait(0.5f);
    mGame.Tap("BuyButton");
    Answer(store, Result::Bought);
    mGame.Confirm();
    EXPECT_EQ(mGame.CurrentScreen(), ScreenID::Home);
  }
  EXPECT_TRUE(Player().HasUpgradedFuelTank);
  EXPECT_TRUE(UnlimitedFuelManager::IsActive());
}

TEST_F(Shop, SellsSuperNitrousAndTheRaceTeam) {
  TestStore store;
  Open(ShopItemType::SuperNitro);
  mGame.Picture("Shop-nitrous");
  mGame.Tap("BuyButton");
  Answer(store, Result::Bought);
  mGame.Confirm();
  EXPECT_TRUE(BoostNitrous::HaveBoostNitrous() && Handover::Story.TryGotoRace);
  EXPECT_EQ(mGame.CurrentScreen(), ScreenID::Home);

  Open(ShopItemType::RaceCrew);
  mGame.Picture("Shop-team");
  mGame.Tap("BuyButton");
  Answer(store, Result::Bought);
  EXPECT_TRUE(Player().IsConsumableActive(eCarConsumables::WholeTeam));
}

TEST_F(Shop, SuperNitrousCountsForItsTierAlthoughHeHasntWaited) {
  TestStore store;
  Handover::Story.TierForChallenge = eCarTier::TIER_2;
  Open(ShopItemType::SuperNitro);
  mGame.Tap("BuyButton");
  mGame.Press("Escape");
  Answer(store, Result::Bought);
  EXPECT_TRUE(BoostNitrous::HaveBoostNitrous() && Player().HasBoughtSuperNitrousForTier(eCarTier::TIER_2));
  EXPECT_FALSE(Handover::Story.TryGotoRace);
}

TEST_F(Shop, TheMiniStoreOffersWhatCoversTheShortage) {
  TestStore store;
  ScriptedPlayGames& platform = ScriptedPlayGames::Install();
  TryToBuy({.GoldCost = 50});
  EXPECT_EQ(PopUpTitle(), "TEXT_POPUPS_INSUFFICIENT_GOLD_TITLE") << "he isn't signed in";
  mGame.Cancel();
  platform.IsSignedIn = true;

  const std::pair<ItemCost, std::vector<std::string>> cases[] = {
      {{.GoldCost = 65}, {"gold2", "gold3", "gold4"}},
      {{.CashCost = 1'001'000}, {"cash4", "cash5", "cash6"}},
      {{.GoldCost = 100, .CashCost = 20'000}, {"cash2", "gold3", "gold4"}},
      {{.GoldCost = 100, .CashCost = 2'000'000}, {"gold3", "gold4", "gold5"}},
      {{.GoldCost = 10, .CashCost = 2'000'000}, {"affordable_gold", "gold1", "gold2"}}};
  for (const auto& [cost, products] : cases) {
    TryToBuy(cost);
    ASSERT_EQ(PopUpTitle(), "TEXT_MINI_STORE_TITLE");
    EXPECT_EQ(CurrentPopUp()->MiniStoreLayoutToShow->products, products);
    mGame.Press("Escape");
    EXPECT_EQ(PopUpTitle(), "");
  }
  TryToBuy({.CashCost = 1'001'001});
  EXPECT_EQ(PopUpTitle(), "TEXT_POPUPS_EARNED_NOT_BOUGHT_TITLE");
  mGame.Confirm();

  TryToBuy({.GoldCost = 10, .CashCost = 20'000});
  mGame.Picture("MiniStore-own-gold");
  mGame.Tap("Slot0");
  EXPECT_EQ(Player().GetCurrentGold(), 0);

  TryToBuy({.GoldCost = 100, .CashCost = 20'000});
  mGame.Wait(8);
  mGame.Picture("MiniStore");
  mGame.Tap("Slot0");
  Answer(store, Result::Bought);
  mGame.Confirm();
  EXPECT_EQ(Player().GetCurrentCash(), 28'500);
  EXPECT_EQ(mGame.CurrentScreen(), ScreenID::Home);

  TryToBuy({.GoldCost = 65});
  for (const char* key : {"LeftArrow", "RightArrow"}) mGame.Press(key);
  mGame.Picture("MiniStore-keys");
  mGame.Press("Return");
  mGame.Wait(0.5f);
  EXPECT_EQ(store.Asked.back(), "gold3");
  Answer(store, Result::Cancelled);

  TryToBuy({.GoldCost = 65});
  mGame.Tap("ShopButton");
  EXPECT_EQ(mGame.CurrentScreen(), ScreenID::ShopOverview);
  EXPECT_EQ(PopUpTitle(), "");
}

}  // namespace

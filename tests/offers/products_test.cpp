// Products for real money, and what they leave behind.
#include <gtest/gtest.h>

#include "assets/asset_database_client.h"
#include "cars/car_stats_calculator.h"
#include "cars/car_upgrade_status.h"
#include "data/ad_database.h"
#include "data/currency_configuration_database.h"
#include "economy/iap_database.h"
#include "offers/product_manager.h"
#include "support/test_assets.h"
#include "support/test_player.h"

namespace {

TEST(Products, AreFoundByTheirIdentifier) {
  TestGame game;
  // The error is announced beforehand because the third load, with the assets cleared, is meant to
  // report it.
  game.ExpectError("has no products");
  TestAssets assets;
  auto* manager = (new SceneObject("Products"))->Add<ProductManager>();
  const auto load = [&] {
    assets.Write();
    AssetDatabaseClient::Instance().LoadDatabaseFromLocalStorage();
    manager->Init();
  };
  assets.AddText("InAppPurchases", VexaAssetTypes::products, R"([
    { "Code": "gold1", "Gold": 10, "GoldBonus": 2, "StickerIndex": 1, "Consumable": 1 },
    { "Code": "gold10", "Gold": 100, "Consumable": 2 }])");
  load();
  // Loading again must replace the list, not add to it: there are still two products at the end,
  // not four.
  load();
  assets.Clear();
  load();
  ASSERT_EQ(manager->Consumables.size(), 2u) << "a catalogue that can't be had leaves the old one";
  const VexaProduct& ten = manager->Consumables[1];
  // The result points into Consumables, so such pointers are taken only after the last load. An
  // identifier may carry a store's prefix, as "a.store.gold1" finds "gold1".
  EXPECT_EQ(manager->GetProductWithID(ten.CodeWithIdentifier()), &ten);
  EXPECT_EQ(manager->GetProductWithID("a.store.gold1"), &manager->Consumables[0]);
  EXPECT_FALSE(manager->GetProductWithID("cash"));
  EXPECT_TRUE(manager->Consumables[0].IsConsumable());
  EXPECT_FALSE(ten.IsConsumable());
}

TEST(Products, GiveWhatThePlayerHasForGood) {
  TestPlayer game;
  game.Systems().Add<CarStatsCalculator>();
  CurrencyConfigurationDatabase::Instance().ProcessEventAssetDataString(
      R"({ "CurrencyData": { "Fuel": { "FuelTankSize": 10 } } })");
  IAPDatabase& products = IAPDatabase::Instance();
  // Items 0 and 1 name a car with a state the code knows. Item 2 has no state, item 3 an unknown
  // one and item 5 an unknown type: applying these three is harmless and leaves them not owned.
  products.ProcessEventAssetDataString(R"({ "UpgradedGasTankSize": 20, "PurchasableItems": [
    { "Type": 1, "Value": "FordGT:unloved" }, { "Type": 0, "Value": "FordGT:loved" }, { "Type": 1, "Value": "FordGT" },
    { "Type": 1, "Value": "FordGT:blue" }, { "Type": 2, "IAPCode": "my.gastank" }, { "Type": 7 }] })");
  const std::vector<PurchasableItem>& items = products.Configuration.PurchasableItems;
  game.Player().GiveCar("MiniCooperS", 0, 0, false, false);  // which he goes on driving
  // Each item is checked just before its own turn, so item 1 must still count as not owned when
  // item 0 has already given the same car unloved.
  for (const PurchasableItem& item : items) {
    EXPECT_FALSE(item.IsOwned()) << item.Value;
    item.Apply();
  }
  const std::vector<bool> owned = {true, true, false, false, true, false};
  for (size_t i = 0; i < items.size(); i++) EXPECT_EQ(items[i].IsOwned(), owned[i]) << i;
  const CarGarageInstance& car = *game.Player().GetCarFromID("FordGT");
  EXPECT_TRUE(CarUpgradeStatus::IsCarLovedOrBetter(car.UpgradeStatus));
  EXPECT_GT(car.CurrentPPIndex, car.CarInfo()->BasePerformanceIndex);
  EXPECT_EQ(products.GetGasTankProductCode(), "my.gastank");

  FuelManager& tank = FuelManager::Instance();
  // The normal tank holds 10. The bought one raises that to 20 and comes full, and spending 5
  // leaves 15.
  EXPECT_EQ(tank.GetFuel(), 20);
  tank.SpendFuel(5);
  // Revoking takes back the tank, so the maximum is 10 again, but the car stays. Applying the tank
  // once more neither fills it to 20 nor loses the 15 that were left.
  for (const PurchasableItem& item : items) item.Revoke();
  EXPECT_FALSE(items[4].IsOwned());
  EXPECT_TRUE(items[1].IsOwned());
  EXPECT_EQ(tank.CurrentMaxFuel(), 10);
  items[4].Apply();
  EXPECT_EQ(tank.GetFuel(), 15) << "only the first tank comes full";
}

TEST(Adverts, FollowTheirConfiguration) {
  AdDatabase& rules = AdDatabase::Instance();
  // The threshold list given here replaces the default, and the one left out keeps its 9, 9, 9.
  // PressForFuel appears twice, and the first entry counts, as the second has no ad space.
  rules.ProcessEventAssetDataString(R"({ "FuelAdPromptShowThreshold": [4], "VideoForRewardConfiguration": [
    { "RewardID": "PressForFuel", "Enabled": true, "AdSpace": "VideoFuel" }, { "RewardID": "PressForFuel" },
    { "RewardID": "NoSuchReward", "AdSpace": "videofuel" }] })");
  EXPECT_EQ(rules.Configuration.FuelAdPromptShowThreshold, std::vector{4});
  EXPECT_EQ(rules.Configuration.FuelAdPromptResetThreshold, (std::vector{9, 9, 9}));
  using ID = VideoForRewardConfiguration::eRewardID;
  EXPECT_TRUE(rules.IsEnabled(ID::PressForFuel));
  EXPECT_EQ(rules.GetConfiguration(ID::PressForFuel)->AdSpace, AdSpace::VideoFuel);
  EXPECT_FALSE(rules.GetConfiguration(ID::WatchForFuelPrompted));
  // An unknown reward name is read as Invalid. Ad space names are case-sensitive, so "videofuel"
  // becomes None.
  EXPECT_EQ(rules.GetConfiguration(ID::Invalid)->AdSpace, AdSpace::None);
}

TEST(Adverts, HaveServicesOfTheirOwnForEachStore) {
  AdDatabase& rules = AdDatabase::Instance();
  rules.ProcessEventAssetDataString(R"({
    "OfferWallConfiguration": [{ "AppStore": "iOS" }, { "AppStore": "GooglePlay" }],
    "PayPerEngagementConfiguration": [
      { "AppStore": "iOS", "Engagements": [{ "Engagement": "UnlockTier2", "ID": "other" }] },
      { "AppStore": "GooglePlay", "Engagements": [{ "Engagement": "Win5Races", "ID": "five" }] }],
    "AdProviderConfiguration": { "Somebody": {
      "Android": { "Priority": 3, "AdSpaces": { "Default": "a1" } },
      "Apple": { "AdSpaces": { "MOTD": "b2" } } } } })");
  using Engagement = PayPerEngagementConfiguration::eEngagement;
  // The entry is chosen by store, not by position: here it is the second, for GooglePlay.
  EXPECT_EQ(rules.GetOfferWallConfiguration(), &rules.Configuration.OfferWallConfiguration[1]);
  EXPECT_EQ(rules.GetPPEEngagementID(Engagement::Win5Races), "five");
  // Known only to the other store, so it yields an empty string. In the same way MOTD, listed for
  // Apple alone, doesn't fall back on "Default" and its "a1".
  EXPECT_EQ(rules.GetPPEEngagementID(Engagement::UnlockTier2), "");
  EXPECT_EQ(rules.GetAdSpace("Somebody", "Default"), "a1");
  EXPECT_EQ(rules.GetAdSpace("Somebody", "MOTD"), "");
  EXPECT_EQ(rules.GetAdSpace("Nobody", "Default"), "");
}

}  // namespace

// The agent's advice to a player who hasn't asked for it. Those that answer say whether he has spoken.
#pragma once

#include <optional>
#include <vector>

#include "cars/physics/e_car_tier.h"
#include "engine/object/callback.h"

class CarInfo;
class CarUpgradeData;

class AgentNagger {
 public:
  static bool DoFacebookFuelNag(const Callback<>& signIn);  // once for each player

  // ---- Upgrades
  static bool CheckUpgradeNowAffordable();  // only of one that is dearer than all that he has known of
  // What he can pay for by now is no news to him: as the game starts, in another car, and after he has been shopping.
  static void OnProfileChanged();
  static void NoticeAnotherCar();
  static void ResetLastUpgradeNags();
  static bool WouldRatherSave();  // for a car of the new tier, than buy a part
  static int GetHighestNaggableUpgradeLevel();
  static bool ShouldShowUpgradeTyres();
  static bool TryNag_UpgradeTyres();

  // ---- A deal after certain races, and its prices (agent_nagger_prices.cpp). No screen uses them.
  using Cars = std::vector<const CarInfo*>;
  using CarFilterForDeal = bool (*)(const CarInfo& car, eCarTier highestUnlocked, eCarTier highestBought);

  static bool DoAgentHasGoldDeal();
  static bool DoesHaveDiscount(const CarInfo& car);
  static CarFilterForDeal VanillaGetCarFilter();
  static Cars FindCriticalPriceCars(const Cars& allCars, const Cars& carsInGarage, eCarTier highestTier);
  // The share of the price, in steps of 5 per cent, at which the car is just beyond his money.
  static std::optional<int> GetDynamicDiscountPercentages(const CarInfo& car);
  static bool ShouldNagSpacing(int& triesSinceLastNag, int nagSpacing);

 private:
  static void OnUpgradeNag();
  static void GoDoAgentDeal();

  // Of this player, since the game's start.
  static inline const CarUpgradeData* sLastCashNag = nullptr;
  static inline std::string sCar;  // in which he last knew what he can pay for
  // For as long as the game runs.
  static inline const CarInfo* sSelectedCar = nullptr;
  static inline bool sTriggeredBuyGold = false;
};

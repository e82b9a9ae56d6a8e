// Knows which special offer runs at the moment, and what it makes of prices and rewards.
//
//   int gold = SpecialOffersController::ApplyDiscount(SpecialOffer::OfferType::Fuel, price);
#pragma once

#include <string>

#include "cars/car_upgrade_data.h"
#include "economy/special_offers_database.h"

class CarInfo;
struct SpecialOfferProfileData;

class SpecialOffersController {
 public:
  using OfferType = SpecialOffer::OfferType;

  static const SpecialOffer* GetCurrentOffer();  // null without one
  static int GetOffer(OfferType type);           // its amount, when it is of this type; else 0
  static SpecialOfferProfileData& GetProfileData(const std::string& name);  // made when there is none

  // Per cent, in whole numbers: what is left over is cut off.
  static int ApplyDiscount(int amount, int discount) { return amount - amount * discount / 100; }
  static int ApplyDiscount(OfferType type, int amount) { return ApplyDiscount(amount, GetOffer(type)); }
  static int ApplyBonus(int amount, int bonus) { return amount + amount * bonus / 100; }
  static int ApplyBonus(OfferType type, int amount) { return ApplyBonus(amount, GetOffer(type)); }

  static int GetCarDiscount(const CarInfo* car, bool loved);
  static int ApplyCarDiscount(int cost, const CarInfo* car, bool loved) {
    return ApplyDiscount(cost, GetCarDiscount(car, loved));
  }
  static bool IsKindOfUpgrade(const std::string& specific);  // or a stage, as an offer may name them
  static int GetUpgradeDiscount(eUpgradeType upgradeType, int upgradeStage);
  static int ApplyUpgradeDiscount(int cost, eUpgradeType upgradeType, int upgradeStage) {
    return ApplyDiscount(cost, GetUpgradeDiscount(upgradeType, upgradeStage));
  }

  // While somebody is buying, an offer neither begins nor ends.
  static void LockClock();
  static void UnlockClock() { mLockedClockTime = 0; }
  static int GetCurrentTime();  // Unix time

  // When the player comes to the home screen: tells him about a running offer, and sees to the reminders.
  static void UpdateAllOffers();

 private:
  static void ShowOfferWelcomeMessage(const SpecialOffer& offer);
  static void ClickedOfferWelcomeMessage();

  static inline int mLockedClockTime = 0;          // 0: not locked
  static inline bool mHasSeenOffer = false;        // in this run of the game
  static inline std::string mWelcomeMessageOffer;  // its name
};

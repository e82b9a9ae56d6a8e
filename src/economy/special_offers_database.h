// Prices that are lower, and rewards that are higher, for a while: the asset "SpecialOffers".
// SpecialOffersController applies them.
#pragma once

#include "assets/configuration_asset_loader.h"

struct SpecialOffer {
  CLASS_ENUM(OfferType, Fuel, Mechanic, LovedCars, UnlovedCars, AllCars, Plates, LiveryCost, LiveryBonus,
             RegRaceBonus, DailyBattleBonus, DailyBattleGold, Upgrades)

  std::string Name;  // under which the profile remembers it
  OfferType Type = OfferType::Fuel;
  // Only for these: cars or manufacturers; kinds of upgrades, or "stage3". None: for all.
  std::vector<std::string> Specifics;
  int Amount = 0;                  // per cent; the gold of DailyBattleGold
  std::string StartDate, EndDate;  // 25/12/2026 18:00:00
  // The player is told so many times, once in each run of the game. The body changes on the last day.
  TextId MessageTitle, MessageBodyNormal, MessageBodyEnd;
  std::string MessageImage;  // a portrait
  TextId MessageCaption;
  int MessageCount = 0;

  bool IsAboutCars() const {
    return Type == OfferType::LovedCars || Type == OfferType::UnlovedCars || Type == OfferType::AllCars;
  }

  RECORD(Name, Type, Specifics, Amount, StartDate, EndDate, MessageTitle, MessageBodyNormal, MessageBodyEnd,
         MessageImage, MessageCaption, MessageCount)
};

struct SpecialOffers {
  std::vector<SpecialOffer> Offers;  // of those that run at the same time, the first one counts
  RECORD(Offers)
};

class SpecialOffersDatabase : public ConfigurationDatabase<SpecialOffers> {
 public:
  SpecialOffersDatabase() : ConfigurationDatabase("SpecialOffers", VexaAssetTypes::xml_configuration_file) {}
  static SpecialOffersDatabase& Instance() {
    static SpecialOffersDatabase database;
    return database;
  }

 protected:
  void OnShutdown() override { Configuration = {}; }
};

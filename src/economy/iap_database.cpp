/*
 * Loads the product settings under their asset name and finds the tank upgrade by searching the
 * product codes.
 */
#include "economy/iap_database.h"

IAPDatabase::IAPDatabase() : ConfigurationDatabase("IAPConfiguration") {}

IAPDatabase& IAPDatabase::Instance() {
  static IAPDatabase database;
  return database;
}

std::string IAPDatabase::GetGasTankProductCode() const {
  // The first match wins, so the list's order matters.
  for (const PurchasableItem& item : Configuration.PurchasableItems)
    if (item.IAPCode.find("gastank") != std::string::npos) return item.IAPCode;
  return "";
}

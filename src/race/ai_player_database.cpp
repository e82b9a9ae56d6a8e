/*
 * Keeps the drivers in a plain list that lookups walk from the front, and falls back on a built-in
 * default wherever no key matches. LoadAIPlayers replaces the whole list, so references to drivers
 * handed out before don't outlive it.
 */
#include "race/ai_player_database.h"

#include "engine/base/random.h"

AIPlayerDatabase& AIPlayerDatabase::Instance() {
  static AIPlayerDatabase database;
  return database;
}

void AIPlayerDatabase::LoadAIPlayers(std::vector<AIDriverData> drivers) {
  mDrivers = std::move(drivers);
  mReady = true;
}

const AIDriverData& AIPlayerDatabase::GetAIDriverData(std::string_view driverDBKey) const {
  // "matchcar" gets the default driver without a search, even if the list held that key.
  return driverDBKey == "matchcar" ? mDefaultDriver : GetSpecificCarDriver(driverDBKey);
}

const AIDriverData& AIPlayerDatabase::GetSpecificCarDriver(std::string_view carForDriver) const {
  for (const AIDriverData& driver : mDrivers)
    if (driver.AIDriverDBKey == carForDriver) return driver;
  return mDefaultDriver;
}

std::string AIPlayerDatabase::GetDriverNumberPlateString(const AIDriverData& driver) const {
  if (!driver.NumberPlateString.empty()) return driver.NumberPlateString;
  if (mNumberPlatePool.empty()) return "ENEMY";
  return GameRandom().Pick(mNumberPlatePool);
}

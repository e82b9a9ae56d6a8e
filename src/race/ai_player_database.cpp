#include "race/ai_player_database.h"

#include "engine/base/random.h"

AIPlayerDatabase& AIPlayerDatabase::Instance() {
  static AIPlayerDatabase database;
  return database;
}

void AIPlayerDatabase::LoadAIPlayers(std::vector<AIDriverData> drivers) {
  mLoads.push_back(std::move(drivers));
  mReady = true;
}

AIDriverData& AIPlayerDatabase::GetAIDriverData(std::string_view driverDBKey) {
  return driverDBKey == "matchcar" ? mDefaultDriver : GetSpecificCarDriver(driverDBKey);
}

AIDriverData& AIPlayerDatabase::GetSpecificCarDriver(std::string_view carForDriver) {
  for (AIDriverData& driver : mLoads.back())
    if (driver.AIDriverDBKey == carForDriver) return driver;
  return mDefaultDriver;
}

std::string AIPlayerDatabase::GetDriverNumberPlateString(const AIDriverData& driver) const {
  if (!driver.NumberPlateString.empty()) return driver.NumberPlateString;
  if (mNumberPlatePool.empty()) return "ENEMY";
  return GameRandom().Pick(mNumberPlatePool);
}

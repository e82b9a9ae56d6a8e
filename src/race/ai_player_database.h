// The drivers whom the player races, by the keys that events name.
#pragma once

#include <list>
#include <string>
#include <string_view>
#include <vector>

#include "cars/physics/ai_driver_data.h"

class AIPlayerDatabase {
 public:
  static AIPlayerDatabase& Instance();

  void LoadAIPlayers(std::vector<AIDriverData> drivers);  // of the career data
  void SetNumberPlatePoolData(std::vector<std::string> plates) { mNumberPlatePool = std::move(plates); }
  bool Ready() const { return mReady; }

  // The stored record itself: what a race writes into it stays. The default driver for an unknown key.
  AIDriverData& GetAIDriverData(std::string_view driverDBKey);
  AIDriverData& GetSpecificCarDriver(
      std::string_view carForDriver);  // "CarSpecificDriver_" and the car's key
  AIDriverData& DefaultAISetupData() { return mDefaultDriver; }
  const std::vector<AIDriverData>& GetAllDrivers() const { return mLoads.back(); }
  // His own plate, or one from the pool.
  std::string GetDriverNumberPlateString(const AIDriverData& driver) const;

 private:
  AIDriverData mDefaultDriver{
      .AIDriverDBKey = "DefaultDriver", .Name = "Driver", .NumberPlateString = "X15 PAM"};
  std::list<std::vector<AIDriverData>> mLoads{
      1};  // the last one counts; a race may still hold a former driver
  std::vector<std::string> mNumberPlatePool;
  bool mReady = false;
};

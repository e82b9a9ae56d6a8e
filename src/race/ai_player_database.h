// The drivers whom the player races, by the keys that events name.
#pragma once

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

  // The default driver for an unknown key.
  const AIDriverData& GetAIDriverData(std::string_view driverDBKey) const;
  const AIDriverData& GetSpecificCarDriver(
      std::string_view carForDriver) const;  // "CarSpecificDriver_" and the car's key
  const AIDriverData& DefaultAISetupData() const { return mDefaultDriver; }
  const std::vector<AIDriverData>& GetAllDrivers() const { return mDrivers; }
  // His own plate, or one from the pool.
  std::string GetDriverNumberPlateString(const AIDriverData& driver) const;

 private:
  AIDriverData mDefaultDriver{
      .AIDriverDBKey = "DefaultDriver", .Name = "Driver", .NumberPlateString = "X15 PAM"};
  std::vector<AIDriverData> mDrivers;
  std::vector<std::string> mNumberPlatePool;
  bool mReady = false;
};

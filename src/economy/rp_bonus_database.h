// The bonuses on respect points that the game was given: the asset "RPBonusConfiguration".
#pragma once

#include "assets/configuration_asset_loader.h"

ENUM(RP_BONUS_TYPE, INVALID, WEEKEND_BONUS, CAR_BONUS, CAR_SPECIFIC_BONUS, CARD_BONUS, PROGRESSION_BONUS,
     FEATURE_CAR_BONUS, MANUFACTURER_BONUS, SEASON_END_BONUS)

// Which of the fields counts depends on the type. Shares: 0.25 is 25 per cent more.
struct RPMultiplierBonus {
  RP_BONUS_TYPE Type = RP_BONUS_TYPE::INVALID;
  std::string StartTime, EndTime;  // 25/12/2026 18:00:00, by the server's clock
  TextId WeekendName;
  float WeekendBonus = 0;
  std::vector<std::string> Cars, Manufacturers;  // keys, ids
  float CarBonus = 0;                            // for each car in the garage, or for the right one
  float BossBonus = 0;                           // for each boss who was beaten
  float ManufacturerBonus = 0;

  RECORD(Type, StartTime, EndTime, WeekendName, WeekendBonus, Cars, Manufacturers, CarBonus, BossBonus,
         ManufacturerBonus)
};

struct RPBonusConfiguration {
  float BonusLimit = 0;  // carried along
  std::vector<RPMultiplierBonus> RPBonuses;
  RECORD(BonusLimit, RPBonuses)
};

class RPBonusDatabase : public ConfigurationDatabase<RPBonusConfiguration> {
 public:
  RPBonusDatabase() : ConfigurationDatabase("RPBonusConfiguration") {}
  static RPBonusDatabase& Instance() {
    static RPBonusDatabase database;
    return database;
  }
};

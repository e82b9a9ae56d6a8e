// The career data: all events, and the numbers that hold for the whole game. The asset "CareerModeJSON".
#pragma once

#include "cars/physics/ai_driver_data.h"
#include "cars/physics/car_gear_change_light_ranges_data.h"
#include "cars/trials/car_performance_index_data.h"
#include "race/race_event_database.h"
#include "race/rewards_multipliers.h"
#include "race/social_data.h"
#include "race/xp_event_data.h"

struct NamedEntry {
  std::string Name;
  RECORD(Name)
};

struct DeliveryData {
  int SpeedUpSecondsPerGold = 0;
  // Minutes that a car of the tier takes, and a part for one.
  int Tier1CarDeliveryTime = 0, Tier1PartDeliveryTime = 0;
  int Tier2CarDeliveryTime = 0, Tier2PartDeliveryTime = 0;
  int Tier3CarDeliveryTime = 0, Tier3PartDeliveryTime = 0;
  int Tier4CarDeliveryTime = 0, Tier4PartDeliveryTime = 0;
  int Tier5CarDeliveryTime = 0, Tier5PartDeliveryTime = 0;

  RECORD(SpeedUpSecondsPerGold, Tier1CarDeliveryTime, Tier1PartDeliveryTime, Tier2CarDeliveryTime,
         Tier2PartDeliveryTime, Tier3CarDeliveryTime, Tier3PartDeliveryTime, Tier4CarDeliveryTime,
         Tier4PartDeliveryTime, Tier5CarDeliveryTime, Tier5PartDeliveryTime)
};

// Where the bars of a car's figures end: horsepower, pounds, newtons, milliseconds.
struct FrontendStatBarData {
  int MaxHorsePower = 0, MaxCarWeight = 0, MaxTyreGrip = 0, MaxGearShiftTime = 0;
  RECORD(MaxHorsePower, MaxCarWeight, MaxTyreGrip, MaxGearShiftTime)
};

// Which hints the player gets that depend on how he drives.
struct IntelligentTutorialConfig {
  bool TutorialRevvingTooMuch = true, TutorialNotPressingTheThrottle = true, TutorialLowRevsAtStart = true,
       TutorialGearTooEarly = true, TutorialGearTwiceTooQuickly = true, TutorialGearTooLate = true,
       TutorialGearDown = true, TutorialNotUsingNitrous = true;

  RECORD(TutorialRevvingTooMuch, TutorialNotPressingTheThrottle, TutorialLowRevsAtStart, TutorialGearTooEarly,
         TutorialGearTwiceTooQuickly, TutorialGearTooLate, TutorialGearDown, TutorialNotUsingNitrous)
};

struct GameData {
  std::vector<AIDriverData> AIDrivers;
  std::vector<NamedEntry> AINumberPlates;
  RaceEventDatabaseData careerModeRaceEvents;
  DeliveryData Deliveries;
  ::RewardsMultipliers RewardsMultipliers;
  CarPerformanceIndexData CarPPData;
  CarGearChangeLightRangesData CarGearLightData;
  FrontendStatBarData FrontendCarStatBarData;
  SocialData Social;
  XPEventData XPEvents;
  std::vector<NamedEntry> FirstNames, SecondNames;          // of drivers without a name of their own
  std::vector<NamedEntry> CarsToExcludeFromRegulationRace;  // keys of cars
  int FuelReplenishTime = 360;                              // seconds for each pip
  int MinimumUpgradeNagSeparationTime = 24;                 // hours
  bool GoldCostOnlyForUnlockedTiers = true;
  // Shown on the home screen so many times, without an end when the count is negative. 0 is no message.
  std::string WelcomeMessage, WelcomeMessageTitle, WelcomeMessageImage, WelcomeMessageCaption;
  int WelcomeMessageId = 0, WelcomeMessageCount = -1;
  bool StartUnlovedInDealerTutorial = true;
  ::IntelligentTutorialConfig IntelligentTutorialConfig;

  RECORD(AIDrivers, AINumberPlates, careerModeRaceEvents, Deliveries, RewardsMultipliers, CarPPData,
         CarGearLightData, FrontendCarStatBarData, Social, XPEvents, FirstNames, SecondNames,
         CarsToExcludeFromRegulationRace, FuelReplenishTime, MinimumUpgradeNagSeparationTime,
         GoldCostOnlyForUnlockedTiers, WelcomeMessage, WelcomeMessageTitle, WelcomeMessageImage,
         WelcomeMessageCaption, WelcomeMessageId, WelcomeMessageCount, StartUnlovedInDealerTutorial,
         IntelligentTutorialConfig)
};

// Says which car is featured at the moment, and what that changes.
#pragma once

#include "career/features/feature_car_config.h"

class FeatureCarController {
 public:
  static constexpr int NumFeatureEvents = 12;
  static const char* GetFeatureLiveryName() { return "Feature"; }

  // The one that has started last; null when there is none. It stays current after its end: ask
  // FeatureExpired().
  static FeatureCarConfig* GetCurrentFeatureCarConfig();
  static void InvalidateFeatureCarCache();

  static FeatureCarConfig* GetFeatureCarConfig(const std::string& car);  // null without one
  static FeatureCarConfig* GetFeatureOf(const RaceEventData& event);     // null for other races
  static std::vector<FeatureCarConfig*> GetManufacturerFeatures(const std::string& manufacturer);
  static int GetManufacturerFeatureIndex(const FeatureCarConfig* feature);  // -1 for a car by itself
  // So many places later in its maker's series; null beyond its ends, and for a car by itself.
  static FeatureCarConfig* FeatureBeside(const FeatureCarConfig& feature, int places);
  static FeatureCarProfileData* GetProfileDataForCar(const std::string& car);

  static int GetFeatureCarPrice(int price, bool loved);  // ask first whether it is the car's:
  static bool IsDiscountedFeatureCar(const std::string& car, bool ignoreIsCarOwned);
  static float FeatureCarShowroomScale(const std::string& car);
  static bool AllowCarInShowroom(const std::string& car);
  static int GetServerTime();  // Unix time; -1 while it isn't known

 private:
  static FeatureCarConfig* FindCurrentFeature();

  static inline FeatureCarConfig* mCurrent = nullptr;
  static inline DateTime mNextStart;  // nothing can begin before
};

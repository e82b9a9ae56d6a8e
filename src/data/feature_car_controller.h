// The car that is featured at the moment, if there is one.
#pragma once

#include "data/feature_car_profile_data.h"

class FeatureCarConfig {
 public:
  FeatureCarProfileData& GetProfileData() { return mProfileData; }

 private:
  FeatureCarProfileData mProfileData;
};

class FeatureCarController {
 public:
  static FeatureCarConfig* GetCurrentFeatureCarConfig() { return nullptr; }
  static int GetFeatureCarPrice(int price, bool /*loved*/) { return price; }
};

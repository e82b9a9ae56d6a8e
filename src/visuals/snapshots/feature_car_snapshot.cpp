#include "visuals/snapshots/feature_car_snapshot.h"

#include "data/cars/feature_car_database.h"
#include "engine/base/at_start.h"

AT_START {
  FeatureCarDatabase::Loaded.Add(&FeatureCarSnapshot::Generate);
}

/*
 * Reads the rules for cars from two content files at the first call and shares that one copy
 * afterwards.
 */
#include "data/car_rules.h"

#include "engine/base/json_record.h"
#include "engine/object/content.h"

template <class T>
static void ReadBuilt(const char* path, T& record) {
  JsonDict dict;
  // Without a readable file the record keeps its defaults.
  if (const auto text = Content::Read(path); text && dict.Read(*text)) ReadRecord(dict, record);
}

CarRules& CarRules::Current() {
  static CarRules rules = [] {
    CarRules built;
    ReadBuilt("data/CarPPData.json", built.CarPPData);
    ReadBuilt("data/CarGearLightData.json", built.CarGearLightData);
    return built;
  }();
  return rules;
}

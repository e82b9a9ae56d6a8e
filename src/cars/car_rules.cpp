/*
 * Reads both rule tables when they are first asked for and hands out one shared object, which
 * callers may change.
 */
#include "cars/car_rules.h"

#include "engine/base/json_record.h"
#include "engine/base/text.h"
#include "engine/object/content.h"

template <class T>
static void ReadBuilt(const char* path, T& record) {
  const JsonDictPtr dict = Content::ReadObject(path);
  if (!dict) throw std::runtime_error(Format("{0} is missing or damaged", path));
  ReadRecord(*dict, record);
}

CarRules& CarRules::Current() {
  // If reading throws, the static stays unmade and the next call tries again.
  static CarRules rules = [] {
    CarRules built;
    ReadBuilt("data/CarPPData.json", built.CarPPData);
    ReadBuilt("data/CarGearLightData.json", built.CarGearLightData);
    return built;
  }();
  return rules;
}

// The names that files about cars hold: of the cars, their liveries and the manufacturers. They are the same
// in every language.
#pragma once

#include <string>
#include <vector>

#include "engine/base/json.h"

struct CarNames {
  static constexpr const char* kCars = "cars/*.json";
  static constexpr const char* kRules = "car_rules.json";

  static bool AreIn(const std::string& path);                      // rather than texts to translate
  static std::vector<std::string> IdsIn(const std::string& path);  // of the texts that name the car itself
  static JsonDict Read(const std::string& path, const JsonValue& json);  // by text id
};

// What a car is like to drive, for somebody who obeys its lights: no launch is better than a perfect one, he has time for each
// change and is never idle for long, and his nitrous does no harm.
#pragma once

#include <optional>

#include "content/cars/records/car_file.h"

struct CarRules;

namespace CarTrials {

struct Fault {
  std::string Field, Text;  // what is wrong, and what to change
};

// `written` is the car as its file has it, `car` the same one completed.
std::optional<Fault> Find(const CarFile& written, const CarFile& car, const CarRules& rules);

}  // namespace CarTrials

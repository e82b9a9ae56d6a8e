// Takes the car below its object through all that it can look like: its paints, its liveries, and its stages
// from wreck to restored.
#pragma once

#include <string>
#include <vector>

#include "engine/object/component.h"

class CarParade : public Component {
 public:
  std::string Key;  // of the car
  float Seconds = 2;

 private:
  void OnStart() override { StartRoutine(Run()); }
  Routine Run();

  FIELDS(Component, Key, Seconds)
};

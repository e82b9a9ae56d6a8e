// How often one hint in races was due, shown and heeded, as the profile keeps it.
#pragma once

#include <string>

#include "engine/base/reflect.h"

struct IntelligentTutorialUsage {
  std::string Name;
  int TriggerCount = 0;
  int TutorialTriggerCount = 0;
  int PassCount = 0;

  void VisitFields(FieldVisitor& fields) {
    fields("itnm", Name)("ittc", TriggerCount)("ittt", TutorialTriggerCount)("itpc", PassCount);
  }
};

// What is measured with each event, and where it stands in the record.
#pragma once

#include <set>
#include <vector>

#include "core/metrics_log.h"

struct ParametersLists {
  // The record's third and first group. What is in neither belongs to the second.
  static const std::set<Parameters> ValidForBWOnly, ValidForFlurry;

  static const std::vector<Parameters> TutorialEventsParameters, IntelligentTutorialEventsParameters,
      NotEnoughEventParameters;
};

struct EventsLists {
  static const std::set<Events> EventsForSessionHistory;
  static const std::map<Events, std::vector<Parameters>> ParametersForEvent;  // without an entry, no record
  static const std::set<Events> IgnoreEventsForValidate;                      // those that have none
};

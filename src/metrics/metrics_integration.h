// Builds the record of each event that is logged, and counts the player's sessions.
#pragma once

#include "core/metrics_log.h"
#include "engine/object/component.h"
#include "engine/object/event.h"

class MetricsIntegration : public Component {
 public:
  using Pairs = std::vector<std::pair<Parameters, std::string>>;

  static inline Ref<MetricsIntegration> Instance;  // the first that was made; without one, events are dropped

  // Where a service would take over. Nobody in the game listens: a record is gone once it is built.
  Event<Events, const std::string&> RecordBuilt;

  void LogAnEvent_Internal(Events event, const std::map<Parameters, std::string>& data);
  void StartMetricsSessions();

  static std::string listToString(const Pairs& pairs);  // "a||1|/|b||2///c||3///d||4"
  static std::string ValidateAllMetricsEvents();        // the events that lack their list, one a line

 private:
  void OnCreate() override;
  void OnApplicationWillResignActive() { Log::AnEvent(Events::EndVexa); }
  void OnApplicationWillEnterForeground() { StartMetricsSessions(); }
};

/*
 * Turns each logged event into one text record and raises it through RecordBuilt. From OnCreate
 * on, an event that Log::Logged delivers is looked up in its list of parameters, gets a value for
 * each from MetricsCalculate, and is laid out by listToString. The start and end of a session are
 * events too and take the same path.
 */
#include "metrics/metrics_integration.h"

#include <filesystem>

#include "engine/base/text.h"
#include "metrics/events_lists.h"
#include "metrics/metrics_calculate.h"
#include "platform/file_utils.h"
#include "platform/ios_events.h"
#include "profile/player_profile.h"

COMPONENT(MetricsIntegration)

void MetricsIntegration::OnCreate() {
  // A second component leaves before it subscribes, so an event isn't recorded twice.
  if (Instance) return;
  Instance = this;
  // Comes before StartMetricsSessions, or the first two events of the session would pass unheard.
  Log::Logged.Add(this, &MetricsIntegration::LogAnEvent_Internal);
  StartMetricsSessions();
  iOSEvents::ApplicationWillResignActiveEvent.Add(this, &MetricsIntegration::OnApplicationWillResignActive);
  iOSEvents::ApplicationWillEnterForegroundEvent.Add(this,
                                                     &MetricsIntegration::OnApplicationWillEnterForeground);
}

void MetricsIntegration::StartMetricsSessions() {
  if (PlayerProfile* player = PlayerProfile::Active()) ++player->CumulativeSessions;
  Log::AnEvent(Events::StartVexa);
  Log::AnEvent(Events::PlayerStat);

  // Older versions kept their records there. What can't be deleted now is tried again with the next session.
  const std::string old = FileUtils::GetLocalStorageFilePath("KtM");
  DeleteFiles(old, {"*"});
  std::error_code holdsOthers;
  // Takes away only an empty folder. With the error code, one that still holds something stays
  // without an exception.
  std::filesystem::remove(old, holdsOthers);
}

void MetricsIntegration::LogAnEvent_Internal(Events event, const std::map<Parameters, std::string>& data) {
  // Before the values are read, so that the login's own record already belongs to the new session.
  if (event == Events::UserLogin) MetricsCalculate::BeginUserSession();
  const auto list = EventsLists::ParametersForEvent.find(event);
  if (list == EventsLists::ParametersForEvent.end()) return;

  Pairs pairs;
  for (Parameters parameter : list->second)
    pairs.emplace_back(parameter, MetricsCalculate::Get(parameter, data));
  RecordBuilt(event, listToString(pairs));
  // After the record is built: the history in it shows only what came before this event.
  if (EventsLists::EventsForSessionHistory.contains(event)) MetricsCalculate::SessionAddHistoryEvent(event);
}

std::string MetricsIntegration::listToString(const Pairs& pairs) {
  std::vector<std::string> first, second, third;
  for (const auto& [parameter, value] : pairs) {
    // A parameter that is in both sets goes into the third group, as that is tested first. Empty
    // groups keep their separators: a lone "b" of the second group gives "///b||2///".
    auto& group = ParametersLists::ValidForBWOnly.contains(parameter)   ? third
                  : ParametersLists::ValidForFlurry.contains(parameter) ? first
                                                                        : second;
    group.push_back(EnumName(parameter) + "||" + value);
  }
  return Format("{0}///{1}///{2}", Join(first, "|/|"), Join(second, "|/|"), Join(third, "|/|"));
}

std::string MetricsIntegration::ValidateAllMetricsEvents() {
  std::vector<std::string> missing;
  for (const auto& [name, number] : EnumValues<Events>()) {
    const auto event = static_cast<Events>(number);
    if (!EventsLists::IgnoreEventsForValidate.contains(event) &&
        !EventsLists::ParametersForEvent.contains(event))
      missing.push_back(name);
  }
  return Join(missing, "\n");
}

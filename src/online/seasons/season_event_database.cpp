/*
 * Holds the seasons described by the game's asset and matches them with what the server reports.
 * Loading fills mEvents, and the lookups by event ID search it. LocalJsonContainsEvent also asks
 * whether a season's screens can be loaded, while IsSeasonFutureEvent joins the server's statuses
 * to the local display numbers.
 */
#include "online/seasons/season_event_database.h"

#include "assets/asset_database_client.h"
#include "engine/base/lists.h"
#include "engine/base/text.h"
#include "online/seasons/season_server_database.h"

std::string SeasonEventMetadata::ToString() const {
  return Format("ID: {0}, SeasonDisplayNumber {1}, Type {2}", ID, SeasonDisplayNumber, EnumName(EventType));
}

SeasonEventDatabase& SeasonEventDatabase::Instance() {
  static SeasonEventDatabase database;
  return database;
}

void SeasonEventDatabase::ProcessEventAssetDataString(const std::string& assetDataString) {
  // An empty text leaves the events that were loaded before.
  if (!assetDataString.empty()) mEvents = ReadBody<SeasonEventsMetadata>(assetDataString);
}

const SeasonEventMetadata* SeasonEventDatabase::GetEvent(int eventID) const {
  return FindBy(mEvents.Events, &SeasonEventMetadata::ID, eventID);
}

bool SeasonEventDatabase::LocalJsonContainsEvent(int eventID) const {
  const SeasonEventMetadata* event = GetEvent(eventID);
  const AssetDatabaseData& assets = AssetDatabaseClient::Instance().Data();
  return event && assets.AssetExists(event->IntroductionScreenAssetID) &&
         assets.AssetExists(event->SeasonInfoScreenAssetID);
}

bool SeasonEventDatabase::IsSeasonFutureEvent(int seasonDisplayNumber) const {
  const auto& statuses = SeasonServerDatabase::GetAllLeaderboardStatuses();
  // A running season settles it alone: while number 5 runs, 6 is in the future, and 5 and 4
  // aren't.
  for (const ZizLeaderboardStatusItem& status : statuses)
    if (const SeasonEventMetadata* event = GetEvent(status.event_id);
        event && status.active && !status.finished && status.leaderboard_id != 0)
      return event->SeasonDisplayNumber < seasonDisplayNumber;
  // With none running, the season's own status decides. Failing that, a higher number that is no
  // longer upcoming shows that this one is past: 6 has finished, so 4 isn't to come. The first
  // status that settles it wins, so their order counts.
  for (const ZizLeaderboardStatusItem& status : statuses) {
    const SeasonEventMetadata* event = GetEvent(status.event_id);
    if (!event) continue;
    if (event->SeasonDisplayNumber == seasonDisplayNumber) return status.IsUpcoming();
    if (event->SeasonDisplayNumber > seasonDisplayNumber && !status.IsUpcoming()) return false;
  }
  return true;
}

std::string SeasonEventDatabase::DumpEventIDsFromJson() const {
  std::string text;
  // Each ID brings its own separator, so the text starts with one: ", 3, 4".
  for (const SeasonEventMetadata& event : mEvents.Events) text += Format(", {0}", event.ID);
  return text;
}

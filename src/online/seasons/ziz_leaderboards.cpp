/*
 * Turns the server's JSON replies into plain structs. The two list types first check that their
 * list is in the reply, then ReadEach builds the items one by one through their own FromDict, down
 * to the prizes of a status. A missing list gives nothing while an empty one gives a value without
 * items, and SeasonServerDatabase tells the two apart.
 */
#include "online/seasons/ziz_leaderboards.h"

#include "engine/base/json.h"
#include "engine/base/text.h"

// Item needs a static FromDict that takes a JsonDict.
template <class Item>
static std::vector<Item> ReadEach(const JsonDict& parent, std::string_view key) {
  std::vector<Item> items;
  for (const JsonDictPtr& element : parent.FindObjects(key)) items.push_back(Item::FromDict(*element));
  return items;
}

ZizLeaderboardPrizeData ZizLeaderboardPrizeData::FromDict(const JsonDict& dict) {
  return {dict.GetInt("prize_id"), dict.GetString("type"), dict.GetInt("requirement")};
}

ZizLeaderboardStatusItem ZizLeaderboardStatusItem::FromDict(const JsonDict& dict) {
  ZizLeaderboardStatusItem item{.leaderboard_id = dict.GetInt("leaderboard_id"),
                                .event_id = dict.GetInt("event_id"),
                                .active = dict.GetInt("active") == 1,
                                .finished = dict.GetInt("finished") == 1,
                                .prizes = ReadEach<ZizLeaderboardPrizeData>(dict, "prizes")};
  // The fallback of -1 is what HasCountdown takes for no countdown; 0 would count as one.
  dict.TryGetValue("finishing_in", item.finishing_in, -1);
  return item;
}

std::string ZizLeaderboardStatusItem::ToString() const {
  return Format(
      "leaderboard_id={0}, finishing_in={1}, event_id={2}, active={3}, finished={4}, prizes count={5}",
      leaderboard_id, finishing_in, event_id, active, finished, prizes.size());
}

ZizLeaderboardStanding ZizLeaderboardStanding::FromDict(const JsonDict& dict) {
  ZizLeaderboardStanding standing{.leaderboard_id = dict.GetInt("leaderboard_id"),
                                  .percentile = dict.GetInt("percentile"),
                                  .rp = dict.GetInt("rp"),
                                  .rank = dict.GetInt("rank"),
                                  .prizes = {},
                                  .did_compete = dict.GetInt("did_compete")};
  // Here the prizes are plain numbers, not objects as in a status, so ReadEach doesn't fit.
  // Entries that aren't an int are skipped, and without a list the standing simply has no prizes.
  if (const JsonListPtr prizes = dict.FindList("prizes"))
    for (const JsonValue& prize : prizes->Values())
      if (const int* id = prize.As<int>()) standing.prizes.push_back(*id);
  return standing;
}

std::optional<ZizLeaderboardStatus> ZizLeaderboardStatus::FromDict(const JsonDict& reply) {
  if (!reply.FindList("leaderboard_status")) return std::nullopt;
  return ZizLeaderboardStatus{ReadEach<ZizLeaderboardStatusItem>(reply, "leaderboard_status")};
}

std::optional<ZizLeaderboardStandings> ZizLeaderboardStandings::FromDict(const JsonDict& reply) {
  if (!reply.FindList("standings")) return std::nullopt;
  return ZizLeaderboardStandings{ReadEach<ZizLeaderboardStanding>(reply, "standings")};
}

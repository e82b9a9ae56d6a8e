/*
 * Turns queues of finished races into text, one value to a line, and back. Write and ReadQueue go
 * through the fields in the same order, so a change to one needs the same change in the other, and
 * a new kVersion. Lines throws when a value is missing or malformed; ReadQueue catches that and
 * gives up the whole queue. Version 1 has neither the version line nor the lines about the user.
 */
#include "online/network_replay_batch.h"

#include <algorithm>

#include "engine/base/text.h"
#include "net/user_manager.h"
#include "online/season_flow_manager.h"
#include "profile/player_profile.h"

void NetworkReplayUserState::CaptureCurrentState() {
  // Without an account, these four fields keep what they held.
  if (const Account* account = UserManager::CurrentAccount()) {
    UserID = account->UserID();
    AssetDatabaseBranch = account->AssetDatabaseBranch();
    DeviceToken = account->DeviceToken;
    MPToken = account->MPToken;
  }
  DisplayName = PlayerProfile::Active() ? Player().DisplayName() : "";
  LeaderboardID = SeasonFlowManager::LastPlayedMultiplayerLeaderboardID;
}

namespace {

constexpr int kVersion = 2;

// A line break inside a value would shift every line after it, so it becomes a space.
template <class... Values>
void AddLines(std::string& text, const Values&... values) {
  ((text += Replace(Format("{0}", values), "\n", " ") + '\n'), ...);
}

// Each throws std::bad_optional_access when the next line isn't what it should be.
class Lines {
 public:
  explicit Lines(std::string_view text) : mLines(Split(text, "\n")) {}
  std::string Text() {
    return (mNext < mLines.size() ? std::optional(mLines[mNext++]) : std::nullopt).value();
  }
  int Int() { return ParseInt(Text()).value(); }
  float Float() { return ParseFloat(Text()).value(); }

 private:
  std::vector<std::string> mLines;
  size_t mNext = 0;
};

void ReadItems(Lines& lines, NetworkReplayBatch& batch) {
  for (int left = lines.Int(); left > 0; --left) {
    const auto own = PlayerReplay::CreateFromJson(lines.Text());
    const auto other = PlayerReplay::CreateFromJson(lines.Text());
    const float blogger = lines.Float(), tier = lines.Float(), rp = lines.Float(), bonus = lines.Float();
    const int position = lines.Int();
    // All seven lines of a race are read before it can be left out, so that the next one starts at
    // the right line.
    if (own && other) batch.WorkItems.push_back({*own, *other, tier, rp, blogger, bonus, position});
  }
}

WorkQueueText::Queue ReadQueue(std::string_view text, bool isVersion1) try {
  Lines lines(text);
  WorkQueueText::Queue queue;
  if (!isVersion1 && lines.Int() != kVersion) return queue;
  for (int left = lines.Int(); left > 0; --left) {
    NetworkReplayUserState& user = queue.emplace_back().NetworkReplayUserState.emplace();
    // Braces make these calls run from left to right, in the order in which Write put the lines;
    // function arguments wouldn't promise that.
    if (!isVersion1)
      user = {lines.Int(), lines.Text(), lines.Text(), lines.Int(), lines.Text(), lines.Text()};
    // Races of the old file that were stored again have no user yet.
    user.CompatibilityMode = user.UserID == 0 && user.MPToken.empty();
    ReadItems(lines, queue.back());
  }
  return queue;
} catch (const std::bad_optional_access&) {
  return {};
}

}  // namespace

std::string WorkQueueText::Write(const Queue& queue) {
  std::string text;
  AddLines(text, kVersion, queue.size());
  for (const NetworkReplayBatch& batch : queue) {
    // CompatibilityMode isn't written: reading works it out again from an ID of 0 and an empty
    // MPToken.
    const NetworkReplayUserState user = batch.NetworkReplayUserState.value_or(NetworkReplayUserState());
    AddLines(text, user.UserID, user.AssetDatabaseBranch, user.DisplayName, user.LeaderboardID,
             user.DeviceToken, user.MPToken, batch.WorkItems.size());
    for (const NetworkReplayWorkItem& item : batch.WorkItems)
      AddLines(text, item.PlayerReplay.ToJson(), item.OpponentReplay.ToJson(), item.BloggerProportion,
               item.TierMultiplier, item.WinRP, item.BonusMultiplier, item.CurrentTripleStreak);
  }
  return text;
}

WorkQueueText::Queue WorkQueueText::Read(std::string_view text) {
  return ReadQueue(text, false);
}

WorkQueueText::Queue WorkQueueText::ReadVersion1(std::string_view text) {
  return ReadQueue(text, true);
}

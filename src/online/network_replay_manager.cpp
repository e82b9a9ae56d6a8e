/*
 * Collects the races of a streak in mCurrentBank and, when it ends, moves them to mWorkQueue,
 * which is kept in local storage and loaded again in OnCreate. AddReplayToBank takes races only in
 * unbroken order, and RemoveLastReplayFromBank makes room for one that is to be run again.
 * FakeServerResponse fills Response with RP worked out on the spot; the profile gets that RP only
 * through FakeServerResponseSetRP.
 */
#include "online/network_replay_manager.h"

#include "economy/rp_bonus_manager.h"
#include "online/rp_calculator.h"
#include "online/streak_manager.h"
#include "platform/base_platform.h"
#include "platform/file_utils.h"
#include "profile/player_profile.h"
#include "texts/number_format.h"

COMPONENT(NetworkReplayManager)

namespace {

constexpr const char *kOldFilename = "nrm_wqb.txt", *kFilename = "nrm_wqc.txt",
                     *kReplayName = "SavedReplay.txt";

bool Store(const char* name, const std::string& text) {
  return !!FileUtils::CompressToLocalStorage(name, BasePlatform::ActivePlatform().TX(text),
                                             {.Checksum = true});
}

std::optional<std::string> Stored(const char* name) {
  const std::optional<std::string> text = FileUtils::DecompressFromLocalStorage(name, {.Checksum = true});
  return text ? std::optional(BasePlatform::ActivePlatform().FX(*text)) : std::nullopt;
}

// A bank begins at position 0 or another multiple of RacesPerLeague and then goes up one by one:
// after 4 only 5 is taken, not 4 again or 6.
bool Continues(const NetworkReplayBatch& bank, int position) {
  if (bank.WorkItems.empty()) return position % StreakManager::RacesPerLeague == 0;
  const int last = bank.WorkItems.back().CurrentTripleStreak;
  return last >= 0 && position == last + 1;
}

}  // namespace

std::string NetworkReplayServerResponse::ToString() const {
  return Format("deltaRP {0} percentile: {1}/{2} rank {3}/{4} RP: {5}", deltaRP, currentSeasonRankPercentile,
                previousSeasonRankPercentile, currentSeasonRank, previousSeasonRank, currentSeasonRP);
}

void NetworkReplayManager::OnCreate() {
  LoadWorkQueueFromLocalStorage();
}

// ---- The bank

void NetworkReplayManager::AddReplayToBank(const PlayerReplay& local, const PlayerReplay& opponent,
                                           float bloggerProportion, int currentTripleStreak) {
  if (!mCurrentBank) mCurrentBank.emplace();
  // A race out of turn is dropped silently, and RestartLoseCount stays as it was.
  if (!Continues(*mCurrentBank, currentTripleStreak)) return;
  // Copies, with the digits that the server will see.
  const auto own = PlayerReplay::CreateFromJson(local.ToJson());
  const auto other = PlayerReplay::CreateFromJson(opponent.ToJson());
  if (!own || !other) return;
  mCurrentBank->WorkItems.push_back(
      {.PlayerReplay = *own,
       .OpponentReplay = *other,
       .TierMultiplier = StreakManager::RPMultiplierForTier(local.playerInfo->CarTier),
       .WinRP = static_cast<float>(StreakManager::RPPrize(StreakManager::CurrentTripleStreak())),
       .BloggerProportion = bloggerProportion,
       .BonusMultiplier = RPBonusManager::GetOverallMultiplier(),
       .CurrentTripleStreak = currentTripleStreak});
  // A dead heat counts as won and resets the count.
  RestartLoseCount =
      local.replayData->finishTime <= opponent.replayData->finishTime ? 0 : RestartLoseCount + 1;
}

// A race that was left before its end was never banked, and must not take the win before it along.
void NetworkReplayManager::RemoveLastReplayFromBank(int replacementTripleStreak) {
  if (!mCurrentBank || mCurrentBank->WorkItems.empty()) return;
  // With 4 banked last, a replacement for 4 removes it, and Continues then accepts the new 4 after
  // 3. If 3 is the last one banked, it stays.
  if (mCurrentBank->WorkItems.back().CurrentTripleStreak >= replacementTripleStreak)
    mCurrentBank->WorkItems.pop_back();
}

void NetworkReplayManager::EndStreakAndSendToServer() {
  RestartLoseCount = 0;
  if (!mCurrentBank) return;
  // Taken now, so that the races stay with the account that ran them even if another is current
  // later.
  mCurrentBank->NetworkReplayUserState.emplace().CaptureCurrentState();
  // Needs the batch while it is still in the bank, which the next line empties.
  FakeServerResponse(*mCurrentBank);
  mWorkQueue.push_back(*std::exchange(mCurrentBank, std::nullopt));
  SaveWorkQueueToLocalStorage();
}

void NetworkReplayManager::ResetBank() {
  // An empty bank is thrown away first, so that no batch without races is queued.
  if (mCurrentBank && mCurrentBank->WorkItems.empty()) mCurrentBank.reset();
  EndStreakAndSendToServer();
}

int NetworkReplayManager::GetCurrentRPBank(bool includeBonus) const {
  return mCurrentBank ? RPCalculator::CalculateRP(*mCurrentBank, includeBonus) : 0;
}

float NetworkReplayManager::GetCurrentBloggerMultiplier() const {
  return mCurrentBank ? RPCalculator::BloggerMultiplier(*mCurrentBank) : 0;
}

void NetworkReplayManager::FakeServerResponse(const NetworkReplayBatch& batch) {
  Response.deltaRP = RPCalculator::CalculateRP(batch, true);
  // Added as doubles, so that the sum can't overflow an int, and held at 0 or more: 100 RP with a
  // delta of -150 gives 0.
  Response.currentSeasonRP =
      std::max(0, TruncateToInt(static_cast<double>(Player().GetPlayerRP()) + Response.deltaRP));
}

void NetworkReplayManager::FakeServerResponseSetRP() {
  if (Response.currentSeasonRP < 0) return;
  Player().SetPlayerRP(Response.currentSeasonRP);
}

// ---- Files

bool NetworkReplayManager::SaveWorkQueueToLocalStorage() const {
  return Store(kFilename, SaveWorkQueueToString());
}

void NetworkReplayManager::LoadWorkQueueFromLocalStorage() {
  if (const std::optional<std::string> text = Stored(kFilename)) {
    mWorkQueue = WorkQueueText::Read(*text);
  } else if (const std::optional<std::string> old = Stored(kOldFilename)) {
    mWorkQueue = WorkQueueText::ReadVersion1(*old);
    // If the new file can't be written, the old one is kept, to be read again at the next load.
    if (!SaveWorkQueueToLocalStorage()) return;
  }
  // Reached when the new file was there too, so an old one left behind is also erased.
  if (FileUtils::LocalStorageFileExists(kOldFilename)) FileUtils::EraseLocalStorageFile(kOldFilename);
}

void NetworkReplayManager::SaveReplay(const PlayerReplay& replay) {
  Store(kReplayName, replay.ToJson());
}

std::shared_ptr<PlayerReplay> NetworkReplayManager::LoadReplay() {
  return PlayerReplay::CreateFromJson(Stored(kReplayName).value_or(""));
}

std::string NetworkReplayManager::TimeAsStringTo3DPs(float seconds) {
  return NumberFormat::ThreeDP(seconds);
}

/*
 * Builds the queue of prizes that the player has won but not yet been given, and empties it one
 * award at a time. New standings rebuild the queue from nothing; callers look at its front with
 * GetNextPrize and pass it to AtomicAwardPrize. CanWeAwardPrize decides both when queuing and when
 * giving, so a prize given in between isn't given again.
 */
#include "online/seasons/season_prize_system_manager.h"

#include <algorithm>

#include "engine/base/lists.h"
#include "online/seasons/season_prize_database.h"
#include "online/seasons/season_server_database.h"
#include "profile/player_profile.h"

SeasonPrizeSystemManager& SeasonPrizeSystemManager::Instance() {
  static SeasonPrizeSystemManager manager;
  return manager;
}

SeasonPrizeSystemManager::SeasonPrizeSystemManager() {
  SeasonServerDatabase::ServerLeaderboardStandingsUpdated.Add(nullptr,
                                                              [this] { OnNewServerLeaderboardStandings(); });
}

void SeasonPrizeSystemManager::OnNewServerLeaderboardStandings() {
  std::vector<SeasonPrizeIdentifier>& owed = mPrizesRequiringAward;
  owed.clear();
  for (const ZizLeaderboardStanding& standing : SeasonServerDatabase::GetAllLeaderboardStandings())
    for (const int prizeID : standing.prizes)
      if (const SeasonPrizeIdentifier prize{prizeID, standing.leaderboard_id};
          CanWeAwardPrize(PlayerProfile::Active(), prize) && !IsAmong(prize, owed))
        owed.push_back(prize);
  std::ranges::stable_sort(owed, SeasonPrizeIdentifierComparer());
}

std::optional<SeasonPrizeIdentifier> SeasonPrizeSystemManager::GetNextPrize() const {
  return mPrizesRequiringAward.empty() ? std::nullopt : std::optional(mPrizesRequiringAward.front());
}

// Without an active profile nothing can be awarded, so standings that arrive then leave the queue
// empty until the next update.
bool SeasonPrizeSystemManager::CanWeAwardPrize(const PlayerProfile* activeProfile,
                                               const SeasonPrizeIdentifier& prize) {
  return activeProfile && !activeProfile->HasSeasonPrizeBeenAwarded(prize) &&
         SeasonPrizeDatabase::Instance().LocalJsonContainsPrize(prize.PrizeID);
}

void SeasonPrizeSystemManager::AtomicAwardPrize(SeasonPrizeIdentifier prize) {
  // Erased before the test: a prize that can't be given would otherwise stay at the front, and
  // GetNextPrize would offer it again.
  std::erase(mPrizesRequiringAward, prize);
  if (!CanWeAwardPrize(PlayerProfile::Active(), prize)) return;
  Player().AwardSeasonPrize(prize, *SeasonPrizeDatabase::Instance().GetPrizeMetadata(prize));
}

// Knows from the server's standings which prizes of past seasons the player is still owed, and gives them.
#pragma once

#include <optional>
#include <vector>

#include "profile/records/season_prize_identifier.h"

class PlayerProfile;

class SeasonPrizeSystemManager {
 public:
  static SeasonPrizeSystemManager& Instance();  // from then on it hears of standings

  int GetNumPrizesToAward() const { return static_cast<int>(mPrizesRequiringAward.size()); }
  std::optional<SeasonPrizeIdentifier> GetNextPrize() const;
  void AtomicAwardPrize(SeasonPrizeIdentifier prize);  // it no longer waits, whether it could be given or not
  static bool CanWeAwardPrize(const PlayerProfile* activeProfile, const SeasonPrizeIdentifier& prize);
  void OnUserChanged() { mPrizesRequiringAward.clear(); }

 private:
  SeasonPrizeSystemManager();
  void OnNewServerLeaderboardStandings();

  std::vector<SeasonPrizeIdentifier> mPrizesRequiringAward;  // in the order in which they are given
};

// Once a tier's last boss race is won, the boss offers one more: for his car, or for gold. The player brings
// super nitrous to it, while he has any.
#pragma once

#include <array>

#include "data/cars/e_car_tier.h"
#include "data/cars/upgrades/car_upgrade_setup.h"

class CarGarageInstance;
class RaceEventData;

class BoostNitrous {
 public:
  // Ids of events, by tier.
  static constexpr std::array<int, 5> FinalBossEvents = {5383, 4273, 10133, 20133, 30133};
  static constexpr std::array<int, 5> ChallengeBossEvents = {5384, 4274, 10134, 20134, 30134};

  static bool HaveBoostNitrous();
  static bool IsBoostNitrousEvent(int eventID);  // a challenge
  static int GetChallengeRaceIDForTier(eCarTier tier) {
    return ChallengeBossEvents.at(static_cast<size_t>(tier));
  }
  static const RaceEventData* GetChallengeRaceForTier(eCarTier tier);
  static eCarTier GetBestBoostNitrousTierForUser();  // the highest one whose boss was beaten
  static bool TierBossChallengeFinished(eCarTier tier);

  // Shows the next challenge that is due. False when there is none.
  static bool CheckShouldBossChallenge();
  static int GetGoldPunishmentFromTierBossRace(eCarTier tier);  // what losing costs
  static void DoRaceReward(bool didWin);
  // The car with its looks and upgrades. False when the player has one.
  static bool AwardBossCar(const CarGarageInstance& carToGive, const CarUpgradeSetup& upgradeSetup);
};

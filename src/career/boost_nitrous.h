// Once a tier's last boss race is won, the boss offers one more: for his car, or for gold. The player brings
// super nitrous to it, while he has any.
#pragma once

#include "cars/car_upgrade_setup.h"
#include "cars/physics/e_car_tier.h"
#include "race/boss_events.h"

class CarGarageInstance;
class RaceEventData;

class BoostNitrous {
 public:
  static bool HaveBoostNitrous();
  static bool IsBoostNitrousEvent(int eventID);  // a challenge
  static int GetChallengeRaceIDForTier(eCarTier tier) {
    return BossEvents::ChallengeBossEvents.at(static_cast<size_t>(tier));
  }
  static eCarTier GetTierOfChallenge(int eventID);
  static const RaceEventData* GetChallengeRaceForTier(eCarTier tier);
  static eCarTier GetBestBoostNitrousTierForUser();      // the highest one whose boss was beaten
  static bool TierBossChallengeFinished(eCarTier tier);  // also when he lost it, or didn't want it
  static bool HasWonChallenge(eCarTier tier);

  // Shows the next challenge that is due. False when there is none.
  static bool CheckShouldBossChallenge();
  static int GetGoldPunishmentFromTierBossRace(eCarTier tier);  // what losing costs
  static void DoRaceReward(bool didWin);                        // his car, or the stake; he will speak of it
  // The car with its looks and upgrades. False when the player has one.
  static bool AwardBossCar(const CarGarageInstance& carToGive, const CarUpgradeSetup& upgradeSetup);
};

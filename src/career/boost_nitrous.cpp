/*
 * Handles the rematch against a tier's boss, in which gold and the boss's car are at stake.
 * CheckShouldBossChallenge finds a tier that is due, notes it in Handover::Story and opens the
 * screen; after the race DoRaceReward reads the tier from there and settles the result. The lists
 * in BossEvents are ordered by tier, so a place in them serves as the tier.
 */
#include "career/boost_nitrous.h"

#include <algorithm>

#include "engine/base/lists.h"
#include "handover/story.h"
#include "net/user_manager.h"
#include "profile/player_profile.h"
#include "profile/topics/player_seen.h"
#include "race/boss_events.h"
#include "race/race_event_database.h"
#include "race/race_event_info.h"
#include "ui/stack/screens/career_screens.h"
#include "ui/stack/vexa_screen_manager.h"

static int SuperNitrousOfAccount() {
  const Account* account = UserManager::CurrentAccount();
  // Without an account the count is 0, so HaveBoostNitrous is false.
  return account ? account->SuperNitrous : 0;
}

bool BoostNitrous::HaveBoostNitrous() {
  return PlayerProfile::Active()->BoostNitrousUsed < SuperNitrousOfAccount();
}

bool BoostNitrous::IsBoostNitrousEvent(int eventID) {
  return IsAmong(eventID, BossEvents::ChallengeBossEvents);
}

eCarTier BoostNitrous::GetTierOfChallenge(int eventID) {
  // An event that isn't in the list gives the list's length, which is no place in it; ask
  // IsBoostNitrousEvent first.
  return static_cast<eCarTier>(std::ranges::find(BossEvents::ChallengeBossEvents, eventID) -
                               BossEvents::ChallengeBossEvents.begin());
}

const RaceEventData* BoostNitrous::GetChallengeRaceForTier(eCarTier tier) {
  const RaceEventDatabaseData* career = RaceEventDatabase::Instance().EventData();
  const BaseCarTierEvents* events = career ? career->GetTierEvents(tier) : nullptr;
  return events ? &events->WinACarEvent : nullptr;
}

static bool HasBeatenBoss(size_t tier) {
  // The binary search needs EventsCompleted to be sorted in rising order.
  return std::ranges::binary_search(PlayerProfile::Active()->EventsCompleted,
                                    BossEvents::FinalBossEvents[tier]);
}

eCarTier BoostNitrous::GetBestBoostNitrousTierForUser() {
  // Goes down from the highest tier: with the bosses of 0 and 2 beaten and none above, it gives 2.
  // Tier 0 is also the answer when no boss is beaten.
  size_t tier = BossEvents::FinalBossEvents.size() - 1;
  while (tier > 0 && !HasBeatenBoss(tier)) tier--;
  return static_cast<eCarTier>(tier);
}

bool BoostNitrous::TierBossChallengeFinished(eCarTier tier) {
  return PlayerProfile::Active()->GetBossChallengeState(tier) == BossChallengeStateEnum::FINISHED;
}

bool BoostNitrous::HasWonChallenge(eCarTier tier) {
  return IsAmong(GetChallengeRaceIDForTier(tier), PlayerProfile::Active()->EventsCompleted);
}

// Also again, when the game has ended in the race and he hasn't given it up.
bool BoostNitrous::CheckShouldBossChallenge() {
  for (size_t i = 0; i < BossEvents::FinalBossEvents.size(); i++) {
    const auto tier = static_cast<eCarTier>(i);
    // The lowest tier that is due wins, and one call opens at most one challenge.
    if (TierBossChallengeFinished(tier) || !HasBeatenBoss(i)) continue;
    Handover::Story.TierForChallenge = tier;
    VexaScreenManager::Instance()->PushScreen(ScreenID::HighStakesChallenge);
    return true;
  }
  return false;
}

int BoostNitrous::GetGoldPunishmentFromTierBossRace(eCarTier tier) {
  const auto place = static_cast<size_t>(tier);
  if (place >= BossEvents::FinalBossEvents.size()) return 0;
  const RaceEventData* boss =
      RaceEventDatabase::Instance().GetEventByEventIndex(BossEvents::FinalBossEvents[place]);
  return boss ? boss->RaceReward.GoldPrize : 0;
}

void BoostNitrous::DoRaceReward(bool didWin) {
  PlayerProfile& player = *PlayerProfile::Active();
  const eCarTier tier = Handover::Story.TierForChallenge;
  // Finished after a defeat too, so this tier isn't offered again.
  player.SetBossChallengeState(tier, BossChallengeStateEnum::FINISHED);
  player.Seen().StoryToTell = {StoryScene::RematchSettled, GetChallengeRaceIDForTier(tier)};
  if (HaveBoostNitrous()) player.BoostNitrousUsed++;
  // Takes no more than the player has: a punishment of 50 with 30 gold left costs 30.
  if (!didWin) player.SpendGold(std::min(GetGoldPunishmentFromTierBossRace(tier), player.GetCurrentGold()));
  const RaceEventInfo& race = RaceEventInfo::Instance();
  if (didWin && race.AICarGarageInstance && race.OpponentCarUpgradeSetup) {
    AwardBossCar(*race.AICarGarageInstance, *race.OpponentCarUpgradeSetup);
    // Also when he owned the car before and AwardBossCar gave nothing.
    player.SetCurrentlySelectedCarDBKey(race.AICarGarageInstance->CarDBKey);
  }
}

bool BoostNitrous::AwardBossCar(const CarGarageInstance& carToGive, const CarUpgradeSetup& upgradeSetup) {
  PlayerProfile& player = *PlayerProfile::Active();
  if (player.IsCarOwned(carToGive.CarDBKey)) return false;
  player.GiveCar(carToGive.CarDBKey, carToGive.AppliedColourIndex, carToGive.AppliedLiveryColorIndex, false,
                 false);
  const CarGaragePtr car = player.GetCarFromID(carToGive.CarDBKey);
  if (!car) return false;
  car->AppliedLiveryName = carToGive.AppliedLiveryName;
  for (size_t type = 0; type < car->UpgradeStatus.size(); type++) {
    // The new car gets the upgrades the boss raced with, type by type, so both lists must have the
    // same order.
    const int level = upgradeSetup.UpgradeStatus[type].levelFitted;
    car->UpgradeStatus[type] = {level, level};
  }
  // After the upgrades, so that the index counts them.
  car->UpdatePPIndex();
  return true;
}

/*
 * Turns the loaded game data into a table of what each level takes, and answers from it which
 * level an amount of experience reaches. The player's own level is kept in his profile and may lag
 * behind his experience until LevelUpPlayerToXP raises it and pays the gold. The prizes for races
 * and upgrades are only worked out here; AddPlayerXP is what credits an amount.
 */
#include "profile/xp_database.h"

#include <algorithm>

#include "cars/car_upgrade_data.h"
#include "engine/base/at_start.h"
#include "profile/player_profile.h"
#include "race/game_data_database.h"
#include "race/race_event_data.h"
#include "race/race_event_info.h"

AT_START {
  GameDataDatabase::Loaded.Add(
      +[](const GameData& data) { XPDatabase::Instance().SetXPEvents(data.XPEvents); });
}

void XPDatabase::SetXPEvents(const XPEventData& inEvents) {
  mXPEvents = inEvents;
  const int base = inEvents.LevelUpBaseXP;
  for (size_t level = 1; level < mXPPerLevel.size(); level++) {
    // Multiplied before the whole-number division, which would otherwise drop the percentage. Base
    // 100 and 10 per cent give 100, 110, 120, and totals of 100, 210, 330.
    mXPPerLevel[level] = base + (static_cast<int>(level) - 1) * base * inEvents.LevelUpIncrementPercent / 100;
    mXPTotalAtEndOfLevel[level] = mXPTotalAtEndOfLevel[level - 1] + mXPPerLevel[level];
  }
}

int XPDatabase::CurrentLevelForXP(int xpAmount) const {
  if (mXPTotalAtEndOfLevel.back() <= 0) return 1;  // nobody has said what a level takes
  // Finds the first total above the amount: with totals of 100 and 210, 99 is level 1 and 100 is
  // already level 2. The last entry is left out of the search, so whatever lies beyond the others
  // gets the highest level.
  const auto first = mXPTotalAtEndOfLevel.begin() + 1, last = mXPTotalAtEndOfLevel.end() - 1;
  return static_cast<int>(std::upper_bound(first, last, xpAmount) - mXPTotalAtEndOfLevel.begin());
}
float XPDatabase::ProgressThroughLevelForXP(int xpAmount, int level) const {
  if (XPPerLevel(level) <= 0) return 0;
  // Counted from the end of the level before: 155 in a level 2 that runs from 100 to 210 is 0.5.
  const auto into = static_cast<float>(xpAmount - XPTotalAtEndOfLevel(level - 1));
  return std::clamp(into / static_cast<float>(XPPerLevel(level)), 0.0f, 1.0f);
}

// ---- The player

int XPDatabase::GetPlayerLevel() const {
  const PlayerProfile* player = PlayerProfile::Active();
  return player ? player->GetPlayerLevel() : 0;
}
int XPDatabase::GetPlayerXP() const {
  const PlayerProfile* player = PlayerProfile::Active();
  return player ? player->GetPlayerXP() : 0;
}
void XPDatabase::AddPlayerXP(int newXP) {
  if (PlayerProfile* player = PlayerProfile::Active()) player->AddPlayerXP(newXP);
}

int XPDatabase::CalculateGoldReward() const {
  const float increment = static_cast<float>(mXPEvents.LevelUpIncrementPercentGold) / 100;
  float gold = 0;
  // Each level left behind pays, the one reached doesn't. With base 2 and 50 per cent, going from
  // 1 to 3 gives 3 + 4 = 7. Fractions are cut once, from the sum.
  for (int passed = GetPlayerLevel(); passed < GetLevelForPlayerXP(); passed++)
    gold += static_cast<float>(mXPEvents.LevelUpBaseGold) * (increment * static_cast<float>(passed) + 1);
  return static_cast<int>(gold);
}
void XPDatabase::LevelUpPlayerToXP(int& gold) {
  // Must come before the levels are raised, as afterwards there is no gap left to pay for.
  gold = CalculateGoldReward();
  PlayerProfile* player = PlayerProfile::Active();
  if (!player) return;
  player->AddGold(gold);
  for (int levels = GetLevelForPlayerXP() - GetPlayerLevel(); levels > 0; levels--)
    player->IncrementPlayerLevel();
}

// ---- What gives experience

static float Share(int percent) {
  return static_cast<float>(percent) / 100;
}

int XPDatabase::GetXPPrizeForRaceComplete(bool raceWon) const {
  const RaceEventInfo& race = RaceEventInfo::Instance();
  const RaceEventData* event = race.CurrentEvent;
  if (!event || !event->Parent()) return 0;
  int prize = event->RaceReward.XPPrize;
  // -1 stands for a race without a prize of its own; the kind of race then decides, boss before
  // crew.
  if (prize == -1)
    prize = event->IsBossRace()   ? mXPEvents.XPForCrewBoss
            : event->IsCrewRace() ? mXPEvents.XPForCrewMember
                                  : mXPEvents.XPForRaceEvent;
  const auto base = static_cast<float>(prize);
  const float more = Share(mXPEvents.XPTierModifier) * static_cast<float>(race.CurrentEventTier);
  const int xp = static_cast<int>(base + base * more);
  // The modifier is the share a loser keeps: prize 100, 25 per cent per tier and tier 2 make 150,
  // and at 50 per cent a loss gives 75.
  return raceWon ? xp : static_cast<int>(static_cast<float>(xp) * Share(mXPEvents.XPLossModifier));
}

int XPDatabase::GetXPPrizeForUpgradePurchase(const CarUpgradeData& upgrade) const {
  const XPEventData& xp = mXPEvents;
  // The type is the index, so the rows must keep the order of the enum; a type beyond them earns
  // 0.
  const struct {
    int Base, StagePercent;
  } prizes[] = {
      {xp.XPForEngineUpgrade, xp.XPStageEngineModifier}, {xp.XPForTurboUpgrade, xp.XPStageTurboModifier},
      {xp.XPForIntakeUpgrade, xp.XPStageIntakeModifier}, {xp.XPForNitrousUpgrade, xp.XPStageNitrousModifier},
      {xp.XPForBodyUpgrade, xp.XPStageBodyModifier},     {xp.XPForTyresUpgrade, xp.XPStageTyresModifier},
      {xp.XPForTransUpgrade, xp.XPStageTransModifier}};  // by eUpgradeType
  const auto type = static_cast<size_t>(upgrade.UpgradeType);
  const PlayerProfile* player = PlayerProfile::Active();
  if (type >= std::size(prizes) || !player) return 0;
  // The tier is that of the car selected now, so the upgraded car has to be the current one.
  const auto tier = static_cast<float>(player->GetCurrentCar()->CurrentTier);
  const float ofTier = tier * Share(xp.XPTierModifier) + 1;
  const float ofStage = Share(prizes[type].StagePercent) * static_cast<float>(upgrade.UpgradeLevel) + 1;
  // The two factors multiply: base 100 with 1.5 for the tier and 1.5 for the stage gives 225.
  return static_cast<int>(static_cast<float>(prizes[type].Base) * (ofTier * ofStage));
}

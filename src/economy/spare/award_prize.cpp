/*
 * Credits prizes to the player's profile and reports them to the metrics log. AwardPrize,
 * TakePrizeAwayFromProfile and SendMetricsEvent don't call each other, so whoever deals out a
 * prize calls each one that is wanted. SendMetricsEvent asks the derived prize for its texts and
 * numbers.
 */
#include "economy/spare/award_prize.h"

#include "core/metrics_log.h"
#include "economy/rp_bonus_manager.h"
#include "engine/base/text.h"
#include "profile/player_profile.h"
#include "profile/topics/prize_pools.h"

void AwardPrizeBase::SendMetricsEvent() const {
  Log::AnEvent(Events::PrizeCardWon, {{Parameters::CardType, GetMetricsTypeString()},
                                      {Parameters::CarPart, GetMetricsCarToAwardString()},
                                      {Parameters::FuelPips, std::to_string(GetMetricsFuelPipsToAward())}});
}

void AwardCarPrize::AwardPrize() {
  Player().AwardDerevaduradCarPart(carToAward, false);
}

// The 1 is added for the piece in hand, so this has to be asked before AwardPrize credits it: with
// 6 of 8 pieces won it gives " (7/8)". Asked afterwards, it would count that piece twice.
std::string AwardCarPrize::GetPartsWonString(const std::string& carDBKey) {
  if (Player().CarIsAFullyWonMultiplayerCar(carDBKey)) return " (Car Completed)";
  MultiplayerCarPrize begun;
  for (const MultiplayerCarPrize* prize : Player().GetPartiallyWonMultiplayerCars())
    if (prize->CarDBKey == carDBKey) begun = *prize;
  return Format(" ({0}/{1})", begun.NumPiecesWon() + 1, begun.NumPiecesTotal);
}

// ---- The race team

namespace {

struct Member {
  eCarConsumables Type;
  const char* Name;
  int PrizePools::* Remaining;
};

// Null for consumables that have no counter among the prize pools; the callers then count nothing
// down, or report an empty name.
const Member* Find(eCarConsumables type) {
  static constexpr Member kMembers[] = {
      {eCarConsumables::EngineTune, "Race Team Pro Tuner", &PrizePools::NumberOfProTunerRewardsRemaining},
      {eCarConsumables::Nitrous, "Race Team N20 Maniac", &PrizePools::NumberOfN20ManiacRewardsRemaining},
      {eCarConsumables::Tyre, "Race Team Tire Crew", &PrizePools::NumberOfTireCrewRewardsRemaining}};
  for (const Member& member : kMembers)
    if (member.Type == type) return &member;
  return nullptr;
}

}  // namespace

void AwardConsumablePrize::TakePrizeAwayFromProfile() {
  if (const Member* member = Find(consumableType)) (Player().Pools().*member->Remaining)--;
}
std::string AwardConsumablePrize::GetMetricsTypeString() const {
  const Member* member = Find(consumableType);
  return member ? member->Name : "";
}

// ---- Upgrades and respect points

void AwardFreeUpgradePrize::AwardPrize() {
  Player().AddFreeUpgrade(1);
}
void AwardFreeUpgradePrize::TakePrizeAwayFromProfile() {
  Player().Pools().NumberOfUpgradeRewardsRemaining--;
}

void AwardRPPrize::AwardPrize() {
  constexpr float kMinutes = 60, kShareForEachSize = 0.05f;  // 5 per cent for a tiny one, 25 for a huge one
  // The size's place in the enum is the factor, so the order of RewardSize matters: Medium is 3
  // and gives 0.15, which alone makes a multiplier of 1.15.
  RPBonusManager::AddBonus(RPBonus::Card(kShareForEachSize * static_cast<float>(prizeSize), kMinutes));
}

// A whole career, played by the rules. Whoever has changed a price, a prize or a car sees here what it does:
//
//   build/bin/test_play --gtest_filter='Career.*'
#include <gtest/gtest.h>

#include "play/career_player.h"

namespace {

void Print(const std::array<CareerPlayer::TierReport, 5>& tiers, int careers) {
  std::puts("tier  races  won  cash/race  gold  upgrades   for cash  for cars  hours waited");
  for (size_t i = 0; i < tiers.size(); i++) {
    const CareerPlayer::TierReport& tier = tiers[i];
    std::printf("%4zu %6.1f %3.0f%% %10d %5d %9d %10d %10d %13.1f\n", i + 1, 1.0 * tier.Races / careers,
                100.0 * tier.Wins / std::max(1, tier.Races), tier.CashWon / std::max(1, tier.Races),
                tier.GoldWon / careers, tier.Upgrades / careers, tier.CashForUpgrades / careers,
                tier.CashForCars / careers, tier.HoursWaited / careers);
  }
}

TEST(Career, LeadsFromTierToTier) {
  TestPlayer game;
  CareerPlayer somebody(game, 1);
  int races = 0;
  while (somebody.PlayNextRace() && races++ < 400) {
  }
  Print(somebody.Tiers, 1);
  EXPECT_TRUE(somebody.Tiers.back().IsBossBeaten);
}

}  // namespace

// Whole careers, played by the rules. Whoever has changed a price, a prize or a car sees here what it does:
//
//   build/bin/test_play --gtest_filter='Career*'
#include <gtest/gtest.h>

#include <cstdlib>
#include <filesystem>

#include "cars/car_stats_calculator.h"
#include "data/currency_configuration_database.h"
#include "race/game_data_database.h"
#include "support/career_player.h"

namespace {

using Report = CareerPlayer::TierReport;
constexpr int kPlayers = 10;  // enough that nobody's luck counts

// These players save more often than a disk likes.
struct StoredInMemory {
  StoredInMemory() {
    if (std::filesystem::exists("/dev/shm")) setenv("TMPDIR", "/dev/shm", 1);
  }
};

class Career : private StoredInMemory, public testing::Test {
 protected:
  Career() { CareerPlayer::LoadRules(Game); }

  TestPlayer Game;
};

void Print(size_t tier, const Report& all) {
  const auto each = [](int number) { return number / kPlayers; };
  if (tier == 0)
    std::puts("tier  races  won  cash/race  gold  upgrades  for cash  cars  for cash  hours waited");
  std::printf("%4zu %6d %3d%% %10d %5d %9d %9d %5.1f %9d %13.1f\n", tier + 1, each(all.Races),
              100 * all.Wins / std::max(1, all.Races), all.CashWon / std::max(1, all.Races),
              each(all.GoldWon), each(all.Upgrades), each(all.CashForUpgrades), 1.0 * all.Cars / kPlayers,
              each(all.CashForCars), all.HoursWaited / kPlayers);
}

TEST_F(Career, LeadsToTheNextTierWithinFortyRaces) {
  std::array<Report, 5> tiers;
  for (int number = 1; number <= kPlayers; number++) {
    constexpr int kRacesOfAnEvening = 15, kTooMany = 400;
    CareerPlayer player(Game, static_cast<uint64_t>(number));
    for (int races = 1; player.PlayNextRace() && races < kTooMany; races++) {
      if (races % kRacesOfAnEvening == 0) player.QuitAndComeBack(20);
    }
    EXPECT_TRUE(player.Tiers.back().IsBossBeaten) << "player " << number << " is stuck";
    EXPECT_GT(Game.Player().GetPlayerLevel(), 10);
    for (size_t tier = 0; tier < tiers.size(); tier++) tiers[tier] += player.Tiers[tier];
  }
  for (size_t tier = 0; tier < tiers.size(); tier++) {
    const Report& all = tiers[tier];
    Print(tier, all);
    EXPECT_NEAR(1.0 * all.Wins / all.Races, 0.78, 0.13) << "tier " << tier + 1;
    EXPECT_GE(all.Races, 8 * kPlayers) << "tier " << tier + 1;
    // Nothing comes after the last tier: it may take longer.
    EXPECT_LE(all.Races, (tier + 1 < tiers.size() ? 40 : 80) * kPlayers) << "tier " << tier + 1;
  }
}

}  // namespace

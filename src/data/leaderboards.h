// The game's leaderboards. The number of each is its place in the table, and in a profile's list of scores.
#pragma once

#include <string>
#include <vector>

#include "cars/physics/e_car_tier.h"

class Leaderboard;

class Leaderboards {
 public:
  CLASS_ENUM(Entries, FIRST_LEADERBOARD, OverallTime, OverallEarnings, Tier1Quarter, Tier1Half, Tier2Quarter,
             Tier2Half, Tier3Quarter, Tier3Half, Tier4Quarter, Tier4Half, Tier5Quarter, Tier5Half,
             MultiWorldRank)
  static constexpr int Count =
      static_cast<int>(Entries::MultiWorldRank) + 1;  // with the first, which is none

  static const std::vector<Leaderboard>& All();
  // Null when there is none.
  static const Leaderboard* GetByIdx(int idx);
  static const Leaderboard* GetByIDName(std::string_view name);
  static Leaderboard GetLeaderboardForRace(eCarTier tier, bool isHalfMile);
};

class Leaderboard {
 public:
  using Entries = Leaderboards::Entries;

  Leaderboard(Entries entry) : mEntry(entry) {}
  bool operator==(const Leaderboard&) const = default;

  int Idx() const { return static_cast<int>(mEntry); }
  std::string EntryName() const { return EnumName(mEntry); }
  std::string CategoryIDName() const;
  bool Matches(std::string_view categoryID) const;

  bool IsStandardRace() const { return mEntry >= Entries::Tier1Quarter && mEntry <= Entries::Tier5Half; }
  bool IsQuarterMile() const { return EntryName().ends_with("Quarter"); }
  bool HigherIsBetter() const {
    return mEntry == Entries::OverallEarnings || mEntry == Entries::MultiWorldRank;
  }

 private:
  Entries mEntry;
};

// The game's achievements. The number of each is its place in the table, and in a profile's list.
// A new one comes last. achievements.uses names its texts and its picture, and social/achievement_checks.cpp says when
// it is earned.
//
//   SocialGamePlatformSelector::Instance().ReportAchievement(Achievements::Entries::Reach130);
#pragma once

#include <string>
#include <vector>

#include "engine/base/reflect.h"

class Achievement;

class Achievements {
 public:
  CLASS_ENUM(Entries, FIRST_ACHIEVEMENT, HalfTier1, AllTier1, HalfTier2, AllTier2, HalfTier3, AllTier3,
             HalfTier4, AllTier4, BeatTier1CrewLeader, BeatTier2CrewLeader, BeatTier3CrewLeader,
             BeatTier4CrewLeader, BeatAllCrewLeaders, RemoveAllRust, WinInFirstGear, Beat10SecQuarter,
             WinWithFlipPaint, Reach130, WinByASecond, WinByPoint01, LoseByPoint01, PerfectShift,
             FullyUpgradeACar, BuyCarFrom4Tiers, Own18Cars, ChangeColor, BigSpender, UseMechanic,
             SpeedUpDelivery, Spendgold, BuyDodge, BuyChevrolet, BuyPlymouth, WinWithStratos, BuyPontiac,
             BuyFordMustang, GoldPlated, HalfTier5, AllTier5)
  static constexpr int Count = static_cast<int>(Entries::AllTier5) + 1;  // with the first, which is none

  static const std::vector<Achievement>& All();
  // Null when there is none.
  static const Achievement* GetByIdx(int idx);
  static const Achievement* GetByCategoryIDName(std::string_view name);
};

class Achievement {
 public:
  Achievement(Achievements::Entries entry) : mEntry(entry) {}
  bool operator==(const Achievement&) const = default;

  int Idx() const { return static_cast<int>(mEntry); }
  std::string EntryName() const { return EnumName(mEntry); }
  std::string CategoryIDName() const;
  bool Matches(std::string_view categoryID) const;

  // For the player.
  std::string Name() const;
  std::string Description() const;  // what he has done
  std::string IconPath() const { return "Achievements/" + EntryName(); }

 private:
  Achievements::Entries mEntry;
};

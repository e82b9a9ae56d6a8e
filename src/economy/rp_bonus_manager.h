// By how much respect points from online races are multiplied: 1 and the sum of all bonuses that count now.
//
//   int rp = RoundToInt(static_cast<float>(won) * RPBonusManager::GetOverallMultiplier());
//
// Some come with the game's data, for a time or for good; others are cards that the player has won, which
// begin to run when they are first asked for. All times are the server's: until it has told the time, only
// what needs no time counts.
#pragma once

#include <optional>
#include <vector>

#include "economy/rp_bonus_database.h"
#include "engine/base/date_time.h"
#include "engine/object/event.h"

struct RPBonusWindow {
  std::optional<DateTime> StartTime, EndTime;  // without both of them it is never open

  bool IsValid() const;
  bool IsInsideWindow(DateTime now) const;  // the end is outside
  bool IsAbleToAwardBonus() const;          // open, as far as the server has told the time
};

struct RPBonus {
  RP_BONUS_TYPE Type = RP_BONUS_TYPE::INVALID;
  float Share = 0;  // of one car or one boss where those are counted
  RPBonusWindow Window;
  std::string WeekendName;
  std::vector<std::string> CarsOrManufacturers;
  float Duration = 0;  // minutes that a card runs for

  static RPBonus Card(float share, float minutes) {
    return {.Type = RP_BONUS_TYPE::CARD_BONUS, .Share = share, .Duration = minutes};
  }

  bool AwardThisBonus() const;  // it is on, if perhaps not for the player's car
  float GetMultiplier() const;  // what it adds now, while it is on
};

class RPBonusManager {
 public:
  static inline Event<> BonusAdded;

  static void Initialise();  // from the data, and the player's cards
  static void Unload() { Bonuses.clear(); }

  static float GetOverallMultiplier();
  static float NavBarValue() { return (GetOverallMultiplier() - 1) * 100; }  // per cent

  static void AddBonus(const RPBonus& bonus);  // a card stays with the player's profile
  static int GetCardBonusCount();

  static inline std::vector<RPBonus> Bonuses;

 private:
  static void StartCards();
  static void ForgetOldCards();
  static void ScheduleRPBonusNotification();
};

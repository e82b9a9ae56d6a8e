/*
 * Compares deliveries, and turns the time left by the WaitClock into seconds, minutes and gold.
 */
#include "profile/records/arrival.h"

#include <algorithm>
#include <cmath>

#include "core/wait_clock.h"
#include "data/currency_database.h"

bool Arrival::Equals(const Arrival& other) const {
  return arrivalType == other.arrivalType && carId == other.carId &&
         (arrivalType != ArrivalType::Upgrade || upgradeType == other.upgradeType);
}

int Arrival::GetRemainingSeconds() const {
  return static_cast<int>((dueTime - WaitClock::Now()).TotalSeconds());
}
int Arrival::GetRemainingMinutes() const {
  return std::max(0, static_cast<int>(std::ceil((dueTime - WaitClock::Now()).TotalMinutes())));
}
// A begun step costs a whole gold: at 60 seconds per gold, 61 seconds cost 2. An overdue delivery
// has negative seconds and costs 0.
int Arrival::GetGoldCostForSkip(float seconds) {
  const auto secondsPerGold = static_cast<float>(CurrencyDatabase::SecondsGainedPerGold());
  return std::max(0, static_cast<int>(std::ceil(seconds / secondsPerGold)));
}

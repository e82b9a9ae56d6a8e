/*
 * Keeps the fuel in the tank, the switches for the video prompts and the times of the videos
 * watched for fuel. The tank's operations need a current account: without one, reading gives 0,
 * adding does nothing and spending fails. Fuel that rises above a threshold switches the matching
 * prompt on again. The video limit is counted over a sliding day, and old entries are dropped
 * before each count.
 */
#include <algorithm>

#include "core/wait_clock.h"
#include "data/ad_database.h"
#include "net/user_manager.h"
#include "profile/player_profile.h"

// ---- The tank

int PlayerProfile::GetFuel() const {
  return UserManager::CurrentAccount() ? FuelPips : 0;
}
void PlayerProfile::AddFuel(int pips) {
  if (!UserManager::CurrentAccount()) return;
  FuelPips += pips;
  const std::vector<int>& thresholds = AdDatabase::Instance().Configuration.FuelAdPromptResetThreshold;
  // A prompt's number is its place in the threshold list. The new total must exceed the threshold:
  // with a threshold of 3, a tank at 3 changes nothing and one at 4 enables the prompt.
  for (size_t i = 0; i < thresholds.size(); i++)
    if (FuelPips > thresholds[i]) EnableFuelAdPrompt(static_cast<int>(i));
}
bool PlayerProfile::HasEnoughFuel(int pips) const {
  return UserManager::CurrentAccount() && FuelPips >= pips;
}
bool PlayerProfile::SpendFuel(int pips) {
  // Checked first, so that a refusal leaves the tank as it was.
  if (!HasEnoughFuel(pips)) return false;
  FuelPips -= pips;
  return true;
}

DateTime PlayerProfile::LastFuelAutoReplenishedTime() const {
  return UserManager::CurrentAccount() ? PlayerProfileData::LastFuelAutoReplenishedTime : DateTime();
}
void PlayerProfile::SetFuelAutoReplenishTimestampToNow() {
  if (UserManager::CurrentAccount()) PlayerProfileData::LastFuelAutoReplenishedTime = WaitClock::Now();
}

// ---- Fuel for videos

void PlayerProfile::SetFuelAdPrompt(int prompt, bool enabled) {
  const auto place = static_cast<size_t>(prompt);
  // Places added on the way are true, in line with FuelAdPromptEnabled, which takes a missing one
  // as enabled. Disabling prompt 3 in an empty list must not disable 0 to 2.
  if (FuelAdPromptToggles.size() <= place) FuelAdPromptToggles.resize(place + 1, true);
  FuelAdPromptToggles[place] = enabled;
}
bool PlayerProfile::FuelAdPromptEnabled(int prompt) const {
  const auto place = static_cast<size_t>(prompt);
  return place >= FuelAdPromptToggles.size() || FuelAdPromptToggles[place];
}

void PlayerProfile::VideoForFuelTimestamp() {
  RemoveVideoForFuelTimestampsOlderThan24H();
  VideoForFuelTimestamps.push_back(WaitClock::Now());
}
void PlayerProfile::RemoveVideoForFuelTimestampsOlderThan24H() {
  const DateTime oldest = WaitClock::Now().AddDays(-1);
  // A video watched exactly a day ago still counts.
  std::erase_if(VideoForFuelTimestamps, [&](DateTime watched) { return watched < oldest; });
}
bool PlayerProfile::CanWatchVideoForFuel(int limitLast24H) {
  RemoveVideoForFuelTimestampsOlderThan24H();
  // With a limit of 5, four videos within the day allow another and five don't.
  return static_cast<int>(VideoForFuelTimestamps.size()) < limitLast24H;
}

// ---- Offers of a bigger tank (0) and of unlimited fuel (1), in turn

void PlayerProfile::DisplayedGasTankReminder() {
  GasTankMessageNumberOfTimesShown++;
  GasTankReminderLastTimeShown = WaitClock::Now();
  // Turns 0 into 1 and 1 into 0.
  GasTankReminderIDShown = (GasTankReminderIDShown + 1) % 2;
}
int PlayerProfile::GasTankMessageDurationSinceLastShownInMinutes() const {
  return static_cast<int>((WaitClock::Now() - GasTankReminderLastTimeShown).TotalMinutes());
}
void PlayerProfile::DisplayedUnlimitedFuelRaceTeamPopup() {
  UnlimitedFuelRaceTeamPopupTimesSeen++;
}

/*
 * Keeps the player's money, experience, rank points and free upgrades within the range of int.
 * Cash and gold aren't stored as balances: each has a total earned and a total spent that are set
 * against the account when somebody asks. Without an account the balances read as 0, and
 * experience, level and rank points can't be changed.
 */
#include <algorithm>
#include <limits>

#include "net/user_manager.h"
#include "profile/player_profile.h"

namespace {

int InRange(int64_t amount) {
  return static_cast<int>(
      std::clamp<int64_t>(amount, std::numeric_limits<int>::min(), std::numeric_limits<int>::max()));
}
void AddTo(int& total, int amount) {
  total = InRange(int64_t{total} + amount);
}
// What no longer fits into a total comes off the opposite one, so that the balance stays right.
void AddTo(int& total, int amount, int& opposite) {
  // With a total of 2147483000 and an amount of 1000, the sum is 353 above the largest int. The
  // total stops at that limit and an opposite of 500 falls to 147, which leaves the difference as
  // it should be. The opposite stops at 0.
  const int64_t rest = int64_t{total} + amount - std::numeric_limits<int>::max();
  AddTo(total, amount);
  if (rest > 0) opposite = InRange(std::max<int64_t>(0, opposite - rest));
}

}  // namespace

// The account holds what the player began with and what he has bought for real money.
static int Balance(int64_t onAccount, int earned, int spent) {
  // The sum is made in 64 bits and never falls below 0: 500 on the account, 200 earned and 300
  // spent give 400.
  return InRange(std::max<int64_t>(0, onAccount + earned - spent));
}
int PlayerProfile::GetCurrentCash() const {
  const Account* account = UserManager::CurrentAccount();
  return account ? Balance(account->Cash, CashEarned, CashSpent) : 0;
}
int PlayerProfile::GetCurrentGold() const {
  const Account* account = UserManager::CurrentAccount();
  return account ? Balance(account->Gold, GoldEarnt, GoldSpent) : 0;
}

void PlayerProfile::AddCash(int cash) {
  AddTo(CashEarned, cash, CashSpent);
}
void PlayerProfile::AddGold(int gold) {
  AddTo(GoldEarnt, gold, GoldSpent);
}
void PlayerProfile::SpendCash(int cash) {
  // A negative price counts as 0. The balance isn't checked here, so callers compare it first, as
  // BuyDerevaduradCar does.
  AddTo(CashSpent, std::max(0, cash), CashEarned);
  // Passes the total spent so far, not the price of this purchase.
  CashWasSpent(CashSpent);
}
void PlayerProfile::SpendGold(int gold) {
  AddTo(GoldSpent, std::max(0, gold), GoldEarnt);
  GoldWasSpent(GoldSpent);
}

// ---- Experience and rank

int PlayerProfile::GetPlayerXP() const {
  return UserManager::CurrentAccount() ? PlayerXP : 0;
}
void PlayerProfile::AddPlayerXP(int xpAmount) {
  if (UserManager::CurrentAccount()) AddTo(PlayerXP, xpAmount);
}
int PlayerProfile::GetPlayerLevel() const {
  return UserManager::CurrentAccount() ? PlayerLevel : 1;
}
void PlayerProfile::IncrementPlayerLevel() {
  if (UserManager::CurrentAccount()) AddTo(PlayerLevel, 1);
}
int PlayerProfile::GetPlayerRP() const {
  return UserManager::CurrentAccount() ? PlayerRP : 0;
}
void PlayerProfile::SetPlayerRP(int value) {
  if (UserManager::CurrentAccount()) PlayerRP = value;
}

// ---- Free upgrades

static bool IsStage(int stage) {
  return stage >= 1 && stage <= CarUpgradeData::NUM_UPGRADE_LEVELS;
}
int PlayerProfile::GetFreeUpgradesLeft(int stage) const {
  // Stages count from 1 and slots from 0, so stage 1 is slot 0. Any stage out of range reads as 0,
  // and setting it does nothing.
  return IsStage(stage) ? FreeUpgrades[static_cast<size_t>(stage - 1)] : 0;
}
void PlayerProfile::SetFreeUpgradesLeft(int stage, int upgrades) {
  if (IsStage(stage)) FreeUpgrades[static_cast<size_t>(stage - 1)] = upgrades;
}
void PlayerProfile::AddFreeUpgrade(int stage) {
  SetFreeUpgradesLeft(stage, GetFreeUpgradesLeft(stage) + 1);
}
void PlayerProfile::SubtractFreeUpgrade(int stage) {
  const int left = GetFreeUpgradesLeft(stage);
  if (left > 0 && UserManager::CurrentAccount()) SetFreeUpgradesLeft(stage, left - 1);
}

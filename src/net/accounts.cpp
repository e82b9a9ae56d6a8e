/*
 * Holds the device's accounts in an array whose slots match numbered entries of the keychain.
 * Construction fills the slots through LoadAll, the finders choose among them with LastUsed, and
 * Save writes one back to the entry of its slot. A new account takes the first free slot, or that
 * of the account used longest ago.
 */
#include "net/accounts.h"

#include <algorithm>

#include "core/stored_record.h"
#include "engine/base/lists.h"
#include "platform/keychain.h"

namespace {

constexpr std::string_view kIdent = "vexaostreluser", kLegacyIdent = "vexauser";

std::string NameOf(std::string_view ident, size_t slot) {
  // Slot 0 of the present ident is "vexaostreluser0".
  return std::string(ident) + std::to_string(slot);
}

bool Store(size_t slot, const Account& account) {
  Account stored = account;
  // The branch in force is stored, so a forced one comes back as the ordinary branch after the
  // next load. The caller's account isn't changed, as this is a copy.
  stored.branchName = account.AssetDatabaseBranch();
  JsonDict record = StoredRecord::Write(stored);
  record.Set("product", "vexaostrel1");
  return Keychain::WriteAccount(NameOf(kIdent, slot), record.ToString());
}

bool IsComplete(const JsonDict& record) {
  // A key with a value of another kind counts as absent.
  const auto has = [&](std::string_view key, JsonKind kind) {
    const JsonValue* value = record.Find(key);
    return value && value->Kind() == kind;
  };
  return has("username", JsonKind::Text) && has("password", JsonKind::Text) &&
         has("gamecenterid", JsonKind::Text) && has("lastused", JsonKind::Int) &&
         has("gold", JsonKind::Int) && has("cash", JsonKind::Int) && has("supernitrous", JsonKind::Int);
}

// The one used last among those that the condition lets through; of equals, the first.
template <class Accounts, class Condition>
AccountPtr LastUsed(const Accounts& accounts, Condition condition) {
  AccountPtr last;
  for (const AccountPtr& account : accounts)
    if (account && condition(*account) && (!last || account->LastUsed > last->LastUsed)) last = account;
  return last;
}

}  // namespace

// ---- The store

// Names from before are taken over when there are no others.
void Accounts::LoadAll() {
  if (LoadAccountsUsingIdent(kIdent, true) || !LoadAccountsUsingIdent(kLegacyIdent, false)) return;
  // Loaded from the legacy names, the accounts are written under the present ones, and the present
  // entries of empty slots are blanked. The legacy entries stay as they are, since Store and
  // ClearSlot both use kIdent.
  for (size_t slot = 0; slot < mAccounts.size(); slot++)
    mAccounts[slot] ? static_cast<void>(Store(slot, *mAccounts[slot])) : ClearSlot(slot);
}

bool Accounts::LoadAccountsUsingIdent(std::string_view ident, bool deleteInvalid) {
  for (size_t slot = 0; slot < mAccounts.size(); slot++) {
    const std::optional<JsonDict> record = JsonDict::TryRead(Keychain::ReadAccount(NameOf(ident, slot)));
    // Such an entry leaves its slot empty and is not cleared, even with deleteInvalid. That is
    // only for records with a password that lack something else.
    if (!record || record->GetString("password").empty()) continue;
    if (IsComplete(*record)) {
      mAccounts[slot] = std::make_shared<Account>();
      // The constructor has set the default branch. It is emptied so that it can't pass for one
      // that the record held.
      mAccounts[slot]->branchName.clear();
      StoredRecord::Read(*record, *mAccounts[slot]);
    } else if (deleteInvalid) {
      ClearSlot(slot);
    }
  }
  return Count() > 0;
}

bool Accounts::Save(const AccountPtr& account) {
  const auto held = std::ranges::find(mAccounts, account);
  // An account that isn't held yet needs a slot, and FindFreeSlot may give up another account for
  // it.
  const size_t slot =
      held == mAccounts.end() ? FindFreeSlot() : static_cast<size_t>(held - mAccounts.begin());
  // Held in memory from here on, even when the keychain refuses the write.
  mAccounts[slot] = account;
  return Store(slot, *account);
}

void Accounts::ClearSlot(size_t slot) {
  Keychain::WriteAccount(NameOf(kIdent, slot), "");
  mAccounts[slot] = nullptr;
}
void Accounts::Clear(const AccountPtr& account) {
  const auto held = std::ranges::find(mAccounts, account);
  // Without the test for null, a null account would match the first free slot.
  if (account && held != mAccounts.end()) ClearSlot(static_cast<size_t>(held - mAccounts.begin()));
}
void Accounts::ClearAll() {
  for (size_t slot = 0; slot < mAccounts.size(); slot++) ClearSlot(slot);
}

// ---- New ones

AccountPtr Accounts::NewAccount(const std::string& username) {
  const size_t slot = FindFreeSlot();
  mAccounts[slot] = std::make_shared<Account>();
  mAccounts[slot]->Username = username;
  return mAccounts[slot];
}

size_t Accounts::FindFreeSlot() {
  const auto free = std::ranges::find(mAccounts, nullptr);
  if (free != mAccounts.end()) return static_cast<size_t>(free - mAccounts.begin());
  size_t oldest = 0;
  // No slot is null here, so each can be read. Of equals the last one goes: with 5, 3, 3 in the
  // first slots and higher values after them, slot 2 is cleared.
  for (size_t slot = 1; slot < mAccounts.size(); slot++)
    if (mAccounts[slot]->LastUsed <= mAccounts[oldest]->LastUsed) oldest = slot;
  ClearSlot(oldest);
  return oldest;
}

// ---- Finding

int Accounts::Count() const {
  return MAX_ACCOUNTS - static_cast<int>(std::ranges::count(mAccounts, nullptr));
}
AccountPtr Accounts::Find(std::string_view username) const {
  return LastUsed(mAccounts, [&](const Account& account) { return account.Username == username; });
}
AccountPtr Accounts::Default(bool excludeGameCenterAccounts) const {
  return LastUsed(mAccounts, [&](const Account& account) {
    return !account.IsTemporaryAccount() && (!excludeGameCenterAccounts || account.GCid.empty());
  });
}
AccountPtr Accounts::FindGameCenterAccount(const std::vector<std::string>& ids) const {
  return LastUsed(mAccounts, [&](const Account& account) {
    // An empty id is ruled out first, so that an empty one in the list can't match an account
    // without a player.
    return !account.IsTemporaryAccount() && !account.Username.empty() && !account.GCid.empty() &&
           IsAmong(account.GCid, ids);
  });
}

// The accounts that have been used on this device: up to eight, kept in its store of secrets.
#pragma once

#include <array>
#include <string>
#include <string_view>
#include <vector>

#include "net/account.h"

class Accounts {
 public:
  static constexpr int MAX_ACCOUNTS = 8;

  Accounts() { LoadAll(); }

  int Count() const;

  // Each is null when there is no such account. Of several, the one used last.
  AccountPtr Find(std::string_view username) const;
  AccountPtr FindTemp() const { return Find(Account::tempAccountName); }
  AccountPtr FindGameCenterAccount(const std::vector<std::string>& ids) const;
  AccountPtr Default(bool excludeGameCenterAccounts = false) const;  // never the temporary one

  // Only in memory until it is saved. When all places are taken, the account used least recently goes.
  AccountPtr NewAccount(const std::string& username);
  AccountPtr NewTempAccount() { return NewAccount(Account::tempAccountName); }

  bool Save(const AccountPtr& account);  // false when the store refused it
  void Clear(const AccountPtr& account);
  void ClearAll();

 private:
  void LoadAll();
  bool LoadAccountsUsingIdent(std::string_view ident, bool deleteInvalid);
  size_t FindFreeSlot();
  void ClearSlot(size_t slot);

  std::array<AccountPtr, MAX_ACCOUNTS> mAccounts;
};

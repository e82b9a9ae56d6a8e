// One of the player's accounts on the servers: who he is there, and what he brings into the game.
#pragma once

#include <memory>
#include <string>

#include "engine/base/date_time.h"
#include "engine/base/reflect.h"

class Account {
 public:
  static constexpr const char* tempAccountName = "temp";  // until a server has given a name

  Account();

  std::string Username, Password;  // of the server: four characters and the number of the user
  int LastUsed = 0;                // Unix time
  std::string GCid;                // of the game platform's player to whom it belongs
  int Gold = 0, Cash = 0, SuperNitrous = 0, RaceCrew = 0;  // beside what the profile counts
  std::string FBAccessToken, FBExpirationDate;
  std::string DeviceToken;  // for notifications from the server
  std::string MPToken;      // goes with each call to the race server
  bool IsBanned = false;
  int KtM = 1;
  DateTime LastUTCTime, LastTimeDifference;
  bool LastTimeDifferenceSet = false, lastTimeDiffRelevant = false;
  // Of the asset database.
  std::string branchName, forcedBranchName;
  std::string ABTestBucketName, ABTestCode;

  // ---- From the last login only
  std::string IntroMessageJson;
  std::string ServerLastSavedProfileProductVersion;
  int ClientAction = 0;  // ServerAccountConnectActions::eAction, with finished texts for the player
  std::string ClientActionTextTitle, ClientActionTextBody;
  int CollectUsageData = 0;
  std::string IPAddress;

  int UserID() const;  // 0 for a name without a number
  bool IsTemporaryAccount() const { return Username.starts_with(tempAccountName); }
  std::string GCAlias() const;  // empty unless its player is the one who is signed in
  const std::string& AssetDatabaseBranch() const {
    return forcedBranchName.empty() ? branchName : forcedBranchName;
  }
  void SetBranchToDefault();
  bool UserHasPaidSomething() const { return SuperNitrous || Gold || Cash; }
  bool UserConverted() const { return Gold || Cash || RaceCrew; }
  bool UserBoughtConsumables() const { return UserHasPaidSomething() || RaceCrew; }

  // For whoever looks for a mistake: line by line, and all in one. Passwords and tokens read "***".
  std::string AsString() const;
  std::string DumpAccount() const;

  void VisitFields(FieldVisitor& fields);
};

using AccountPtr = std::shared_ptr<Account>;

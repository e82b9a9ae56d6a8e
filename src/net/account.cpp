/*
 * Gives a new account its starting values, names the fields that go into its stored record, and
 * prints it for diagnosis. VisitFields ties each stored member to its key, and Accounts checks
 * some of the same keys before it accepts a record. The two dumps pass passwords and tokens
 * through Hidden first.
 */
#include "net/account.h"

#include "core/vexa_date_time.h"
#include "engine/base/text.h"
#include "handover/identity.h"
#include "platform/base_platform.h"

Account::Account() : LastUTCTime(VexaDateTime::UtcNow()) {
  SetBranchToDefault();
}

int Account::UserID() const {
  // The first four characters are skipped: "abcd123" gives 123, while "temp" has nothing after
  // them and gives 0. So does a rest that ParseInt can't read. The test of the size also keeps
  // substr from throwing on shorter names.
  return Username.size() > 4 ? ParseInt(std::string_view(Username).substr(4)).value_or(0) : 0;
}
std::string Account::GCAlias() const {
  return GCid.empty() ? "" : Ask::GameCenterAlias(GCid);
}
void Account::SetBranchToDefault() {
  branchName = BasePlatform::ActivePlatform().GetDefaultBranchName();
  ABTestCode.clear();
  ABTestBucketName.clear();
}

// A changed key cuts an account off from what is already stored under the old one.
// Accounts::IsComplete needs seven of these keys. The forced branch and what comes from the last
// login aren't visited.
void Account::VisitFields(FieldVisitor& fields) {
  fields("username", Username)("password", Password)("lastused", LastUsed)("gamecenterid", GCid);
  fields("gold", Gold)("cash", Cash)("supernitrous", SuperNitrous)("accesstokenfb", FBAccessToken);
  fields("expritydatefb", FBExpirationDate)("abtest_branch_name", branchName);
  fields("abtest_bucket_name", ABTestBucketName)("abtest_code", ABTestCode)("device_token", DeviceToken);
  fields("ktm", KtM)("mpt", MPToken)("last_time_diff", LastTimeDifference);
  fields("last_time_diff_set", LastTimeDifferenceSet)("last_time_diff_relevant", lastTimeDiffRelevant);
  fields("last_utc_time", LastUTCTime)("banned", IsBanned)("racecrew", RaceCrew);
}

// ---- For whoever looks for a mistake

static const char* Hidden(const std::string& secret) {
  // An empty secret stays empty, so a dump still tells whether there was one.
  return secret.empty() ? "" : "***";
}

std::string Account::AsString() const {
  return Format(
      "username = \"{0}\"\npassword = \"{1}\"\ngold = {2}\ncash = {3}\nlast used = {4}\ngame center id = "
      "{5}\n"
      "facebook access token = {6}\nfacebook expiry date = {7}\nbanned = {8}\n",
      Username, Hidden(Password), Gold, Cash, LastUsed, GCid, Hidden(FBAccessToken), FBExpirationDate,
      IsBanned);
}

std::string Account::DumpAccount() const {
  // The numbers follow the order of the arguments, so a field put in the middle shifts all that
  // come after it.
  return Format(
      "username {0}, password {1}, lastused {2}, GCid {3}, Gold {4:n0}, Cash {5:n0}, SuperNitrous {6:n0}, "
      "FBAccessToken {7}, FBExpirationToken {8}, AssetDatabaseBranch {9}, ABTestBucketName {10}, "
      "ABTestCode {11}, DeviceToken {12}, KtM {13}, MPToken {14}, LastTimeDifference {15}, "
      "LastTimeDifferenceSet {16}, lastTimeDiffRelevant {17}, LastUTCTime {18}, IsBanned {19} "
      "ServerLastSavedProfileProductVersion {20}",
      Username, Hidden(Password), LastUsed, GCid, Gold, Cash, SuperNitrous, Hidden(FBAccessToken),
      FBExpirationDate, AssetDatabaseBranch(), ABTestBucketName, ABTestCode, Hidden(DeviceToken), KtM,
      Hidden(MPToken), LastTimeDifference.ToString(), LastTimeDifferenceSet, lastTimeDiffRelevant,
      LastUTCTime.ToString(), IsBanned, ServerLastSavedProfileProductVersion);
}

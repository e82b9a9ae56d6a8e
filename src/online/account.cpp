/*
 * Gives an account its starting values, derives the user's number and alias from its fields, and
 * lists those fields by name for a visitor.
 */
#include "online/account.h"

#include "core/vexa_date_time.h"
#include "engine/base/text.h"
#include "platform/base_platform.h"
#include "social/kettleby_game_center_controller.h"

Account::Account() : LastUTCTime(VexaDateTime::UtcNow()) {
  SetBranchToDefault();
}

int Account::UserID() const {
  // "abcd123" gives 123; a name of four characters or fewer, or one whose rest is no number, gives
  // 0.
  return Username.size() > 4 ? ParseInt(std::string_view(Username).substr(4)).value_or(0) : 0;
}
std::string Account::GCAlias() const {
  // An empty GCid is ruled out first, since it would otherwise equal an empty current ID.
  const bool isSignedIn = !GCid.empty() && GCid == KettlebyGameCenterController::CurrentID();
  return isSignedIn ? KettlebyGameCenterController::CurrentAlias() : "";
}
void Account::SetBranchToDefault() {
  branchName = BasePlatform::ActivePlatform().GetDefaultBranchName();
  ABTestCode.clear();
  ABTestBucketName.clear();
}

void Account::VisitFields(FieldVisitor& fields) {
  // The quoted names identify the fields to the visitor, so even "expritydatefb" has to stay as
  // spelt if older data is to match.
  fields("username", Username)("password", Password)("lastused", LastUsed)("gamecenterid", GCid);
  fields("gold", Gold)("cash", Cash)("supernitrous", SuperNitrous)("accesstokenfb", FBAccessToken);
  fields("expritydatefb", FBExpirationDate)("abtest_branch_name", branchName);
  fields("abtest_bucket_name", ABTestBucketName)("abtest_code", ABTestCode)("device_token", DeviceToken);
  fields("ktm", KtM)("mpt", MPToken)("last_time_diff", LastTimeDifference);
  fields("last_time_diff_set", LastTimeDifferenceSet)("last_time_diff_relevant", lastTimeDiffRelevant);
  fields("last_utc_time", LastUTCTime)("banned", IsBanned)("racecrew", RaceCrew);
}

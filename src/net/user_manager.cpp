#include "net/user_manager.h"

#include <algorithm>

#include "assets/asset_database_client.h"
#include "core/date_time_utils.h"
#include "core/metrics_log.h"
#include "engine/base/digest.h"
#include "engine/object/content.h"
#include "engine/object/time.h"
#include "handover/identity.h"
#include "net/player_profile_file.h"
#include "net/polled_network_state.h"
#include "net/web_request_queue.h"
#include "platform/android_specific.h"
#include "platform/application_version.h"

COMPONENT(UserManager)

AT_START {
  AssetDatabaseClient::BranchOfAccount.AnswerWith([] {
    const Account* account = UserManager::CurrentAccount();
    return account ? account->AssetDatabaseBranch() : "";
  });
}

static constexpr const char* kLogin = "acc_connect_127";

Account* UserManager::CurrentAccount() {
  return IfThere() ? Instance().currentAccount.get() : nullptr;
}

void UserManager::OnCreate() {
  mDeviceAccounts = std::make_unique<Accounts>();
  StartConnect();
}

// ---- The account in play

bool UserManager::ChangeUser(const AccountPtr& account) {
  const bool isNew = !currentAccount || currentAccount->Username != account->Username;
  currentAccount = account;
  if (!isNew || UserChangedEvent.Empty()) return false;
  UserChangedEvent();
  return true;
}

bool UserManager::SaveCurrentAccount() {
  currentAccount->LastUsed = DateTimeUtils::GetUnixTimeStampNow();
  return mDeviceAccounts->Save(currentAccount);
}

void UserManager::Logout() {
  loggedIn = false;
  webClient.EndSession();
}

// The one used last that belongs to a player of the device; or one that belongs to nobody yet, and does from
// now on.
AccountPtr UserManager::ChooseAccount(std::string& gcID) {
  Texts ids = AndroidSpecific::GetAllGMailAddresses();
  std::erase(ids, "");
  if (ids.empty()) return mDeviceAccounts->Default();
  AccountPtr account = mDeviceAccounts->FindGameCenterAccount(ids);
  gcID = account ? account->GCid : ids.front();
  if (account) return account;
  account = mDeviceAccounts->Default(true);
  if (account) account->GCid = gcID;
  return account;
}

void UserManager::PlayTemporaryAccount(const std::string& gcID) {
  AccountPtr account = mDeviceAccounts->FindTemp();
  if (!account) {
    account = mDeviceAccounts->NewTempAccount();
    const auto settings = Content::ReadObject("settings/accounts.json");
    account->Password = settings ? settings->GetString("TemporaryAccountPassword") : "";
  }
  account->GCid = gcID;
  if (!PlayerProfileFile::ProfileFileExists(account->Username))
    account->Gold = account->Cash = account->SuperNitrous = account->RaceCrew = 0;
  Play(account);
}

void UserManager::Play(const AccountPtr& account) {
  if (currentAccount == account) return;  // logging in again
  ChangeUser(account);
  SaveCurrentAccount();
}

// ---- Logging in

void UserManager::StartConnect() {
  mWebRequest = nullptr;
  std::string gcID, profile;
  const AccountPtr chosen = ChooseAccount(gcID);
  if (chosen && PlayerProfileFile::ProfileFileExists(chosen->Username)) {
    Play(chosen);
    profile = PlayerProfileFile::ReadBinaryFile(chosen->Username).value_or("");
  } else {
    PlayTemporaryAccount(gcID);
  }
  Logout();
  if (!PolledNetworkState::IsNetworkConnected()) {
    SetNoNetworkState();
    LoginFailedEvent();
    return;
  }
  Connect(chosen, gcID, profile);
}

void UserManager::Connect(const AccountPtr& chosen, const std::string& gcID, const std::string& profile) {
  BasePlatform& platform = BasePlatform::ActivePlatform();
  const Account nobody;
  const Account& account = chosen ? *chosen : nobody;
  std::string deviceToken = account.DeviceToken;
  if (chosen && deviceToken.empty()) deviceToken = Ask::NotificationToken();
  JsonDict fields;
  fields.Set("gc_id", account.GCid.empty() ? gcID : account.GCid);
  fields.Set("gc_alias", "");
  fields.Set("username", account.Username);
  fields.Set("password", account.Password);
  fields.Set("profile_data", ToBase64(profile));
  fields.Set("device_token", deviceToken);
  fields.Set("device_model", platform.GetDeviceModel());
  fields.Set("platform", EnumName(VexaPlatform::Target));
  fields.Set("app_ver", ApplicationVersion::Current());
  if (AssetDatabaseClient& assets = AssetDatabaseClient::Instance(); assets.IsReadyToUse())
    fields.Set("assetdb_ver", std::to_string(assets.Data().GetVersion()));
  if (WebRequestQueue::IfThere()) WebRequestQueue::Instance().RemoveItems(kLogin);
  mAttemptingConnectAccount = chosen;
  requestState = RequestState::WAIT;
  mWebRequest = webClient.ServerFunction(Endpoint::CurrentServerTarget(), kLogin, fields);
}

void UserManager::ResetState() {
  mWebRequest = nullptr;
  requestState = RequestState::OK;
}

void UserManager::SetNoNetworkState() {
  if (requestState == RequestState::ERROR_NO_NETWORK) return;
  mWebRequest = nullptr;
  requestState = RequestState::ERROR_NO_NETWORK;
  error = "TEXT_NO_INTERNET";
}

void UserManager::OnFrame() {
  if (!PolledNetworkState::IsNetworkConnected()) return SetNoNetworkState();
  if (requestState == RequestState::WAIT && mWebRequest && mWebRequest->IsDone) OnAnswer();
  UpdateCurrentAccountDeviceToken();
}

// ---- The answer

void UserManager::OnAnswer() {
  const WebRequestPtr request = std::exchange(mWebRequest, nullptr);
  const WebClient::Answer answer =
      WebClient::ProcessObfuscatedResponse(*request, eSigningType::Server_Accounts);
  const auto fail = [&](RequestState state, int code) {
    OnLoginFailed(state, "TEXT_WEB_REQUEST_STATUS_CODE_" + std::to_string(code));
  };
  if (answer.Status == 503) return fail(RequestState::ERROR_SERVICE_UNAVAILABLE, 503);
  if (answer.Status == 403) return fail(RequestState::ERROR_LOGIN_AUTHENTICATION, 403);
  if (answer.Status == 0) return fail(RequestState::ERROR_NO_NETWORK, 0);
  if (answer.Status >= 500) return fail(RequestState::ERROR_SERVER_INTERNAL_ERROR, 500);
  if (answer.Status >= 400) return fail(RequestState::ERROR_SERVER_INVALID_REQUEST, 400);
  if (answer.Status != 200 || !answer.Error.empty()) return OnLoginFailed(RequestState::ERROR, answer.Error);

  const std::optional<JsonDict> reply = JsonDict::TryRead(answer.Content);
  if (!reply) return OnLoginFailed(RequestState::ERROR, "Server sent malformed JSON in response");
  if (reply->Count() == 0) return OnLoginFailed(RequestState::ERROR, "Server sent an empty response");
  // The name becomes that of files.
  if (!PlayerProfileFile::IsValidUserName(reply->GetString("username")))
    return OnLoginFailed(RequestState::ERROR, "Server sent a user name that can't be used");
  OnLoggedIn(*reply);
}

void UserManager::OnLoginFailed(RequestState state, std::string reason) {
  requestState = state;
  error = std::move(reason);
  loggedIn = false;
  LoginFailedEvent();
}

void UserManager::OnLoggedIn(const JsonDict& reply) {
  UpdateUserAccountFromLogin(reply);
  LoginAnswered(reply);
  loggedIn = true;
  requestState = RequestState::OK;
  LoggedInEvent();
}

int UserManager::Number(const JsonDict& reply, std::string_view key) {
  return std::max(0, ParseInt(reply.GetString(key)).value_or(0));
}

static void ReadAccount(const JsonDict& reply, Account& account) {
  account.Password = reply.GetString("password");
  account.Gold = UserManager::Number(reply, "gold");
  account.Cash = UserManager::Number(reply, "cash");
  account.SuperNitrous = UserManager::Number(reply, "supernitrous");
  account.RaceCrew = UserManager::Number(reply, "racecrew");
  account.GCid = reply.GetString("gc_id");
  account.CollectUsageData = UserManager::Number(reply, "collect_usage_data");
  account.ABTestCode = reply.GetString("abtest_code");
  account.ABTestBucketName = reply.GetString("abtest_bucket_name");
  account.branchName = reply.GetString("abtest_branch_name");
  account.IPAddress = reply.GetString("ip_address");
  account.IntroMessageJson = reply.GetString("intro_message");
  account.KtM = UserManager::Number(reply, "ktm_v2");
  account.ServerLastSavedProfileProductVersion = reply.GetString("profile_product_version");
  account.MPToken = reply.GetString("mpt");
  account.IsBanned = UserManager::Number(reply, "banned") == 1;
  account.ClientAction = UserManager::Number(reply, "client_action");
  account.ClientActionTextBody = reply.GetString("client_action_text");
  account.ClientActionTextTitle = reply.GetString("client_action_text_title");
}

void UserManager::UpdateUserAccountFromLogin(const JsonDict& reply) {
  const std::string name = reply.GetString("username");
  BasePlatform& platform = BasePlatform::ActivePlatform();
  Log::AnEvent(Events::UserLogin, {{Parameters::ktid, name},
                                   {Parameters::openUDID, platform.GetUUID()},
                                   {Parameters::mac, platform.GetMacAddress()}});
  const Account before = *currentAccount;
  if (mAttemptingConnectAccount && mAttemptingConnectAccount->Username != name && before.IsTemporaryAccount())
    mDeviceAccounts->Clear(mAttemptingConnectAccount);
  AccountPtr account = mDeviceAccounts->Find(name);
  if (!account) account = mDeviceAccounts->NewAccount(name);

  ReadAccount(reply, *account);

  // What was bought here, and what the server doesn't know of yet, isn't lost.
  const bool isSameUser = before.Username == name;
  if (isSameUser || before.IsTemporaryAccount())
    for (int Account::* const balance :
         {&Account::Gold, &Account::Cash, &Account::SuperNitrous, &Account::RaceCrew})
      (*account).*balance = std::max((*account).*balance, before.*balance);
  if (isSameUser) {
    account->FBAccessToken = before.FBAccessToken;
    account->FBExpirationDate = before.FBExpirationDate;
  }
  currentAccount = account;
  SaveCurrentAccount();
  mAttemptingConnectAccount = nullptr;
}

// ---- Notifications from the server need to know the device

void UserManager::UpdateCurrentAccountDeviceToken() {
  constexpr float kTimeBetweenChecks = 60;
  if (!currentAccount || !loggedIn || requestState == RequestState::WAIT) return;
  if (mTimeToNextDeviceTokenCheck > 0) {
    mTimeToNextDeviceTokenCheck -= Time::Delta();
    return;
  }
  if (!currentAccount->DeviceToken.empty()) return;
  currentAccount->DeviceToken = Ask::NotificationToken();
  if (currentAccount->DeviceToken.empty())
    mTimeToNextDeviceTokenCheck = kTimeBetweenChecks;
  else
    SaveCurrentAccount();
}

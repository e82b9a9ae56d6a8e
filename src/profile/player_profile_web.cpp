/*
 * Sends the player's profile file to the server as Base64 and takes in a copy that the server
 * gives back. Update drives it: Sync sends what is queued, and WebSyncFinished reads the answer,
 * which may carry a new interval and a profile. Such a profile, like one that comes with the
 * login, is stored by StoreRecoveredProfile, and while it waits no sync goes out.
 */
#include "profile/player_profile_web.h"

#include "core/wait_clock.h"
#include "engine/base/at_start.h"
#include "engine/base/digest.h"
#include "engine/base/log.h"
#include "handover/game_systems.h"
#include "handover/identity.h"
#include "net/player_profile_file.h"
#include "net/user_manager.h"
#include "net/web_request_queue.h"
#include "profile/player_profile.h"

// Whether so many seconds have gone by since then. The first question sets the beginning.
static bool HasPassed(DateTime& since, float seconds) {
  const DateTime now = WaitClock::Now();
  if (!since.IsSet()) since = now;
  // A yes doesn't restart the time: whoever acts on it must set `since` anew, as Sync and Update
  // do.
  return now - since > TimeSpan::FromSeconds(static_cast<double>(seconds));
}

AT_START {
  UserManager::LoginAnswered.Add(+[](const JsonDict& reply) {
    PlayerProfileWeb::SyncFrequencySeconds =
        static_cast<float>(UserManager::Number(reply, "profile_sync_freq"));
    // What he has done without a name is his under the new one, unless he has already played under that.
    const std::string& name = UserManager::CurrentAccount()->Username;
    PlayerProfile* player = PlayerProfile::Active();
    if (player && player->Name() == Account::tempAccountName && !PlayerProfileFile::ProfileFileExists(name))
      player->Rename(name);
    const std::string profile = reply.GetString("profile_data");
    if (!profile.empty()) PlayerProfileWeb::StoreRecoveredProfile(name, profile);
  });
}

void PlayerProfileWeb::Update() {
  // Sync reads the file, so it must wait until that is written. It moves mLastSyncTime only when
  // it sends: with 60 seconds, a save queued 20 seconds after the last sync waits for the rest,
  // one queued after 90 goes at once.
  if (HasPassed(mLastSyncTime, SyncFrequencySeconds) && !PlayerProfileFile::IsWriting()) Sync();
  if (AskOverwriteProfileEvent.Empty() || !GameSystems::SafeToKickback()) return;
  if (!HasPassed(mLastRecoveredProfileExistsTime, 1)) return;
  mLastRecoveredProfileExistsTime = WaitClock::Now();
  if (RecoveredProfileExists()) AskOverwriteProfileEvent();
}

void PlayerProfileWeb::Sync() {
  if (!mQueueSync || RecoveredProfileExists()) return;
  const Account* account = UserManager::CurrentAccount();
  if (!account || !WebRequestQueue::IfThere()) return;
  const std::optional<std::string> bytes = PlayerProfileFile::ReadBinaryFile(account->Username);
  if (!bytes) return;
  // Cleared only here, so that each return above leaves the sync queued for a later try. A save
  // queued during the call sets it again, and the answer doesn't touch it.
  mQueueSync = false;
  mLastSyncTime = WaitClock::Now();

  const std::string data = ToBase64(*bytes);
  JsonDict parameters;
  parameters.Set("profile_data", data);
  parameters.Set("gc_alias", account->GCAlias());
  const std::string email = Ask::FacebookEmail();
  // The exchange remembers the new address and gives back the old one, so an unchanged address
  // isn't sent again.
  if (std::exchange(mLastFacebookEmail, email) != email && !email.empty()) parameters.Set("fb_email", email);
  parameters.Set("device_token", account->DeviceToken);
  mSyncing = true;
  // Kept for the answer, since another account may be the current one by then.
  mSyncedUserName = account->Username;
  WebRequestQueue::Instance().StartCall("profile", std::move(parameters), &PlayerProfileWeb::WebSyncFinished,
                                        data);
}

void PlayerProfileWeb::WebSyncFinished(const std::string& content, const std::string& error, int status) {
  // Comes before the checks, so that a failed call ends Syncing() too.
  mSyncing = false;
  if (status != 200 || !error.empty()) return;
  const std::optional<JsonDict> reply = JsonDict::TryRead(content);
  if (!reply) return;
  if (int seconds; reply->TryGetValue("profile_sync_freq", seconds))
    SyncFrequencySeconds = static_cast<float>(seconds);
  if (reply->ContainsKey("profile_data"))
    StoreRecoveredProfile(mSyncedUserName, reply->GetString("profile_data"));
}

void PlayerProfileWeb::StoreRecoveredProfile(const std::string& userName, const std::string& base64) {
  const std::optional<std::string> bytes = FromBase64(base64);
  const FileResult stored = bytes ? PlayerProfileFile::WriteServerCopy(userName, *bytes)
                                  : FileResult("The server's copy of the profile can't be read");
  // The server is told only once the copy is stored; unreadable Base64 and a failed write both end
  // here.
  if (!stored) return LogWarning("{0}", stored.Error());
  SendProfileConfirmed(userName);
}

void PlayerProfileWeb::SendProfileConfirmed(const std::string& userName) {
  JsonDict parameters;
  parameters.Set("username", userName);
  WebRequestQueue::Instance().StartCall("profile_confirmed", std::move(parameters), {});
}

bool PlayerProfileWeb::RecoveredProfileExists() {
  const Account* account = UserManager::CurrentAccount();
  return account && PlayerProfileFile::ServerCopyExists(account->Username);
}

// The copy of the player's profile on the accounts server: sent some time after a save, and offered to him
// when the server has a newer one. In this edition no server answers, and nothing is sent.
#pragma once

#include <string>

#include "engine/base/date_time.h"
#include "engine/object/event.h"

class PlayerProfileWeb {
 public:
  static inline Event<> AskOverwriteProfileEvent;  // once a second, while a copy from the server waits

  static inline float SyncFrequencySeconds = 60;  // the least time between two copies

  static void QueueSync() { mQueueSync = true; }
  static void Update();  // in every frame
  static void Sync();    // what is queued, at once
  static bool Syncing() { return mSyncing; }

  static bool RecoveredProfileExists();
  // A profile that came with an answer of the server, as Base64: it is kept, and the server told. One that
  // can't be read is ignored.
  static void StoreRecoveredProfile(const std::string& userName, const std::string& base64);

 private:
  static void SendProfileConfirmed(const std::string& userName);
  static void WebSyncFinished(const std::string& content, const std::string& error, int status);

  static inline DateTime mLastSyncTime, mLastRecoveredProfileExistsTime;
  static inline std::string mLastFacebookEmail;
  static inline std::string mSyncedUserName;  // whose profile the call under way carries
  static inline bool mQueueSync = false, mSyncing = false;
};

// Owns the active profile: loads it when the account in play changes, and saves it when somebody asks for
// that.
//
//   PlayerProfileManager::Instance()->RequestImmediateSaveActiveProfile();
//
// Requests of one frame are served together, by one save in the next.
#pragma once

#include <memory>

#include "engine/object/component.h"
#include "profile/player_profile.h"

class PlayerProfileManager : public Component {
 public:
  static Ref<PlayerProfileManager> Instance();  // null before it is made

  static inline Event<> PlayerLeaves;  // another user's profile is about to take its place
  // ---- What the player must be told, raised until somebody has: his profile can't be written; and a login has
  // brought another account than that of the active profile, which goes on with LoadActiveProfile.
  static inline Event<bool&> CannotSave;  // sets it once he knows
  static inline Event<> ProfileReplaced;

  PlayerProfile* ActiveProfile() const { return mActiveProfile.get(); }  // null before anybody plays

  void RequestImmediateSaveActiveProfile() { mRequestImmediateActiveSave = true; }
  // Served when the screen or the scene changes, of which the manager is told.
  void RequestConvenientSaveActiveProfile() { mRequestConvenientActiveSave = true; }
  void OnScreenChanged() { SaveWhenConvenient(); }
  void OnSceneChanged() { SaveWhenConvenient(); }

  // That of the current account. What another one has not saved yet is written first; of the same one it is
  // forgotten, so that a file put in its place counts.
  void LoadActiveProfile();

  // The server's copy, to be compared with the active profile. False when it can't be read.
  PlayerProfile* RecoveredProfile() const { return mRecoveredProfile.get(); }
  bool LoadRecoveredProfile();
  void ClearRecoveredProfile() { mRecoveredProfile = nullptr; }

  void GiveInitialCar();  // to somebody who has none, once there are cars

 private:
  void OnCreate() override;
  void OnFrame() override;
  void OnDestroy() override;

  void OnUserLoggedIn();
  void OnUserChanged();
  void OnApplicationWillResignActive();
  void OnNewPPIndexCalculated(const std::string& carName, eCarTier tier, int ppIndex, float seconds);
  void SaveActiveProfile();
  void SaveWhenConvenient();
  void SaveWhatIsPending();
  void KeepTryingToSave();

  std::unique_ptr<PlayerProfile> mActiveProfile, mRecoveredProfile;
  bool mRequestImmediateActiveSave = false, mRequestConvenientActiveSave = false;
  float mSecondsSinceTry = 0;
  bool mHasToldOfFailure = false;
  bool mPlayerProfileRequiresKickback = false;  // raises ProfileReplaced
};

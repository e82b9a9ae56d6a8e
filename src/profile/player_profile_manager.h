// Owns the active profile: loads it when the account in play changes, and writes it at the end of each frame that
// has changed it, and when the game is left. What the player sees as his is on the disk, however the window goes.
#pragma once

#include <memory>

#include "core/singleton.h"
#include "profile/player_profile.h"

class PlayerProfileManager : public FirstMade<PlayerProfileManager> {
 public:
  static inline Event<> PlayerLeaves;  // another user's profile is about to take its place
  // ---- What the player must be told. His stored profile was damaged, and he has the one before it, or a new one.
  struct Damage {
    std::string File;  // where it lies now
    bool IsAllLost;
  };
  static inline Event<const Damage&> WasDamaged;
  // These are raised until somebody has told him: his profile can't be written; and a login has brought another account
  // than that of the active profile, which goes on with LoadActiveProfile.
  static inline Event<bool&> CannotSave;  // sets it once he knows
  static inline Event<> ProfileReplaced;

  PlayerProfile* ActiveProfile() const { return mActiveProfile.get(); }  // null before anybody plays

  // That of the current account. What another one has changed in this frame is written first; of the same one it
  // is forgotten, so that a file put in its place counts.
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

  void OnFrameEnded();
  void OnUserLoggedIn();
  void OnUserChanged();
  void OnApplicationDidEnterBackground();
  void OnAppClosed();
  void OnNewPPIndexCalculated(const std::string& carName, eCarTier tier, int ppIndex, float seconds);
  void SaveActiveProfile();
  void SaveAtOnce();
  void KeepTryingToSave();

  std::unique_ptr<PlayerProfile> mActiveProfile, mRecoveredProfile;
  std::optional<Damage> mDamage;  // until the game can speak
  std::string
      mLinkToMissing;  // leads to his career, which can't be reached: the game ends as soon as it can speak
  bool mIsInPlay = false;  // in this frame
  float mSecondsSinceTry = 0;
  bool mHasToldOfFailure = false;
  bool mPlayerProfileRequiresKickback = false;  // raises ProfileReplaced
};

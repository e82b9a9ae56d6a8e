// Starts the game's systems anew while it runs: after a change of language, of user or of data. The player
// then comes back to the splash screen, so nobody does it before SafeToKickback().
//
// It also lets the player choose when the server has another profile of his.
#pragma once

#include "engine/base/reflect.h"
#include "engine/object/event.h"

class AssetSystemManager {
 public:
  CLASS_ENUM(Reason, StartingUpClient, AssetDBChanged, OnUserChanged, OnAskOverwriteProfile,
             OnClientOutOfDate, ChangedServerStack, ChangedBranch, OnGameCenterChanged, OnLocaleChanged,
             OnLoadProgression)

  static inline Event<Reason> JustKicked;       // the systems run again
  static inline bool KickbackDisabled = false;  // while a cutscene of the home screen plays

  static AssetSystemManager* Instance();  // listens from the first call on

  static bool SafeToKickback();                      // whether the player may be interrupted now
  void KickBackToSafePlaceAndReload(Reason reason);  // from the frontend only
  static void InvokeJustKickedCallback(Reason reason) { JustKicked(reason); }

  bool IsClientOutOfDate = false;  // there is data that this version of the game can't read

  // ---- The profile that the server has sent, in place of the one in play
  void OnProfileSaveYes();
  void OnProfileSaveNo();

 private:
  AssetSystemManager();
  void OnClientOutOfDate() { IsClientOutOfDate = true; }
  void OnAssetDatabaseVersionPoll(int serverVersion);
  void OnAskOverwriteProfile();

  bool mDidOverwritePopup = false;  // the choice came while another popup was up
};

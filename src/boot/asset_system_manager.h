// Starts the game's systems anew while it runs: after a change of language, of user or of data. The player
// then comes back to the splash screen, so nobody does it before SafeToKickback().
//
// It also lets the player choose when the server has another profile of his.
#pragma once

#include "engine/object/object.h"
#include "handover/game_systems.h"

class AssetSystemManager : public PlainObject {
 public:
  static Ref<AssetSystemManager> Instance();  // listens from the first call on

  static bool SafeToKickback();                              // whether the player may be interrupted now
  void KickBackToSafePlaceAndReload(KickbackReason reason);  // from the frontend only

  bool IsClientOutOfDate = false;  // there is data that this version of the game can't read
  static int HoursBetweenUpdateNags();
  static void OnYesSirIWillUpdate();  // opens the page of the newest version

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

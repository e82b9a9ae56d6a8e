// What a player must see on entering the game: the terms to accept, their changes, how his game is stored,
// and a welcome from the game's data. The home screen asks for the legal checks in every frame, and for the
// welcome whenever it is activated.
#pragma once

#include "engine/object/object.h"

class HomeNotices : public PlainObject {
 public:
  static HomeNotices& Instance();  // for the run of the game

  void DoLegalAgreementCheck();
  void DoLegalMigrationCheck();  // once the agreement is settled; then he hears how his game is stored
  void CheckForWelcomeMessage();

 private:
  static constexpr int SHOW_CLOUD_SAVE_POPUP = 8;  // times for each profile

  void ShowLegalAgreement(bool isNewPlayer, int version, bool agreesTo2024);
  void SaveLegalAgreementVersion(int agreementVersion, bool agreedLegal2024);
  void SaveHasSeenLegalMigration();
  void ShowCloudSavePopup();
  void OnClickedCloudSave();
  void OnClickedWelcomeMessage();

  // Settled for this run.
  bool seenLegalAgreementPopup = false, seenLegalMigrationPopup = false, seenCloudSavePopup = false;
  int AcceptedTOSSession = -1;  // whoever plays next in this run has accepted this version, too
};

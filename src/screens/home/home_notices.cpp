/*
 * Decides which notice is due, from what the profile has stored and from flags that last for the
 * run. The legal checks are made to be called again and again: each call takes at most one step,
 * and a popup's answer only stores something that a later call finds. The agreement must be
 * settled before the migration notice can come, and the end of that notice, shown or skipped,
 * leads to the popup about storage. The welcome stands apart and depends on an id and a count in
 * the game's data.
 */
#include "screens/home/home_notices.h"

#include "core/vexa_date_time.h"
#include "core/vexa_platform.h"
#include "data/legal_database.h"
#include "engine/base/file.h"
#include "profile/player_profile.h"
#include "profile/player_profile_web.h"
#include "profile/topics/player_seen.h"
#include "race/game_data_database.h"
#include "texts/name_validater.h"
#include "ui/attention.h"
#include "ui/popups/pop_up_manager.h"
#include "ui/stack/base_screen.h"
#include "ui/stack/vexa_screen_manager.h"

namespace {

const DateTime kLegalMigrationEnd(2024, 2, 28);

bool IsAfterLegalMigration() {
  return VexaDateTime::Now() > kLegalMigrationEnd;
}

// Neither they, the news of them nor the question whether he quits are on the screen, and nothing waits to be.
bool CanShowTerms() {
  // As the checks are repeated, this also keeps them from asking for the same popup again while it
  // is up or waiting.
  const Ref<PopUpManager> popUps = PopUpManager::Instance();
  return !popUps->WaitingToShowPopup() && !popUps->CurrentPopUpMatchesID(PopUpID::LegalAgreement) &&
         !popUps->CurrentPopUpMatchesID(PopUpID::LegalMigrationNotice) &&
         !popUps->CurrentPopUpMatchesID(PopUpID::QuitApp);
}

}  // namespace

HomeNotices& HomeNotices::Instance() {
  static HomeNotices notices;
  return notices;
}

// ---- The terms

void HomeNotices::DoLegalAgreementCheck() {
  PlayerProfile* player = PlayerProfile::Active();
  if (!player || !LegalDatabase::Instance().IsInitialised()) return;
  const int latest = LegalDatabase::Instance().Configuration.LatestVersion;
  const bool agreesTo2024 = IsAfterLegalMigration();
  int& accepted = player->Seen().LastLegalAgreementVersion;
  // Whoever accepted before the migration ended must agree once more. With latest 3 and accepted
  // 3, both values become -1, so the next test can't accept in silence, and the popup for known
  // players is shown, since only 0 means a new one. The reference writes straight into the
  // profile.
  if (accepted > 0 && agreesTo2024 && !player->Seen().AgreedLegal2024) accepted = AcceptedTOSSession = -1;

  if (AcceptedTOSSession == latest && accepted < latest)
    SaveLegalAgreementVersion(latest, agreesTo2024);
  else if (accepted >= latest || PlayerProfileWeb::RecoveredProfileExists())
    seenLegalAgreementPopup = true;
  else if (CanShowTerms())
    ShowLegalAgreement(accepted == 0, latest, agreesTo2024);
}

void HomeNotices::ShowLegalAgreement(bool isNewPlayer, int version, bool agreesTo2024) {
  PopUp popUp = isNewPlayer ? PopUp::Named("Home/LegalAgreement") : PopUp::Named("Home/NewLegalAgreement");
  popUp.ConfirmAction = {this, &HomeNotices::SaveLegalAgreementVersion, version, agreesTo2024};
  // Refusing stores nothing, so the terms come back as soon as CanShowTerms allows it.
  popUp.CancelAction = &BaseScreen::QuitAppPopup;
  popUp.TermsOfServiceURL = LegalDatabase::Instance().Configuration.TermsOfServiceURL;
  popUp.PrivacyPolicyURL = LegalDatabase::Instance().Configuration.PrivacyPolicyURL;
  PopUpManager::Instance()->TryShowPopUp(popUp);
}

void HomeNotices::SaveLegalAgreementVersion(int agreementVersion, bool agreedLegal2024) {
  // The flag for the run isn't set here. The next DoLegalAgreementCheck finds the version high
  // enough and sets it.
  Player().Seen().LastLegalAgreementVersion = AcceptedTOSSession = agreementVersion;
  Player().Seen().AgreedLegal2024 = agreedLegal2024;
}

void HomeNotices::DoLegalMigrationCheck() {
  const PlayerProfile* player = PlayerProfile::Active();
  if (!player || !seenLegalAgreementPopup || seenLegalMigrationPopup) return;
  // Nothing is shown in these cases, but the same ending runs, so the popup about storage still
  // gets its turn.
  if (player->Seen().HasSeenLegalMigration || IsAfterLegalMigration()) return SaveHasSeenLegalMigration();
  if (!CanShowTerms()) return;
  PopUp popUp = PopUp::Named("Home/LegalMigration");
  popUp.TermsOfServiceURL = VexaPlatform::GetPlatformLegalURL();
  popUp.CloseAction = {this, &HomeNotices::SaveHasSeenLegalMigration};
  PopUpManager::Instance()->TryShowPopUp(popUp);
}

void HomeNotices::SaveHasSeenLegalMigration() {
  Player().Seen().HasSeenLegalMigration = true;
  seenLegalMigrationPopup = true;
  ShowCloudSavePopup();
}

// ---- How the game is stored

void HomeNotices::ShowCloudSavePopup() {
  // Only a confirmed popup counts. At 7 it is still shown, and confirming it makes 8, which ends
  // it for this profile.
  if (seenCloudSavePopup || Player().Seen().CloudSaveOffPopupCount >= SHOW_CLOUD_SAVE_POPUP) return;
  PopUp popUp = PopUp::Named("Home/CloudSave");
  popUp.FillBody(NameValidater::ShortenUnsupportedFolders(DataFolder()));
  popUp.ConfirmAction = {this, &HomeNotices::OnClickedCloudSave};
  Attention::Await({.Says = popUp, .At = VexaScreenManager::Instance()->PeekScreen()});
  seenCloudSavePopup = true;
}

void HomeNotices::OnClickedCloudSave() {
  ++Player().Seen().CloudSaveOffPopupCount;
}

// ---- The welcome

void HomeNotices::CheckForWelcomeMessage() {
  const GameData& data = GameDataDatabase::Instance().GameData();
  PlayerProfile* player = PlayerProfile::Active();
  if (!player || data.WelcomeMessageId == 0) return;
  // A new id is a new message, so its count starts again.
  if (player->Seen().WelcomeMessageId != data.WelcomeMessageId) {
    player->Seen().WelcomeMessageId = data.WelcomeMessageId;
    player->Seen().WelcomeMessageCount = 0;
  }
  // A negative limit means no limit, and 0 means that the message is never shown. Only confirming
  // it counts.
  if (data.WelcomeMessageCount >= 0 && player->Seen().WelcomeMessageCount >= data.WelcomeMessageCount) return;
  PopUp popUp = PopUp::Named("Home/Welcome");
  popUp.Title = data.WelcomeMessageTitle;
  popUp.BodyText = data.WelcomeMessage;
  popUp.ImageCaption = data.WelcomeMessageCaption;
  if (!data.WelcomeMessageImage.empty())
    popUp.Graphic = PopUpManager::GetAdvisorTexture(data.WelcomeMessageImage);
  popUp.ConfirmAction = {this, &HomeNotices::OnClickedWelcomeMessage};
  Attention::Await({.Says = popUp});
}

void HomeNotices::OnClickedWelcomeMessage() {
  ++Player().Seen().WelcomeMessageCount;
}

#include "screens/home/home_notices.h"

#include <algorithm>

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

// None of these is on the screen, and nothing waits to be.
bool CanInterrupt(std::initializer_list<PopUpID> important) {
  const Ref<PopUpManager> popUps = PopUpManager::Instance();
  return !popUps->WaitingToShowPopup() &&
         std::ranges::none_of(important, [&](PopUpID id) { return popUps->CurrentPopUpMatchesID(id); });
}

}  // namespace

HomeNotices& HomeNotices::Instance() {
  static HomeNotices notices;
  return notices;
}

// ---- The terms

void HomeNotices::DoLegalAgreementCheck() {
  const PlayerProfile* player = PlayerProfile::Active();
  if (!player || !LegalDatabase::Instance().IsInitialised()) return;
  const int latest = LegalDatabase::Instance().Configuration.LatestVersion;
  if (player->Seen().LastLegalAgreementVersion > 0 && !player->Seen().AgreedLegal2024)
    SaveLegalAgreementVersion(-1, false);

  const int accepted = player->Seen().LastLegalAgreementVersion;
  if (AcceptedTOSSession == latest && accepted < latest)
    SaveLegalAgreementVersion(latest, true);
  else if (accepted >= latest || PlayerProfileWeb::RecoveredProfileExists())
    ShowCloudSavePopup();
  else if (CanInterrupt({PopUpID::LegalAgreement, PopUpID::QuitApp}))
    ShowLegalAgreement(accepted == 0, latest);
}

void HomeNotices::ShowLegalAgreement(bool isNewPlayer, int version) {
  PopUp popUp = isNewPlayer ? PopUp::Named("Home/LegalAgreement") : PopUp::Named("Home/NewLegalAgreement");
  popUp.ConfirmAction = {this, &HomeNotices::SaveLegalAgreementVersion, version, true};
  popUp.CancelAction = &BaseScreen::QuitAppPopup;
  popUp.TermsOfServiceURL = LegalDatabase::Instance().Configuration.TermsOfServiceURL;
  popUp.PrivacyPolicyURL = LegalDatabase::Instance().Configuration.PrivacyPolicyURL;
  PopUpManager::Instance()->TryShowPopUp(popUp);
}

void HomeNotices::SaveLegalAgreementVersion(int agreementVersion, bool agreedLegal2024) {
  Player().Seen().LastLegalAgreementVersion = AcceptedTOSSession = agreementVersion;
  Player().Seen().AgreedLegal2024 = agreedLegal2024;
}

// ---- How the game is stored

void HomeNotices::ShowCloudSavePopup() {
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
  if (player->Seen().WelcomeMessageId != data.WelcomeMessageId) {
    player->Seen().WelcomeMessageId = data.WelcomeMessageId;
    player->Seen().WelcomeMessageCount = 0;
  }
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

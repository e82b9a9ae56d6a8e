/*
 * Restarts the game's systems while it runs, and settles which of two player profiles is kept. The
 * restart is reached through the GameSystems hooks that are registered at start, while the
 * downloader, the version poll and the profile's web side report in through events. A question
 * about the profile goes from OnAskOverwriteProfile through a popup to OnProfileSaveYes or
 * OnProfileSaveNo, and either can end in KickBackToSafePlaceAndReload. The restart itself checks
 * only that the frontend is open, so a caller that must not interrupt the player asks
 * SafeToKickback first.
 */
#include "boot/asset_system_manager.h"

#include <array>

#include "assets/asset_database_client.h"
#include "boot/vexa_system_order.h"
#include "core/vexa_platform.h"
#include "engine/base/lists.h"
#include "engine/base/log.h"
#include "handover/guidance.h"
#include "net/player_profile_file.h"
#include "net/user_manager.h"
#include "online/asset_background_downloader.h"
#include "online/asset_database_version_poll.h"
#include "online/multiplayer_utils.h"
#include "platform/open_page.h"
#include "profile/player_profile_manager.h"
#include "profile/player_profile_web.h"
#include "profile/topics/player_sharing.h"
#include "race/game_data_database.h"
#include "screens/loading/loading_screen_manager.h"
#include "social/social_game_platform_selector.h"
#include "ui/popups/pop_up_manager.h"
#include "ui/stack/scene_load_manager.h"
#include "ui/stack/screens/dealer_screens.h"
#include "ui/stack/screens/garage_screens.h"
#include "ui/stack/screens/home_screens.h"
#include "ui/stack/screens/online_screens.h"
#include "ui/stack/screens/shop_screens.h"
#include "ui/stack/screens/system_screens.h"
#include "ui/stack/vexa_screen_manager.h"

namespace {

// On these, somebody is in the middle of something.
constexpr ScreenKey kBusyScreens[] = {ScreenID::Showroom,
                                      ScreenID::Shop,
                                      ScreenID::ShowroomFreeCam,
                                      ScreenID::LevelUp,
                                      ScreenID::Splash,
                                      ScreenID::Dummy,
                                      ScreenID::FancyDebug,
                                      ScreenID::WorkshopCutscene,
                                      ScreenID::ShowroomCutscene,
                                      ScreenID::ShowroomFeatureCarCutscene,
                                      ScreenID::WorkshopFeatureLiveryCutscene,
                                      ScreenID::ShowroomManufacturerFeatureCarCutscene};

}  // namespace

// The lambdas look the manager up when they are called, so registering them doesn't build it yet.
AT_START {
  GameSystems::SafeToKickback.AnswerWith(&AssetSystemManager::SafeToKickback);
  GameSystems::IsClientOutOfDate.AnswerWith([] { return AssetSystemManager::Instance()->IsClientOutOfDate; });
  GameSystems::KickBackToSafePlaceAndReload.Add(
      +[](KickbackReason reason) { AssetSystemManager::Instance()->KickBackToSafePlaceAndReload(reason); });
}

// A local static is built once and lives until the program ends, so the pointer that the
// constructor gives to the events stays valid while the game runs.
Ref<AssetSystemManager> AssetSystemManager::Instance() {
  static AssetSystemManager manager;
  return &manager;
}

AssetSystemManager::AssetSystemManager() {
  AssetBackgroundDownloader::MustUpdateClientEvent.Add(this, &AssetSystemManager::OnClientOutOfDate);
  AssetDatabaseVersionPoll::PollCompleteEvent.Add(this, &AssetSystemManager::OnAssetDatabaseVersionPoll);
  PlayerProfileWeb::AskOverwriteProfileEvent.Add(this, &AssetSystemManager::OnAskOverwriteProfile);
}

// A difference in either direction is only logged; nothing is restarted from here.
void AssetSystemManager::OnAssetDatabaseVersionPoll(int serverVersion) {
  const int version = AssetDatabaseClient::Instance().Data().GetVersion();
  if (serverVersion != version)
    LogInfo("The asset database is of version {0}, and the server has {1}", version, serverVersion);
}

int AssetSystemManager::HoursBetweenUpdateNags() {
  return GameDataDatabase::Instance().GameData().MinimumUpgradeNagSeparationTime;
}

void AssetSystemManager::OnYesSirIWillUpdate() {
  OpenPage(VexaPlatform::GetPlatformUpdateURL());
}

// ---- Starting anew

bool AssetSystemManager::SafeToKickback() {
  // IfThere() can come back empty, so the test for it below has to stand before CurrentScreen() is
  // asked.
  const Ref<VexaScreenManager> screens = VexaScreenManager::IfThere();
  if (GameSystems::KickbackDisabled || !SceneLoadManager::IsIn(SceneLoadManager::Scene::Frontend) || !screens)
    return false;
  const ScreenKey screen = screens->CurrentScreen();
  if (IsAmong(screen, kBusyScreens)) return false;
  if (MultiplayerUtils::IsPlayingMultiplayer()) return false;
  // In the workshop the player is left alone only while the objective is to buy the first car. On
  // other screens the first half is already true and the objective isn't looked up.
  return screen != ScreenID::Workshop || Ask::CurrentObjective() != ObjectiveEnum::BuyFirstCar;
}

void AssetSystemManager::KickBackToSafePlaceAndReload(KickbackReason reason) {
  // Outside the frontend the request is dropped, not kept for later; whoever still wants the
  // restart must ask again.
  if (!SceneLoadManager::IsIn(SceneLoadManager::Scene::Frontend)) return;
  // The systems stop before the screens change, because SplashScreen::OnActivate is what starts
  // them again.
  VexaSystemOrder::ShutDownGameSystems(reason);
  const Ref<VexaScreenManager> screens = VexaScreenManager::Instance();
  const ScreenKey screen = screens->CurrentScreen();
  // With the splash already on top there is nothing to pop down to, so it is taken off and pushed
  // again to be activated afresh.
  if (screen == ScreenID::Splash) {
    screens->PopScreen();
    screens->PushScreen(ScreenID::Splash);
  } else if (screen == ScreenID::MultiplayerVSDummy) {
    LoadingScreenManager::Instance()->SnapCloseVSScreen();
    screens->PushScreenWithFakedHistory(ScreenID::Splash, std::array{ScreenID::Dummy});
  } else {
    screens->PopToScreen(ScreenID::Splash);
  }
  screens->UpdateImmediately();
}

// ---- The server's profile

void AssetSystemManager::OnAskOverwriteProfile() {
  const Ref<PopUpManager> popUps = PopUpManager::Instance();
  // Also while the question waits behind an advert: it points at the copy that was loaded for it.
  if (const PopUp* asked = popUps->GetCurrentPopUp(); asked && asked->ID == PopUpID::RestoreProfile) return;
  const Ref<PlayerProfileManager> profiles = PlayerProfileManager::Instance();
  const std::string userName = UserManager::CurrentAccount()->Username;
  // A copy that doesn't load offers no choice, so its file goes and the player isn't asked.
  if (!profiles->LoadRecoveredProfile()) {
    PlayerProfileFile::DeleteServerCopy(userName);
    return profiles->ClearRecoveredProfile();
  }
  // A level below zero also ends this without a question, but here the file and the loaded copy
  // both stay.
  if (profiles->RecoveredProfile()->GetPlayerLevel() < 0) return;
  // Read before TryShowPopUp, because afterwards the question itself could be the popup on show.
  mDidOverwritePopup = popUps->isShowingPopUp();
  PopUp popUp = PopUp::Named("Accounts/RestoreProfile");
  popUp.profiles = {profiles->ActiveProfile(), profiles->RecoveredProfile()};
  popUp.CancelAction = {this, &AssetSystemManager::OnProfileSaveNo};
  popUp.ConfirmAction = {this, &AssetSystemManager::OnProfileSaveYes};
  popUps->TryShowPopUp(popUp);
}

void AssetSystemManager::OnProfileSaveYes() {
  const Ref<PlayerProfileManager> profiles = PlayerProfileManager::Instance();
  const std::string userName = UserManager::CurrentAccount()->Username;
  // Only success deletes the server's copy. After a failure the file stays, yet the loaded copy is
  // cleared and the game restarts in both cases.
  if (const FileResult result = PlayerProfileFile::InstallServerCopy(userName)) {
    profiles->LoadActiveProfile();
    PlayerProfileFile::DeleteServerCopy(userName);
  } else {
    LogError("The server's profile can't take the place of the other: {0}", result.Error());  // both stay
  }
  profiles->ClearRecoveredProfile();
  if (Player().Sharing().HasSignedIntoGooglePlayGamesBefore)
    SocialGamePlatformSelector::Instance().AuthenticatePlayer();
  KickBackToSafePlaceAndReload(KickbackReason::OnAskOverwriteProfile);
}

// Keeping the profile in play changes nothing in it, so the game restarts only if another popup
// was up when the question came.
void AssetSystemManager::OnProfileSaveNo() {
  PlayerProfileFile::DeleteServerCopy(UserManager::CurrentAccount()->Username);
  PlayerProfileManager::Instance()->ClearRecoveredProfile();
  if (mDidOverwritePopup) KickBackToSafePlaceAndReload(KickbackReason::OnAskOverwriteProfile);
}

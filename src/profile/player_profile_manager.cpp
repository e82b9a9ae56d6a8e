#include "profile/player_profile_manager.h"

#include "core/vexa_debug.h"
#include "data/cars/car_database.h"
#include "data/cars/car_stats_calculator.h"
#include "data/cars/player_cars.h"
#include "engine/object/time.h"
#include "handover/game_systems.h"
#include "handover/guidance.h"
#include "handover/visit.h"
#include "net/web_request_queue.h"
#include "online/user_manager.h"
#include "platform/ios_events.h"
#include "profile/player_profile_file.h"
#include "profile/player_profile_web.h"
#include "social/notification_manager.h"
#include "ui/popups/pop_up_manager.h"

COMPONENT(PlayerProfileManager)

static Ref<PlayerProfileManager> gInstance;

Ref<PlayerProfileManager> PlayerProfileManager::Instance() {
  return gInstance;
}
PlayerProfile* PlayerProfile::Active() {
  return gInstance ? gInstance->ActiveProfile() : nullptr;
}

// What cars and races ask of the player.
static void AnswerForPlayer() {
  PlayerCars::CurrentCarUpgradeSetup = [] {
    PlayerProfile* player = PlayerProfile::Active();
    return player ? player->GetCurrentCarUpgradeSetup() : std::make_shared<CarUpgradeSetup>();
  };
  PlayerCars::IsOwned = [](const std::string& carDBKey) {
    return PlayerProfile::Active() && PlayerProfile::Active()->IsCarOwned(carDBKey);
  };
  PlayerCars::ActiveHelp = [] {
    const PlayerProfile* player = PlayerProfile::Active();
    if (!player) return HiredHelp();
    return HiredHelp{player->IsConsumableActive(eCarConsumables::EngineTune),
                     player->IsConsumableActive(eCarConsumables::Nitrous),
                     player->IsConsumableActive(eCarConsumables::Tyre),
                     player->IsConsumableActive(eCarConsumables::PRAgent)};
  };
  PlayerCars::DoDailyBattle = [] {
    if (PlayerProfile::Active()) PlayerProfile::Active()->DoDailyBattle();
  };
  PlayerCars::CarGraded = [](const std::string& carDBKey, float quarterMileTime, int ppIndex) {
    PlayerProfile* player = PlayerProfile::Active();
    if (player && player->CurrentlySelectedCarDBKey() == carDBKey)
      player->CurrentCarNewPP(ppIndex, quarterMileTime);
  };
}

void PlayerProfileManager::OnCreate() {
  if (gInstance) {
    VexaDebug::LogError(VexaLogChannel::PlayerProfile, "PlayerProfileManager multiple instances exist!");
    return;
  }
  gInstance = this;
  AnswerForPlayer();
  UserManager::LoggedInEvent.Add(this, &PlayerProfileManager::OnUserLoggedIn);
  UserManager::UserChangedEvent.Add(this, &PlayerProfileManager::OnUserChanged);
  iOSEvents::ApplicationWillResignActiveEvent.Add(this, &PlayerProfileManager::OnApplicationWillResignActive);
  CarStatsCalculator::NewPPIndexCalculated.Add(this, &PlayerProfileManager::OnNewPPIndexCalculated);
  CarDatabase::CarDatabaseUpdatedEvent.Add(this, &PlayerProfileManager::GiveInitialCar);
  GameSystems::JustKicked.Add(this, &PlayerProfileManager::GiveInitialCar);
}

void PlayerProfileManager::OnDestroy() {
  if (gInstance != this) return;
  PlayerProfileFile::FinishWriting();
  gInstance = nullptr;
}

// ---- Saving

void PlayerProfileManager::OnFrame() {
  if (mPlayerProfileRequiresKickback && GameSystems::SystemsReady) return DoProfileReplacedDuringLoadPopup();
  if (mRequestImmediateActiveSave) SaveActiveProfile();
  if (PlayerProfileFile::HasLastWriteFailed()) KeepTryingToSave();
  if (mActiveProfile) PlayerProfileWeb::Update();
}

// The player hears of it once, where he isn't in the middle of something.
void PlayerProfileManager::KeepTryingToSave() {
  constexpr float kSecondsBetweenTries = 5;
  mSecondsSinceTry += Time::RealDelta();
  if (mSecondsSinceTry > kSecondsBetweenTries) {
    mSecondsSinceTry = 0;
    SaveActiveProfile();
  }
  if (mHasToldOfFailure || !GameSystems::SafeToKickback() || PopUpManager::Instance()->isShowingPopUp())
    return;
  PopUp popUp = PopUp::Named("Accounts/CannotSave");
  popUp.FillBody(DataFolder());
  mHasToldOfFailure = PopUpManager::Instance()->TryShowPopUp(popUp);
}

void PlayerProfileManager::SaveActiveProfile() {
  mRequestImmediateActiveSave = mRequestConvenientActiveSave = false;
  if (!mActiveProfile) return;
  mActiveProfile->Save();
  PlayerProfileWeb::QueueSync();
}
void PlayerProfileManager::SaveWhenConvenient() {
  if (mRequestConvenientActiveSave) SaveActiveProfile();
}
void PlayerProfileManager::SaveWhatIsPending() {
  if (mRequestImmediateActiveSave || mRequestConvenientActiveSave || PlayerProfileFile::HasLastWriteFailed())
    SaveActiveProfile();
}

// The player may never come back to this run of the game.
void PlayerProfileManager::OnApplicationWillResignActive() {
  SaveWhatIsPending();
  PlayerProfileFile::FinishWriting();
  if (!mActiveProfile) return;
  PlayerProfileWeb::Sync();
  if (WebRequestQueue::Instantiated()) WebRequestQueue::Instance().ProcessQueue();
}

// ---- Loading

void PlayerProfileManager::LoadActiveProfile() {
  const std::string name = UserManager::Instance().currentAccount->Username;
  if (mActiveProfile && mActiveProfile->Name() != name) SaveWhatIsPending();
  mRequestImmediateActiveSave = mRequestConvenientActiveSave = false;
  Handover::ForgetVisit();
  mActiveProfile = std::make_unique<PlayerProfile>(name);
  if (!mActiveProfile->Load()) {
    VexaDebug::Log(VexaLogChannel::PlayerProfile,
                   "Failed to open profile data file for user={0} - creating default profile", name);
    mActiveProfile->CreateDefault();
    mRequestImmediateActiveSave = true;
  }
}

bool PlayerProfileManager::LoadRecoveredProfile() {
  mRecoveredProfile = std::make_unique<PlayerProfile>(UserManager::Instance().currentAccount->Username);
  if (!mRecoveredProfile->LoadServerCopy()) mRecoveredProfile = nullptr;
  return mRecoveredProfile != nullptr;
}

void PlayerProfileManager::OnNewPPIndexCalculated(const std::string&, eCarTier, int ppIndex, float seconds) {
  if (mActiveProfile) mActiveProfile->CurrentCarNewPP(ppIndex, seconds);
}

void PlayerProfileManager::GiveInitialCar() {
  if (mActiveProfile && mActiveProfile->GiveInitialCar()) mRequestImmediateActiveSave = true;
}

// ---- Accounts

void PlayerProfileManager::OnUserChanged() {
  if (mActiveProfile) NotificationManager::Active().ClearAllNotifications();
  LoadActiveProfile();
}

void PlayerProfileManager::OnUserLoggedIn() {
  if (!mActiveProfile || mActiveProfile->Name() != UserManager::Instance().currentAccount->Username)
    mPlayerProfileRequiresKickback = true;
}

// Tried in every frame until the player has answered.
void PlayerProfileManager::DoProfileReplacedDuringLoadPopup() {
  if (PopUpManager::Instance()->isShowingPopUp() && Ask::CurrentObjective() != ObjectiveEnum::NewPlayer)
    return;
  if (!GameSystems::SafeToKickback()) return;
  PopUp popUp = PopUp::Named("Accounts/UserNotOnServer");
  popUp.ConfirmAction = {this, &PlayerProfileManager::OnProfileReplacedDuringLoadConfirmed};
  PopUpManager::Instance()->TryShowPopUp(popUp);
}

void PlayerProfileManager::OnProfileReplacedDuringLoadConfirmed() {
  mPlayerProfileRequiresKickback = false;
  LoadActiveProfile();
  GameSystems::KickBackToSafePlaceAndReload(KickbackReason::OnUserChanged);
}

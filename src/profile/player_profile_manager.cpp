/*
 * Holds the profile of the account in play and ties its life to the events of the game. Account
 * events either load a profile at once or set a flag, and OnFrame then raises what the player must
 * be told. A changed profile is written when the frame ends, while going to the background,
 * closing the app and a change of account also start a save. A non-empty mLinkToMissing blocks
 * saving, and a failed last write makes OnFrame try again.
 */
#include "profile/player_profile_manager.h"

#include "cars/car_database.h"
#include "cars/car_stats_calculator.h"
#include "cars/player_cars.h"
#include "core/vexa_debug.h"
#include "engine/app/app.h"
#include "engine/app/message_box.h"
#include "engine/base/file.h"
#include "engine/object/frame.h"
#include "engine/object/time.h"
#include "handover/game_systems.h"
#include "handover/visit.h"
#include "net/player_profile_file.h"
#include "net/user_manager.h"
#include "net/web_request_queue.h"
#include "platform/ios_events.h"
#include "profile/player_profile_web.h"
#include "texts/localisation_manager.h"

COMPONENT(PlayerProfileManager)

PlayerProfile* PlayerProfile::Active() {
  const Ref profiles = PlayerProfileManager::IfThere();
  return profiles ? profiles->ActiveProfile() : nullptr;
}

// What cars and races ask of the player.
static void AnswerForPlayer() {
  // Each hook asks for the active profile anew, since LoadActiveProfile replaces the object and a
  // captured pointer would be left dangling.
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
    // The values go in by position, so their order has to match the fields of HiredHelp.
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
    // CurrentCarNewPP writes to the selected car, so a grade for another car is dropped here.
    if (player && player->CurrentlySelectedCarDBKey() == carDBKey)
      player->CurrentCarNewPP(ppIndex, quarterMileTime);
  };
}

void PlayerProfileManager::OnCreate() {
  // A second instance subscribes to nothing, and OnDestroy leaves early for it too, so it can't
  // clear sInstance for the first.
  if (sInstance != this) {
    VexaDebug::LogError(VexaLogChannel::PlayerProfile, "PlayerProfileManager multiple instances exist!");
    return;
  }
  AnswerForPlayer();
  UserManager::LoggedInEvent.Add(this, &PlayerProfileManager::OnUserLoggedIn);
  UserManager::UserChangedEvent.Add(this, &PlayerProfileManager::OnUserChanged);
  Frame::Ended.Add(this, &PlayerProfileManager::OnFrameEnded);
  iOSEvents::ApplicationDidEnterBackgroundEvent.Add(this,
                                                    &PlayerProfileManager::OnApplicationDidEnterBackground);
  App::Closed.Add(this, &PlayerProfileManager::OnAppClosed);
  CarStatsCalculator::NewPPIndexCalculated.Add(this, &PlayerProfileManager::OnNewPPIndexCalculated);
  CarDatabase::CarDatabaseUpdatedEvent.Add(this, &PlayerProfileManager::GiveInitialCar);
  GameSystems::JustKicked.Add(this, &PlayerProfileManager::GiveInitialCar);
}

void PlayerProfileManager::OnDestroy() {
  if (sInstance != this) return;
  PlayerProfileFile::FinishWriting();
  sInstance = nullptr;
}

// ---- Saving

void PlayerProfileManager::OnFrame() {
  mIsInPlay = true;
  // The flag stays set until LoadActiveProfile clears it, so ProfileReplaced is raised in each
  // such frame and the news below waits.
  if (mPlayerProfileRequiresKickback && GameSystems::SystemsReady) return ProfileReplaced();
  if (!mLinkToMissing.empty())
    return App::Fail(
        LocalisationManager::Format("TEXT_CAREER_OUT_OF_REACH", FollowLinks(mLinkToMissing), mLinkToMissing));
  // mDamage is emptied before the event is raised, so it is told once, and a handler that loads a
  // profile can leave new damage for the next frame.
  if (mDamage) WasDamaged(*std::exchange(mDamage, std::nullopt));
  if (PlayerProfileFile::HasLastWriteFailed())
    KeepTryingToSave();
  else
    mHasToldOfFailure = false;
  if (mActiveProfile) PlayerProfileWeb::Update();
}

// While the systems start he isn't back yet: whoever welcomes him goes by when he was last there, which each save
// renews. The frame that shuts them down still counts.
void PlayerProfileManager::OnFrameEnded() {
  // The exchange stands first so that the flag is cleared even when there is nothing to save.
  if (std::exchange(mIsInPlay, false) && mActiveProfile && mActiveProfile->HasChanged()) SaveActiveProfile();
}

void PlayerProfileManager::KeepTryingToSave() {
  constexpr float kSecondsBetweenTries = 5;
  mSecondsSinceTry += Time::RealDelta();
  // Time adds up only in frames that find the last write failed. The first try comes once the sum
  // exceeds 5 seconds, and the sum then starts again from 0.
  if (mSecondsSinceTry > kSecondsBetweenTries) {
    mSecondsSinceTry = 0;
    SaveActiveProfile();
  }
  if (!mHasToldOfFailure) CannotSave(mHasToldOfFailure);
}

void PlayerProfileManager::SaveActiveProfile() {
  // With a link to a career out of reach, the profile in memory may be a mere default, which must
  // not be stored as his.
  if (!mActiveProfile || !mLinkToMissing.empty()) return;
  mActiveProfile->Save();
  PlayerProfileWeb::QueueSync();
}

void PlayerProfileManager::SaveAtOnce() {
  SaveActiveProfile();
  // Waiting here lets OnAppClosed ask HasLastWriteFailed right afterwards about this very write.
  PlayerProfileFile::FinishWriting();
}

// The player may never come back to this run of the game.
void PlayerProfileManager::OnApplicationDidEnterBackground() {
  SaveAtOnce();
  if (!mActiveProfile) return;
  PlayerProfileWeb::Sync();
  if (WebRequestQueue::IfThere()) WebRequestQueue::Instance().ProcessQueue();
}

// Nobody tries again after this, but he can put right what is wrong.
void PlayerProfileManager::OnAppClosed() {
  if (!mLinkToMissing.empty()) return;
  while (mActiveProfile && (mActiveProfile->HasChanged() || PlayerProfileFile::HasLastWriteFailed())) {
    SaveAtOnce();
    if (!PlayerProfileFile::HasLastWriteFailed()) return;
    const std::string trouble = LocalisationManager::Format("TEXT_CANNOT_SAVE_AT_END", DataFolder());
    const int answer = MessageBox::Ask(trouble, {LocalisationManager::Translate("TEXT_TRY_AGAIN"),
                                                 LocalisationManager::Translate("TEXT_QUIT_UNSAVED")});
    // The answer is the place of the button in the list above, so the two must change together.
    constexpr int kTryAgain = 0;
    if (answer != kTryAgain) return App::Fail(trouble, true);
  }
}

// ---- Loading

void PlayerProfileManager::LoadActiveProfile() {
  const std::string name = UserManager::Instance().currentAccount->Username;
  mPlayerProfileRequiresKickback = false;
  // This has to come before mActiveProfile and mLinkToMissing are replaced, as SaveActiveProfile
  // works on both and they still belong to the player who leaves.
  if (mActiveProfile && mActiveProfile->Name() != name) SaveActiveProfile();
  Handover::ForgetVisit();
  mActiveProfile = std::make_unique<PlayerProfile>(name);
  mLinkToMissing = PlayerProfileFile::LinkToMissing(name);
  const bool isFound = mActiveProfile->Load();
  // A damaged file with isFound true means that an earlier copy was loaded; with false, he starts
  // anew and IsAllLost is set.
  if (!mActiveProfile->DamagedFile().empty()) mDamage = {mActiveProfile->DamagedFile(), !isFound};
  if (!isFound) {
    VexaDebug::Log(VexaLogChannel::PlayerProfile,
                   "Failed to open profile data file for user={0} - creating default profile", name);
    mActiveProfile->CreateDefault();
  }
  mActiveProfile->ResumeWaits();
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
  if (mActiveProfile) mActiveProfile->GiveInitialCar();
}

// ---- Accounts

void PlayerProfileManager::OnUserChanged() {
  // Raised while the old profile is still active, so listeners can still read it.
  if (mActiveProfile) PlayerLeaves();
  LoadActiveProfile();
}

void PlayerProfileManager::OnUserLoggedIn() {
  if (!mActiveProfile || mActiveProfile->Name() != UserManager::Instance().currentAccount->Username)
    mPlayerProfileRequiresKickback = true;
}

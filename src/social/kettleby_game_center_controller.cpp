/*
 * Keeps the local achievements and scores in step with Game Center, which it reaches through
 * GameCenterBinding. After a kickback StartGameCenterWhenSafe either signs the player in or, if he
 * is signed in already, asks for the service's data. The answers arrive through the UpdateLocal
 * methods and are kept in file-level variables, and the Sync methods compare them with the local
 * records. An achievement goes from locked to requested to unlocked; a score is settled once it is
 * posted.
 */
#include "social/kettleby_game_center_controller.h"

#include <algorithm>

#include "core/metrics_log.h"
#include "engine/base/at_start.h"
#include "engine/base/lists.h"
#include "handover/identity.h"
#include "net/user_manager.h"
#include "platform/base_platform.h"
#include "profile/player_profile.h"
#include "profile/topics/player_sharing.h"
#include "race/race_event_data.h"
#include "social/achievements_controller.h"
#include "social/social_controller.h"
#include "social/social_game_platform_selector.h"
#include "texts/name_validater.h"
#include "ui/popups/pop_up_manager.h"

COMPONENT(Kettleby_GameCenterController)

namespace {

using Selector = SocialGamePlatformSelector;

// Nothing until the service has sent them.
std::optional<std::vector<GameCenterAchievementMetadata>> gMetadata;
// An empty list differs from none: with an empty one the Sync methods know that the service has
// nothing and report what is open, while without a list they do nothing.
std::optional<std::vector<GameCenterAchievement>> gAchievements;
std::optional<std::vector<GameCenterScore>> gScores;

std::optional<std::string> gAlias;  // at the last sign-in
bool gIsDisabled = false, gIsLoggedIn = false;
// Set when the player asks for a view, and taken back in CallbackPlayerLoggedOut, which tells him
// what he needs to log in for.
bool gWantsLeaderboard = false, gWantsAchievements = false;
// The second flag holds a change until a kickback is possible; the first prevents another popup
// until the next kickback or change of profile.
bool gHasToldOfChange = false, gMustTellOfChange = false;

GameCenterBinding& Binding() {
  return GameCenterBinding::Active();
}

void Alert(std::string_view textID) {
  BasePlatform::ActivePlatform().Alert(LocalisationManager::Translate(textID));
}

void onGCOkButtonPressed() {
  if (SocialController::LoggedIntoFacebook) BasePlatform::ActivePlatform().FacebookLogout();
  UserManager::Instance().StartConnect();
  GameSystems::KickBackToSafePlaceAndReload(KickbackReason::OnGameCenterChanged);
}

}  // namespace

// Answers for the player who is signed in now; any other ID gets an empty text.
AT_START {
  Ask::GameCenterAlias.AnswerWith([](const std::string& id) -> std::string {
    return id == Kettleby_GameCenterController::CurrentID() ? Kettleby_GameCenterController::CurrentAlias()
                                                            : "";
  });
}

void Kettleby_GameCenterController::OnCreate() {
  GameSystems::JustKicked.Add(this, &Kettleby_GameCenterController::StartGameCenterWhenSafe);
}

void Kettleby_GameCenterController::OnFrame() {
  // Asked in each frame, because the change can be noticed at a moment when the game can't be
  // interrupted.
  if (gMustTellOfChange && GameSystems::SafeToKickback()) CheckForDeferredIDChange();
}

void Kettleby_GameCenterController::OnProfileChanged() {
  gHasToldOfChange = false;
  const PlayerProfile* profile = PlayerProfile::Active();
  if (!profile) return;
  // Achievements are reset whenever their number differs from the table's, so an empty list and
  // one of another length are treated alike. Scores are reset only if there are none.
  if (std::ssize(profile->PlayerAchievements) != Achievements::Count) Selector::ResetAchievements();
  if (profile->PlayerScores.empty()) Selector::ResetScores();
}

float Kettleby_GameCenterController::GetBestScoreForEvent(const RaceEventData* event) {
  if (!event || event->IsDailyBattle() || RaceEventData::IsTutorial()) return 0;
  // The board follows the tier of the car he has now, so the same event can give another best
  // after a change of car.
  const Leaderboard board =
      Leaderboards::GetLeaderboardForRace(Player().GetCurrentCar()->GetBaseCarTier(), event->IsHalfMile);
  return static_cast<float>(Selector::BestScore(board)) / 100;
}

// ---- The player

void Kettleby_GameCenterController::StartGameCenterWhenSafe(KickbackReason reason) {
  gHasToldOfChange = false;
  if (GameCenterAvailable() && PlayerAuthenticated()) {
    // He is signed in already, so the steps that belong to a sign-in are taken here directly.
    PullGameCenterInfo();
    CallbackPlayAuthenticated();
  } else if (GameCenterAvailable()) {
    AuthenticatePlayer();
  }
  PostGameCentreStarted(reason);
}

bool Kettleby_GameCenterController::PlayerLoggedInAndGameCenterPicsAvailable() {
  return gIsLoggedIn && Binding().arePlayerPicturesAvailable();
}

std::string Kettleby_GameCenterController::CurrentAlias() {
  return NameValidater::ReplaceUnsupportedCharacters(CurrentAliasRaw());
}

void Kettleby_GameCenterController::SetGameCenterDisabled(bool disabled) {
  // The assignment inside the call gives the binding and the local flag the same value.
  Binding().setDisabled(gIsDisabled = disabled);
}

bool Kettleby_GameCenterController::IsGameCenterDisabled() {
  return gIsDisabled;
}

void Kettleby_GameCenterController::PullGameCenterInfo() {
  Binding().retrieveAchievementMetadata();
  Binding().loadLeaderboardTitles();
  Binding().getAchievements();
  // Scores are asked for by the account's ID, so without an account this request is left out.
  if (const Account* account = UserManager::CurrentAccount())
    Binding().retrieveScoresForPlayerId(account->GCid);
}

void Kettleby_GameCenterController::CallbackPlayAuthenticated() {
  Log::AnEvent(Events::GameCenterStarted);
  gIsLoggedIn = true;
  PlayAuthenticatedEvent();
  Account* account = UserManager::CurrentAccount();
  // An account without an ID takes on the current one, is saved and connects anew. If the account
  // already has this ID, a changed alias is reported instead, provided an earlier one is known:
  // after "Kit", a sign-in as "Kat" raises the event, while the first sign-in since the start
  // doesn't.
  if (account && account->GCid.empty() && !CurrentID().empty()) {
    account->GCid = CurrentID();
    UserManager::Instance().SaveCurrentAccount();
    UserManager::Instance().StartConnect();
  } else if (account && account->GCid == CurrentID() && gAlias && *gAlias != CurrentAlias()) {
    AliasChangedEvent(CurrentAlias());
  }
  // Stored after the comparison; any earlier, the old and new alias would be equal and no change
  // would be seen.
  gAlias = CurrentAlias();
  PlayerProfile* profile = PlayerProfile::Active();
  // Marks the profile at its first sign-in and stops at later ones, so an avatar chosen since then
  // isn't overwritten.
  if (!profile || std::exchange(profile->Sharing().HasSignedIntoGameCentreBefore, true)) return;
  profile->PreferredAvatarType = eAvatarType::GAME_CENTER_AVATAR;
}

void Kettleby_GameCenterController::CallbackPlayerLoggedOut() {
  gIsLoggedIn = false;
  // Clearing the wish as it is read gives one alert for each time he asked, not one at every later
  // logout.
  if (std::exchange(gWantsLeaderboard, false)) Alert("TEXT_GAME_CENTER_LEADERBOARD_LOGIN");
  if (std::exchange(gWantsAchievements, false)) Alert("TEXT_GAME_CENTER_ACHIEVEMENT_LOGIN");
  LoggedOutEvent();
}

void Kettleby_GameCenterController::ForceDeferredIDChange() {
  // Only leaves a note; OnFrame opens the popup once a kickback is possible.
  gMustTellOfChange = true;
}

void Kettleby_GameCenterController::CheckForDeferredIDChange() {
  if (std::exchange(gMustTellOfChange, false)) ShowGCChangedPopup("TEXT_POPUPS_GAMECENTER_BODY_CHANGED");
}

void Kettleby_GameCenterController::ShowGCChangedPopup(Text textID) {
  if (std::exchange(gHasToldOfChange, true)) return;
  PopUp popUp = PopUp::Named("Social/GamePlatform");
  popUp.BodyText = textID;
  popUp.ConfirmAction = &onGCOkButtonPressed;
  PopUpManager::Instance()->TryShowPopUp(popUp);
}

// ---- Achievements and scores

void Kettleby_GameCenterController::ShowLeaderboard() {
  gWantsLeaderboard = true;
  Selector::ShowPopup("TEXT_POPUPS_GAMECENTER_LEADERBOARD_DEVICE_ONLY");
}

void Kettleby_GameCenterController::ShowAchievements() {
  gWantsAchievements = true;
  Selector::ShowPopup("TEXT_POPUPS_GAMECENTER_ACHIEVEMENTS_DEVICE_ONLY");
}

bool Kettleby_GameCenterController::ReportScore(int score, Leaderboard leaderboard) {
  const std::vector<Leaderboard> changed = Selector::StoreScore(score, leaderboard);
  for (const Leaderboard board : changed) {
    Binding().reportScore(Selector::BestScore(board), board.CategoryIDName());
    // Marks the record as posted, which makes SyncScoreStatusWithGameCenter pass over it.
    displayScore(board);
  }
  // True if the score changed at least one board.
  return !changed.empty();
}

void Kettleby_GameCenterController::displayScore(Leaderboard leaderboard) {
  if (ScoreData* record = Selector::RecordOf(leaderboard)) record->status = ScoreData::posted;
}

bool Kettleby_GameCenterController::ReportAchievement(Achievement achievement, bool display,
                                                      bool syncOverride) {
  AchievementData* record = Selector::RecordOf(achievement);
  if (!record) return false;
  // An unlocked achievement is never set back to requested; the caller's syncOverride decides the
  // answer.
  if (record->status == AchievementData::unlocked) return syncOverride;
  // Only the step from locked to requested is new. A second report finds it requested, answers
  // true and shows no banner.
  const bool isNew = std::exchange(record->status, AchievementData::requested) == AchievementData::locked;
  if (display && isNew) DisplayAchievement(achievement);
  return true;
}

void Kettleby_GameCenterController::DisplayAchievement(Achievement achievement) {
  const GameCenterAchievementMetadata* known = MetadataOf(achievement);
  // Without metadata an achievement counts as not hidden and is announced.
  if (!known || !known->isHidden) AchievementsController::Announce(achievement, achievement.Name());
}

void Kettleby_GameCenterController::RegisterAchievement(Achievement achievement) {
  AchievementData* record = Selector::RecordOf(achievement);
  // Confirms just what was requested; one that is still locked stays so.
  if (record && record->status == AchievementData::requested) record->status = AchievementData::unlocked;
}

// ---- What the service knows

void Kettleby_GameCenterController::UpdateLocalAchievements(const std::vector<GameCenterAchievement>& list) {
  gAchievements = list;
}
void Kettleby_GameCenterController::UpdateLocalAchievementsMeta(
    const std::vector<GameCenterAchievementMetadata>& list) {
  gMetadata = list;
}
void Kettleby_GameCenterController::UpdateLocalScores(const std::vector<GameCenterScore>& list) {
  gScores = list;
}

const GameCenterAchievementMetadata* Kettleby_GameCenterController::MetadataOf(Achievement achievement) {
  if (!gMetadata) return nullptr;
  // The pointer leads into gMetadata, so it mustn't be kept beyond the next
  // UpdateLocalAchievementsMeta, which replaces the list.
  return FindBy(*gMetadata, &GameCenterAchievementMetadata::identifier, achievement.CategoryIDName());
}

void Kettleby_GameCenterController::SyncAchievementStatusWithGameCenter() {
  for (const Achievement& achievement : Achievements::All()) {
    AchievementData* record = Selector::RecordOf(achievement);
    // Ends the whole pass rather than skipping one entry, since without the service's list there
    // is nothing to compare any of them with.
    if (!record || !gAchievements) return;
    const auto isThisOne = [&](const GameCenterAchievement& known) {
      return achievement.Matches(known.identifier);
    };
    // What the service knows is unlocked here whatever its status was, even if it was locked. One
    // that is requested but unknown there is reported again without a banner; the rest stay as
    // they are.
    if (std::ranges::any_of(*gAchievements, isThisOne))
      record->status = AchievementData::unlocked;
    else if (record->status == AchievementData::requested)
      ReportAchievement(achievement, false);
  }
}

void Kettleby_GameCenterController::SyncScoreStatusWithGameCenter() {
  for (const Leaderboard& board : Leaderboards::All()) {
    ScoreData* record = Selector::RecordOf(board);
    if (!record || !gScores) return;
    // A score already posted needs no comparison.
    if (record->status != ScoreData::local) continue;
    const auto isHis = [&](const GameCenterScore& known) {
      return known.alias == CurrentAlias() && known.category == board.CategoryIDName();
    };
    // A score the service doesn't list is sent again, unless it is baseTimeScore or zero, the
    // values of a board with nothing driven or earned. It stays local after that, until a later
    // list shows it.
    if (std::ranges::any_of(*gScores, isHis))
      record->status = ScoreData::posted;
    else if (record->score != ScoreData::baseTimeScore && record->score != 0)
      Binding().reportScore(record->score, board.CategoryIDName());
  }
}

std::string Kettleby_GameCenterController::GetAchievementStringComparison() {
  if (!gMetadata) return "NO_CHIEVOS";
  std::string all, different;
  // A title equal to the game's own name appears once, in the first part; one that differs is
  // repeated after the "DIFFERENT" heading. Identifiers that the game's table lacks are left out
  // of both.
  for (const GameCenterAchievementMetadata& known : *gMetadata) {
    const Achievement* achievement = Achievements::GetByCategoryIDName(known.identifier);
    if (!achievement) continue;
    const std::string line = Format("Localisation: {0}, Connect: {1}\n", achievement->Name(), known.title);
    all += line;
    if (achievement->Name() != known.title) different += line;
  }
  return all + "DIFFERENT: \n" + different;
}

/*
 * Passes sign-in, achievements and scores on to the active PlayGamesService. A report first
 * changes the local record found through SocialGamePlatformSelector, and then goes to the service
 * if the player is signed in. An achievement earned while signed out stays requested until
 * InitialLogin goes through the records and submits it. InitialLogin also maps the game's names to
 * the service's IDs, and raises PlayerAuthenticatedEvent last, when all this is done.
 */
#include "social/google_play_games_controller.h"

#include <cstdlib>

#include "platform/base_platform.h"
#include "profile/player_profile.h"
#include "profile/topics/player_sharing.h"
#include "social/achievements_controller.h"
#include "social/kettleby_game_center_controller.h"
#include "social/services/play_games_service.h"
#include "social/social_game_platform_selector.h"
#include "social/social_settings.h"
#include "texts/localisation_manager.h"
#include "texts/name_validater.h"

namespace {

PlayGamesService& Service() {
  return PlayGamesService::Active();
}

// The half miles and the world's ranking aren't registered with the service.
void MapIDs() {
  static bool mapped = false;
  // InitialLogin runs at each sign-in, but the mapping is made just once.
  if (std::exchange(mapped, true)) return;
  const auto map = [](const auto& entry) {
    Service().AddIdMapping(entry.CategoryIDName(), SocialSettings::ServiceID(entry.EntryName()));
  };
  for (const Achievement& achievement : Achievements::All())
    if (achievement != Achievements::Entries::FIRST_ACHIEVEMENT) map(achievement);
  for (const Leaderboard& board : Leaderboards::All())
    if (board.IsQuarterMile() || board == Leaderboards::Entries::OverallTime ||
        board == Leaderboards::Entries::OverallEarnings)
      map(board);
}

void SignInAndShow(void (*show)()) {
  BasePlatform& platform = BasePlatform::ActivePlatform();
  if (!platform.IsOnline()) return platform.Alert(LocalisationManager::Translate("TEXT_NO_INTERNET"));
  // A callback of one's own replaces the default in AuthenticatePlayer, so InitialLogin has to be
  // called here, before the view opens.
  GooglePlayGamesController::AuthenticatePlayer({nullptr, [show](bool success) {
                                                   if (!success) return;
                                                   GooglePlayGamesController::InitialLogin();
                                                   show();
                                                 }});
}

// Somebody else may be playing by the time the service answers.
void Submit(Achievement achievement) {
  constexpr double kComplete = 100;
  Service().ReportProgress(achievement.CategoryIDName(), kComplete,
                           {nullptr, [achievement, player = Player().Name()](bool success) {
                              // Looked up again instead of captured: a pointer taken before the
                              // request could belong to a profile that has since been replaced.
                              // Comparing the names keeps one player's answer out of another's
                              // record.
                              AchievementData* record = SocialGamePlatformSelector::RecordOf(achievement);
                              if (success && record && Player().Name() == player)
                                record->status = AchievementData::unlocked;
                            }});
}

}  // namespace

// ---- The player

void GooglePlayGamesController::AuthenticatePlayer(const Callback<bool>& callback) {
  if (PlayerAuthenticated()) return;
  Service().Authenticate(callback ? callback : Callback<bool>(+[](bool success) {
    if (success) InitialLogin();
  }));
}

void GooglePlayGamesController::InitialLogin() {
  MapIDs();
  for (const Achievement& achievement : Achievements::All()) {
    AchievementData* record = SocialGamePlatformSelector::RecordOf(achievement);
    if (!record || record->status != AchievementData::requested) continue;
    ReportAchievement(achievement);
    // Must follow the report, because ReportAchievement sets the status back to requested.
    record->status = AchievementData::unlocked;
  }
  PlayerProfile* profile = PlayerProfile::Active();
  // The flag is kept in the profile, so the avatar changes at its first sign-in only, and a choice
  // made later survives the next one.
  if (profile && !std::exchange(profile->Sharing().HasSignedIntoGooglePlayGamesBefore, true))
    profile->PreferredAvatarType = eAvatarType::GOOGLE_PLAY_GAMES_AVATAR;
  PlayerAuthenticatedEvent();
}

bool GooglePlayGamesController::PlayerAuthenticated() {
  return Service().IsAuthenticated();
}

std::string GooglePlayGamesController::PlayerID() {
  return Service().UserID();
}

std::string GooglePlayGamesController::CurrentAliasRaw() {
  const char* user = std::getenv("USER");
  return PlayerAuthenticated() ? Service().UserName() : std::string("kt-gc: ") + (user ? user : "");
}

std::string GooglePlayGamesController::CurrentAlias() {
  return NameValidater::ReplaceUnsupportedCharacters(CurrentAliasRaw());
}

// ---- Achievements and scores

void GooglePlayGamesController::ReportAchievement(Achievement achievement, bool display) {
  AchievementData* record = SocialGamePlatformSelector::RecordOf(achievement);
  if (!record) return;
  // The exchange yields the old status, so a deed repeated while signed out isn't announced twice.
  // Setting it before the sign-in is tried means that a failed attempt still leaves the
  // achievement for InitialLogin to pass on.
  const bool wasAnnounced =
      std::exchange(record->status, AchievementData::requested) == AchievementData::requested;
  // The empty callback also keeps the default one from running InitialLogin, which would find this
  // record requested and submit it a second time.
  AuthenticatePlayer(+[](bool) {});  // it counts only when it is answered at once
  // Once signed in, the announcement is left to the service; DesktopGames, for one, makes it in
  // ReportProgress.
  if (PlayerAuthenticated()) return Submit(achievement);
  if (!display || wasAnnounced) return;
  const GameCenterAchievementMetadata* known = Kettleby_GameCenterController::MetadataOf(achievement);
  AchievementsController::Announce(achievement, known ? known->title : achievement.Name());
}

// One score can change several boards, so what is posted is the stored best of each board that
// StoreScore names, not the score passed in.
void GooglePlayGamesController::ReportScore(int score, Leaderboard leaderboard) {
  for (const Leaderboard board : SocialGamePlatformSelector::StoreScore(score, leaderboard))
    AuthenticateAndPostScore(SocialGamePlatformSelector::BestScore(board), board);
}

void GooglePlayGamesController::AuthenticateAndPostScore(int score, Leaderboard leaderboard) {
  if (PlayerAuthenticated()) return Service().ReportScore(score, leaderboard.CategoryIDName(), {});
  // The callback calls this method again, but only after checking that the player is signed in;
  // the second call therefore takes the first branch and can't go round in circles.
  Service().Authenticate({nullptr, [=](bool success) {
                            if (success && PlayerAuthenticated())
                              AuthenticateAndPostScore(score, leaderboard);
                          }});
}

void GooglePlayGamesController::ShowAchievements() {
  // Captures nothing, so that it converts to the plain function pointer SignInAndShow takes.
  const auto show = [] { Service().ShowAchievementsUI(); };
  PlayerAuthenticated() ? show() : SignInAndShow(show);
}

void GooglePlayGamesController::ShowLeaderboard(std::optional<Leaderboard> leaderboard) {
  if (PlayerAuthenticated())
    Service().ShowLeaderboardUI(leaderboard ? leaderboard->CategoryIDName() : "");
  else
    SignInAndShow([] { Service().ShowLeaderboardUI(""); });
}

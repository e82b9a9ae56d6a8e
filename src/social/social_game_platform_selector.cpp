/*
 * Passes questions about the player, achievements and leaderboards on to Google Play Games, and
 * keeps the best scores in the active profile. The two sides are separate: StoreScore changes only
 * the profile and answers which boards changed, while ReportScore only tells the service. Times
 * are stored as whole milliseconds, and the conversions at the end lead from race seconds to
 * scores and back. The records are reached through RecordOf, which gives a pointer into the
 * profile's own list.
 */
#include "social/social_game_platform_selector.h"

#include <cmath>

#include "engine/base/lists.h"
#include "handover/game_systems.h"
#include "handover/identity.h"
#include "profile/player_profile.h"
#include "social/google_play_games_controller.h"
#include "texts/name_validater.h"
#include "ui/popups/pop_up_manager.h"

namespace {

using Controller = GooglePlayGamesController;

template <class Record>
Record* At(std::vector<Record> PlayerProfileData::*list, int idx) {
  // Null without an active profile. The pointer leads into the profile's vector, so it must not be
  // kept across ResetAchievements or ResetScores, which replace the whole list.
  PlayerProfile* profile = PlayerProfile::Active();
  return profile ? ItemAt(profile->*list, idx) : nullptr;
}

// A float means its first seven digits: 10.2345 is a tie, whatever its bits say.
int Parts(float seconds, int partsOfSecond) {
  constexpr double kHour = 3600;
  // Zero has no logarithm to take the scale from, and infinity or NaN has no digits; all of them
  // become 0.
  if (!std::isfinite(seconds) || seconds == 0) return 0;
  // Scales the number so that seven digits stand before the point. 10.2345 has the scale 100000
  // and becomes 1023450; in thousandths that is exactly 10234.5, a tie, which goes to the even
  // 10234 in the default rounding mode.
  const double scale = std::pow(10.0, 6 - std::floor(std::log10(std::abs(static_cast<double>(seconds)))));
  const double digits = std::nearbyint(static_cast<double>(seconds) * scale);
  // The remainder is taken before the cast, so the result stays below one hour and fits an int:
  // 3601.5 seconds in thousandths are 3601500, which leaves 1500.
  return static_cast<int>(std::fmod(std::nearbyint(digits * partsOfSecond / scale), kHour * partsOfSecond));
}

bool StoreIfBetter(int score, Leaderboard board) {
  ScoreData* record = SocialGamePlatformSelector::RecordOf(board);
  // An equal score isn't better, so it changes neither the record nor its status. Which way is
  // better depends on the board: a time must be lower.
  if (!record || (board.HigherIsBetter() ? score <= record->score : score >= record->score)) return false;
  record->score = score;
  record->status = ScoreData::local;
  return true;
}

}  // namespace

AT_START {
  Ask::PlatformAlias.AnswerWith([]() -> std::string {
    // The alias is given out only for a player who is signed in and whose name passes the check;
    // otherwise the answer is empty. Asking may also be what creates the selector.
    SocialGamePlatformSelector& platform = SocialGamePlatformSelector::Instance();
    return platform.IsPlayerLoggedIn() && platform.CanDisplayCurrentAlias() ? platform.GetCurrentAlias() : "";
  });
}

SocialGamePlatformSelector& SocialGamePlatformSelector::Instance() {
  // Made at the first call, so the constructor adds its sign-in handler once.
  static SocialGamePlatformSelector selector;
  return selector;
}

SocialGamePlatformSelector::SocialGamePlatformSelector() {
  GameSystems::JustKicked.Add(+[](KickbackReason) { Controller::AuthenticatePlayer(); });
}

// ---- The player

void SocialGamePlatformSelector::AuthenticatePlayer() {
  Controller::AuthenticatePlayer();
}
bool SocialGamePlatformSelector::IsPlayerLoggedIn() const {
  return Controller::PlayerAuthenticated();
}
std::string SocialGamePlatformSelector::GetPlayerID() const {
  return Controller::PlayerID();
}
std::string SocialGamePlatformSelector::GetCurrentAlias() const {
  return Controller::CurrentAlias();
}
bool SocialGamePlatformSelector::CanDisplayCurrentAlias() const {
  // Judges the raw alias, not the one that GetCurrentAlias returns.
  return NameValidater::GetIsNameValid(Controller::CurrentAliasRaw());
}
bool SocialGamePlatformSelector::IsGamePlatformDisabled() const {
  return Controller::GooglePlayGamesDisabled;
}
void SocialGamePlatformSelector::SetGamePlatformDisabled(bool disabled) {
  Controller::GooglePlayGamesDisabled = disabled;
}

// ---- Telling and showing

void SocialGamePlatformSelector::ReportAchievement(Achievement achievement) {
  Controller::ReportAchievement(achievement);
}
void SocialGamePlatformSelector::ReportScore(int score, Leaderboard leaderboard) {
  Controller::ReportScore(score, leaderboard);
}
void SocialGamePlatformSelector::ShowAchievements() {
  Controller::ShowAchievements();
}
void SocialGamePlatformSelector::ShowLeaderboard(std::optional<Leaderboard> leaderboard) {
  Controller::ShowLeaderboard(leaderboard);
}

void SocialGamePlatformSelector::ShowPopup(const std::string& textID) {
  PopUp popUp = PopUp::Named("Social/GamePlatform");
  popUp.BodyText = textID;
  PopUpManager::Instance()->TryShowPopUp(popUp);
}

// ---- The lists

AchievementData* SocialGamePlatformSelector::RecordOf(Achievement achievement) {
  return At(&PlayerProfileData::PlayerAchievements, achievement.Idx());
}
ScoreData* SocialGamePlatformSelector::RecordOf(Leaderboard leaderboard) {
  return At(&PlayerProfileData::PlayerScores, leaderboard.Idx());
}
int SocialGamePlatformSelector::BestScore(Leaderboard leaderboard) {
  const ScoreData* record = RecordOf(leaderboard);
  return record ? record->score : 0;
}
void SocialGamePlatformSelector::ResetAchievements() {
  Player().PlayerAchievements = NewAchievements();
}
void SocialGamePlatformSelector::ResetScores() {
  Player().PlayerScores = NewScores();
}

int SocialGamePlatformSelector::GetNewOverallTime() {
  // Each time is cut to hundredths before it is added: 10239 and 11578 count as 10.23 and 11.57,
  // which makes 21.80 and is stored as 21800. Boards that aren't quarter miles are passed over.
  float sum = 0;
  for (const ScoreData& record : Player().PlayerScores)
    if (const Leaderboard* board = Leaderboards::GetByIdx(record.leaderboard);
        board && board->IsQuarterMile())
      sum += ConvertTimeFromGamePlatform(record.score);
  return ConvertTimeForGamePlatform(sum);
}

std::vector<Leaderboard> SocialGamePlatformSelector::StoreScore(int score, Leaderboard leaderboard) {
  const Leaderboard overall = Leaderboards::Entries::OverallTime;
  // Must come before the overall time, because GetNewOverallTime reads this score back from the
  // profile. If it is no better, the sum can't have changed, and the answer is empty.
  if (!StoreIfBetter(score, leaderboard)) return {};
  if (leaderboard.IsStandardRace() && StoreIfBetter(GetNewOverallTime(), overall))
    return {leaderboard, overall};
  return {leaderboard};
}

// ---- Times

int SocialGamePlatformSelector::ConvertTimeForGooglePlayGames(float raceTime) {
  return Parts(raceTime, 1000);
}
float SocialGamePlatformSelector::ConvertTimeFromGooglePlayGames(int score) {
  // The division of whole numbers cuts and doesn't round: 10239 becomes 1023, so 10.23 and not
  // 10.24.
  return ConvertTimeFromGameCenter(score / 10);
}
int SocialGamePlatformSelector::ConvertTimeForGameCenter(float raceTime) {
  return Parts(raceTime, 100);
}
float SocialGamePlatformSelector::ConvertTimeFromGameCenter(int score) {
  const int seconds = score / 100, hundredths = score % 100;
  return static_cast<float>(seconds) + static_cast<float>(hundredths) / 100;
}

/*
 * Serves as the game's platform service by keeping achievements and best scores in a local file.
 * The record is read at its first use, changed through the two Keep functions, and written at the
 * end of a frame or when the app closes, if gHasNews says that something changed. After a kickback
 * CatchUpWithProfile adds what the player's profile has and the record lacks.
 */
#include "social/desktop_games.h"

#include <pwd.h>
#include <unistd.h>

#include "core/vexa_date_time.h"
#include "data/achievements.h"
#include "engine/app/app.h"
#include "engine/base/json.h"
#include "engine/base/log.h"
#include "engine/base/own_file.h"
#include "engine/object/frame.h"
#include "handover/game_systems.h"
#include "platform/file_utils.h"
#include "social/achievements_controller.h"
#include "social/social_game_platform_selector.h"
#include "ui/stack/screens/home_screens.h"
#include "ui/stack/vexa_screen_manager.h"

namespace {

constexpr const char *kFile = "records", *kAchievements = "achievements", *kScores = "scores";
constexpr FileUtils::Stored kHow{.Checksum = true, .Documents = true};

bool gHasNews = false;  // which the file lacks

// ---- The file. The player's profile makes up for one that is lost or damaged: only the dates are gone.

DesktopGames::Record Read() {
  DesktopGames::Record record;
  const auto text = FileUtils::DecompressFromLocalStorage(kFile, kHow);
  // Done before anything new is stored, because WriteNews writes under the same name.
  if (!text) OwnFile::KeepDamaged(FileUtils::GetDocumentsFilePath(kFile));
  const JsonDict file = JsonDict::TryRead(text.value_or("{}")).value_or(JsonDict());
  const JsonDictPtr achievements = file.FindDict(kAchievements), scores = file.FindDict(kScores);
  // Looks up the names in the tables, not those in the file: an entry the tables don't know is
  // left out, and is gone from the file after the next write.
  for (const Achievement& each : Achievements::All())
    if (DateTime won; achievements && achievements->TryGetValue(each.EntryName(), won))
      record.Achievements[each.EntryName()] = won;
  for (const Leaderboard& board : Leaderboards::All())
    if (int score; scores && scores->TryGetValue(board.EntryName(), score))
      record.Scores[board.EntryName()] = score;
  return record;
}

DesktopGames::Record& TheRecord() {
  static DesktopGames::Record record = Read();
  return record;
}

// A race brings several of them in one frame.
void WriteNews() {
  // Taking the flag and clearing it in one step lets both events call this freely; without news it
  // does nothing.
  if (!std::exchange(gHasNews, false)) return;
  JsonDict achievements, scores, file;
  for (const auto& [name, won] : TheRecord().Achievements) achievements.Set(name, won);
  for (const auto& [name, score] : TheRecord().Scores) scores.Set(name, score);
  file.Set(kAchievements, std::move(achievements));
  file.Set(kScores, std::move(scores));
  if (const FileResult written = FileUtils::CompressToLocalStorage(kFile, file.ToString(), kHow); !written)
    LogErrorOnce("{0}", written.Error());
}

// ---- What he achieves

bool Keep(Achievement achievement, DateTime won) {
  // emplace leaves an existing entry alone, so the first date stays, even when the profile later
  // brings the same achievement without one. The result tells ReportProgress whether to announce
  // it.
  const bool isNew = TheRecord().Achievements.emplace(achievement.EntryName(), won).second;
  gHasNews |= isNew;
  return isNew;
}

void Keep(Leaderboard board, int score) {
  // On a board where lower is better, a score at or above baseTimeScore stands for a race not yet
  // driven and isn't kept.
  const bool isDriven = board.HigherIsBetter() || score < ScoreData::baseTimeScore;
  if (score <= 0 || !isDriven) return;
  const auto [kept, isFirst] = TheRecord().Scores.emplace(board.EntryName(), score);
  // After a first score both sides are equal, so isBetter is false and isFirst alone makes the
  // news. Later, with a time of 14200 kept, 13900 replaces it and 15000 changes nothing.
  const bool isBetter = board.HigherIsBetter() ? score > kept->second : score < kept->second;
  if (isBetter) kept->second = score;
  gHasNews |= isFirst || isBetter;
}

// What his career brings along was announced when he won it.
void CatchUpWithProfile() {
  // Whatever is no longer locked counts, so one that is requested but not yet confirmed is kept
  // too.
  for (const Achievement& each : Achievements::All())
    if (const AchievementData* record = SocialGamePlatformSelector::RecordOf(each);
        record && record->status != AchievementData::locked)
      Keep(each, DateTime());
  for (const Leaderboard& board : Leaderboards::All())
    Keep(board, SocialGamePlatformSelector::BestScore(board));
}

}  // namespace

void DesktopGames::Install() {
  if (IsThere()) return;
  SetActive(std::make_unique<DesktopGames>());
  GameSystems::JustKicked.Add(+[](KickbackReason) { CatchUpWithProfile(); });
  Frame::Ended.Add(&WriteNews);
  // Catches what was won after the last frame had ended.
  App::Closed.Add(&WriteNews);
}

const DesktopGames::Record& DesktopGames::Kept() {
  return TheRecord();
}

void DesktopGames::Authenticate(const Answer& answer) {
  mIsSignedIn = true;
  answer(true);
}

std::string DesktopGames::UserName() const {
  if (App::IsHeadless() || getuid() == 0) return "";  // always the same; nobody's own name
  const passwd* user = getpwuid(getuid());
  // Both the user's entry and its name field can be null. The field may hold more after a comma:
  // "Jane Doe,Room 5" gives "Jane", and a text without space or comma is taken whole.
  const std::string_view fullName = user && user->pw_gecos ? user->pw_gecos : "";
  return std::string(fullName.substr(0, fullName.find_first_of(" ,")));
}

void DesktopGames::ReportProgress(Text achievement, double percent, const Answer& answer) {
  const Achievement* known = Achievements::GetByCategoryIDName(achievement);
  // Partial progress on a known achievement is answered with success, but nothing is kept: 99
  // percent leaves no trace.
  if (!known || percent < 100) return answer(known != nullptr);
  if (Keep(*known, VexaDateTime::UtcNow())) AchievementsController::Announce(*known, known->Name());
  answer(true);
}

void DesktopGames::ReportScore(int64_t score, Text board, const Answer& answer) {
  const Leaderboard* known = Leaderboards::GetByIDName(board);
  if (known) Keep(*known, static_cast<int>(score));
  // Says whether the board is known, not whether the score was a new best.
  answer(known != nullptr);
}

void DesktopGames::ShowAchievementsUI() {
  VexaScreenManager::Instance()->PushScreen(ScreenID::OwnAchievements);
}
void DesktopGames::ShowLeaderboardUI(Text /*board*/) {
  VexaScreenManager::Instance()->PushScreen(ScreenID::OwnRecords);
}

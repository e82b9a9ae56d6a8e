#include "screens/loading/tips_manager.h"

#include "engine/base/log.h"
#include "engine/base/random.h"
#include "texts/localisation_manager.h"

namespace {

constexpr const char* kSingleplayer = "TEXT_LOADING_SCREEN_TIPS_{0:D3}";
constexpr const char* kMultiplayer = "TEXT_LOADING_SCREEN_MULTIPLAYER_TIPS_{0:D3}";

bool Exists(const char* pattern, int number) {
  return LocalisationManager::DoesTranslationExist(Format(pattern, number));
}

// A number that only the other kind has is no end. They are looked for each time, so that a question that comes
// before the texts are loaded spoils no later one.
std::string RandomTip(const char* pattern, const char* kind) {
  std::vector<int> numbers;
  for (int number = 0; Exists(kSingleplayer, number) || Exists(kMultiplayer, number); ++number)
    if (Exists(pattern, number)) numbers.push_back(number);
  static int sLast = -1;  // he has just read that one
  if (numbers.size() > 1) std::erase(numbers, sLast);
  if (!numbers.empty())
    return LocalisationManager::Translate(Format(pattern, sLast = GameRandom().Pick(numbers)));
  LogWarningOnce("No {0} tips found in localisation manager!", kind);
  return "null tip";
}

}  // namespace

std::string TipsManager::GetRandomSingleplayerTip() {
  return RandomTip(kSingleplayer, "singleplayer");
}

std::string TipsManager::GetRandomMultiplayerTip() {
  return RandomTip(kMultiplayer, "multiplayer");
}

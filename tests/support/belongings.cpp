#include "support/belongings.h"

#include <array>

#include "engine/base/file.h"
#include "engine/base/json.h"
#include "engine/base/lists.h"
#include "profile/player_profile.h"
#include "profile/player_profile_mapper.h"
#include "support/played_game.h"

static std::string Note() {
  return DataFolder() + "/belongings";
}

std::string Belongings() {
  // A row of daily battles (dbla, dbir) ends when the clock is turned days ahead and the game dies unsaved.
  constexpr std::array kWhatFollowsTheClock = {"date", "wclk", "nint", "nqnt", "dbla", "dbir"};
  JsonDict profile;
  profile.Read(PlayerProfileMapper::ToJson(Player()));
  std::string text;
  for (const JsonDict::Entry& entry : profile.Keys())
    if (!IsAmong(entry.Key, kWhatFollowsTheClock)) text += entry.Key + " " + entry.Value.ToString() + "\n";
  return text;
}

void NoteBelongings() {
  EXPECT_TRUE(WriteFile(Note(), Belongings()));
}

void ExpectAllAsHeLeftIt(PlayedGame& game) {
  ASSERT_TRUE(game.StepUntil([] { return PlayerProfile::Active() != nullptr; }));
  EXPECT_EQ(Belongings(), ReadFile(Note()).value_or(""));
}

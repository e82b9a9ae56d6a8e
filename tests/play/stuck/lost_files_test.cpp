// Whatever happens to the program or to one of its files, the player's career is there at the next start.
#include <gtest/gtest.h>
#include <unistd.h>

#include <filesystem>

#include "engine/base/file.h"
#include "engine/base/lists.h"
#include "profile/player_profile.h"
#include "profile/player_profile_manager.h"
#include "support/played_garage.h"
#include "support/played_map.h"
#include "support/random_player.h"
#include "ui/stack/screens/home_screens.h"

namespace fs = std::filesystem;

namespace {

// Sums the career up in one line, so that two starts can be compared as text and a difference can
// be read in the failure.
std::string Career() {
  return Format("{0} cars, {1} events, {2} cash, {3} gold", Player().CarsOwned.size(),
                Player().EventsCompleted.size(), Player().GetCurrentCash(), Player().GetCurrentGold());
}

TEST(OneStoredFile, IsDamagedAndTheCareerStays) {
  Computer played;
  PlayedMap::StorePlayer(played, eCarTier::TIER_2);
  const std::string note = played.Folder() + "/career";
  // The game may run in a process of its own, as the test below shows by ending it, so the summary
  // comes back through a file and not through a variable.
  played.Run([&](PlayedGame& game) {
    ASSERT_TRUE(PlayedGarage(game).Enter());
    game.Wait(1);
    ASSERT_TRUE(WriteFile(note, Career()));
  });
  const std::string career = ReadFile(note).value();

  for (const fs::directory_entry& file : fs::recursive_directory_iterator(played.Folder())) {
    const std::string name = file.path().lexically_relative(played.Folder());
    // The note itself is among the files left out, since it is the test's own and not the game's.
    if (!file.is_regular_file() || IsAmong(name, std::array{"clock", "career", "belongings"})) continue;
    const std::string whole = ReadFile(file.path()).value();
    // Two kinds of damage: cut off in the middle, and the full length with other bytes. A file of
    // 100 bytes becomes 50 of its own, then 100 wrong ones.
    for (const std::string& damaged :
         {whole.substr(0, whole.size() / 2), std::string(whole.size(), '\xF7')}) {
      SCOPED_TRACE(Format("{0} with {1} of {2} bytes", name, damaged.size(), whole.size()));
      // A fresh copy for each damage, so that a single file is broken at a time.
      Computer computer;
      fs::copy(played.Folder(), computer.Folder(), fs::copy_options::recursive);
      ASSERT_TRUE(WriteFile(computer.Folder() + "/" + name, damaged));
      computer.Run([&](PlayedGame& game) {
        ASSERT_TRUE(PlayedGarage(game).Enter());
        EXPECT_EQ(Career(), career);
      });
    }
  }
}

TEST(KilledInTheMiddleOfPlay, TheGameStartsWithAllThatWasWonBefore) {
  Computer computer;
  PlayedMap::StorePlayer(computer, eCarTier::TIER_2, [](PlayerProfile& player) { player.AddCash(500'000); });
  const std::string note = computer.Folder() + "/won";
  // Eight lives on one computer, each starting from what the last has left and playing longer,
  // from 173 frames up to 1384.
  for (int kill = 1; kill <= 8 && !HasFailure(); ++kill)
    computer.Run([&](PlayedGame& game) {
      ASSERT_TRUE(game.Reach(ScreenID::Home));
      const size_t won = Player().CarsOwned.size() + Player().EventsCompleted.size();
      // Cars and events together must not shrink from one life to the next. The first life finds
      // no note and has to show at least 2.
      EXPECT_GE(won, std::stoul(ReadFile(note).value_or("2")));
      EXPECT_GE(Player().GetCurrentCash(), 0);
      ASSERT_TRUE(WriteFile(note, std::to_string(won)));
      RandomPlayer(game, static_cast<uint64_t>(kill)).Play(kill * 173);
      // _exit skips the usual clean-up, which is the point here, but it would also drop output
      // that is still buffered.
      std::fflush(nullptr);
      _exit(HasFailure());
    });
}

}  // namespace

// Somebody in front of the reward screen of the real game.
//
//   ASSERT_TRUE(race.DriveToResult());
//   PlayedResults results(game);
//   ASSERT_TRUE(results.LeaveForFrontend());          // skips the show, collects a new level, declines advice
#pragma once

#include "screens/results/race_reward_screen.h"
#include "support/played_game.h"

class PlayedResults {
 public:
  using Tile = VexaPostRaceScreen::MenuItems;

  explicit PlayedResults(PlayedGame& game) : mGame(game) {}

  // ---- False when it doesn't come about
  bool Skip();              // to the end of the show, and back from a new level if there is one
  bool LeaveForFrontend();  // the frontend's first screen is up, and the loading is over
  bool Restart();           // after a loss; the race begins again

  void PressTile(Tile tile);
  static bool IsOffered(Tile tile);

 private:
  bool CelebrateNewLevel();
  void DeclineAdvice();

  PlayedGame& mGame;
};

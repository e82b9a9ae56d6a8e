// Somebody who reads the crews' story in the real game.
//
//   PlayedStory story(game);
//   ASSERT_TRUE(story.ReadToTheEnd());      // and presses the last button: the race loads, or the next screen is up
//   ASSERT_TRUE(story.GetThrough());        // the same, then past a new tier; he declines the boss's rematch
#pragma once

#include <string>
#include <vector>

#include "support/played_game.h"

class PlayedStory {
 public:
  explicit PlayedStory(PlayedGame& game) : mGame(game) {}

  // ---- False when it doesn't come about
  bool WaitForButton();  // and until the words can be read; false when the story has gone instead
  void PressButton();
  bool ReadToTheEnd();  // true at once without a story
  bool GetThrough();
  bool AcceptRematch();  // from the boss's offer; the race loads
  bool DeclineRematch();

  std::vector<std::string> Heard;  // what was being said at each button

 private:
  bool AnswerRematch(const char* button);

  PlayedGame& mGame;
};

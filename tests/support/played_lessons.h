// A new player in the two lesson races.
//
//   PlayedGame game;
//   PlayedLessons lessons(game);                      // or (game, PlayedRace::Mouse)
//   lessons.Start();                                  // unless the game's own screens have led to the first race
//   ASSERT_TRUE(lessons.DriveBoth());                 // the second is won; the objectives lead on from there
#pragma once

#include "support/played_race.h"

class PlayedLessons {
 public:
  explicit PlayedLessons(PlayedGame& game, PlayedRace::Controls controls = PlayedRace::Keys)
      : Race(game, Driving::Well, controls), mGame(game) {}

  void Start();  // as the first objective does; returns while the race is loading

  // ---- False when it doesn't come about
  bool DriveFirst();  // until the second race is on the screen
  bool DriveSecond();
  bool DriveBoth() { return DriveFirst() && DriveSecond(); }

  PlayedRace Race;

 private:
  PlayedGame& mGame;
};

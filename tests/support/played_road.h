// Somebody who goes the whole road once, from the home screen through garage, dealer's, map and story into a race, and
// back to the map.
//
//   Computer computer;
//   PlayedRoad::StorePlayer(computer);
//   PlayedGame game(computer);
//   ASSERT_TRUE(PlayedRoad(game).Walk());
#pragma once

#include "support/played_garage.h"

class PlayedRoad {
 public:
  explicit PlayedRoad(PlayedGame& game) : mGame(game), mGarage(game) {}

  // One of the second tier, with money and a few cars, of which he drives a rusty one.
  static void StorePlayer(Computer& computer);

  bool Walk();  // false where he doesn't get on

  static bool IsLoading();  // the logos of the start are up, or a loading screen that hasn't begun to fade

 private:
  bool BuyAPart();
  bool TryPaintsAndLiveries();
  bool ChangeCars();
  bool LookRoundTheDealers();
  bool RaceTheCrew();

  bool Open(WorkshopScreen::MenuItems tile, ScreenKey screen);
  void Browse(const char* key, int times, float secondsEach);
  bool BackToWorkshop();

  PlayedGame& mGame;
  PlayedGarage mGarage;
};

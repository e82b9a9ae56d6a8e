// Somebody who chooses an online opponent in the real game, and faces him.
//
//   PlayedOpponents opponents(game);
//   opponents.Open();                                 // unless the league's screen has led to the list
//   ASSERT_TRUE(opponents.ReachCards());
//   ASSERT_TRUE(opponents.Choose(0));                 // the two stand face to face
//   ASSERT_TRUE(opponents.PressRace());
//   ASSERT_TRUE(PlayedRace(game).DriveToResult());
#pragma once

#include "screens/online/opponents/player_list_screen.h"
#include "screens/online/versus/multiplayer_versus_screen.h"
#include "support/played_game.h"

class PlayedOpponents {
 public:
  explicit PlayedOpponents(PlayedGame& game) : mGame(game) {}

  void Open();  // over the live screen, for a streak

  // ---- False when it doesn't come about. Popups are the caller's to answer.
  bool ReachCards();  // they lie still, and can be chosen
  bool Choose(int slot);
  bool ReachVersus();  // its intro is over
  bool PressRace();    // the race is loading

  void TapCard(int slot);
  void TapFace(int slot);

  // ---- Null while there is none
  static Ref<PlayerListScreen> List();
  static Ref<OpponentCardManager> Cards();
  static Ref<MultiplayerVersusScreen> Versus();

 private:
  void TapMiddle(const Rect& pixels);

  PlayedGame& mGame;
};

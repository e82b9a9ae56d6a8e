// Somebody who plays the real game, from its first start on, by taps and keys. He does what the current objective asks
// of him, and remembers nothing: he can take over wherever the game stands, also after it was started anew.
//
//   PlayedGame game(Guidance::Followed);
//   PlayedCareer somebody(game);
//   ASSERT_TRUE(somebody.PlayTo(ObjectiveEnum::FirstCrewRace));
#pragma once

#include "data/events/race_event_data.h"
#include "handover/guidance.h"
#include "support/played_race.h"

class PlayedCareer {
 public:
  explicit PlayedCareer(PlayedGame& game, PlayedRace::Controls controls = PlayedRace::Keys)
      : Race(game, Driving::Well, controls), mGame(game) {}

  // One thing: he answers a popup, presses a tile, drives a race. Then he waits until there is something to do again.
  void TakeStep();
  // False when it doesn't come about in so many steps.
  bool PlayUntil(const std::function<bool()>& condition, int mostSteps = 200);
  bool PlayTo(ObjectiveEnum objective, int mostSteps = 200);  // or a later one

  static bool IsSaid(const std::string& popUp);  // "Objectives/Welcome" is on the screen
  static bool IsPointedAt(const std::string& textId);
  static std::string Where();  // objective, screen and popup, for a message

  PlayedRace Race;
  std::string FirstCar = "MiniCooperS";
  bool TakesFreeLivery = true;

 private:
  void AwaitHisTurn();
  void AnswerPopUp();
  void InWorkshop();
  void AtDealers();
  void AtPainters();
  void AtUpgrades();
  void OnMap();
  static eRaceEventKind WantedRace();

  PlayedGame& mGame;
};

// Somebody at the wheel of the real game, who watches the rev counter.
//
//   PlayedGame game;
//   PlayedRace race(game);                            // or (game, Driving::Badly, PlayedRace::Mouse)
//   race.Start(race.FirstLadderRace());               // unless the game's own screens have led to a race
//   ASSERT_TRUE(race.DriveToResult());                // the screen after the finish is up
//   EXPECT_TRUE(RaceResultsTracker::You()->IsWinner);
#pragma once

#include "debug/rev_counter_driver.h"
#include "race_scene/race/race_state_machine.h"
#include "support/played_game.h"
#include "ui/input/key_mappings.h"

class CarPhysics;
class RaceEventData;

class PlayedRace {
 public:
  enum Controls { Keys, Mouse };  // the mouse presses the HUD's buttons

  explicit PlayedRace(PlayedGame& game, Driving how = Driving::Well, Controls controls = Keys)
      : How(how), mGame(game), mControls(controls) {}

  // ---- Before a race. These wait for the home screen first, where the game has not got so far.
  const RaceEventData& FirstLadderRace();
  const RaceEventData& LastLadderRace();  // half a mile, in the fastest cars
  // The player gets the car of the event's opponent, with the same upgrades and this level of nitrous.
  void TakeCarLike(const RaceEventData& event, int nitrousLevel = 1);
  void Start(const RaceEventData& event);  // as the map does, but without fuel; returns while it is loading

  // ---- Driving. He skips the intro and answers popups. False when it doesn't come about in two minutes.
  bool DriveUntil(const std::function<bool()>& condition);
  bool DriveTo(RaceStateEnum state);                                      // or a later one
  bool DriveLeadingBy(float metres, const std::function<bool()>& until);  // the opponent is kept there
  bool DriveToResult();
  bool WaitFor(RaceStateEnum state);  // without touching anything
  bool ReachFrontend();               // after a way out was taken

  static RaceStateEnum State();  // base_dont_use_this outside a race
  static const CarPhysics& Car();
  static const CarPhysics& OpponentsCar();

  Driving How;
  double FramesASecond = 60;  // while he drives
  bool IsBeginner = false;    // otherwise Start takes him to have heard all hints, and about nitrous
  int GearUpPresses = 0;      // counted, for whoever wants to know

 private:
  void ReachHome();
  void DriveFrame();
  void RunFrame();
  void Hold(bool& isHeld, bool hold, KeyMappings::Action action, Vector3 button);
  void LetGo();

  PlayedGame& mGame;
  Controls mControls;
  bool mThrottle = false, mGearUp = false, mNitrous = false;  // held
  uint64_t mStepOfGearUp = 0;                                 // he waits to see what a press does
};

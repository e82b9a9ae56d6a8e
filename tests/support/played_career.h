// Somebody who plays the real game, from its first start on, by taps and keys. He does what the current objective asks
// of him and, after the introductions, what the CareerPlan says. He can take over wherever the game stands, also after
// it was started anew.
//
//   PlayedGame game(Guidance::Followed);
//   PlayedCareer somebody(game);
//   ASSERT_TRUE(somebody.PlayTo(ObjectiveEnum::FirstCrewRace));
#pragma once

#include <map>

#include "handover/guidance.h"
#include "screens/garage/workshop_screen.h"
#include "support/career_plan.h"
#include "support/played_race.h"

struct PopUp;

class PlayedCareer {
 public:
  struct Waited {  // seconds with nothing to do
    int ForFuel = 0, ForDeliveries = 0, Longest = 0;
  };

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
  std::function<bool()> StopsDrivingWhen = [] { return false; };  // in the middle of a race
  Waited Waits;

 private:
  void AwaitHisTurn();
  void GoOn();
  void AnswerPopUp();
  void InWorkshop();
  void AtDealers();
  void AtPainters();
  void AtUpgrades();
  void OnMap();
  static eRaceEventKind WantedRace();

  // ---- After the introductions (played_career_plan.cpp)
  void FollowPlan();
  void TakeNextStepOfPlan();
  CareerPlan::Race Judge(const RaceEventData& event);
  void AnswerOffer(const PopUp& popUp);
  void AnswerChallenge();
  void LeaveResults();
  bool IsAt(ScreenKey screen, WorkshopScreen::MenuItems tile);
  void Get(const CarInfo& car);
  void Get(eUpgradeType part);
  void Enter(const CareerPlan::Race& race);
  void AwaitFuel(int pips);
  void Sit(int seconds, int& account);

  PlayedGame& mGame;
  CareerPlan::Race mEntered;
  std::map<int, float> mLostWithMargin;  // by event
};

// Chooses the story that a crew tells between races, and opens the screen for it.
#pragma once

#include <functional>

class CrewProgressionScreen;
class RaceEventData;
enum class StoryEnd;

class CrewProgressionSetup {
 public:
  // Before a crew's battle: shows who waits there, and leads on to the race. False for other events.
  static bool PreRaceSetupCrewProgressionScreen();
  // Shows what he has still to see, if anything, above whatever is on the stack: after a race, and at the next start
  // when he has left before its end.
  static void GoOn();

  static void TellOfBossRaceWon(int crew, int bossRace);
  // Opens the screen at once, and has `script` fill it. When that fails, the player is led to the end.
  static void Tell(const std::function<void(CrewProgressionScreen&)>& script, StoryEnd end);

  static int GetCrew(const RaceEventData* event);    // from 0
  static int GetMember(const RaceEventData& event);  // from 0; -1 outside the story

 private:
  static void TellOfRaceWon(const RaceEventData* event);
};

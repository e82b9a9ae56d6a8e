// Chooses the story that a crew tells between races, and opens the screen for it.
#pragma once

#include <functional>

#include "ui/stack/screen_key.h"
#include "ui/stack/screens/system_screens.h"

class CrewProgressionScreen;
class RaceEventData;
enum class StoryEnd;

class CrewProgressionSetup {
 public:
  // Before a crew's battle: shows who waits there, and leads on to the race. False for other events.
  static bool PreRaceSetupCrewProgressionScreen();
  // After a battle that was won: shows it, above this screen. False when there is nothing to tell.
  static bool PostRaceSetupCrewProgressionScreen(ScreenKey screenBelow);

  static void TellOfBossRaceWon(int crew, int bossRace, ScreenKey screenBelow = ScreenID::Invalid);
  // Opens the screen at once, and has `script` fill it. When that fails, the player is led to the end.
  static void Tell(const std::function<void(CrewProgressionScreen&)>& script, StoryEnd end,
                   ScreenKey screenBelow = ScreenID::Invalid);

  static int GetCrew(const RaceEventData* event);    // from 0
  static int GetMember(const RaceEventData& event);  // from 0; -1 outside the story
};

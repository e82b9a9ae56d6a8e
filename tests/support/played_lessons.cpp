/*
 * Puts the game straight into the first tutorial race from the home screen, then drives until the
 * game itself reports the second lesson race, and after that the end of the lessons.
 */
#include "support/played_lessons.h"

#include "race/race_event_database.h"
#include "race/race_event_info.h"
#include "race_scene/lessons/ingame_tutorial.h"
#include "screens/scene_manager_frontend.h"

void PlayedLessons::Start() {
  ASSERT_TRUE(mGame.ReachHome());
  RaceEventInfo::Instance().PopulateForTutorial(RaceEventDatabase::Instance().EventData()->Tutorial, "");
  IngameTutorial::Instance()->StartTutorial();
  SceneManagerFrontend::ButtonStart();
}

bool PlayedLessons::DriveFirst() {
  return Race.DriveUntil(&IngameTutorial::IsIn2ndTutorialRace);
}

bool PlayedLessons::DriveSecond() {
  return Race.DriveUntil([] { return IngameTutorial::Instance()->HaveLessonsEnded(); });
}

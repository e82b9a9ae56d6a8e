// Runs the lessons of a new player's first two races, one after the other. It lasts as long as the game does:
// content/templates/Prefabs/InGameTutorial.json lists the lessons.
#pragma once

#include <typeinfo>

#include "core/singleton.h"

class IngameLessonBase;
class IngameLessonEndOfRace2;

class IngameTutorial : public FirstMade<IngameTutorial> {
 public:
  // The race's scene is up, with one of the two lesson races; a lesson need not be running.
  static bool IsInTutorial();
  static bool IsIn1stTutorialRace();
  static bool IsIn2ndTutorialRace();

  void StartTutorial() { SetState(0); }
  void SetState(int lesson);                    // past the last one they are over
  bool SetState(const std::type_info& lesson);  // the first of this class; false when there is none
  Ref<IngameLessonBase> CurrentLesson() const;  // null before the first and after the last
  bool HaveLessonsEnded() const;                // no lesson runs, or the last one is done

  std::vector<Ref<IngameLessonBase>> Lessons;
  Ref<IngameLessonEndOfRace2> LastLesson;
  Ref<SceneObject> Backdrop;  // for the objectives to dim a screen with; inactive until they do

 private:
  void OnFrame() override;
  void OnDestroy() override;

  int mCurrentLesson = -1;

  FIELDS(Component, Lessons, LastLesson, Backdrop)
};

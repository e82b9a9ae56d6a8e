/*
 * Steps through Lessons by an index; one outside the list means that no lesson runs. In each frame
 * the current lesson is updated, and when it has finished it may name its successor before
 * SetState exits it and enters the next. OnDestroy exits a running lesson too, so that it can
 * remove its event handlers.
 */
#include "race_scene/lessons/ingame_tutorial.h"

#include "handover/guidance.h"
#include "race/race_event_database.h"
#include "race/race_event_info.h"
#include "race_scene/lessons/ingame_lesson_end_of_race2.h"
#include "ui/stack/scene_load_manager.h"

COMPONENT(IngameTutorial)

AT_START {
  Ask::IsInLesson.AnswerWith(&IngameTutorial::IsInTutorial);
}

bool IngameTutorial::IsInTutorial() {
  return SceneLoadManager::IsIn(SceneLoadManager::Scene::Race) && RaceEventData::IsTutorial();
}

bool IngameTutorial::IsIn1stTutorialRace() {
  // Compares addresses, so the current event has to be the database's own entry and not a copy of
  // it.
  return IsInTutorial() &&
         RaceEventInfo::Instance().CurrentEvent == &RaceEventDatabase::Instance().EventData()->Tutorial;
}

bool IngameTutorial::IsIn2ndTutorialRace() {
  return IsInTutorial() && !IsIn1stTutorialRace();
}

void IngameTutorial::OnDestroy() {
  if (const Ref lesson = CurrentLesson()) lesson->StateOnExit();
}

Ref<IngameLessonBase> IngameTutorial::CurrentLesson() const {
  // With five lessons 0 to 4 are valid; -1 before the start and 5 after the last both give null.
  if (mCurrentLesson < 0 || mCurrentLesson >= std::ssize(Lessons))
    return Ref<IngameLessonBase>::Missing("CurrentLesson");
  return Lessons[static_cast<size_t>(mCurrentLesson)];
}

bool IngameTutorial::HaveLessonsEnded() const {
  const Ref lesson = CurrentLesson();
  return !lesson || (lesson.Get() == LastLesson.Get() && LastLesson->Done());
}

void IngameTutorial::SetState(int lesson) {
  // The old lesson exits while the index still points at it. Setting the running lesson again
  // exits and re-enters it.
  if (const Ref old = CurrentLesson()) old->StateOnExit();
  mCurrentLesson = lesson;
  if (const Ref next = CurrentLesson()) next->StateOnEnter();
}

bool IngameTutorial::SetState(const std::type_info& lesson) {
  const auto found =
      std::ranges::find_if(Lessons, [&](const IngameLessonBase* each) { return typeid(*each) == lesson; });
  if (found == Lessons.end()) return false;
  SetState(static_cast<int>(found - Lessons.begin()));
  return true;
}

void IngameTutorial::OnFrame() {
  const Ref lesson = CurrentLesson();
  if (!lesson || !lesson->StateUpdate()) return;
  const std::type_info* forced = lesson->ForcedNextLesson();
  // A forced lesson that isn't in the list falls back to the next one, so the tutorial never stays
  // on a finished lesson.
  if (!forced || !SetState(*forced)) SetState(mCurrentLesson + 1);
}

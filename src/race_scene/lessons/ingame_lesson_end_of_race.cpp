/*
 * Leads from the first lesson race to the second. It idles until OnRaceFinish, then offers its
 * popup until the player confirms. That sends the race to its exit and requests the scene anew,
 * while StateUpdate keeps the lesson open until the competitors are cleaned up and the second
 * race's event can be filled in.
 */
#include "race_scene/lessons/ingame_lesson_end_of_race.h"

#include "core/metrics_log.h"
#include "engine/base/log.h"
#include "race/race_event_database.h"
#include "race/race_event_info.h"
#include "race_scene/hud/quibs_flag.h"
#include "race_scene/hud/race_hud_manager.h"
#include "race_scene/lessons/ingame_tutorial.h"
#include "race_scene/race/competitor_manager.h"
#include "race_scene/race/race_controller.h"
#include "ui/stack/scene_load_manager.h"

COMPONENT(IngameLessonEndOfRace)

void IngameLessonEndOfRace::StateOnEnter() {
  if (!IngameTutorial::IsInTutorial())
    LogError("IsInTutorial is returning false, this means that the tutorial names may have changed.");
  RaceEvents::OnRaceFinish.Add(this, &IngameLessonEndOfRace::OnRaceFinish);
  mStep = Step::Racing;
}

void IngameLessonEndOfRace::OnRaceFinish() {
  mStep = Step::Speaking;
  Speak();
  Dim(true);
}

void IngameLessonEndOfRace::Speak() {
  mPopUp.Offer("Lessons/EndOfRace", {this, &IngameLessonEndOfRace::LeaveForSecondRace});
}

void IngameLessonEndOfRace::LeaveForSecondRace() {
  Log::AnEvent(Events::NowDo2ndRace);
  RaceController::Instance()->Machine().SetState(RaceStateEnum::exit);
  SceneLoadManager::Instance().RequestScene(SceneLoadManager::Scene::Race);
  RaceHUDManager::Instance()->DestroyHUD();
  // From here on StateUpdate no longer offers the popup, which would otherwise come up again over
  // the leaving race.
  mStep = Step::WaitingForRaceExit;
  QuibsFlag::Instance()->FadeOut(0.6f, 0.25f);
}

// The second race's set-up replaces the competitors, so it waits until the first race has let go of them.
bool IngameLessonEndOfRace::StateUpdate() {
  // Offer does nothing while the popup is up, so this brings it back only after it was refused or
  // killed.
  if (mStep == Step::Speaking) Speak();
  if (mStep != Step::WaitingForRaceExit || !CompetitorManager::Instance()->HasCleanedUp()) return false;
  RaceEventInfo::Instance().PopulateForTutorial(RaceEventDatabase::Instance().EventData()->Tutorial2, "");
  return true;
}

void IngameLessonEndOfRace::StateOnExit() {
  // The match to StateOnEnter: without it, the finish of a later race would still make this lesson
  // speak.
  RaceEvents::OnRaceFinish.Remove(this, &IngameLessonEndOfRace::OnRaceFinish);
  Dim(false);
}

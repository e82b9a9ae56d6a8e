/*
 * Lets others ask whether a lesson is running without including the lessons.
 */
#include "guidance/ingame_tutorial.h"

#include "handover/guidance.h"

AT_START {
  Ask::IsInLesson.AnswerWith(&IngameTutorial::IsInTutorial);
}

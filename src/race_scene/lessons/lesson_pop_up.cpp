/*
 * Keeps one popup from being shown twice, so that lessons can offer it freely. Confirming and
 * killing both clear mIsUp, but only confirming runs the lesson's callback.
 */
#include "race_scene/lessons/lesson_pop_up.h"

#include "race_scene/lessons/watched_race.h"
#include "ui/popups/pop_up_manager.h"

PopUp LessonPopUp::Named(const std::string& name) {
  PopUp popUp = PopUp::Named(name);
  popUp.BodyText = WatchedRace::TextWithKeys(popUp.BodyText);
  // The body is finished text by now, no longer a text id to look up.
  popUp.BodyAlreadyTranslated = true;
  return popUp;
}

bool LessonPopUp::Offer(const std::string& name, Callback<> onConfirm) {
  if (mIsUp) return false;
  PopUp popUp = Named(name);
  popUp.ConfirmAction = {this, &LessonPopUp::OnConfirm};
  popUp.KillAction = {this, &LessonPopUp::OnKilled};
  mOnConfirm = std::move(onConfirm);
  return mIsUp = PopUpManager::Instance()->TryShowPopUp(popUp);
}

void LessonPopUp::OnConfirm() {
  mIsUp = false;
  // Emptied before it is called, so the callback may offer a new popup with a callback of its own.
  std::exchange(mOnConfirm, {})();
}

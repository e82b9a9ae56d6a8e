/*
 * Puts up an urgent popup about damaged data, and keeps at it until there is an answer. Show,
 * which listens to CorruptedData::Found, keeps one lasting object at a time. Its OnFrame offers
 * the popup whenever none of the highest priority is showing, and OnAnswer ends the matter:
 * through App::Fail where the game can't go on, otherwise by removing the object.
 */
#include "ui/popups/corrupted_data_pop_up.h"

#include "engine/app/app.h"
#include "engine/base/at_start.h"
#include "ui/popups/pop_up_manager.h"

COMPONENT(CorruptedDataPopUp)

AT_START {
  CorruptedData::Found.Add(&CorruptedDataPopUp::Show);
}

void CorruptedDataPopUp::Show(const std::string& name, CorruptedData::Effect effect) {
  static Ref<CorruptedDataPopUp> instance;
  if (!instance) {
    auto* object = new SceneObject("CorruptedData");
    object->KeepAcrossScenes();
    instance = object->Add<CorruptedDataPopUp>();
  }
  if (effect == CorruptedData::GameEnds && instance->mEndedBy.empty()) instance->mEndedBy = name;
}

void CorruptedDataPopUp::OnFrame() {
  const Ref<PopUpManager> popUps = PopUpManager::Instance();
  // This also holds while its own popup is up, so that it isn't put up again each frame.
  if (popUps->isShowingPopUp() && popUps->CurrentPriority() == PopUpPriority::SystemUrgent) return;
  PopUp popUp;
  popUp.IsBig = true;
  // There may be no texts to translate with.
  popUp.TitleAlreadyTranslated = popUp.BodyAlreadyTranslated = popUp.ConfirmTextAlreadyTranslated = true;
  popUp.Title = "Corrupted Data";
  popUp.BodyText =
      "One of the game's files is missing or damaged. Please reinstall the game. Your career is stored "
      "separately, and is safe.";
  popUp.ConfirmText = "OK";
  popUp.ConfirmAction = {this, &CorruptedDataPopUp::OnAnswer};
  if (!popUps->TryShowPopUp(popUp, PopUpPriority::SystemUrgent)) OnAnswer();  // nothing can show it
}

void CorruptedDataPopUp::OnAnswer() {
  if (!mEndedBy.empty())
    App::Fail(Format("The game can't start: {0} is missing or damaged. Please install it anew.", mEndedBy));
  Destroy(Owner());
}

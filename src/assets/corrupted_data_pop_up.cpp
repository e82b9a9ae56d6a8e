/*
 * Keeps one object alive across scenes that asks for an urgent pop-up in any frame where none of
 * that priority is showing. The answer removes the object, and ends the game first if a caller of
 * Show wanted that.
 */
#include "assets/corrupted_data_pop_up.h"

#include "platform/android_specific.h"
#include "ui/pop_up_manager.h"

COMPONENT(CorruptedDataPopUp)

void CorruptedDataPopUp::Show(bool endsGame) {
  static Ref<CorruptedDataPopUp> instance;
  if (!instance) {
    auto* object = new SceneObject("CorruptedData");
    object->KeepAcrossScenes();
    instance = object->Add<CorruptedDataPopUp>();
  }
  // Once true it stays true: Show(true) followed by Show(false) still ends the game.
  instance->mEndsGame = instance->mEndsGame || endsGame;
}

void CorruptedDataPopUp::OnFrame() {
  PopUpManager* popUps = PopUpManager::Instance();
  // A pop-up of lower priority doesn't hold this one back.
  if (popUps->isShowingPopUp() && popUps->CurrentPriority() == PopUpPriority::SystemUrgent) return;
  PopUp popUp;
  popUp.IsBig = true;
  // There may be no texts to translate with.
  popUp.TitleAlreadyTranslated = popUp.BodyAlreadyTranslated = popUp.ConfirmTextAlreadyTranslated = true;
  popUp.Title = "Corrupted Data";
  popUp.BodyText =
      "We have detected that your app is corrupted. Please delete the app and re-install. If you were "
      "playing "
      "whilst signed into Game Center then your profile will be restored.";
  popUp.ConfirmText = "OK";
  popUp.ConfirmAction = {this, &CorruptedDataPopUp::OnAnswer};
  // Counts as an answer, so with mEndsGame set the game ends even though the player saw nothing.
  if (!popUps->TryShowPopUp(popUp, PopUpPriority::SystemUrgent)) OnAnswer();  // nothing can show it
}

void CorruptedDataPopUp::OnAnswer() {
  if (mEndsGame) AndroidSpecific::Finish();
  Destroy(Owner());
}

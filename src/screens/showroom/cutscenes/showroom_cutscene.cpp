/*
 * Runs a cutscene as one routine: activation starts Run, which plays the subclass's Controller and
 * then asks to go back. Say and AwaitCar are the steps such a script is built from. The navigation
 * bar's overlay stays on from activation to deactivation.
 */
#include "screens/showroom/cutscenes/showroom_cutscene.h"

#include "screens/showroom/room/scene_manager_showroom.h"
#include "ui/popups/bubble_manager.h"
#include "ui/stack/vexa_screen_manager.h"
#include "widgets/bars/common_ui.h"

COMPONENT(ShowroomCutscene)

bool ShowroomCutscene::IsRunning() {
  return VexaScreenManager::Live<ShowroomCutscene>() != nullptr;
}

void ShowroomCutscene::OnActivate(bool) {
  CommonUI::Instance()->NavBar()->ShowOverlay(true);
  StartRoutine(Run());
}

void ShowroomCutscene::OnDeactivate() {
  // The screen can go while Say is still waiting, before it reaches its own DismissHint.
  KillHint(mBubble);
  CommonUI::Instance()->NavBar()->ShowOverlay(false);
}

Routine ShowroomCutscene::Run() {
  co_await NextFrame();  // one with nothing to show can't leave while it is activated
  co_await Controller();
  BaseScreen::RequestBackup();
}

Routine ShowroomCutscene::Say(std::string text, Ref<SceneObject> anchor, float seconds) {
  constexpr float kWidth = 4;
  mBubble = BubbleManager::Instance()->ShowMessageWithoutNipple(text, true, {anchor, {}}, kWidth);
  co_await Seconds(seconds);
  DismissHint(mBubble);
}

Routine ShowroomCutscene::AwaitCar(const CarInfo* car) {
  const Ref room = SceneManagerShowroom::Instance();
  // A car that is already on its way isn't asked for twice.
  if (room->RequestedCarInfo() != car) room->LoadCarInShowroom(*car);
  co_await Until([room, car] { return room->CurrentCarInfo() == car; });
}

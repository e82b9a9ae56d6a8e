/*
 * Makes the boot object on first demand and marks it to outlast scenes. Persist hangs other
 * objects below it, and pauses of the app are passed on to iOSEvents.
 */
#include "core/vexa_initialisation.h"

#include "platform/ios_events.h"

COMPONENT(VexaInitialisation)

VexaInitialisation& VexaInitialisation::Instance() {
  static Ref<VexaInitialisation> instance;
  if (!instance) {
    auto* persistence = new SceneObject("Persistence");
    persistence->KeepAcrossScenes();
    instance = persistence->Add<VexaInitialisation>();
  }
  return *instance;
}

void VexaInitialisation::Persist(SceneObject* object) {
  object->SetParent(Owner());
}

void VexaInitialisation::OnAppPause(bool paused) {
  if (paused)
    iOSEvents::PauseApp();
  else
    iOSEvents::ResumeApp();
}

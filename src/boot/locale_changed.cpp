/*
 * Waits after a change of the device's language until the player may be interrupted. The event
 * creates an object whose component checks this in each frame; on Google Play it then shows a
 * popup, and confirming that restarts the game.
 */
#include "boot/locale_changed.h"

#include "boot/asset_system_manager.h"
#include "handover/game_systems.h"
#include "platform/base_platform.h"
#include "platform/ios_events.h"
#include "ui/popups/pop_up_manager.h"

COMPONENT(LocaleChanged)

AT_START {
  iOSEvents::LocaleChangedEvent.Add(&LocaleChanged::DeferredLocaleChangedKickback);
}

namespace {

void KickBack() {
  AssetSystemManager::Instance()->KickBackToSafePlaceAndReload(KickbackReason::OnLocaleChanged);
}

}  // namespace

void LocaleChanged::DeferredLocaleChangedKickback() {
  auto* manager = new SceneObject("LocaleManager");
  // The wait can outlast a scene, since SafeToKickback() is true only in the frontend.
  manager->KeepAcrossScenes();
  manager->Add<LocaleChanged>();
}

void LocaleChanged::OnFrame() {
  if (!GameSystems::SystemsReady || !AssetSystemManager::SafeToKickback()) return;
  if (BasePlatform::ActivePlatform().GetTargetAppStore() == VexaAppStore::GooglePlay) {
    PopUp popUp = PopUp::Named("Common/LanguageChanged");
    popUp.ConfirmAction = &KickBack;
    // Behind something more urgent it waits.
    if (!PopUpManager::Instance()->TryShowPopUp(popUp)) return;
  }
  Destroy(Owner());
}

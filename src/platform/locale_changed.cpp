/*
 * Shows a player on Google Play the language pop-up, whose button kicks him back to a safe place
 * and reloads. DeferredLocaleChangedKickback only sets up an object that outlives scene changes;
 * its component tries in each frame until the systems are ready and a kickback is safe.
 */
#include "platform/locale_changed.h"

#include "assets/asset_system_manager.h"
#include "core/vexa_system_order.h"
#include "platform/base_platform.h"
#include "ui/pop_up_manager.h"

COMPONENT(LocaleChanged)

namespace {

void KickBack() {
  AssetSystemManager::Instance()->KickBackToSafePlaceAndReload(AssetSystemManager::Reason::OnLocaleChanged);
}

}  // namespace

void LocaleChanged::DeferredLocaleChangedKickback() {
  auto* manager = new SceneObject("LocaleManager");
  manager->KeepAcrossScenes();
  manager->Add<LocaleChanged>();
}

void LocaleChanged::OnFrame() {
  if (!VexaSystemOrder::SystemsReady() || !AssetSystemManager::SafeToKickback()) return;
  if (BasePlatform::ActivePlatform().GetTargetAppStore() == VexaAppStore::GooglePlay) {
    PopUp popUp;
    popUp.IsBig = true;
    popUp.Title = "TEXT_POPUPS_LANGUAGE_CHANGE_TITLE";
    popUp.BodyText = "TEXT_POPUPS_LANGUAGE_CHANGE_BODY";
    popUp.ConfirmText = "TEXT_BUTTON_OK";
    popUp.ConfirmAction = &KickBack;
    // Behind something more urgent it waits.
    if (!PopUpManager::Instance()->TryShowPopUp(popUp, PopUpManager::ePriority::System)) return;
  }
  // A refused pop-up returns before this, so the object lives on and tries again.
  Destroy(Owner());
}

#include "economy/inactivity_reward_waiter.h"

#include "cars/car_database.h"
#include "engine/base/lists.h"
#include "handover/frontend.h"
#include "handover/online.h"
#include "notifications/notification_manager.h"
#include "profile/player_profile.h"
#include "ui/popups/pop_up_manager.h"
#include "ui/stack/scene_load_manager.h"
#include "ui/stack/screens/dealer_screens.h"
#include "ui/stack/screens/garage_screens.h"
#include "ui/stack/screens/system_screens.h"
#include "ui/stack/vexa_screen_manager.h"

COMPONENT(InactivityRewardWaiter)

static bool IsQuiet() {
  static constexpr ScreenKey kUndisturbed[] = {ScreenID::Splash, ScreenID::ShowroomFeatureCarCutscene,
                                               ScreenID::ShowroomManufacturerFeatureCarCutscene,
                                               ScreenID::ShowroomCutscene, ScreenID::WorkshopCutscene};
  const Ref<VexaScreenManager> screens = VexaScreenManager::Instance();
  return PlayerProfile::Active() && CarDatabase::Instantiated() && CarDatabase::Instance().Ready() &&
         SceneLoadManager::IsIn(SceneLoadManager::Scene::Frontend) && screens &&
         screens->CurrentState() == ScreenManager::State::IDLE &&
         !IsAmong(screens->CurrentScreen(), kUndisturbed) && !Ask::IsPlayingMultiplayer() &&
         !Ask::IsShowingLoadingPanel() && !PopUpManager::Instance()->isShowingPopUp();
}

void InactivityRewardWaiter::OnFrame() {
  if (!IsQuiet()) return;
  NotificationManager::Active().DoRewardGive(InactivityReward, NewTierReward);
  Destroy(Owner());
}

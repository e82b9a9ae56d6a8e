// What the screens do when the rules of online play send the player somewhere.
#include "engine/base/at_start.h"
#include "handover/online.h"
#include "handover/race.h"
#include "screens/garage/garage_mode_switch.h"
#include "screens/garage/scene_manager_garage.h"
#include "screens/map/career_mode_map_screen.h"
#include "screens/results/race_re_common.h"
#include "ui/stack/menu_background.h"
#include "ui/stack/scene_load_manager.h"
#include "ui/stack/screens/garage_screens.h"
#include "ui/stack/vexa_screen_manager.h"
#include "widgets/bars/common_ui.h"

// Ties the screens to the handover events of online play when the program starts. When online play
// closes, ReturnToCareer puts the rank bars and background back and then picks one way: a live map
// goes to tier 1; without the Workshop on the stack nothing more happens; a race goes back to the
// frontend; otherwise the stack is popped to the Workshop. The last two also show all bars.
static void ReturnToCareer() {
  const Ref bars = CommonUI::Instance();
  bars->SetRankBars(eRankBarMode::XP_RANK, true);
  bars->GetMenuBackground()->DoTransition(true, 0);
  if (SceneManagerGarage::IfThere()) GarageModeSwitch::ChangeRoom();

  const Ref screens = VexaScreenManager::Instance();
  if (auto* map = VexaScreenManager::Live<CareerModeMapScreen>()) return map->GoToTier1();
  if (!screens->IsScreenOnStack(ScreenID::Workshop)) return;
  if (SceneLoadManager::IsIn(SceneLoadManager::Scene::Race))
    RaceReCommon::GoBackToFrontEnd();
  else
    screens->PopToScreen(ScreenID::Workshop);
  bars->ShowAll();
}

AT_START {
  Handover::OnlinePlayClosed.Add(&ReturnToCareer);
  Handover::FrontendWanted.Add(&RaceReCommon::GoBackToFrontEnd);
  Handover::StreakOver.Add(&RaceReCommon::ResetEventLoseTracking);
}

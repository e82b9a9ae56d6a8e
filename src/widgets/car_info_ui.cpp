#include "widgets/car_info_ui.h"

#include "engine/base/at_start.h"
#include "profile/player_profile.h"
#include "ui/stack/screen_manager.h"
#include "ui/stack/vexa_screen.h"

AT_START {
  ScreenManager::ScreenOpening.Add(+[](BaseScreen* opening) {
    const auto* screen = dynamic_cast<const VexaScreen*>(opening);
    if (const Ref<CarInfoUI> panel = CarInfoUI::Instance())
      panel->ShowCarStats(screen && screen->ShowCarStats);
  });
  PlayerProfile::FastestCarSelected.Add(+[](const std::string& carDBKey) {
    if (const Ref<CarInfoUI> panel = CarInfoUI::Instance()) panel->SetCurrentCarIDKey(carDBKey);
  });
}

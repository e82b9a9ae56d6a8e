#include "screens/map/career_mode_map_screen.h"

#include "handover/frontend.h"
#include "ui/stack/vexa_screen_manager.h"

AT_START {
  Ask::IsMapStartingRace.AnswerWith([] {
    const Ref<VexaScreenManager> screens = VexaScreenManager::Instance();
    const auto* map = dynamic_cast<const CareerModeMapScreen*>(screens ? screens->ActiveScreen() : nullptr);
    return map && map->GoToRaceAnimating();
  });
}

/*
 * Hooks the opening of screens when the program starts, so that each one asks for its own
 * background.
 */
#include "screens/background_manager.h"

#include "engine/base/at_start.h"
#include "ui/stack/base_screen.h"
#include "ui/stack/screen_manager.h"

AT_START {
  ScreenManager::ScreenOpening.Add(+[](BaseScreen* screen) {
    BackgroundManager::Instance()->ShowBackground(screen->ScreenBackground, false);
  });
}

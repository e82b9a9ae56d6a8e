/*
 * Answers for the bar from the active screen: without a manager or a screen there is no way back.
 */
#include "ui/widgets/navigation_bar.h"

#include "ui/base_screen.h"
#include "ui/vexa_screen_manager.h"

bool NavigationBar::IsShowingBackButton() const {
  const VexaScreenManager* screens = VexaScreenManager::Instance();
  const BaseScreen* screen = screens ? screens->ActiveScreen() : nullptr;
  return screen && screen->HasBackButton();
}

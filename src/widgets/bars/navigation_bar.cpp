#include "widgets/bars/navigation_bar.h"

#include "ui/stack/base_screen.h"
#include "ui/stack/vexa_screen_manager.h"

bool NavigationBar::IsShowingBackButton() const {
  const Ref<VexaScreenManager> screens = VexaScreenManager::Instance();
  const BaseScreen* screen = screens ? screens->ActiveScreen() : nullptr;
  return screen && screen->HasBackButton();
}

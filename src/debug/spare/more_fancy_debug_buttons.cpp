/*
 * Gives the button its screen's name and three filters: Home as the nominal previous screen, its
 * own screen not on the stack, and the frontend scene.
 */
#include "debug/spare/more_fancy_debug_buttons.h"

#include "ui/stack/screens/home_screens.h"

FancyDebugButtonJumpToScreen::FancyDebugButtonJumpToScreen(ScreenKey screen)
    : FancyDebugButton(EnumName(screen), {"Screens"},
                       {std::make_shared<FancyDebugButtonFilterScreenID>(ScreenID::Home),
                        std::make_shared<FancyDebugButtonFilterNoScreenID>(screen),
                        std::make_shared<FancyDebugButtonFilterScene>(SceneLoadManager::Scene::Frontend)}),
      mScreen(screen) {}

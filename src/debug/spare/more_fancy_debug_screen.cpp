// Measures for panels that place things by themselves.
// Would be used by new panels of the debug menu.
#include "debug/menu/fancy_debug_screen.h"

#include "engine/app/screen.h"
#include "widgets/bars/common_ui.h"
#include "widgets/bars/navigation_bar.h"

float FancyDebugScreen::GetContentWidth() {
  return 0.6f * static_cast<float>(Screen::Width());
}

float FancyDebugScreen::GetContentHeight() {
  return static_cast<float>(Screen::Height()) * 0.95f * GetScreenSpaceAreaHeight() / GetScreenSpaceHeight();
}

float FancyDebugScreen::GetCarouselAreaWidth() {
  return 0.4f * static_cast<float>(Screen::Width());
}

float FancyDebugScreen::GetTopPadding() {
  return CommonUI::Instance()->NavBar()->GetHeight() + GetTitlePadding();
}

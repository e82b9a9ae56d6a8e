/*
 * Works out which part of the screen is left for a room between the navigation bar and the current
 * screen's own UI. Heights in UI units are divided by the height of the view, so the results are
 * fractions from 0 to 1. The rest fits the room's camera to narrow windows and to the backgrounds.
 */
#include "screens/garage/camera/room_view.h"

#include "engine/app/screen.h"
#include "engine/draw/camera.h"
#include "social/screenshot_capture.h"
#include "ui/cameras/gui_camera.h"
#include "ui/stack/vexa_screen_manager.h"
#include "widgets/bars/common_ui.h"

Rect RoomView::AboveTiles(bool isForPicture) {
  constexpr float kBehindBar = 0.17f;  // how far up the picture goes there
  const Ref screens = VexaScreenManager::IfThere();
  if (!screens || !GUICamera::IfThere() || ScreenshotCapture::IsCapturing()) return {0, 0, 1, 1};
  const float height = GUICamera::ScreenWorldHeight();
  const Ref bar = CommonUI::Instance()->NavBar();
  const float above = bar->IsEnabled() ? (bar->GetHeight() - (isForPicture ? kBehindBar : 0)) / height : 0;
  const float below = screens->GetHeightOfCurrentScreensUI(isForPicture) / height;
  return {0, below, 1, 1 - (below + above)};
}

Vector2 RoomView::PartOfScreen(Vector2 pixels) {
  return pixels / Vector2(Screen::Width(), Screen::Height());
}

float RoomView::Widening() {
  constexpr float kUsualAspect = 16.0f / 9;
  // At 4:3 this gives 1.33; from 16:9 upwards it stays 1.
  return std::max(1.0f, kUsualAspect * GUICamera::ScreenWorldHeight() / GUICamera::ScreenWorldWidth());
}

void RoomView::ShowThroughFlatBackgrounds(bool show) {
  if (const Ref backgrounds = GUICamera::BGInstance())
    backgrounds->Get<Camera>()->Clear = show ? ClearMode::Depth : ClearMode::Colour;
}

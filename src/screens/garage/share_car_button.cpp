/*
 * Shows the garage's camera button and the bubble that points to it. What was asked for is kept
 * apart from what is visible: OnFrame works visibility out anew from the wish, the carousel and a
 * running capture. A suggestion is stored first, and OnFrame turns it into a bubble once the host
 * screen's state is OUT. The bubble goes when the screen comes back in or the button is used.
 */
#include "screens/garage/share_car_button.h"

#include "engine/kit/button.h"
#include "platform/base_platform.h"
#include "screens/garage/camera/garage_camera_manager.h"
#include "social/screenshot_capture.h"
#include "social/social_controller.h"
#include "ui/input/touch_manager.h"
#include "ui/popups/bubble_manager.h"
#include "ui/stack/vexa_carousel_screen.h"

COMPONENT(ShareCarButton)

void ShareCarButton::Show(bool show) {
  // Kept because OnFrame passes it to Show again, so the button returns by itself once the tiles
  // or a capture no longer hide it.
  mIsWanted = show;
  // It would shine through the tiles, and isn't in its own pictures.
  normalCameraButton->SetActive(show && !HostScreen->IsCarouselShowing() &&
                                !ScreenshotCapture::IsCapturing());
}

void ShareCarButton::OnTwitterButton() {
  if (HostScreen->IsCarouselShowing() || !TouchManager::AttemptToUseButton("TwitterScreenShot")) return;
  BubbleManager::Instance()->FadeAllOut();
  KillBubble();
  ScreenshotCapture::CaptureAndTweetIfPossible("", {});
  if (!BasePlatform::ActivePlatform().UsesNativeSharing() && !SocialController::TwitterSupportedAndLoggedIn())
    SocialController::ClearSocialNagTrigger();
}

Vector3 ShareCarButton::GetTwitterPicIconPosition(bool isZoomed) const {
  Vector3 place =
      normalCameraButton->Position() + Vector3(0, normalCameraButton->Get<Button>()->Height() / 2, 0);
  // Unless zoomed, the place is never below the top of the carousels: a button top at 0.2 and a
  // carousel top at 0.5 give 0.5.
  if (!isZoomed) place.y = std::max(place.y, HostScreen->TopOfCarousels());
  return place;
}

// ---- The bubble

void ShareCarButton::Suggest(const std::string& textID) {
  mDueSuggestion = textID;
  GarageCameraManager::Instance()->SwitchToZoomed();
}

void ShareCarButton::OnFrame() {
  Show(mIsWanted);
  if (HostScreen->CurrentAnimState == VexaScreen::AnimState::TRANS_IN) KillBubble();
  if (HostScreen->CurrentAnimState != VexaScreen::AnimState::OUT || mDueSuggestion.empty()) return;
  KillBubble();
  const BubblePlace place(normalCameraButton,
                          GetTwitterPicIconPosition(false) - normalCameraButton->Position());
  // The exchange empties the suggestion while handing it over, so the next frame returns early and
  // only one bubble is made.
  mBubble = BubbleManager::Instance()->ShowMessage(std::exchange(mDueSuggestion, ""), false, place, true, 0,
                                                   0.16f, 3.5f);
  mBubble->PersistThroughGarageFade = true;
  mBubble->GarageFadeZoomInPos = GetTwitterPicIconPosition(true);
}

void ShareCarButton::KillBubble() {
  KillHint(mBubble);
}

/*
 * Asks each frame whether the last profile write failed, and shows the sign to match, except in
 * screenshots.
 */
#include "widgets/bars/not_saved_sign.h"

#include "engine/kit/sprite.h"
#include "engine/kit/text_sprite.h"
#include "net/player_profile_file.h"
#include "social/screenshot_capture.h"
#include "texts/localisation_manager.h"

COMPONENT(NotSavedSign)

void NotSavedSign::OnFrame() {
  Sign->SetActive(PlayerProfileFile::HasLastWriteFailed() && !ScreenshotCapture::IsCapturing());
  if (!Sign->ActiveFlag()) return;
  Text->Text =
      LocalisationManager::Translate("TEXT_POPUP_CANNOT_SAVE_TITLE");  // there may be no texts at first
  constexpr float kBehindText = 0.05f;
  // Text that starts at 0.1 and is 0.5 wide gives a back 0.65 wide.
  Back->SetWidth(Text->Owner()->LocalPosition().x + Text->Width() + kBehindText);
}

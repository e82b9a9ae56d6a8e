/*
 * Adjusts the poster on arrival, if the template has one, and leads on to the career map when the
 * player continues.
 */
#include "screens/online/opponents/multiplayer_unlock_screen.h"

#include "core/scene/template_placeholder.h"
#include "engine/base/log.h"
#include "ui/stack/screens/career_screens.h"
#include "ui/stack/vexa_screen_manager.h"
#include "widgets/title/movie_poster.h"

COMPONENT(MultiplayerUnlockScreen)

void MultiplayerUnlockScreen::OnActivate(bool alreadyOnStack) {
  if (alreadyOnStack) LogInfo("This screen is already on the stack.This should not be happening. ");
  if (const Ref poster = PicturePlaceholder->GetBehaviourOnTemplate<MoviePoster>()) poster->AdjustPosition();
}

// Its only way out, so it must lead somewhere without a map below, too.
void MultiplayerUnlockScreen::OnContinue() {
  const Ref screens = VexaScreenManager::Instance();
  // A map that lies below is returned to, so there is no second one on the stack; without it the
  // map takes this screen's place.
  screens->IsScreenOnStack(ScreenID::CareerModeMap) ? screens->PopToScreen(ScreenID::CareerModeMap)
                                                    : screens->SwapScreen(ScreenID::CareerModeMap);
}

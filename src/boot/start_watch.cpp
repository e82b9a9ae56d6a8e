/*
 * Ends the game with a message when its start hangs. Begin makes a watcher that outlives the
 * scenes and keeps the first error logged; OnFrame counts the time in each scene and fails when it
 * grows too long. The watcher removes itself once a screen beyond the splash shows.
 */
#include "boot/start_watch.h"

#include "core/scene/create_component.h"
#include "engine/app/app.h"
#include "engine/object/scenes.h"
#include "engine/object/time.h"
#include "ui/popups/pop_up_manager.h"
#include "ui/stack/screens/system_screens.h"
#include "ui/stack/vexa_screen_manager.h"

COMPONENT(StartWatch)

// No scene of the start takes half as long. A frame counts as a sixtieth of a second, however slow the machine.
static constexpr float kLongestScene = 20, kLongestFrame = 1 / 60.0f;

void StartWatch::Begin() {
  auto* watch = CreateComponent<StartWatch>();
  watch->Owner()->KeepAcrossScenes();
  watch->mErrors.emplace([watch](std::string_view text) {
    // Trouble() takes the same lock, as errors may be logged on another thread.
    const std::lock_guard lock(watch->mLock);
    if (watch->mFirstError.empty()) watch->mFirstError = text;
  });
}

void StartWatch::OnFrame() {
  if (const Ref<VexaScreenManager> screens = VexaScreenManager::IfThere()) {
    const ScreenKey shown = screens->CurrentScreen();
    if (shown != ScreenID::Invalid && shown != ScreenID::Dummy && shown != ScreenID::Splash)
      return Destroy(Owner());
    if (PopUpManager::Instance()->isShowingPopUp()) return;  // the player is being told
  }
  if (std::exchange(mScene, Scenes::Current()) != Scenes::Current()) mSecondsInScene = 0;
  // Because of the cap, the limit of 20 seconds needs at least 1200 frames.
  mSecondsInScene += std::min(Time::RealDelta(), kLongestFrame);
  if (mSecondsInScene > kLongestScene)
    App::Fail(Format("The game can't start: {0}. Please install it anew.", Trouble()));
}

std::string StartWatch::Trouble() {
  const std::lock_guard lock(mLock);
  return mFirstError.empty() ? Format("scenes/{0}.json leads nowhere", mScene) : mFirstError;
}

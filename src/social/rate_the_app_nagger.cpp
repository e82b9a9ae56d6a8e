/*
 * Decides whether the player may be asked, shows the platform's question, and leaves a waiter
 * object in the scene that polls for his answer. LastTryShowPrompt spaces the questions; Init sets
 * it so that the first comes sooner.
 */
#include "social/rate_the_app_nagger.h"

#include "core/wait_clock.h"
#include "engine/object/component.h"
#include "net/polled_network_state.h"
#include "platform/android_specific.h"
#include "profile/player_profile.h"
#include "profile/topics/player_sharing.h"
#include "texts/localisation_manager.h"

class RateTheAppWaiter : public Component {
  void OnFrame() override {
    // 0 means no answer yet, so the waiter stays. A positive answer opens the store page, and
    // whatever isn't 0 ends the waiter.
    const int answer = AndroidSpecific::NativePromptResult();
    if (answer > 0) AndroidSpecific::NativeTriggerRateAppPage();
    if (answer != 0) Destroy(Owner());
  }
};
COMPONENT(RateTheAppWaiter)

static constexpr double kMinutesBetween = 180, kMinutesBeforeFirst = 4.8;

void RateTheAppNagger::Init() {
  // 4.8 - 180 = -175.2, so the last try seems to lie 175.2 minutes back and the 180 are over 4.8
  // minutes from now.
  LastTryShowPrompt = WaitClock::Now().AddMinutes(kMinutesBeforeFirst - kMinutesBetween);
}

bool RateTheAppNagger::ShouldShowPrompt(RateTheAppTrigger trigger) {
  // Time and network are checked first, so a refusal here doesn't use up a trigger that asks only
  // once.
  if (LastTryShowPrompt.AddMinutes(kMinutesBetween) > WaitClock::Now() ||
      !PolledNetworkState::IsNetworkConnected())
    return false;
  if (trigger == RateTheAppTrigger::TIERPROGRESS) return true;
  PlayerProfile& player = Player();
  // Sets the flag and returns its old value: false the first time, which gives a yes, and true
  // from then on.
  return !std::exchange(trigger == RateTheAppTrigger::BUYACAR ? player.Sharing().DoneRateAppTriggerBuyCar
                                                              : player.Sharing().DoneRateAppTriggerCrewMember,
                        true);
}

void RateTheAppNagger::DoShowPrompt() {
  const auto translate = &LocalisationManager::Translate;
  AndroidSpecific::NativePromptIfShould(translate("TEXT_RATE_THE_APP_TITLE"), translate("TEXT_RATE_THE_APP"),
                                        translate("TEXT_RATE_THE_APP_RATE"),
                                        translate("TEXT_RATE_THE_APP_DECLINE"));
  (new SceneObject("NaggerWaiter"))->Add<RateTheAppWaiter>();
  LastTryShowPrompt = WaitClock::Now();
}

void RateTheAppNagger::TryShowPrompt(RateTheAppTrigger trigger) {
  if (ShouldShowPrompt(trigger)) DoShowPrompt();
}

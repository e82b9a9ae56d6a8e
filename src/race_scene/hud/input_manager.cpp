/*
 * Gathers presses from the HUD's buttons and the mapped keys into one state. Buttons wait in
 * mButtons until PollInputs takes them; the state then keeps what was added until Reset. Recording
 * and pausing bypass the state and act within the poll.
 */
#include "race_scene/hud/input_manager.h"

#include "audio/audio_manager.h"
#include "engine/input/input.h"
#include "engine/object/time.h"
#include "handover/race.h"
#include "social/vexa_video_capture.h"
#include "ui/input/desk_keys.h"
#include "ui/input/input_owner.h"
#include "ui/input/key_mappings.h"
#include "ui/stack/scene_load_manager.h"

COMPONENT(InputManager)

namespace {

using Action = KeyMappings::Action;

bool WentDown(Action action) {
  const Ref<KeyMappings> keys = KeyMappings::IfThere();
  return keys && keys->GetKeyDown(action);
}

bool IsHeld(Action action) {
  const Ref<KeyMappings> keys = KeyMappings::IfThere();
  return keys && keys->GetKey(action);
}

}  // namespace

void InputManager::PollInputs() {
  // Taken before the check below, so that a press made under a popup is dropped and doesn't act
  // once it closes.
  const ::InputState buttons = std::exchange(mButtons, {});
  const bool isPauseScreenUp = Handover::Pause.isGamePaused && Handover::Pause.hasPopup;
  // Reset also drops what earlier frames had gathered. Escape isn't looked at here either, so it
  // can't ask for a second pause.
  if (isPauseScreenUp || WhoHasInput() == InputOwner::PopUp) return Reset();

  const bool throttle = buttons.Throttle || IsHeld(Action::THROTTLE);
  // Added and not assigned, because several frames may pass before a step reads the state.
  mInputState.GearChangeUp |= buttons.GearChangeUp || WentDown(Action::GEAR_UP);
  mInputState.GearChangeDown |= buttons.GearChangeDown || WentDown(Action::GEAR_DOWN);
  mInputState.Throttle |= throttle;
  mInputState.Nitrous |= buttons.Nitrous || WentDown(Action::NITRO);
  // Enter is taken just when neither the throttle nor a button has already set this.
  mInputState.CatchAll |= throttle || buttons.CatchAll || DeskKeys::TakeEnter(InputOwner::Driving);
  if (buttons.Record) StartRecording();
  if (Input::IsPressed(Key::Escape) || WentDown(Action::PAUSE)) PausePressed();
}

// ---- A video of the race

void InputManager::StartRecording() {
  AudioManager::PlaySound(AudioEvent::Frontend_Back);
  // The answer may come after this object has gone, so it goes to a static method that checks the
  // reference.
  VexaVideoCapture::StartRecording({nullptr, [hud = Ref(this)] { VideoCaptureBegan(hud); }});
  RecordingAskedFor();
}

// He may have left the race by then.
void InputManager::VideoCaptureBegan(const Ref<InputManager>& hud) {
  if (!SceneLoadManager::IsIn(SceneLoadManager::Scene::Race))
    return VexaVideoCapture::StopRecordingAndDiscard();
  if (hud) hud->RecordingBegan();
}

void InputManager::OnAppPause(bool paused) {
  if (paused) VexaVideoCapture::StopRecordingAndDiscard();
}

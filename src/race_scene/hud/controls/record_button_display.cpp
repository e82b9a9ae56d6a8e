/*
 * Shows the record button while recording is possible and nothing hides it. OnCreate and Reset
 * work out mHide and mRecordingAvailable, and ApplyButtonState has to follow a change to either.
 */
#include "race_scene/hud/controls/record_button_display.h"

#include "engine/kit/sprite.h"
#include "platform/base_device.h"
#include "profile/player_profile.h"
#include "social/vexa_video_capture.h"
#include "ui/timelines/anim_loader.h"

COMPONENT(RecordButtonDisplay)

namespace {

// Somebody who is still learning to drive has enough to look at.
bool ShouldHide() {
  return BaseDevice::ActiveDevice()->SupportsVideoCapture() && !Player().HasBoughtFirstCar;
}

}  // namespace

void RecordButtonDisplay::OnCreate() {
  mHide = ShouldHide();
  mRecordingAvailable = VexaVideoCapture::CanStartRecording();
  ApplyButtonState();
}

void RecordButtonDisplay::Reset() {
  VexaVideoCapture::ClearRecording();
  mRecordingAvailable = VexaVideoCapture::CanStartRecording();
  mHide = ShouldHide() && mRecordingAvailable;
  // The list is emptied on the way, so an animation is reset once for each time it was played.
  for (; !mPlayed.empty(); mPlayed.pop_back()) mPlayed.back()->Reset();
  ApplyButtonState();
}

void RecordButtonDisplay::NotifyRaceStart() {
  // Has to come before mHide is set, since PlayOnce does nothing while the button is hidden.
  PlayOnce(RaceStartAnimation);
  mHide = true;
  ApplyButtonState();
}

void RecordButtonDisplay::PlayOnce(AnimLoader* animation) {
  if (mHide || animation->AnyState(PlayableState::Playing) || animation->Finished()) return;
  animation->Play();
  mPlayed.emplace_back(animation);
}

void RecordButtonDisplay::ApplyButtonState() {
  RecordButton->Owner()->Parent()->SetActive(!mHide && mRecordingAvailable);
}

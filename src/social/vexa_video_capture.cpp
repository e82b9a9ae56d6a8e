/*
 * Puts one condition before the replay kit: device, kit and game data must all allow video, or a
 * request ends without reaching it. A race goes from StartRecording to StopRecording, and then
 * Share or ClearRecording deals with the finished video.
 */
#include "social/vexa_video_capture.h"

#include "career/social_database.h"
#include "platform/base_device.h"
#include "social/services/skarn_replay_kit.h"

namespace VexaVideoCapture {

static SkarnReplayKit& Kit() {
  return SkarnReplayKit::Instance();
}

bool IsSupportedAndEnabled() {
  return Kit().IsSupported() && BaseDevice::ActiveDevice()->SupportsVideoCapture() &&
         SocialDatabase::SocialData().VideoCaptureEnabled;
}

bool CanStartRecording() {
  return IsSupportedAndEnabled() && Kit().IsAvailable();
}

bool IsRecording() {
  return Kit().IsRecording();
}

void StartRecording(const Callback<>& began) {
  // Doesn't ask whether the kit is available at the moment; CanStartRecording does.
  if (IsSupportedAndEnabled()) Kit().StartRecording(true, began, {});
}

void StopRecording(const Callback<>& stopped) {
  if (IsSupportedAndEnabled() && IsRecording()) Kit().StopRecording(stopped, {});
}

void StopRecordingAndDiscard() {
  if (IsSupportedAndEnabled() && IsRecording()) Kit().StopRecordingAndDiscard({}, {});
}

void ClearRecording() {
  // Leaves a running recording alone: that is for StopRecordingAndDiscard.
  if (IsSupportedAndEnabled() && !IsRecording() && Kit().IsPreviewAvailable()) Kit().DiscardRecording({}, {});
}

void Share(const Callback<>& shown, const Callback<const std::string&>& failed, const Callback<>& closed) {
  if (IsSupportedAndEnabled() && Kit().IsPreviewAvailable()) Kit().EditAndShare(shown, failed, closed);
}

}  // namespace VexaVideoCapture

/*
 * Runs the recorder's commands one at a time. Each goes through Await, which refuses it or stores
 * its callbacks and the message that will mean success, and only then reaches ReplayKitAPI. The
 * recorder answers by calling Message on a scene object by name; that object hands the text to the
 * single SkarnReplayKit, which ends the wait and picks a callback.
 */
#include "social/services/skarn_replay_kit.h"

#include "engine/base/text.h"
#include "social/services/replay_kit_api.h"

class ReplayKitMessageObject : public Component {
 public:
  void Message(const std::string& text) { SkarnReplayKit::Instance().Message(text); }

  METHODS(Component, Message)
};
COMPONENT(ReplayKitMessageObject)

SkarnReplayKit& SkarnReplayKit::Instance() {
  static auto* kit =
      new SkarnReplayKit;  // its callbacks may hold objects, which can't be freed after the engine
  return *kit;
}

SceneObject* SkarnReplayKit::Initialize(const std::string& name) {
  // Destroyed at once rather than later, so that two objects don't answer to the same name.
  if (mMessageObject) DestroyNow(mMessageObject);
  mMessageObject = new SceneObject(name);
  mMessageObject->KeepAcrossScenes();
  mMessageObject->Add<ReplayKitMessageObject>();
  ReplayKitAPI::SetSkarnCallback(name, "Message");
  // A new object also gives up the wait, so the next command is accepted.
  mIsWaiting = false;
  return mMessageObject;
}

bool SkarnReplayKit::IsSupported() const {
  return ReplayKitAPI::IsSupported();
}
bool SkarnReplayKit::IsRecording() const {
  return ReplayKitAPI::IsRecording();
}
bool SkarnReplayKit::IsAvailable() const {
  return ReplayKitAPI::IsAvailable();
}
bool SkarnReplayKit::IsPreviewAvailable() const {
  return ReplayKitAPI::IsPreviewAvailable();
}

// On false onFailure has already run, and the caller must not send its command. A refusal leaves
// the callbacks of the command under way untouched.
bool SkarnReplayKit::Await(const char* message, const Success& onSuccess, const Failure& onFailure) {
  if (!IsSupported()) {
    onFailure("ERROR_REPLAYKIT_NOT_SUPPORTED");
    return false;
  }
  if (!mMessageObject) Initialize();
  if (mIsWaiting) {
    onFailure("Waiting for other SkarnReplayKit function to finish: " + mExpectedMessage);
    return false;
  }
  mExpectedMessage = message;
  mOnSuccess = onSuccess;
  mOnFailure = onFailure;
  return mIsWaiting = true;
}

void SkarnReplayKit::StartRecording(bool microphoneEnabled, const Success& onSuccess,
                                    const Failure& onFailure) {
  if (Await("STARTED_RECORDING", onSuccess, onFailure)) ReplayKitAPI::TryStartRecording(microphoneEnabled);
}

void SkarnReplayKit::StopRecording(const Success& onSuccess, const Failure& onFailure) {
  if (Await("STOPPED_RECORDING", onSuccess, onFailure)) ReplayKitAPI::TryStopRecording();
}

void SkarnReplayKit::EditAndShare(const Success& onSuccess, const Failure& onFailure,
                                  const Callback<>& onUserDone) {
  if (!Await("DISPLAYED_PREVIEW", onSuccess, onFailure)) return;
  // Stored only once Await has accepted, and before the preview opens, since closing it reports
  // through this callback.
  mOnUserDone = onUserDone;
  ReplayKitAPI::TryDisplayPreviewView();
}

void SkarnReplayKit::DiscardRecording(const Success& onSuccess, const Failure& onFailure) {
  if (Await("DISCARDED_RECORDING", onSuccess, onFailure)) ReplayKitAPI::TryDiscardRecording();
}

void SkarnReplayKit::StopRecordingAndDiscard(const Success& onSuccess, const Failure& onFailure) {
  // The discard starts when the stop has succeeded. onFailure hears of either step, onSuccess only
  // of the second.
  StopRecording({nullptr, [=, this] { DiscardRecording(onSuccess, onFailure); }}, onFailure);
}

void SkarnReplayKit::Message(const std::string& message) {
  // This tells that the user has closed the preview. It answers no command, so the wait goes on.
  if (message == "HIDDEN_PREVIEW") return mOnUserDone();
  if (message == "RECORDING_SAVED") return;
  // The wait ends before any callback runs; otherwise Await would refuse a command started from
  // one, as StopRecordingAndDiscard does.
  if (!std::exchange(mIsWaiting, false))
    mOnFailure("Unexpected message: " + message);
  else if (message == mExpectedMessage)
    mOnSuccess();
  else if (message.find("ERROR") != message.npos)
    mOnFailure(message);
  else
    mOnFailure(Format(R"(Unexpected message returned: "{0}" Expected: "{1}")", message, mExpectedMessage));
}

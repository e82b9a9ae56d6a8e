// Turns the screen recorder's commands and messages into calls that succeed or fail, one at a time.
#pragma once

#include "engine/object/component.h"

class SkarnReplayKit {
 public:
  using Success = Callback<>;
  using Failure = Callback<const std::string&>;  // why

  static SkarnReplayKit& Instance();

  // Makes the object that the recorder's messages go to.
  SceneObject* Initialize(const std::string& name = "ReplayKitMessageObject");

  bool IsSupported() const;
  bool IsRecording() const;
  bool IsAvailable() const;
  bool IsPreviewAvailable() const;

  void StartRecording(bool microphoneEnabled, const Success& onSuccess, const Failure& onFailure);
  void StopRecording(const Success& onSuccess, const Failure& onFailure);
  void EditAndShare(const Success& onSuccess, const Failure& onFailure, const Callback<>& onUserDone);
  void DiscardRecording(const Success& onSuccess, const Failure& onFailure);
  void StopRecordingAndDiscard(const Success& onSuccess, const Failure& onFailure);

  void Message(const std::string& message);

 private:
  bool Await(const char* message, const Success& onSuccess, const Failure& onFailure);  // false: refused

  Ref<SceneObject> mMessageObject;
  bool mIsWaiting = false;
  std::string mExpectedMessage;
  Success mOnSuccess;
  Failure mOnFailure;
  Callback<> mOnUserDone;
};

// The device's screen recorder. It says how a command went by calling a method of a scene object, both by
// name. A desktop has none; tests answer in its place (desktop_activity.h).
#pragma once

#include "platform/desktop_activity.h"

namespace ReplayKitAPI {

inline int Version() {
  return 2;
}

inline bool IsSupported() {
  return DesktopActivity::Call<bool>("replayIsSupported");
}
inline bool IsRecording() {
  return DesktopActivity::Call<bool>("replayIsRecording");
}
inline bool IsAvailable() {
  return DesktopActivity::Call<bool>("replayIsAvailable");
}
inline bool IsPreviewAvailable() {
  return DesktopActivity::Call<bool>("replayIsPreviewAvailable");
}
inline bool IsPermisionGranted(bool microphone) {
  return DesktopActivity::Call<bool>("replayIsPermissionGranted", microphone);
}

inline void SetSkarnCallback(std::string object, std::string method) {
  DesktopActivity::Call("replaySetCallback", object, method);
}
inline void TryStartRecording(bool microphoneEnabled) {
  DesktopActivity::Call("replayStartRecording", microphoneEnabled);
}
inline void TryStopRecording() {
  DesktopActivity::Call("replayStopRecording");
}
inline void TryDiscardRecording() {
  DesktopActivity::Call("replayDiscardRecording");
}
inline void TryDisplayPreviewView() {
  DesktopActivity::Call("replayDisplayPreview");
}
inline void TryHidePreviewView() {
  DesktopActivity::Call("replayHidePreview");
}

}  // namespace ReplayKitAPI

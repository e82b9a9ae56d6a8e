// The device's screen recorder. It says how a command went by calling a method of a scene object, both by name. A
// desktop has none, so it answers no and does nothing; tests plug one in.
#pragma once

#include <functional>
#include <string>

namespace ReplayKitAPI {

inline int Version() {
  return 2;
}

inline std::function<bool()> IsSupported = [] { return false; };
inline std::function<bool()> IsRecording = [] { return false; };
inline std::function<bool()> IsAvailable = [] { return false; };
inline std::function<bool()> IsPreviewAvailable = [] { return false; };
inline std::function<bool(bool microphone)> IsPermisionGranted = [](bool) { return false; };

inline std::function<void(std::string object, std::string method)> SetSkarnCallback = [](auto&&...) {};
inline std::function<void(bool microphoneEnabled)> TryStartRecording = [](bool) {};
inline std::function<void()> TryStopRecording = [] {};
inline std::function<void()> TryDiscardRecording = [] {};
inline std::function<void()> TryDisplayPreviewView = [] {};
inline std::function<void()> TryHidePreviewView = [] {};

}  // namespace ReplayKitAPI

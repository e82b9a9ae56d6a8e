// Facts and services of the device that only some screens need. Each asks the desktop (desktop_activity.h) by
// name.
#pragma once

#include <vector>

#include "platform/base_platform.h"
#include "platform/desktop_activity.h"

namespace AndroidSpecific {

using Text = std::string;

inline Text GetModel() {
  return DesktopActivity::Call<Text>("getModel");
}
inline Text GetManufacturer() {
  return DesktopActivity::Call<Text>("getManufacturer");
}
inline Text GetDeviceOSCodename() {
  return DesktopActivity::Call<Text>("getDeviceOSCodename");
}
inline int GetAPILevel() {
  return DesktopActivity::Call<int>("getAPILevel");
}
inline std::vector<Text> GetAllGMailAddresses() {
  return DesktopActivity::Call<std::vector<Text>>("getAllGMailAddresses");
}
// "LandscapeLeft" and so on, as the device is held.
inline Text GetDeviceOrientation() {
  return DesktopActivity::Call<Text>("getDeviceOrientation");
}
inline void SetScreenOrientation(Text orientation) {
  DesktopActivity::Call("setScreenOrientation", orientation);
}

inline bool GetFullscreenMode() {
  return DesktopActivity::Call<bool>("getFullscreenMode");
}
inline void UpdateFullscreenMode(bool fullscreen) {
  DesktopActivity::Call("updateFullscreenMode", fullscreen);
}
inline void Finish() {
  DesktopActivity::Call("finish");
}
inline bool IsQuitting = false;  // the application manager sees it, and ends the game
inline void Quit() {
  IsQuitting = true;
}

// The wish for a rating: 0 while the player has not answered, above for yes, below for no.
inline void NativePromptIfShould(Text title, Text body, Text yes, Text no) {
  DesktopActivity::Call("nativePromptIfShould", title, body, yes, no);
}
inline int NativePromptResult() {
  return DesktopActivity::Call<int>("nativePromptResult");
}
inline void NativeTriggerRateAppPage() {
  DesktopActivity::Call("nativeTriggerRateAppPage");
}

// A keyboard of the device's own, in place of the engine's text input.
inline bool UseNativeKeyboard() {
  return DesktopActivity::Call<bool>("useNativeKeyboard") &&
         BasePlatform::ActivePlatform().GetTargetAppStore() == VexaAppStore::GooglePlay;
}
inline bool IsKeyboardActive() {
  return DesktopActivity::Call<bool>("isKeyboardActive");
}
inline void ShowKeyboard() {
  DesktopActivity::Call("showKeyboard");
}
inline void HideKeyboard() {
  DesktopActivity::Call("hideKeyboard");
}
inline void SetKeyboardText(Text text) {
  DesktopActivity::Call("setKeyboardText", text);
}
inline Text GetKeyboardText() {
  return DesktopActivity::Call<Text>("getKeyboardText");
}

}  // namespace AndroidSpecific

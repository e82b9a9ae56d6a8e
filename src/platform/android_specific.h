// What the desktop knows and does beside the platform's own answers (base_platform.h). Each function stands with its
// answer; a test puts another one in its place:
//
//   AndroidSpecific::GetModel = [] { return "KFAPWI"; };
#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/app/app.h"
#include "engine/app/screen.h"
#include "platform/desktop_reminders.h"

namespace AndroidSpecific {

using Text = std::string;

// ---- The application. Its data, in two files, comes with it.
inline std::function<bool()> HasAllPermissions = [] { return true; };
inline std::function<bool(bool patch)> IsObbDownloadComplete = [](bool) { return true; };
inline std::function<void()> FetchObb = [] {};
inline bool IsQuitting = false;  // the application manager sees it, and ends the game
inline void Quit() {
  IsQuitting = true;
}

// ---- The device. Every desktop is the same model, whose picture quality the game's data sets.
inline std::function<Text()> GetModel = [] { return "Desktop"; };
inline std::function<Text()> GetManufacturer = [] { return "PC"; };
inline Text GetDeviceOSCodename() {
  return "REL";
}
inline int GetAPILevel() {
  return 19;  // the first one with a full screen
}
inline std::function<std::vector<Text>()> GetAllGMailAddresses = [] { return std::vector<Text>(); };
extern std::function<bool()> IsBatteryLow;  // of a laptop that isn't plugged in
extern std::function<bool()> IsMemoryLow;

// ---- The window, and what stands beside it
inline std::function<bool()> IsInFront = &Screen::IsInFront;
extern std::function<bool(const Text& address)> Open;  // a page or a picture, with whatever program shows it

// ---- Notifications
inline std::function<void(Text text)> ShowNotice = &DesktopReminders::Show;
inline std::function<bool()> RemindsWhileClosed = &App::IsPlayersOwn;

// ---- The wish for a rating: 0 while the player has not answered, above for yes, below for no. There is no store to
// rate the game in, so a desktop declines for him.
inline std::function<void(Text title, Text body, Text yes, Text no)> NativePromptIfShould = [](auto&&...) {};
inline std::function<int()> NativePromptResult = [] { return -1; };
inline std::function<void()> NativeTriggerRateAppPage = [] {};

}  // namespace AndroidSpecific

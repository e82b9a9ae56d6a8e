/*
 * Answers on a desktop the questions that the game asks by name. Table() maps each name to a
 * std::function inside a std::any; DesktopActivity::Call() gets it through Find() and runs it if
 * its signature matches exactly, while Answer() overwrites it in place. Reminders live in the list
 * of NotificationList::OfDesktop(), which the notification answers change. ShowWhatIsDue() is
 * hooked to the end of a frame and to the window's Asleep event, and shows what has come due.
 * Services that a desktop lacks get fixed answers.
 */
#include "platform/desktop_activity.h"

#include <SDL.h>
#include <sys/utsname.h>

#include <cstdlib>
#include <ctime>
#include <map>
#include <utility>

#include "engine/app/app.h"
#include "engine/app/message_box.h"
#include "engine/app/screen.h"
#include "engine/app/window.h"
#include "engine/base/at_start.h"
#include "engine/base/file.h"
#include "engine/base/log.h"
#include "engine/base/text.h"
#include "engine/object/content.h"
#include "engine/object/frame.h"
#include "platform/application_version.h"
#include "platform/desktop_notice.h"
#include "platform/desktop_pictures.h"
#include "platform/ios_events.h"
#include "platform/notification_list.h"

namespace {

using Text = std::string;
using Texts = std::vector<std::string>;

// The system's settings in the order in which it looks at them itself: a list, or a locale such as
// "de_AT.UTF-8".
Text Languages(int number) {
  // With LANGUAGE set to de_AT.UTF-8:C:fr and a number of 2, the result is de_AT,fr: the encoding
  // is cut off and C, which is no language, is passed over.
  Texts languages;
  for (const char* name : {"LANGUAGE", "LC_ALL", "LC_MESSAGES", "LANG"}) {
    const char* value = std::getenv(name);
    for (Text language : Split(value ? value : "", ":", true)) {
      language = language.substr(0, language.find_first_of(".@"));
      if (language != "C" && language != "POSIX" && static_cast<int>(languages.size()) < number)
        languages.push_back(language);
    }
    // The first variable that names a language decides alone; later ones aren't mixed in. If none
    // does, or the number is 0, the answer is en_GB.
    if (!languages.empty()) return Join(languages, ",");
  }
  return "en_GB";
}

// This is the release of the kernel, not of the distribution, and empty if uname() fails.
Text SystemVersion() {
  utsname system{};
  return uname(&system) == 0 ? system.release : "";
}

// Of a laptop that isn't plugged in.
bool IsBatteryLow() {
  constexpr int kLow = 10;  // percent
  // SDL gives -1 for a charge that it can't tell, and that must not count as low.
  int charge = -1;
  return SDL_GetPowerInfo(nullptr, &charge) == SDL_POWERSTATE_ON_BATTERY && charge >= 0 && charge <= kLow;
}

// From the line "MemAvailable:     210044 kB".
bool IsMemoryLow() {
  constexpr std::string_view kLine = "MemAvailable:";
  constexpr int kLow = 200'000;  // kB
  const Text memory = ReadFile("/proc/meminfo").value_or("");
  const size_t line = memory.find(kLine);
  // atoi() skips the spaces after the colon and stops before kB, so the line above gives 210044,
  // which isn't low. Without such a line memory doesn't count as low either.
  return line != Text::npos && std::atoi(memory.c_str() + line + kLine.size()) < kLow;
}

int SecondsSinceSystemStart() {
  timespec time{};
  // Unlike CLOCK_MONOTONIC, this clock also counts the time that the machine was suspended.
  clock_gettime(CLOCK_BOOTTIME, &time);
  return static_cast<int>(time.tv_sec);
}

bool Open(const Text& address) {
  // A headless run has nobody to look at a page, so nothing is opened and the caller gets false.
  if (address.empty() || App::IsHeadless()) return false;
  const bool opened = SDL_OpenURL(address.c_str()) == 0;
  if (!opened) LogWarning("Can't open {0}: {1}", address, SDL_GetError());
  return opened;
}

// The words are ready to be pasted wherever the player wants them, and the picture is on the screen. The game
// goes on beside it: there is nothing to come back from.
bool Share(const Text& words, const Text& image) {
  // The clipboard comes first, so the words stay there even if the picture can't be opened. Either
  // failure returns false without the event; with no picture, the clipboard alone is enough.
  if (SDL_SetClipboardText(words.c_str()) != 0 || (!image.empty() && !Open(image))) return false;
  iOSEvents::ApplicationDidFinishWithTweetComposerEvent();
  return true;
}

NotificationList& Notifications() {
  return NotificationList::OfDesktop();
}

// Parameters here and in the two removers are plain values, not references, because Call() deduces
// its argument types by value and the signatures must be the same. The number returned is the one
// that _nativeNotificationCancel expects.
int Notify(int seconds, Text id, Text body, Text button, int group) {
  static int lastNumber = 0;
  Notifications().Add(++lastNumber, seconds, id, body, button, group);
  return lastNumber;
}

// Whoever plays sees for himself.
void ShowWhatIsDue() {
  // Both questions go through the table rather than straight to Screen and ShowDesktopNotice(), so
  // answers that tests put there count here too.
  for (const NotificationData& due : Notifications().TakeDue())
    if (!DesktopActivity::Call<bool>("isInFront")) DesktopActivity::Call("showNotice", due.bodyText);
}

int RemoveByBody(Text body) {
  return Notifications().Remove(&NotificationData::bodyText, body);
}

int RemoveByID(Text id) {
  return Notifications().Remove(&NotificationData::notificationType, id);
}

// The std::function takes its type from the signature of the answer, and Call() accepts that type
// only. This is why texts are returned as Text("...") below: a bare literal would make the result
// a const char*, and a Call<std::string>() would throw. Generic lambdas don't work here, as they
// have no single signature.
std::any Says(auto answer) {
  return std::function(std::move(answer));
}

// Built on the first call, so it is ready whenever somebody asks, even before main(). It is
// returned by reference because Answer() changes its entries, and such a change lasts until the
// next one or the end of the process.
std::map<Text, std::any>& Table() {
  static std::map<Text, std::any> table{
      // The application
      {"getBundleIdentifier", Says([] { return Text("com.brenwick.vexaostrel"); })},
      {"getApplicationVersion", Says([] { return Text(ApplicationVersion::kBuilt); })},
      {"hasAllPermissions", Says([] { return true; })},
      {"isObbDownloadComplete", Says([](bool patch) { return true; })},  // the data comes with the game
      {"getObbFolder", Says([] { return Content::Folder(); })},
      {"getObbPath", Says([](bool patch) {
         // A patch lies in the data folder, the main download in AssetBundles. An empty path says
         // that the folder isn't there.
         const Text path = Content::Folder() + (patch ? "/data" : "/AssetBundles");
         return FolderExists(path) ? path : "";
       })},
      {"fetchObb", Says([] {})},
      {"finish", Says([] { App::Quit(); })},

      // The device. Every desktop is the same model, whose picture quality the game's data sets.
      {"getModel", Says([] { return Text("Desktop"); })},
      {"getBuildModel", Says([] { return Text("Desktop"); })},
      {"getManufacturer", Says([] { return Text("PC"); })},
      {"getDeviceOSCodename", Says([] { return Text("REL"); })},
      {"getDeviceOSVersion", Says([] { return SystemVersion(); })},
      {"getAPILevel", Says([] { return 19; })},  // the first one with a full screen
      {"getOSUpTime", Says([] { return SecondsSinceSystemStart(); })},
      {"isBatteryLow", Says([] { return !App::IsHeadless() && IsBatteryLow(); })},
      {"isMemoryLow", Says([] { return !App::IsHeadless() && IsMemoryLow(); })},
      {"getReachability", Says([] { return 2; })},  // the game tries once, and plays on without an answer
      {"getLanguages", Says(&Languages)},

      // What a phone knows of its owner; a desktop doesn't
      {"getMacAddress", Says([] { return Text(); })},
      {"getDeviceSerial", Says([] { return Text(); })},
      {"getTelephonyID", Says([] { return Text(); })},
      {"getSecureAndroidID", Says([] { return Text(); })},
      {"getAllGMailAddresses", Says([] { return Texts(); })},

      // The window
      {"getDeviceOrientation", Says([] { return Text("Unknown"); })},
      {"setScreenOrientation", Says([](Text orientation) {})},
      {"getFullscreenMode", Says([] { return Screen::IsFullScreen(); })},
      {"updateFullscreenMode", Says([](bool fullScreen) { Screen::SetFullScreen(fullScreen); })},
      {"isInFront", Says([] { return Screen::IsInFront(); })},
      {"alert", Says([](Text message) {
         LogWarning("{0}", message);
         // The box opens after this call has returned, so the lambda holds its own copy of the
         // message.
         RunInFrame([message] { MessageBox::Tell(message); });  // once this one is over and saved
       })},
      {"openURL", Says([](Text url) { Open(url); })},
      {"ShareImage", Says([](Text contents, Text image) { return Share(contents, image); })},
      {"ShareText", Says([](Text caption, Text contents, Text url, Text image) {
         // The separator is empty when there is no address, so the words don't end in a stray
         // space.
         return Share(Join(Texts{contents, url}, url.empty() ? "" : " "), image);
       })},
      {"CopyImageToCameraRoll", Says([](Text image) { return DesktopPictures::Keep(image); })},

      // Notifications
      {"showNotice", Says(&ShowDesktopNotice)},
      {"_nativeNotificationAdd", Says(&Notify)},
      {"_nativeNotificationFindMatchUpdate",
       Says([](int seconds, Text id, Text body, Text button, int group) {
         // Removing first means that a reminder with the same words is replaced, not doubled. The
         // caller gets the number of the new one, not the count of those removed.
         RemoveByBody(body);
         return Notify(seconds, id, body, button, group);
       })},
      {"_nativeNotificationFindMatchUpdateID",
       Says([](int seconds, Text id, Text body, Text button, int group) {
         // Here the id decides, so a reminder can be replaced by one with other words.
         RemoveByID(id);
         return Notify(seconds, id, body, button, group);
       })},
      {"_nativeNotificationFindMatchRemove", Says(&RemoveByBody)},
      {"_nativeNotificationFindMatchRemoveID", Says(&RemoveByID)},
      {"_nativeNotificationFindMatchReplace",
       Says([](Text oldBody, Text newBody) { return Notifications().ReplaceBody(oldBody, newBody); })},
      {"_nativeNotificationCancel",
       Says([](int number) { return Notifications().Remove(&NotificationData::number, number); })},
      {"_nativeNotificationClearAllNotifications",
       Says([] { return static_cast<int>(std::exchange(Notifications().Records, {}).size()); })},
      {"_nativeNotificationGetDeviceToken", Says([] { return Text(); })},
      {"_nativeNotificationGetScheduledNotificationDebugLog",
       Says([] { return Notifications().DebugLog(); })},
      {"_nativeNotificationGetScheduledNotificationJSON", Says([] { return Notifications().Json(); })},

      // Services that a desktop doesn't have
      {"CanSendEmail", Says([] { return false; })},
      {"SendEmail", Says([](Text contents, Text subject) { return false; })},
      {"PerformFacebookSSO", Says([](Texts permissions) { return false; })},
      {"TokensAreValid", Says([] { return false; })},
      {"replayIsSupported", Says([] { return false; })},
      {"replayIsRecording", Says([] { return false; })},
      {"replayIsAvailable", Says([] { return false; })},
      {"replayIsPreviewAvailable", Says([] { return false; })},
      {"replayIsPermissionGranted", Says([](bool microphone) { return false; })},
      {"replaySetCallback", Says([](Text object, Text method) {})},
      {"replayStartRecording", Says([](bool microphone) {})},
      {"replayStopRecording", Says([] {})},
      {"replayDiscardRecording", Says([] {})},
      {"replayDisplayPreview", Says([] {})},
      {"replayHidePreview", Says([] {})},
      {"nativePromptIfShould", Says([](Text title, Text body, Text yes, Text no) {})},
      {"nativePromptResult", Says([] { return -1; })},  // no store to rate it in: declined
      {"nativeTriggerRateAppPage", Says([] {})},
      {"useNativeKeyboard", Says([] { return false; })},
      {"isKeyboardActive", Says([] { return false; })},
      {"showKeyboard", Says([] {})},
      {"hideKeyboard", Says([] {})},
      {"setKeyboardText", Says([](Text text) {})},
      {"getKeyboardText", Says([] { return Text(); })},
  };
  return table;
}

}  // namespace

// Both events run the same check, so reminders don't depend on frames alone.
AT_START {
  Frame::Ended.Add(&ShowWhatIsDue);
  Window::Asleep.Add(&ShowWhatIsDue);
}

std::any& DesktopActivity::Find(const std::string& method) {
  // This uses find() and not [], which would add an empty entry for a mistyped name. So Answer()
  // can replace a question but not add one: a new question needs its entry in Table() first. The
  // reference stays valid, as entries are never erased.
  const auto answer = Table().find(method);
  if (answer == Table().end()) throw std::logic_error("The desktop doesn't know " + method);
  return answer->second;
}

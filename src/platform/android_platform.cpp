#include "platform/android_platform.h"

#include <SDL_clipboard.h>
#include <sys/utsname.h>

#include <cstdlib>
#include <ctime>

#include "engine/app/message_box.h"
#include "engine/base/compress.h"
#include "engine/base/digest.h"
#include "engine/base/log.h"
#include "engine/base/own_file.h"
#include "engine/base/text.h"
#include "engine/object/frame.h"
#include "platform/android_specific.h"
#include "platform/desktop_pictures.h"
#include "platform/ios_events.h"

std::string AndroidPlatform::GetDeviceOSVersion() {
  utsname system{};
  return uname(&system) == 0 ? system.release : "";
}

int AndroidPlatform::GetOSUpTime() {
  timespec time{};
  clock_gettime(CLOCK_BOOTTIME, &time);
  return static_cast<int>(time.tv_sec);
}

std::string AndroidPlatform::GenerateUDID() {
  constexpr unsigned char kKey[] = {0x3d, 0x71, 0x0a, 0x5c, 0x26, 0x4f, 0x13, 0x68, 0x39, 0x52};
  std::u32string mixed = ToCharacters(GetDeviceSerial());
  for (size_t i = 0; i < mixed.size(); ++i) mixed[i] ^= kKey[i % std::size(kKey)];
  return ToBase64(FromCharacters(mixed));
}

// In the order in which the system looks at them itself: a list, or a locale such as "de_AT.UTF-8".
std::string AndroidPlatform::GetLanguages(int number) {
  Texts languages;
  for (const char* name : {"LANGUAGE", "LC_ALL", "LC_MESSAGES", "LANG"}) {
    const char* value = std::getenv(name);
    for (std::string language : Split(value ? value : "", ":", true)) {
      language = language.substr(0, language.find_first_of(".@"));
      if (language != "C" && language != "POSIX" && static_cast<int>(languages.size()) < number)
        languages.push_back(language);
    }
    if (!languages.empty()) return Join(languages, ",");
  }
  return "en_GB";
}

bool AndroidPlatform::ZLIBCompressTextToFileX(const std::string& destinationPath, std::string_view text) {
  const FileResult result = OwnFile::Write(destinationPath, Compress(text));
  if (!result) LogError("{0}", result.Error());
  return static_cast<bool>(result);
}
std::optional<std::string> AndroidPlatform::ZLIBDecompressTextFromFileX(const std::string& path) {
  const std::optional<std::string> bytes = OwnFile::Read(path);
  return bytes ? Decompress(*bytes) : std::nullopt;
}

void AndroidPlatform::Alert(const std::string& message) {
  BasePlatform::Alert(message);
  RunInFrame([message] { MessageBox::Tell(message); });  // once this one is over and saved
}

// The words are ready to be pasted wherever the player wants them, and the picture is on the screen. The game
// goes on beside it: there is nothing to come back from.
bool AndroidPlatform::ShareImage(const std::string& contents, const std::string& url,
                                 const std::string& image) {
  if (SDL_SetClipboardText(contents.c_str()) != 0 || (!image.empty() && !AndroidSpecific::Open(image)))
    return false;
  iOSEvents::ApplicationDidFinishWithTweetComposerEvent();
  return true;
}
bool AndroidPlatform::ShareText(const std::string& caption, const std::string& contents,
                                const std::string& url, const std::string& image) {
  return ShareImage(url.empty() ? contents : contents + " " + url, url, image);
}

bool AndroidPlatform::CopyImageToCameraRoll(const std::string& image) {
  if (DesktopPictures::Keep(image))
    iOSEvents::ApplicationDidFinishCopyingSnapshotToCameraRollEvent();
  else
    iOSEvents::ApplicationDidFailCopyingSnapshotToCameraRollEvent();
  return true;
}

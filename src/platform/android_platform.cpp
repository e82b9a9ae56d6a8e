/*
 * Answers for the desktop what the game asks of a phone: the system's version, uptime and
 * languages, an id, compressed files, messages and sharing. Most answers come straight from the
 * system or the game's own file helpers. Sharing and keeping a picture also report through
 * iOSEvents, the channel the game listens to for their outcome.
 */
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
  // The release is that of the kernel, such as "6.8.0", not of the distribution.
  utsname system{};
  return uname(&system) == 0 ? system.release : "";
}

int AndroidPlatform::GetOSUpTime() {
  timespec time{};
  // CLOCK_BOOTTIME goes on counting while the machine sleeps, which CLOCK_MONOTONIC does not on
  // Linux. If the call fails, the answer is 0.
  clock_gettime(CLOCK_BOOTTIME, &time);
  return static_cast<int>(time.tv_sec);
}

std::string AndroidPlatform::GenerateUDID() {
  constexpr unsigned char kKey[] = {0x3d, 0x71, 0x0a, 0x5c, 0x26, 0x4f, 0x13, 0x68, 0x39, 0x52};
  std::u32string mixed = ToCharacters(GetDeviceSerial());
  // Works on whole characters, not bytes, and the key starts over after ten: character 10 meets
  // kKey[0] again. Other numbers or another order would give the same serial a different id.
  for (size_t i = 0; i < mixed.size(); ++i) mixed[i] ^= kKey[i % std::size(kKey)];
  return ToBase64(FromCharacters(mixed));
}

// As other programs choose theirs: from the list in LANGUAGE, or else by the locale, such as "de_AT.UTF-8". Whoever sets
// that to C wants none of them.
std::string AndroidPlatform::GetLanguages(int number) {
  // A variable that is set but empty counts as not set.
  const auto firstSet = [](std::initializer_list<const char*> names) {
    for (const char* name : names)
      if (const char* value = std::getenv(name); value && value[0]) return std::string(value);
    return std::string();
  };
  const auto isPlain = [](const std::string& locale) { return locale == "C" || locale == "POSIX"; };
  std::string wanted = firstSet({"LC_ALL", "LC_MESSAGES", "LANG"});
  if (const std::string list = firstSet({"LANGUAGE"}); !list.empty() && !isPlain(wanted)) wanted = list;
  Texts languages;
  for (const std::string& entry : Split(wanted, ":", true)) {
    // Cuts off the encoding and the variant: "de_AT.UTF-8" becomes "de_AT". With "de_AT.UTF-8:fr"
    // and a number of 2 the answer is "de_AT,fr".
    const std::string language = entry.substr(0, entry.find_first_of(".@"));
    // A C in the list ends it, and what comes after is not wanted. If nothing was taken before it,
    // the answer is "en_GB".
    if (isPlain(language) || static_cast<int>(languages.size()) >= number) break;
    languages.push_back(language);
  }
  return languages.empty() ? "en_GB" : Join(languages, ",");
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
  // The message is captured by value, since the box opens after this call has returned.
  RunInFrame([message] { MessageBox::Tell(message); });  // once this one is over and saved
}

// The words are ready to be pasted wherever the player wants them, and the picture is on the screen. The game
// goes on beside it: there is nothing to come back from.
bool AndroidPlatform::ShareImage(const std::string& contents, const std::string& url,
                                 const std::string& image) {
  // SDL gives 0 for success. The words go first, so they stay in the clipboard even when the
  // picture can't be opened; then the answer is false and no event is sent.
  if (SDL_SetClipboardText(contents.c_str()) != 0 || (!image.empty() && !AndroidSpecific::Open(image)))
    return false;
  iOSEvents::ApplicationDidFinishWithTweetComposerEvent();
  return true;
}
bool AndroidPlatform::ShareText(const std::string& caption, const std::string& contents,
                                const std::string& url, const std::string& image) {
  // ShareImage doesn't use the url it is given, so the address has to be part of the words.
  return ShareImage(url.empty() ? contents : contents + " " + url, url, image);
}

bool AndroidPlatform::CopyImageToCameraRoll(const std::string& image) {
  if (DesktopPictures::Keep(image))
    iOSEvents::ApplicationDidFinishCopyingSnapshotToCameraRollEvent();
  else
    iOSEvents::ApplicationDidFailCopyingSnapshotToCameraRollEvent();
  // True says only that one of the two events was sent, even when the picture wasn't kept.
  return true;
}

/*
 * Copies a picture into the folder where the desktop keeps pictures, with the current time as its
 * name. Keep reads the whole file, looks for a free name under Folder and writes the bytes there.
 * Folder works out the place anew at each call, so a changed desktop setting counts at once.
 */
#include "platform/desktop_pictures.h"

#include <cstdlib>

#include "engine/app/app.h"
#include "engine/base/clock.h"
#include "engine/base/file.h"
#include "engine/base/log.h"
#include "engine/base/text.h"

namespace {

// Desktops name it in the user's language, in a line such as XDG_PICTURES_DIR="$HOME/Bilder".
std::string UsersPictures(const std::string& home) {
  constexpr std::string_view kKey = "XDG_PICTURES_DIR=\"";
  const char* settings = std::getenv("XDG_CONFIG_HOME");
  const std::string file = (settings && settings[0] ? settings : home + "/.config") + "/user-dirs.dirs";
  for (const std::string& line : Split(ReadFile(file).value_or(""), "\n")) {
    if (!line.starts_with(kKey)) continue;
    std::string folder = line.substr(kKey.size(), line.rfind('"') - kKey.size());
    // For "$HOME/Bilder" the E is at 4, so "/Bilder" is what gets appended to the home folder.
    if (folder.starts_with("$HOME")) folder = home + folder.substr(folder.find('E') + 1);
    if (folder.ends_with('/')) folder.pop_back();
    // A folder that isn't absolute by now is passed over; without a usable line, the English name
    // below serves.
    if (folder.starts_with('/')) return folder;
  }
  return home + "/Pictures";
}

}  // namespace

std::string DesktopPictures::Folder() {
  return App::IsHeadless() ? DataFolder() + "/Pictures" : UsersPictures(HomeFolder()) + "/Vexa";
}

std::string DesktopPictures::FolderToShow() {
  const std::string folder = Folder(), home = HomeFolder();
  return folder.starts_with(home + "/") ? "~" + folder.substr(home.size()) : folder;
}

bool DesktopPictures::Keep(const std::string& path) {
  const std::optional<std::string> picture = ReadFile(path);
  if (!picture) return false;
  const std::string stem = Folder() + "/Vexa " + DeviceClock::Now().ToString("yyyy-MM-dd HH.mm.ss");
  const std::string extension = path.ends_with(".jpg") ? ".jpg" : ".png";
  std::string copy = stem + extension;
  // Pictures within the same second share a stem: the second becomes "stem (2).png", the third
  // "stem (3).png".
  for (int number = 2; FileExists(copy); ++number) copy = Format("{0} ({1}){2}", stem, number, extension);
  const FileResult written = WriteFile(copy, *picture);
  if (!written) LogWarning("{0}", written.Error());
  return static_cast<bool>(written);
}

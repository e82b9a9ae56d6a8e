/*
 * Keeps named numbers in a JSON dictionary that is read from the data folder at first use; Set
 * changes it in memory alone, and Save writes all of it back.
 */
#include "engine/app/settings.h"

#include "engine/base/json.h"
#include "engine/base/log.h"
#include "engine/base/own_file.h"

namespace {

std::string SettingsFile() {
  return DataFolder() + "/settings.json";
}

JsonDict& Values() {
  // Never deleted, so that settings can still be reached while other statics are destroyed at
  // exit.
  static auto* values = [] {
    auto* dict = new JsonDict;
    const std::optional<std::string> text = OwnFile::Read(SettingsFile());
    try {
      // No text to read is no error: the dictionary just stays empty.
      if (text && !dict->Read(*text)) throw JsonError("not an object");
    } catch (const JsonError& error) {
      LogWarning("{0} can't be read, so all settings are as at first: {1}", SettingsFile(), error.what());
      OwnFile::KeepDamaged(SettingsFile());
    }
    return dict;
  }();
  return *values;
}

}  // namespace

int Settings::GetInt(std::string_view name, int otherwise) {
  int value = 0;
  Values().TryGetValue(name, value, otherwise);
  return value;
}

void Settings::Set(std::string_view name, int value) {
  Values().Set(name, value);
}

bool Settings::Save() {
  const FileResult written = OwnFile::Write(SettingsFile(), Values().ToString());
  if (!written) LogError("The settings could not be saved: {0}", written.Error());
  return static_cast<bool>(written);
}

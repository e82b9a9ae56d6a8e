#include "engine/app/settings.h"

#include "engine/base/file.h"
#include "engine/base/json.h"
#include "engine/base/log.h"

namespace {

std::string SettingsFile() {
  return DataFolder() + "/settings.json";
}

JsonDict& Values() {
  static auto* values = [] {
    auto* dict = new JsonDict;
    const std::optional<std::string> text = ReadFile(SettingsFile());
    try {
      if (text && !dict->Read(*text)) throw JsonError("not an object");
    } catch (const JsonError& error) {
      LogWarning("{0} can't be read, so all settings are as at first: {1}", SettingsFile(), error.what());
    }
    return dict;
  }();
  return *values;
}

template <class T>
T Get(std::string_view name, const T& otherwise) {
  const JsonValue* value = Values().Find(name);
  const T* stored = value ? value->As<T>() : nullptr;
  return stored ? *stored : otherwise;
}

}  // namespace

int Settings::GetInt(std::string_view name, int otherwise) {
  return Get(name, otherwise);
}
std::string Settings::GetText(std::string_view name, const std::string& otherwise) {
  return Get(name, otherwise);
}
float Settings::GetFloat(std::string_view name, float otherwise) {
  const JsonValue* value = Values().Find(name);
  return value && value->IsNumber() ? static_cast<float>(value->Number()) : otherwise;
}

void Settings::Set(std::string_view name, int value) {
  Values().Set(name, value);
}
void Settings::Set(std::string_view name, float value) {
  Values().Set(name, static_cast<double>(value));
}
void Settings::Set(std::string_view name, std::string value) {
  Values().Set(name, std::move(value));
}

bool Settings::Save() {
  const FileResult written = WriteFile(SettingsFile(), Values().ToString());
  if (!written) LogError("The settings could not be saved: {0}", written.Error());
  return static_cast<bool>(written);
}

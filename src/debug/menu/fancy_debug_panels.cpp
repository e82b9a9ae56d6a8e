/*
 * Draws the panels of the debug menu's buttons, each anew whenever the screen asks for it. A panel
 * returns whether it has drawn anything: after false the screen tries the overload with a style,
 * and if that returns false too, it goes one step back. Toggles take the current value and return
 * the new one, which the panel writes back to where it read it. Scroll positions and the value of
 * the toggle for all channels stay in the buttons between passes.
 */
#include "debug/menu/fancy_debug_panels.h"

#include <dlfcn.h>
#include <sys/stat.h>

#include "assets/asset_database_client.h"
#include "core/vexa_debug.h"
#include "engine/base/file.h"
#include "engine/draw/draw.h"
#include "engine/draw/shading/shader.h"
#include "engine/object/content.h"
#include "net/user_manager.h"
#include "platform/android_specific.h"
#include "platform/application_version.h"
#include "platform/base_device.h"
#include "platform/base_platform.h"
#include "platform/car_quality_settings.h"

namespace {

// When the library that holds this code was linked, in UTC.
std::string BuildDate() {
  // The address of this very function leads dladdr to the file it was loaded from, and that file's
  // modification time serves as the date. If either call fails, the date stays empty.
  Dl_info library{};
  struct stat file {};
  if (!dladdr(reinterpret_cast<void*>(&BuildDate), &library) || stat(library.dli_fname, &file) != 0)
    return "";
  return DateTime::FromUnixSeconds(file.st_mtime).ToString("yyyyMMdd HH:mm:ss");
}

std::string OrNull(const std::string& text) {
  return text.empty() ? "(null)" : text;
}

// Both functions need the same signature, since the conditional picks one of them by its address.
void SetChannel(int channel, bool isActive) {
  (isActive ? VexaDebug::ActivateChannel : VexaDebug::RemoveChannel)(static_cast<VexaLogChannel>(channel));
}

}  // namespace

bool FancyDebugButtonDirectorySuperNitrous::DrawPanel() {
  AddLine("Super Nitrous {0}", UserManager::Instance().currentAccount->SuperNitrous);
  return true;
}

std::vector<std::string> FancyDebugButtonBuildInfo::Lines() {
  // Static, because DrawPanel asks for the lines in each pass and the file needs looking up just
  // once.
  static const std::string date = BuildDate();
  // Without a current account a default one takes its place, so the lines below need no null
  // check.
  const Account account = UserManager::CurrentAccount() ? *UserManager::CurrentAccount() : Account();
  const AssetDatabaseData& assets = AssetDatabaseClient::Instance().Data();
  BasePlatform& platform = BasePlatform::ActivePlatform();
  return {
      "BUILD VERSION: " + ApplicationVersion::Current(),
      "BUILD NUMBER: 0",
      "BUILD DATE: " + date,
      Format("USER ID: {0} (gc_id: [{1}], gc_alias: [{2}])", account.Username, OrNull(account.GCid),
             OrNull(account.GCAlias())),
      "LANGUAGE: " + platform.GetLanguages(1),
      "CURRENT LANGUAGE CODE: " + platform.GetCurrentLanguageCode(),
      "CURRENT COUNTRY CODE: " + platform.GetCurrentCountryCode(),
      "CURRENT LOCALE: " + platform.GetCurrentLocale(),
      "ANDROID DEVICE NAME: " + AndroidSpecific::GetModel(),
      "",
      "BRANCH IN ACCOUNT: " + account.AssetDatabaseBranch(),
      "TEST CODE: " + account.ABTestCode,
      "BUCKET: " + account.ABTestBucketName,
      Format("SNAPSHOT WE HAVE LOADED: {0} (product {1})", assets.GetVersion(), assets.GetAppVersion()),
      "SNAPSHOT WE HAVE LOADED: branch " + assets.GetBranch(),
      "UUID: " + platform.GetUUID(),
      "RENDERING API: " + Draw::GetCard().Version,
      Format("DEVICE TOKEN: {0}",
             account.DeviceToken.empty() ? "" : "***"),  // as wherever an account is shown
  };
}

bool FancyDebugButtonBuildInfo::DrawPanel() {
  const std::vector<std::string> lines = Lines();
  // The scroll view wants the height of its content before anything is drawn, so it is worked out
  // from the number of lines, the blank one included.
  const float height = CurrentY + static_cast<float>(lines.size()) * ScaledLineHeight();
  Gui().ScrollView({0, 0, Area().Width, Area().Height}, mScrollPosition, height, [&] {
    SetTitle("Build Info");
    for (const std::string& line : lines) AddLine(line);
  });
  return true;
}

bool FancyDebugButtonDeviceQuality::DrawPanel(GuiStyle style) {
  const BaseDevice& device = *BaseDevice::ActiveDevice();
  const Draw::Card card = Draw::GetCard();
  const std::pair<float, std::string> labels[] = {
      {20, "Device Name: " + device.DeviceBaseName},
      {40, "Android Device Name: " + AndroidSpecific::GetModel()},
      {60, "GPU: " + card.Name},
      {80, Format("Vendor: '{0}' version: '{1}'", card.Maker, card.Version)},
      {140, "Assets: " + EnumName(device.DeviceQuality)},
      {170, "Env Shaders: " + EnumName(static_cast<EnvShaderLOD>(Shader::GlobalDetailCeiling()))},
      {230, "Car Shaders (Garage): " + EnumName(CarQualitySettings::GarageLod())},
      {260, "Car Shaders (Showroom): " + EnumName(CarQualitySettings::ShowroomLod())},
      {290, "Car Shaders (Race): " + EnumName(CarQualitySettings::RaceLod())},
      {350, Format("Antialiasing: {0}", Draw::Samples())},
  };
  // At most 500 wide, and less in a narrow area: 400 leaves 390 beside the indent of 10.
  for (const auto& [y, text] : labels)
    Gui().Label({10, y, std::min(500.0f, Area().Width - 10), 30}, text, style);
  return true;
}

bool FancyDebugButtonLogChannels::DrawPanel() {
  constexpr float kRow = 20;
  const std::vector<EnumInfo::Value>& channels = EnumValues<VexaLogChannel>();
  const float width = Area().Width, half = width / 2;

  // A result that differs from the value passed in means a click in this pass. The channels are
  // set together just then, so that single choices made below survive the other passes.
  if (Gui().Toggle({0, 0, half, kRow}, mToggleAllValue, " Toggle All") != mToggleAllValue) {
    mToggleAllValue = !mToggleAllValue;
    for (const EnumInfo::Value& channel : channels) SetChannel(channel.Number, mToggleAllValue);
  }
  VexaDebug::LogAllWarnings =
      Gui().Toggle({half, 0, half, kRow}, VexaDebug::LogAllWarnings, " Log All Warnings");
  VexaDebug::LogAllErrors =
      Gui().Toggle({half, kRow, half, kRow}, VexaDebug::LogAllErrors, " Log All Errors");

  // The height counts the channels, while each row is placed by its channel's number. The two
  // agree as long as the numbers run from 0 without gaps: 30 channels take 600 units, and number
  // 29 starts at 580.
  const float height = static_cast<float>(channels.size()) * kRow;
  Gui().ScrollView({0, 2 * kRow, width, Area().Height - 2 * kRow}, mScrollPosition, height, [&] {
    for (const auto& [name, number] : channels) {
      const bool isActive = VexaDebug::ChannelIsActive(static_cast<VexaLogChannel>(number));
      // Runs for each channel in each pass, clicked or not, so activating an active channel or
      // removing an inactive one has to be harmless.
      SetChannel(number, Gui().Toggle({0, static_cast<float>(number) * kRow, width - 20, kRow}, isActive,
                                      " " + name));
    }
  });
  return true;
}

bool FancyDebugButtonObbTest::DrawPanel(GuiStyle style) {
  // On another platform nothing is drawn, and false sends the menu one step back.
  if (VexaPlatform::Target != VexaPlatforms::ANDROID) return false;
  const auto label = [&](float y, const std::string& text) {
    Gui().Label({10, y, Area().Width - 10, 20}, text, style);
  };
  bool isOneMissing = false;
  for (bool isPatch : {false, true}) {
    const std::string folder = isPatch ? "/data" : "/AssetBundles";
    const bool isMissing = !FolderExists(Content::Folder() + folder);
    isOneMissing |= isMissing;
    label(isPatch ? 25 : 10,
          Format("{0} = ...{1}", isPatch ? "Patch" : "Main", isMissing ? " NOT AVAILABLE" : folder));
  }
  // One button serves both folders and appears as soon as either is missing.
  if (isOneMissing && Gui().Button({10, 100, 100, 100}, "Fetch OBBs")) AndroidSpecific::FetchObb();
  return true;
}

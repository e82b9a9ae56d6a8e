// The words of what is shared.
#pragma once

#include "platform/base_device.h"
#include "platform/file_utils.h"
#include "texts/localisation_manager.h"

namespace SocialTexts {

// In the player's language, with its links leading to his store. Names are put in afterwards: they are no links.
template <class... Values>
std::string Compose(std::string_view textID, const Values&... values) {
  return Format(FileUtils::FixRedirectURL(LocalisationManager::Translate(textID)), values...);
}

inline std::string Device() {
  return BaseDevice::ActiveDevice() ? BaseDevice::ActiveDevice()->DeviceBaseName : "";
}

}  // namespace SocialTexts

#pragma once

#include "platform/base_platform.h"
#include "platform/file_utils.h"

// In the browser; for the links of the game's own pages.
inline void OpenPage(const std::string& link) {
  BasePlatform::ActivePlatform().OpenURL(FileUtils::FixRedirectURL(link));
}

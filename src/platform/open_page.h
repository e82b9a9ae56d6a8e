// Opens one of the game's own pages in the browser.
#pragma once

#include "platform/base_platform.h"
#include "platform/file_utils.h"

inline void OpenPage(const std::string& link) {
  BasePlatform::ActivePlatform().OpenURL(FileUtils::FixRedirectURL(link));
}

// The desktop's own notifications, through libnotify. Without that library, or without anybody who shows them, nothing
// happens.
#pragma once

#include <string>

void ShowDesktopNotice(const std::string& text);  // takes minutes when the service hangs that shows them

// The desktop's own notifications, through libnotify. Without that library, or without anybody who shows them, nothing
// happens. It may still be at work on another thread while the program ends: nothing that it needs is ever torn down.
#pragma once

#include <string>

void ShowDesktopNotice(const std::string& text);  // takes minutes when the service hangs that shows them

// The desktop's own notifications, through libnotify. Without that library, or without anybody who shows them, nothing
// happens.
#pragma once

#include <string>

void ShowDesktopNotice(std::string text);  // beside the game, which never waits for it

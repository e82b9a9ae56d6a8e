// Reminders on the desktop. The game's own program is started anew for each, and only shows it: so the game never waits for
// a service that hangs. For those that come while the game is closed, the user's systemd starts it. They last until he logs
// out. Where there is no such service, they don't come.
#pragma once

#include <string>
#include <vector>

#include "engine/base/date_time.h"

namespace DesktopReminders {

struct Reminder {
  DateTime Time;  // by the computer's clock, UTC
  std::string Text;
};

void Show(const std::string& text);  // now, unless nobody sees the game itself
void Leave(const std::vector<Reminder>& reminders);
void TakeBack();  // all that were left

}  // namespace DesktopReminders

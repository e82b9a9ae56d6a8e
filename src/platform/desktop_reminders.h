// Reminders on the desktop. For those that come while the game is closed, the user's systemd starts the game's own program,
// which only shows them. They last until he logs out. Where there is no such service, they don't come.
#pragma once

#include <string>
#include <vector>

#include "engine/base/date_time.h"

namespace DesktopReminders {

struct Reminder {
  DateTime Time;  // by the computer's clock, UTC
  std::string Text;
};

// Now, unless nobody sees the game itself. The game is their sender, so that a click on one can bring it to the front.
void Show(const std::string& text);
void Leave(const std::vector<Reminder>& reminders);
void TakeBack();  // all that were left

}  // namespace DesktopReminders

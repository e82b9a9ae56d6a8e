// Reminders that come while the game is closed: the user's systemd starts the game's own program for each, which only
// shows it. They last until he logs out. Where there is no such service, nothing comes.
#pragma once

#include <string>
#include <vector>

#include "engine/base/date_time.h"

namespace DesktopReminders {

struct Reminder {
  DateTime Time;  // by the computer's clock, UTC
  std::string Text;
};

// The game waits for neither.
void Leave(const std::vector<Reminder>& reminders);
void TakeBack();  // all that were left

}  // namespace DesktopReminders

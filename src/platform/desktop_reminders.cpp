#include "platform/desktop_reminders.h"

#include <fcntl.h>
#include <spawn.h>
#include <sys/wait.h>

#include <condition_variable>
#include <deque>
#include <filesystem>
#include <mutex>
#include <thread>

#include "engine/app/app.h"
#include "engine/base/text.h"
#include "platform/desktop_notice.h"

namespace {

constexpr const char* kUnit = "vexa-reminder-";

// Shows one after the other. Nothing waits for its thread, not even the end of the program, since the service that shows
// notices may hang: so it is never torn down.
class Reminding {
 public:
  Reminding() { std::thread(&Reminding::Run, this).detach(); }

  void Add(const std::string& text) {
    const std::lock_guard lock(mLock);
    mWaiting.push_back(text);
    mWake.notify_one();
  }

 private:
  void Run() {
    std::unique_lock lock(mLock);
    for (;;) {
      mWake.wait(lock, [this] { return !mWaiting.empty(); });
      const std::string text = std::move(mWaiting.front());
      mWaiting.pop_front();
      lock.unlock();
      ShowDesktopNotice(text);
      lock.lock();
    }
  }

  std::mutex mLock;
  std::condition_variable mWake;
  std::deque<std::string> mWaiting;
};

// Through another program that ends at once, so that a service that hangs holds up nobody.
void StartBeside(std::vector<std::string> arguments) {
  arguments.insert(arguments.begin(), {"setsid", "--fork"});
  std::vector<char*> given;
  for (std::string& argument : arguments) given.push_back(argument.data());
  given.push_back(nullptr);
  posix_spawn_file_actions_t actions;
  posix_spawn_file_actions_init(&actions);
  for (const int file : {0, 1, 2})
    posix_spawn_file_actions_addopen(&actions, file, "/dev/null", file == 0 ? O_RDONLY : O_WRONLY, 0);
  pid_t process;
  if (posix_spawnp(&process, given[0], &actions, nullptr, given.data(), environ) == 0)
    waitpid(process, nullptr, 0);
  posix_spawn_file_actions_destroy(&actions);
}

// Built anew while it runs, it is said to be deleted; the new one is as good.
std::string GameProgram() {
  std::error_code error;
  return Replace(std::filesystem::read_symlink("/proc/self/exe", error).string(), " (deleted)", "");
}

}  // namespace

void DesktopReminders::Show(const std::string& text) {
  if (App::IsHeadless()) return;
  static auto* reminding = new Reminding;
  reminding->Add(text);
}

void DesktopReminders::Leave(const std::vector<Reminder>& reminders) {
  for (size_t i = 0; i < reminders.size(); ++i) {
    const std::string time = reminders[i].Time.ToString("yyyy-MM-dd HH:mm:ss") + " UTC";
    const std::string text = Replace(reminders[i].Text, "$", "$$");  // one would begin the name of a variable
    StartBeside({"systemd-run", "--user", "--collect", Format("--unit={0}{1}", kUnit, i),
                 "--on-calendar=" + time, GameProgram(), "--notice", text});
  }
}

void DesktopReminders::TakeBack() {
  StartBeside({"systemctl", "--user", "stop", std::string(kUnit) + "*.timer"});
}

/*
 * Checks that reminders don't keep the game from ending while the desktop accepts a connection and
 * stays silent. A Unix socket in a temporary folder plays the session bus, and a child process
 * shows two reminders, waits for the connection and must still exit normally.
 */
#include "platform/desktop_reminders.h"

#include <SDL.h>
#include <gtest/gtest.h>
#include <sys/socket.h>
#include <sys/un.h>

#include <cstdlib>
#include <cstring>
#include <filesystem>

namespace {

// Takes the desktop's messages, and never answers one.
class DeafDesktop {
 public:
  DeafDesktop() : mSocket(socket(AF_UNIX, SOCK_STREAM, 0)) {
    // mkdtemp writes the folder's real name into mFolder, which the destructor needs to remove it.
    const std::string path = std::string(mkdtemp(mFolder)) + "/bus";
    sockaddr_un address{};
    address.sun_family = AF_UNIX;
    std::strcpy(address.sun_path, path.c_str());
    EXPECT_EQ(bind(mSocket, reinterpret_cast<const sockaddr*>(&address), sizeof address), 0);
    EXPECT_EQ(listen(mSocket, 1), 0);
    setenv("DBUS_SESSION_BUS_ADDRESS", ("unix:path=" + path).c_str(), 1);
  }
  ~DeafDesktop() { std::filesystem::remove_all(mFolder); }

  // Blocks until somebody connects; the connection stays open without an answer.
  void WaitUntilAsked() const { accept(mSocket, nullptr, nullptr); }

 private:
  char mFolder[32] = "/tmp/vexa-bus-XXXXXX";
  int mSocket;
};

TEST(DesktopReminders, HoldUpNobodyWhenTheDesktopHangs) {
  if (!SDL_LoadObject("libnotify.so.4")) GTEST_SKIP() << "nothing is shown without that library";
  const DeafDesktop desktop;
  const auto play = [&] {
    for (const char* text : {"The tank is full", "The car is here"}) DesktopReminders::Show(text);
    desktop.WaitUntilAsked();
    std::exit(EXIT_SUCCESS);
  };
  // The statement runs in a child process, so std::exit ends that one alone. It also skips the
  // child's destructor of desktop, which leaves the folder to the parent.
  EXPECT_EXIT(play(), testing::ExitedWithCode(EXIT_SUCCESS), "");
}

}  // namespace

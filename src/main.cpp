#include <fcntl.h>
#include <unistd.h>

#include <cstdio>
#include <exception>

#include "boot/start_watch.h"
#include "engine/app/app.h"
#include "engine/app/message_box.h"
#include "platform/base_device.h"
#include "platform/desktop_notice.h"

// Whatever is opened next takes the place of one that is closed. If that is the connection to the display, the log goes
// there.
static void OpenMissingStreams() {
  for (const int stream : {STDIN_FILENO, STDOUT_FILENO, STDERR_FILENO})
    if (fcntl(stream, F_GETFD) == -1) open("/dev/null", O_RDWR);
}

int main(int count, char** arguments) {
  OpenMissingStreams();
  try {
    const AppOptions options = AppOptions::Read(count, arguments);
    // A reminder that comes while the game is closed.
    if (!options.Notice.empty()) {
      alarm(60);  // seconds: a desktop that hangs may never answer
      ShowDesktopNotice(options.Notice);
      return 0;
    }
    App app(options);
    if (options.Show.empty())
      StartWatch::Begin();
    else
      BaseDevice::CreateActiveDevice();  // there is no boot to do it
    app.Run("Start");
    return 0;
  } catch (const AppTrouble& trouble) {
    std::fprintf(stderr, "vexa: %s\n", trouble.what());
    MessageBox::Tell(trouble.what());  // who started the game from the desktop sees no terminal
    return 1;
  } catch (const std::exception& error) {
    std::fprintf(stderr, "vexa: %s\n", error.what());
    return 1;
  }
}

#include <cstdio>
#include <exception>

#include "boot/start_watch.h"
#include "engine/app/app.h"

int main(int count, char** arguments) {
  try {
    const AppOptions options = AppOptions::Read(count, arguments);
    App app(options);
    if (options.Show.empty()) StartWatch::Begin();
    app.Run("Start");
    return 0;
  } catch (const std::exception& error) {
    std::fprintf(stderr, "vexa: %s\n", error.what());
    return 1;
  }
}

#include <cstdio>
#include <exception>

#include "engine/app/app.h"

int main(int count, char** arguments) {
  try {
    App app(AppOptions::Read(count, arguments));
    app.Run("Start");
    return 0;
  } catch (const std::exception& error) {
    std::fprintf(stderr, "vexa: %s\n", error.what());
    return 1;
  }
}

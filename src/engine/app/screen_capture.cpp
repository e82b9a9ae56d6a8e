/*
 * Queues callbacks and hands them all the same picture of the screen.
 */
#include "engine/app/screen_capture.h"

#include <utility>

#include "engine/draw/draw.h"

static std::vector<std::function<void(const Image&)>> gRequests;

void ScreenCapture::Request(std::function<void(const Image&)> take) {
  gRequests.push_back(std::move(take));
}

bool ScreenCapture::IsRequested() {
  return !gRequests.empty();
}

void ScreenCapture::Serve() {
  if (gRequests.empty()) return;
  const Image screen = Draw::Capture();
  // The queue is emptied first, so a request made by a callback waits for the next Serve.
  for (const auto& take : std::exchange(gRequests, {})) take(screen);
}

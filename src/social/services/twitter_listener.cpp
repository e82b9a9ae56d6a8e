/*
 * Asks the platform once a frame how the tweet stands; zero means not yet. Any other number runs
 * the callback and destroys the owner.
 */
#include "social/services/twitter_listener.h"

#include "platform/base_platform.h"

COMPONENT(TwitterListener)
COMPONENT(TwitterListenerWithResult)

void TwitterListener::OnFrame() {
  const int resolution = BasePlatform::ActivePlatform().TweetGetResolution();
  if (resolution == 0) return;
  // The callback is emptied before it runs, so it can't run twice.
  std::exchange(TwitterFinished, {})(Result(resolution));
  Destroy(Owner());
}

bool TwitterListenerWithResult::Result(int /*resolution*/) const {
  return BasePlatform::ActivePlatform().TwitterGetResult();
}

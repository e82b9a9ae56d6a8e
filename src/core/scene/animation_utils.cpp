/*
 * Sets a clip's time and speed before playing it. Speed 0 holds it on the chosen frame.
 */
#include "core/scene/animation_utils.h"

#include "engine/draw/clips/animation.h"

namespace {

void PlayFrom(Animation* animation, std::string_view name, float time, float speed) {
  // A name that isn't found skips the settings, but Play is still called.
  if (Animation::State* state = animation->Find(name)) {
    state->Time = time;
    state->Speed = speed;
  }
  animation->Play(name);
}

}  // namespace

void AnimationUtils::PlayAnim(Animation* animation, std::string_view name) {
  PlayFrom(animation, name, 0, 1);
}
void AnimationUtils::PlayFirstFrame(Animation* animation, std::string_view name) {
  PlayFrom(animation, name, 0, 0);
}
void AnimationUtils::PlayLastFrame(Animation* animation, std::string_view name) {
  animation->Stop();
  const Animation::State* state = animation->Find(name);
  // Length is the end of the clip: one of 2 seconds rests at 2.
  PlayFrom(animation, name, state ? state->Length() : 0, 0);
}

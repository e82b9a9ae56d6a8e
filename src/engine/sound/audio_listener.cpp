#include "engine/sound/audio_listener.h"

#include <vector>

COMPONENT(AudioListener)

namespace {

// Those that are active, in the order in which they were switched on.
std::vector<AudioListener*> gActive;

}  // namespace

AudioListener* AudioListener::Current() {
  return gActive.empty() ? nullptr : gActive.back();
}

void AudioListener::OnEnable() {
  gActive.push_back(this);
}
void AudioListener::OnDisable() {
  std::erase(gActive, this);
}

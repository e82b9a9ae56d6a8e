// Through it the whole game posts its sounds.
#pragma once

#include "engine/sound/sound.h"

class AudioManager {
 public:
  static AudioManager* Instance() {
    static AudioManager manager;
    return &manager;
  }
  static constexpr float LogoAnimationSoundDelay = 0;  // seconds into the title's animation
  void AllowMusicToPlay() {}
  void OnProfileChanged() {}
  void PlaySound(std::string_view event, SceneObject* on = nullptr) { Sound::Play(event, on); }
};

// Through it the whole game posts its sounds.
//
// STAND-IN: sounds are posted as they are. There is no music, no fade, no setting of the player's, and the
// logo's sound has no delay.
#pragma once

#include "engine/object/object.h"
#include "engine/sound/sound.h"

class AudioManager : public PlainObject {
 public:
  static Ref<AudioManager> Instance() {
    static AudioManager manager;
    return &manager;
  }
  static constexpr float LogoAnimationSoundDelay = 0;  // seconds into the title's animation
  void AllowMusicToPlay() {}
  void OnProfileChanged() {}
  void PlaySound(std::string_view event, SceneObject* on = nullptr) { Sound::Play(event, on); }
};

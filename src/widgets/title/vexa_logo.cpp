/*
 * Raises the title's lower word by three units to its place, eased over a clock that all logos
 * share. The position follows from that clock alone, so whoever sets it sets the picture too.
 */
#include "widgets/title/vexa_logo.h"

#include <algorithm>

#include "audio/audio_event.h"
#include "audio/audio_manager.h"
#include "engine/base/easing.h"
#include "engine/object/time.h"
#include "ui/cameras/gui_camera.h"
#include "widgets/title/movie_poster.h"

COMPONENT(VexaLogo)

namespace {

constexpr Vector3 kEndPos{0, -0.03f, 0};
constexpr Vector3 kStartPos{0, -3.03f, 0};

}  // namespace

void VexaLogo::OnFrame() {
  if (!mAnimating) return;
  if (!GUICamera::IfThere()) AnimTime += Time::Delta();
  if (!mPlayedSound && AnimTime >= AudioManager::Instance()->LogoAnimationSoundDelay) {
    AudioManager::PlaySound(AudioEvent::Frontend_LogoAnimation);
    mPlayedSound = true;
  }
  // The clamp holds the word at either end: at 0.375 of 0.75 seconds the ease gives 0.5, so y is
  // -1.53.
  const float risen = Easing::SineInOut(std::clamp(AnimTime / TotalTime, 0.0f, 1.0f));
  Ostrel->SetLocalPosition(kStartPos + (kEndPos - kStartPos) * risen);
  mAnimating = risen < 1;
}

// A sound not yet played stays unplayed, since OnFrame now returns first.
void VexaLogo::MakeStatic(float scale) {
  mAnimating = false;
  Ostrel->SetLocalPosition(kEndPos);
  Vexa->SetLocalScale(scale);
  Ostrel->SetLocalScale(scale);
}

// The way is free for the music, and for the poster's sounds.
void VexaLogo::OnDestroy() {
  AudioManager::Instance()->AllowMusicToPlay();
  MoviePoster::Silent = false;
}

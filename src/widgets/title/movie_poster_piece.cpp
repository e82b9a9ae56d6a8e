/*
 * Turns one face of a poster strip about an upright axis behind it and darkens it as it turns
 * away. In each frame Progress makes a share of the turn from AnimTime, Swing adds the overshoot,
 * and Turn places and lights the face. mLastTime keeps the last share, to tell the direction and
 * to skip frames in which nothing moves.
 */
#include "widgets/title/movie_poster_piece.h"

#include <algorithm>
#include <cmath>

#include "audio/audio_event.h"
#include "audio/audio_manager.h"
#include "engine/base/easing.h"
#include "engine/kit/sprite.h"
#include "engine/object/time.h"
#include "ui/cameras/gui_camera.h"
#include "widgets/title/movie_poster.h"

COMPONENT(MoviePosterPiece)

namespace {

constexpr float kTurnTime = 0.75f;        // of a strip
constexpr float kDelay = 0.12f;           // from one strip to the next
constexpr float kHalfCycle = 8;           // there; and back again
constexpr float kBounceTime = 0.2f;       // the part of the way that is left for swinging past its end
constexpr float kBounceStrength = 0.03f;  // how far, as a part of the way

// A strip swings a little past the face to which it turns.
float Swing(float progress, bool forward) {
  const float way = Easing::SineInOut(progress);
  // Reaches the end at 0.8 of the way, is at 1.03 at 0.9 and back at 1 when the way is done.
  if (forward)
    return way > 1 - kBounceTime ? 1 + kBounceStrength * std::sin(-kPi * (way - 1) / kBounceTime)
                                 : way / (1 - kBounceTime);
  // The same in reverse: 0 is reached at 0.2, and -0.03 at 0.1.
  return way < kBounceTime ? -kBounceStrength * std::sin(kPi * way / kBounceTime)
                           : (way - kBounceTime) / (1 - kBounceTime);
}

}  // namespace

void MoviePosterPiece::OnCreate() {
  for (Sprite* sprite : Owner()->GetAllBelow<Sprite>(true)) {
    sprite->Tint = Colours::White;
    sprite->SetShown(!Front);
    mSprites.emplace_back(sprite);
  }
  // The distance from the middle of an equilateral triangle to its side, for a side as wide as the
  // strip: 0.289 for a width of 1. It fits the turns of 120 degrees.
  mRadius = mSprites.at(0)->Width() * 0.57735026f * 0.5f;
  mAxis = Owner()->LocalPosition() + Vector3(0, 0, mRadius);
}

void MoviePosterPiece::OnStart() {
  for (Sprite* sprite : mSprites) sprite->SetShown(true);
  OnFrame();
}

void MoviePosterPiece::OnFrame() {
  if (!GUICamera::IfThere()) AnimTime = static_cast<float>(std::fmod(Time::Now(), 2));
  const float progress = Progress();
  if (progress == mLastTime) return;
  // At either end the strip was at rest, so the sound comes once for each turn and not in every
  // frame.
  const bool leavesRest = mLastTime == 0 || mLastTime == 1;
  if (Front && leavesRest && !MoviePoster::Silent)
    AudioManager::PlaySound(AudioEvent::Frontend_PosterRotate, Owner());
  Turn(Swing(progress, progress > mLastTime));
  mLastTime = progress;
}

float MoviePosterPiece::Progress() const {
  float time = AnimTime;
  if (time >= 0) {
    time = std::fmod(time, 2 * kHalfCycle);
    // From 7 on the time runs backwards, from 2 down: 8 gives 1 and 9 gives 0. All five strips, 0
    // to 4, have finished by 1.23, so the jump doesn't show.
    if (time >= kHalfCycle - 1) time = kHalfCycle + 1 - time;
  }
  // Strip 4 starts first and strip 0 follows 0.48 seconds later; on the way back strip 0 leads.
  return std::clamp((time - kDelay * static_cast<float>(4 - Index)) / kTurnTime, 0.0f, 1.0f);
}

void MoviePosterPiece::Turn(float way) {
  // At 0 the back faces the viewer and the front is turned away by 120 degrees; at 1 it is the
  // other way round.
  const float angle = Front ? (1 - way) * 120 : way * -120;
  Owner()->SetLocalEuler({0, angle, 0});
  Owner()->SetLocalPosition(mAxis + Owner()->LocalRotation() * Vector3(0, 0, -mRadius));
  // The cosine falls below zero at about 87 degrees, and from there on the face stays black.
  const float light = std::max(0.0f, std::cos(std::abs(angle) * 0.018f));
  for (Sprite* sprite : mSprites) sprite->Tint = {light, light, light};
}

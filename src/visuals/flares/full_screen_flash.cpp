/*
 * Runs one clock per flash: StartFlashAnimation resets it, OnFrame reads the alpha from the
 * current state's curve, and the end stops it and switches the object off. Changing the state
 * during a flash keeps the time already run.
 */
#include "visuals/flares/full_screen_flash.h"

#include "engine/kit/sprite.h"
#include "engine/object/time.h"
#include "ui/cameras/gui_camera.h"

COMPONENT(FullScreenFlash)

void FullScreenFlash::StartFlashAnimation() {
  mStopped = false;
  mTime = 0;
  Owner()->SetActive(true);
}

void FullScreenFlash::StopFlashAnimation() {
  mStopped = true;
  Owner()->SetActive(false);
}

void FullScreenFlash::SetSpritePosition(float x, float y, float z) {
  WhiteSprite->Owner()->SetLocalPosition(x, y, z);
}

void FullScreenFlash::OnFrame() {
  if (mStopped) return;
  WhiteSprite->SetSize(GUICamera::ScreenWorldWidth(),
                       GUICamera::ScreenWorldHeight());  // the window may change
  mTime += Time::Delta();
  const bool isExplosion = CurrentState == CurveState::Explosion;
  WhiteSprite->Tint = Colours::White.WithAlpha((isExplosion ? ExplosionCurve : ProgressBarCurve).At(mTime));
  // A progress bar flash ends after its own duration, wherever its curve ends.
  if (mTime >= (isExplosion ? ExplosionCurve.LastTime() : DurationOfProgressBarFlash)) StopFlashAnimation();
}

/*
 * Runs the opening logos as a state machine while the game boots. OnCreate starts the boot,
 * OnStart collects the logos, and OnFrame takes them one by one through fading in, standing,
 * fading out and a blank. Each change goes through Enter, which resets the timer and sets
 * okToGoBig together with the state. After the last logo it waits for the boot to be complete and
 * then opens the frontend.
 */
#include "boot/splash.h"

#include <algorithm>

#include "boot/vexa_initialisation.h"
#include "boot/warm_up_shaders.h"
#include "engine/draw/camera.h"
#include "engine/kit/sprite.h"
#include "engine/object/scenes.h"
#include "engine/object/template.h"
#include "engine/object/time.h"

COMPONENT(Splash)
COMPONENT(SplashLoader)

namespace {

constexpr float kFadeTime = 0.5f, kStillTime = 0.9f, kBlankTime = 0.5f;
constexpr float kLongestStep = 1 / 30.0f;  // a long frame doesn't cut a logo short

}  // namespace

void SplashLoader::OnStart() {
  BuildTemplate("Prefabs/Splash");
}

void Splash::OnCreate() {
  VexaInitialisation::Instance().Init(true);
  if (Background) Background->SetShown(false);
}

void Splash::OnStart() {
  // Size is half the height of the view. With a size of 5 and an aspect of 1.5 the backdrop
  // becomes 15 wide and 10 high.
  if (const Camera* camera = Camera::Main(); camera && Background)
    Background->SetSize(2 * camera->Size * camera->Aspect(), 2 * camera->Size);
  // Empty entries and objects without a sprite are skipped, so mLogos can be shorter than this
  // list.
  for (const SceneObject* logo : SplashScreens)
    if (Sprite* sprite = logo ? logo->Get<Sprite>() : nullptr) {
      sprite->Tint = Colours::Clear;
      mLogos.emplace_back(sprite);
    }
  Enter(mLogos.empty() ? FadeState::waiting : FadeState::fadein, mLogos.empty());
}

void Splash::Enter(FadeState state, bool heavyWork) {
  mState = state;
  mTimer = 0;
  VexaInitialisation::Instance().okToGoBig = heavyWork;
}

void Splash::OnFrame() {
  // A frame of half a second counts as a thirtieth, so a fade takes at least 15 frames.
  mTimer += std::min(Time::Delta(), kLongestStep);
  switch (mState) {
    case FadeState::fadein:
      mFade = Clamp01(mTimer / kFadeTime);
      if (mTimer > kFadeTime) Enter(FadeState::fullon, true);
      break;
    case FadeState::fullon:
      mFade = 1;
      // At the very first start the graphics driver needs longer than the logos do.
      if (mTimer > kStillTime && (mCurrent + 1 < mLogos.size() || WarmUpShaders::AreAllDone()))
        Enter(FadeState::fadeout, false);
      break;
    case FadeState::fadeout:
      mFade = Clamp01(1 - mTimer / kFadeTime);
      if (mTimer > kFadeTime)
        Enter(mCurrent + 1 == mLogos.size() ? FadeState::waiting : FadeState::fulloff, true);
      break;
    case FadeState::fulloff:
      mFade = 0;
      if (mTimer > kBlankTime) {
        Enter(FadeState::fadein, false);
        // mFade is still 0 in this frame, so the next logo starts out clear.
        ++mCurrent;
      }
      break;
    case FadeState::waiting:
      mFade = 0;
      if (VexaInitialisation::Instance().Complete && !Scenes::IsLoading()) Scenes::Open("Frontend");
      break;
  }
  if (mCurrent >= mLogos.size()) return;
  mLogos[mCurrent]->Tint = Colours::White.WithAlpha(mFade);
  if (!Background) return;
  Background->SetShown(mLogos[mCurrent] == BackgroundBelongsTo);
  Background->Tint = {mFade, mFade, mFade, 1};
}

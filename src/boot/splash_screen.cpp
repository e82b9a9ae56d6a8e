/*
 * Shows the title until the game can be entered, then pushes the home screen. OnActivate starts
 * the game systems if they haven't been started and sets the logo back to FadeIn; OnFrame counts
 * mTimer down and moves on when it reaches zero. The systems are asked only once the logo has
 * faded in, so a slow load leaves it standing at full strength.
 */
#include "boot/splash_screen.h"

#include <algorithm>

#include "boot/vexa_initialisation.h"
#include "boot/vexa_system_order.h"
#include "core/scene/template_placeholder.h"
#include "core/scene/ui_helpers.h"
#include "engine/kit/ui_piece.h"
#include "engine/object/time.h"
#include "handover/online.h"
#include "screens/garage/background_manager.h"
#include "screens/map/map_screen_cache.h"
#include "ui/stack/screens/home_screens.h"
#include "ui/stack/vexa_screen_manager.h"
#include "widgets/bars/common_ui.h"
#include "widgets/bars/nav_bar_animation_manager.h"
#include "widgets/title/movie_poster.h"
#include "widgets/title/movie_poster_piece.h"
#include "widgets/title/vexa_logo.h"

COMPONENT(SplashScreen)

namespace {

// kFadeInTime has to match the first value of mTimer in the header, or the logo wouldn't start at
// an alpha of 0.
constexpr float kFadeInTime = 0.8f, kHoldTime = 1.2f, kFadeOutTime = 0.5f;

}  // namespace

void SplashScreen::OnActivate(bool) {
  if (!VexaSystemOrder::BeenTriggered) VexaSystemOrder::StartUpGameSystems();
  if (!MapScreenCache::Map()) MapScreenCache::Load();
  // Whoever comes back here from online races is in the career again.
  Handover::GarageInMultiplayerMode = false;
  if (MenuBackground* bands = CommonUI::Instance()->GetMenuBackground()) bands->DoTransition(true, 0);
  CommonUI::Instance()->SetRankBars(eRankBarMode::XP_RANK, false);
  BackgroundManager::Instance()->ShowBackground(ScreenBackground, true);
  if (const Ref poster = MoviePoster->GetBehaviourOnTemplate<::MoviePoster>()) poster->AdjustPosition();
  NavBarAnimationManager::Instance()->HideNow();
  CurrentAnimState = AnimState::OUT;
  mState = LogoState::FadeIn;
  OnFrame();
  // Both times are set after OnFrame(), which would otherwise have moved them on already. The
  // logo's clock starts at -0.3 and so reaches zero 0.3 seconds after the poster's started.
  MoviePosterPiece::AnimTime = 0;
  VexaLogo::AnimTime = -0.3f;
}

void SplashScreen::OnFrame() {
  // Held at zero, so the exact comparison below is reliable.
  mTimer = std::max(0.0f, mTimer - Time::Delta());
  if (mTimer == 0) {
    if (mState == LogoState::FadeOut) {
      mState = LogoState::Off;
    } else if (mState == LogoState::In) {
      mState = LogoState::FadeOut;
      mTimer = kFadeOutTime;
    } else if (mState == LogoState::FadeIn) {
      VexaInitialisation::Instance().okToGoBig = true;  // the logo stands still from now on
      if (VexaSystemOrder::CanGoIntoGame()) {
        mState = LogoState::In;
        mTimer = kHoldTime;
      }
    }
  }
  // With 0.2 of 0.8 seconds left, the fade in gives 0.75.
  SetLogoAlpha(mState == LogoState::FadeIn    ? 1 - mTimer / kFadeInTime
               : mState == LogoState::In      ? 1
               : mState == LogoState::FadeOut ? mTimer / kFadeOutTime
                                              : 0);
  if (mState == LogoState::Off) VexaScreenManager::Instance()->PushScreen(ScreenID::Home);
  MoviePosterPiece::AnimTime += Time::Delta();
  VexaLogo::AnimTime += Time::Delta();
}

void SplashScreen::SetLogoAlpha(float alpha) {
  if (const SceneObject* logo = Logo ? Logo->GetSceneObject() : nullptr)
    UIHelpers::SetAlphaOfPieces(*logo, alpha);
}

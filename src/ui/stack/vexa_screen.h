// A screen of the game, with what the persistent parts of the UI want to know of it.
#pragma once

#include "ui/stack/base_screen.h"

class ScreenAnchor;

class VexaScreen : public BaseScreen {
 public:
  CLASS_ENUM(AnimState, IN, OUT, TRANS_OUT, TRANS_IN)
  static constexpr float ANIMATION_TIME = 0.3f;

  AnimState CurrentAnimState = AnimState::IN;
  bool ShowCarStats = false, ShowCashStats = false, ScreenShowsAds = false;
  bool HasLowerCarousel = false, HasUpperCarousel = false;  // strips of the menu background
  bool ShowCarName = false;

  virtual void StartAnimIn() {}
  virtual void StartAnimOut() {}
  virtual bool HasFinishedAnimation() const { return true; }

  // Moves the whole screen out of view, and back again.
  void Hide(Vector3 offset);
  void Unhide();

 private:
  bool mHidden = false;
  Vector3 mOriginalPosition{0};

  FIELDS(BaseScreen, ShowCarStats, ShowCashStats, ScreenShowsAds, HasLowerCarousel, HasUpperCarousel,
         ShowCarName)
};

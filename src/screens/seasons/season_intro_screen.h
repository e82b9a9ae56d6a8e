// A season has begun: this is what can be won in it.
#pragma once

#include "screens/seasons/season_poster_screen.h"
#include "ui/stack/screens/online_screens.h"

class ParticleSystem;

class SeasonIntroScreen : public SeasonPosterScreen {
 public:
  // It belongs to the class and not to one screen, so a listener can be set before the screen
  // exists and stays set after it has gone.
  static inline Event<> OnConfirmEvent;  // whoever listens leads on in its place

  ScreenKey ID() const override { return ScreenID::SeasonIntro; }
  void OnActivate(bool alreadyOnStack) override;
  void OnConfirm();
  // Needs no screen object, so a listener that took over from OnConfirm can still call it to go on
  // as usual.
  static void MoveToNextScreen();

 private:
  void OnLayoutLoaded(const SeasonConfiguration& layout) override;
  // An intro that can't be shown is passed over directly, without asking OnConfirmEvent.
  void Leave() override { MoveToNextScreen(); }
  void OnFrame() override;
  void Enter();

  Ref<TextSprite> IntroText;
  Ref<Sprite> Stripe, Laurel;
  Ref<ParticleSystem> CarSparkParticles;
  float LAUREL_FADE_IN_DURATION = 0.5f, DELAY_TITLE_MOVE_IN = 0.2f, TITLE_MOVE_IN_DURATION = 0.3f;
  float DELAY_EVERYTHING_MOVE_IN = 0, FINISH_MOVE_EVERYTHING_IN_DURATION = 0.4f;

  FIELDS(SeasonPosterScreen, IntroText, Stripe, Laurel, CarSparkParticles, LAUREL_FADE_IN_DURATION,
         DELAY_TITLE_MOVE_IN, TITLE_MOVE_IN_DURATION, DELAY_EVERYTHING_MOVE_IN,
         FINISH_MOVE_EVERYTHING_IN_DURATION)
  METHODS(SeasonPosterScreen, OnConfirm)
};

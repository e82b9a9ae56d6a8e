// Announces the prize of a card: the screen darkens, the window shrinks into place, the card slams in, and the
// text and the button spring up.
#pragma once

#include "ui/popups/pop_up_dialogue.h"

class DerevADuradPopupCard;

class PopUpRewardCard : public PopUpDialogue {
 public:
  CLASS_ENUM(PopupState, BackgroundFadeIn, ScaleAndFadeInPane, CardSlam, TextAndButtonPop, Done)

  void Setup(std::shared_ptr<const PopUp> popUp) override;
  PopupState State() const { return mState; }

 private:
  Routine Arrive();
  void SizeWindow(float share);
  void MakeCard();
  void ScaleTextAndButton(float scale);

  Ref<SceneObject> CardHolder, Celebration;
  Vector2 WindowSize{4, 1.18f};
  float BACKGROUND_FADEIN_DURATION = 0.2f, WINDOWPANE_SCALE_FADEIN_DURATION = 0.6f;
  float TEXT_AND_BUTTON_POP_DURATION = 0.6f, BACKGROUND_END_ALPHA = 0.5f;

  PopupState mState = PopupState::BackgroundFadeIn;
  Ref<DerevADuradPopupCard> mCard;

  FIELDS(PopUpDialogue, CardHolder, Celebration, WindowSize, BACKGROUND_FADEIN_DURATION,
         WINDOWPANE_SCALE_FADEIN_DURATION, TEXT_AND_BUTTON_POP_DURATION, BACKGROUND_END_ALPHA)
};

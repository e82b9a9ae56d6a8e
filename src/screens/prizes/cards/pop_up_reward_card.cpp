/*
 * Plays the arrival of the popup as a single routine. Setup puts the background, pane, text and
 * button into their starting poses, and Arrive then moves mState on as each tween, and finally the
 * card itself, comes to its end. The card is built only when the pane has reached its full size,
 * and takes its prize from the popup that the base class holds.
 */
#include "screens/prizes/cards/pop_up_reward_card.h"

#include "engine/kit/sprite.h"
#include "engine/kit/text_sprite.h"
#include "engine/object/template.h"
#include "screens/prizes/cards/derev_a_durad_popup_card.h"
#include "ui/backgrounds/window_pane_batched.h"
#include "ui/controls/dummy_text_button.h"
#include "ui/timelines/tween.h"

COMPONENT(PopUpRewardCard)

void PopUpRewardCard::Setup(std::shared_ptr<const PopUp> popUp) {
  PopUpDialogue::Setup(std::move(popUp));
  BackgroundObject->Tint.A = 0;
  SizeWindow(0);
  ScaleTextAndButton(0);
  StartRoutine(Arrive());
}

Routine PopUpRewardCard::Arrive() {
  // Both tweens start together, so the pane's delay equals the length of the fade: by default it
  // waits 0.2 seconds, shrinks for 0.6, and Play ends after 0.8.
  co_await Tween::Play({
      {.Length = BACKGROUND_FADEIN_DURATION,
       .Ease = Easing::SineIn,
       .Apply = Tween::Fade(BackgroundObject, 0, BACKGROUND_END_ALPHA)},
      {.Delay = BACKGROUND_FADEIN_DURATION,
       .Length = WINDOWPANE_SCALE_FADEIN_DURATION,
       .Ease = Easing::SineIn,
       .Apply = [this](float share) { SizeWindow(share); },
       .OnBegin = [this] { mState = PopupState::ScaleAndFadeInPane; }},
  });
  mState = PopupState::CardSlam;
  MakeCard();
  co_await Until{[this] { return mCard->IsCardDone(); }};
  mState = PopupState::TextAndButtonPop;
  Celebration->SetActive(true);
  co_await Tween::Play({.Length = TEXT_AND_BUTTON_POP_DURATION,
                        .Ease = Easing::ElasticOut,
                        .Apply = [this](float scale) { ScaleTextAndButton(scale); }});
  mState = PopupState::Done;
}

void PopUpRewardCard::SizeWindow(float share) {
  // A share of 0 gives four times the size: 16 by 4.72 shrinks to 4 by 1.18.
  const Vector2 size = Lerp(4.0f * WindowSize, WindowSize, share);
  WindowPane->Width = size.x;
  WindowPane->Height = size.y;
  WindowPane->Opacity = share;
}

void PopUpRewardCard::MakeCard() {
  mCard =
      BuildTemplate("Multiplayer/Derevadurad/DerevaduradPopupCard", CardHolder)->Get<DerevADuradPopupCard>();
  mCard->Owner()->SetLocalPosition(0, 0.14f, -1.3f);
  mCard->CarDBKey = popup->CarRewardCarDBKey;
  mCard->CardReward = popup->CardReward;
  mCard->CarPartTexture = popup->CarPartTexture;
  mCard->League = popup->League;
  mCard->SetCardType(popup->League);
}

void PopUpRewardCard::ScaleTextAndButton(float scale) {
  BodyText->Owner()->SetLocalScale(scale);
  ConfirmButton->Owner()->SetLocalScale(scale);
}

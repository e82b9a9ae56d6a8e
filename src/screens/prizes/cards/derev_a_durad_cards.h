// A prize card on Verazaz's table. It is slammed down, sinks in like a button when it is chosen, and spins
// over to its prize. Template: "Multiplayer/Derevadurad/DerevaduradGenericCard".
#pragma once

#include "engine/draw/pictures/texture.h"
#include "profile/records/derevadurad_prize.h"
#include "screens/prizes/cards/projected_card.h"

class Button;
class ParticleSystem;

class DerevADuradCards : public ProjectedCard {
 public:
  CLASS_ENUM(CardState, Waiting, Dealing, Dealt, Animating, CardFlipped)
  CLASS_ENUM(CardType, Bronze, Silver, Gold, Mystery)

  Event<DerevADuradCards*> Pressed;  // while it lies face down

  void SetCardType(CardType type, int league);
  void SetCarPartTexture(Asset<Texture> picture);
  CardState GetCurrentCardState() const { return mState; }

  Routine Deal(float delay, float startScale);  // from there down to the scale that it has
  Routine Turn(DerevaduradPrizePtr prize);
  void AwardPrize();  // credits the prize to which it was turned, once

  bool IsUnderMouse() const;
  void SetHighlighted(bool highlighted) { mIsHighlighted = highlighted; }

  void OnCardPressed();

 private:
  enum MaterialIndex { Card, CarSprite, BackBorder, FrontBorder };

  void OnCreate() override;
  void OnFrame() override;
  void SetPressed(float depth);
  void ShowFace();

  float BorderThickness = 0.01f;
  Ref<Button> button;
  Ref<ParticleSystem> CardFlippedParticles01, CardFlippedParticles02;
  float DEALING_DURATION = 0.4f, SPIN_DURATION = 0.6f;
  float BUTTON_PRESS_DURATION = 0.4f, BUTTON_PRESSED_DELAY = 0.2f;
  float BUTTON_DEPRESSED_SHRINK_AMOUNT = 0.005f, DARKEN_PERCENTAGE = 0.5f;

  CardState mState = CardState::Waiting;
  DerevaduradPrizePtr mPrize;
  int mLeague = 0;
  bool mIsHighlighted = false;
  float mGlow = 0;

  FIELDS(ProjectedCard, BorderThickness, button, CardFlippedParticles01, CardFlippedParticles02,
         DEALING_DURATION, SPIN_DURATION, BUTTON_PRESS_DURATION, BUTTON_PRESSED_DELAY,
         BUTTON_DEPRESSED_SHRINK_AMOUNT, DARKEN_PERCENTAGE)
  METHODS(ProjectedCard, OnCardPressed)
};

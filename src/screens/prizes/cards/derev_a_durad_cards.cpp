/*
 * Takes a card through its states: Deal fades it in and lets it lie, Turn sinks it, spins it and
 * swaps its picture, and AwardPrize credits what it showed. The state decides in OnFrame about
 * glow and sheen, and whether a press is passed on. The prize is handed over in Turn and kept
 * until AwardPrize takes it, so awarding before turning does nothing.
 */
#include "screens/prizes/cards/derev_a_durad_cards.h"

#include "core/metrics_log.h"
#include "economy/consumables_manager.h"
#include "economy/fuel_manager.h"
#include "economy/rp_bonus_manager.h"
#include "engine/draw/particles.h"
#include "engine/draw/shading/material.h"
#include "engine/kit/button.h"
#include "engine/object/time.h"
#include "profile/player_profile.h"
#include "screens/prizes/cards/card_pictures.h"
#include "ui/timelines/tween.h"

COMPONENT(DerevADuradCards)

void DerevADuradCards::OnCreate() {
  // Turn adds another half turn to this angle to bring up the face.
  LocalRotation.y = 180;
  SetPressed(0);
  Look(CarSprite).SetColour("_Tint", Colours::Clear);
  // Invisible until Deal raises the alpha.
  SetAlpha(0);
}

void DerevADuradCards::SetCardType(CardType type, int league) {
  // Kept for the face, which is loaded only in the turn. It may differ from the metal of the back,
  // which comes from the type: Bronze, Silver and Gold have the numbers 0 to 2 that Back expects.
  mLeague = league;
  Look(Card).SetMainTexture(type == CardType::Mystery ? CardPictures::MysteryBack()
                                                      : CardPictures::Back(static_cast<int>(type)));
}

void DerevADuradCards::SetCarPartTexture(Asset<Texture> picture) {
  Look(CarSprite).SetTexture("_PrizeCar", std::move(picture));
}

void DerevADuradCards::OnFrame() {
  constexpr float kGlowRate = 6, kLift = 0.07f, kSheensPerSecond = 0.3f;
  const bool glows = mIsHighlighted || mState == CardState::Animating;
  // Moves towards 1 or 0 by 6 per second, so a full change takes a sixth of a second and can
  // reverse midway. Border and lift both follow it.
  mGlow = Clamp01(mGlow + (glows ? kGlowRate : -kGlowRate) * Time::Delta());
  Look(FrontBorder).SetColour("_Tint", Colours::White.WithAlpha(mGlow));
  Offset.y = kLift * Easing::SineInOut(mGlow);
  // One band of light crosses all cards that are still to be turned.
  const auto round = static_cast<float>(std::fmod(Time::Now() * static_cast<double>(kSheensPerSecond), 1.0));
  // The card's own position is subtracted, so cards further right get the same value later: 0 is
  // reached at a round of 0.4 for x = 0, and of 0.5 for x = 1. A card in another state is held at
  // -1.
  Look(Card).SetFloat("_Sheen", mState == CardState::Dealt ? round * 10 - 4 - Owner()->Position().x : -1);
  UpdateFakeRotation();
}

// ---- Dealing

Routine DerevADuradCards::Deal(float delay, float startScale) {
  mState = CardState::Dealing;
  // The final scale is captured before the first step overwrites it, so it must be set before Deal
  // is called.
  co_await Tween::Play({.Delay = delay,
                        .Length = DEALING_DURATION,
                        .Ease = Easing::SineIn,
                        .Apply = [this, startScale, endScale = Scale](float share) {
                          Scale = Lerp(startScale, endScale, share);
                          SetAlpha(share);
                          UpdateFakeRotation();
                        }});
  mState = CardState::Dealt;
  // Measured from the final scale, hence after the tween. The border on both sides isn't part of
  // the button.
  button->SetSize((Width - 2 * BorderThickness) * Scale, (Height - 2 * BorderThickness) * Scale);
  button->Owner()->SetLocalEuler({0, 0, WorldRotation.z});
  button->Owner()->SetActive(true);
}

bool DerevADuradCards::IsUnderMouse() const {
  return button->State() == ButtonState::Over || button->IsHeld();
}

void DerevADuradCards::OnCardPressed() {
  // Presses during the dealing, the turn or afterwards are dropped.
  if (mState == CardState::Dealt) Pressed(this);
}

// ---- Turning

void DerevADuradCards::SetPressed(float depth) {
  // Depth runs from 0 for untouched to 1 for fully sunk. By default, 1 takes 0.005 off each side
  // and halves the brightness.
  const Vector2 outline = Vector2(Width, Height) - 2 * BUTTON_DEPRESSED_SHRINK_AMOUNT * depth;
  // The grids must stand in the order of MaterialIndex, since Look picks by that index.
  SetGrids({{outline - 2 * BorderThickness, 0}, CarSpriteGrid(), {outline, 0.001f}, {outline, -0.002f}});
  UpdateFakeRotation();
  const float light = 1 - depth * DARKEN_PERCENTAGE;
  Look(Card).SetColour("_Tint", {light, light, light, 1});
}

Routine DerevADuradCards::Turn(DerevaduradPrizePtr prize) {
  mPrize = std::move(prize);
  // Set before the first wait, so that further presses are ignored from here on.
  mState = CardState::Animating;
  // Taken before the spin changes the rotation. The tilt is mirrored and the edge lies midway:
  // from (10, 180, 5) over (0, 270, 0) to (-10, 360, -5).
  const Vector3 back = LocalRotation, face(-back.x, back.y + 180, -back.z), edge = (back + face) / 2.0f;
  const auto spin = [this](Vector3 from, Vector3 to) {
    return [this, from, to](float share) { LocalRotation = Lerp(from, to, share); };
  };
  const auto sparkle = [this] {
    CardFlippedParticles01->Play();
    CardFlippedParticles02->Play();
  };
  // The delays count from a common start. With the defaults the card sinks until 0.2 seconds, is
  // held until 0.4, rises until 0.6, is edge-on at 0.9 and done at 1.2.
  const float press = BUTTON_PRESS_DURATION / 2, released = BUTTON_PRESS_DURATION + BUTTON_PRESSED_DELAY,
              half = SPIN_DURATION / 2;
  co_await Tween::Play({
      {.Length = press, .Ease = Easing::SineIn, .Apply = [this](float share) { SetPressed(share); }},
      {.Delay = released - press,
       .Length = press,
       .Ease = Easing::SineOut,
       .Apply = [this](float share) { SetPressed(1 - share); }},
      {.Delay = released,
       .Length = half,
       .Ease = Easing::SineIn,
       .Apply = spin(back, edge),
       .OnBegin = sparkle},
      {.Delay = released + half,
       .Length = half,
       .Ease = Easing::SineOut,
       .Apply = spin(edge, face),
       .OnBegin = [this] { ShowFace(); }},
  });
  mState = CardState::CardFlipped;
}

void DerevADuradCards::ShowFace() {
  // Called when the card is edge-on, so the change from back to face on the same material isn't
  // seen. Needs the prize that Turn has stored.
  Look(Card).SetMainTexture(CardPictures::Face(*mPrize, mLeague));
  if (mPrize->type == Reward::CarPart) ShowNextPiece(Look(CarSprite), mPrize->carDBKey);
}

// ---- The prize

// Returns what the metrics call it.
static std::string Credit(const DerevaduradPrize& prize) {
  // Fractions are cut off: 2.9 gives 2.
  const int whole = TruncateToInt(prize.amount);
  switch (prize.type) {
    case Reward::Fuel:
      FuelManager::Instance().AddFuel(whole, FuelReplenishTimeUpdateAction::UPDATE,
                                      FuelAnimationLockAction::OBEY);
      return "Fuel Pips";
    case Reward::Cash:
      Player().AddCash(whole);
      return Format("{0} cash", prize.amount);
    case Reward::Gold:
      Player().AddGold(whole);
      return Format("{0} gold", prize.amount);
    case Reward::CarPart:
      Player().AwardDerevaduradCarPart(prize.carDBKey, false);
      return "Car Part";
    case Reward::Consumable:
      ConsumablesManager::SetupRaceTeamConsumablePrize(prize.consumablesType, prize.duration);
      return Format("{0} Consumable {1} minutes", EnumName(prize.consumablesType), prize.duration);
    case Reward::FreeUpgrade:
      Player().AddFreeUpgrade(whole);
      return Format("Free upgrade {0}", whole);
    case Reward::RPBoost:
      RPBonusManager::AddBonus(RPBonus::Card(prize.amount, static_cast<float>(prize.duration)));
      return Format("{0}% {1} minutes RP Boost", prize.amount, prize.duration);
  }
  // A type without a case credits nothing, and the empty name tells AwardPrize so.
  return "";
}

void DerevADuradCards::AwardPrize() {
  // The member is emptied before anything is credited, so a second call finds no prize and can't
  // credit it again.
  const DerevaduradPrizePtr prize = std::exchange(mPrize, nullptr);
  const std::string name = prize ? Credit(*prize) : "";
  if (name.empty()) return;
  // Marked once the credit has been made; an unknown type has already returned unmarked and
  // unlogged.
  prize->IsTaken = true;
  const int pips = prize->type == Reward::Fuel ? TruncateToInt(prize->amount) : 0;
  Log::AnEvent(Events::PrizeCardWon,
               {{Parameters::CardType, name},
                {Parameters::CarPart, prize->type == Reward::CarPart ? prize->carDBKey : ""},
                {Parameters::FuelPips, std::to_string(pips)}});
}

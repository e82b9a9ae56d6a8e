// The bar of one race in a league, with what the player will have won after it. It hangs from its object.
#pragma once

#include "engine/base/colour.h"
#include "engine/object/component.h"

struct LeagueFrameRect;
class LeagueScreenCards;
class ParticleSystem;
class Sprite;
class TextSprite;

class LeagueRace : public Component {
 public:
  static constexpr float Height = 0.284f, CurrentRaceBarHeight = 0.34f;

  void Init(const LeagueFrameRect& frame, int league, int raceIndex, int rp, int cash);
  void InitStyle(int raceIndex, int currentRaceIndex);

  // ---- From 0, as it was, to 1
  void SetupAsCurrentRace(float share);
  void SetupAsLastRace(float share);
  void SetupAsLostRace(float share);

  Ref<LeagueScreenCards> Cards;

 private:
  void Grow(float share);
  void TintAmounts(Colour texts, Colour icons);

  Ref<Sprite> Background, Star, RP, Cash;
  Ref<TextSprite> RaceInfo, RPAmount, CashAmount;
  Ref<SceneObject> Info;  // carries all but the background

  Colour mRaceColour;

  FIELDS(Component, Cards, Background, Star, RP, Cash, RaceInfo, RPAmount, CashAmount, Info)
};

// Frames the bar of the next race, or of the one that was lost.
class LeagueRaceHighlight : public Component {
 public:
  void SetWidth(float width);
  Routine Pulse(bool emitParticles);
  void StopParticles();

 private:
  Ref<Sprite> Flash;
  Ref<ParticleSystem> Sparks;

  FIELDS(Component, Flash, Sparks)
};

// The frame around the ladder of the leagues, with its running lights, and the measures that all inside it goes by.
#pragma once

#include "engine/base/colour.h"
#include "engine/object/component.h"

class Sprite;
class WindowPaneBatched;

// Its inside, in the screen's units. The sides are whole numbers of tiles long, so that the lights are evenly spaced.
struct LeagueFrameRect {
  static LeagueFrameRect OfScreen();

  float Top() const { return Bottom + Height; }
  float Across(float share) const { return Width / 2 * share; }  // from -1 at the left to 1 at the right

  float Bottom = 0, Width = 0, Height = 0;
};

class LeagueFrameLights : public Component {
 public:
  CLASS_ENUM(LightMode, WON, LOST,
             NEW_LEAGUE)  // after a race they flash together; else they chase each other

  void Init(const LeagueFrameRect& frame);

  LightMode Mode = LightMode::NEW_LEAGUE;

 private:
  void OnFrame() override;
  float GetIntensity(float phase, float place) const;

  TemplatePath Bulb;
  Colour WinLightColor = Colours::Yellow, LoseLightColor = Colours::Red;
  float LightDecaySpeed = 1;
  float LightWinLoseSpeed = 2.5f, LightNewLeagueSpeed = 1.5f;  // turns in a second

  std::vector<Ref<Sprite>> mLights;  // once round
  float mTimer = 0;

  FIELDS(Component, Bulb, WinLightColor, LoseLightColor, LightDecaySpeed, LightWinLoseSpeed,
         LightNewLeagueSpeed)
};

class LeagueFrame : public Component {
 private:
  void OnCreate() override;
  void CoverWithWall(Sprite& piece, float bottom, float top) const;

  Ref<WindowPaneBatched> Border;
  Ref<Sprite> Wall, Inside;
  Ref<Sprite> WallAbove, WallBelow;  // in front of the ladder, which scrolls behind them

  FIELDS(Component, Border, Wall, Inside, WallAbove, WallBelow)
};

// Two parts for a layout that tells of a streak, driven by their templates "Streak/Header" and "Streak/SideTabs".
// Would be used by a screen for a streak.
#pragma once

#include "engine/base/colour.h"
#include "engine/object/component.h"

class ParticleSystem;
class TextSprite;

// Says whether the streak is running, complete or lost.
class WinStreakHeader : public Component {
 public:
  CLASS_ENUM(eBackground, Neutral, Complete, Lost)

  void SetBG(eBackground background);
  void SetTextStreakComplete() { SetTitle("TEXT_MULTIPLAYER_RPSCREEN_STREAKSTITLE_WON", ColorComplete); }
  void SetTextStreakLost() { SetTitle("TEXT_MULTIPLAYER_RPSCREEN_STREAKTITLE_LOST", ColorLose); }
  void PlayWonParticles();

 private:
  void OnCreate() override { SetTitle("TEXT_MULTIPLAYER_RPSCREEN_STREAKTITLE", ColorWin); }
  void SetTitle(const char* textID, const Colour& colour);

  Ref<TextSprite> StreakTitle;
  Ref<ParticleSystem> StreakWonParticles;
  Ref<SceneObject> WinBackgroundParts, LoseBackgroundParts, NeutralBackgroundParts;
  Colour ColorComplete, ColorWin, ColorLose;

  FIELDS(Component, StreakTitle, StreakWonParticles, WinBackgroundParts, LoseBackgroundParts,
         NeutralBackgroundParts, ColorComplete, ColorWin, ColorLose)
  METHODS(Component, SetTextStreakComplete, SetTextStreakLost, PlayWonParticles)
};

// A mark that moves to the chosen tab.
class SideTabs : public Component {
 public:
  void SetTabIndex(int index);

 private:
  std::vector<Ref<SceneObject>> Tabs;
  Ref<SceneObject> TabActive;

  FIELDS(Component, Tabs, TabActive)
  METHODS(Component, SetTabIndex)
};

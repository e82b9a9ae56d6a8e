// A fan of up to three prize cards, on a league's panel or on the bar of a race.
#pragma once

#include "engine/object/component.h"

class Sprite;

class LeagueScreenCards : public Component {
 public:
  static std::string PictureOf(int league);

  void SetLeague(int league);
  void Display(int count, float delay, float scale, bool immediate = false);
  void Hide();
  void SetAlpha(float alpha);

 private:
  void Pose(int count, float scale, float share);

  std::vector<Ref<Sprite>> Cards;

  FIELDS(Component, Cards)
};

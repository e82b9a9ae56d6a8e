// What the screens before and after the race for a boss's car have in common: the boss of
// Handover::Story.TierForChallenge speaks, and there is no way back.
#pragma once

#include "cars/physics/e_car_tier.h"
#include "ui/stack/screens/career_screens.h"
#include "ui/stack/vexa_screen.h"

class Sprite;
class TextSprite;

class HighStakesScreen : public VexaScreen {
 public:
  ScreenKey ID() const override { return ScreenID::HighStakesChallenge; }
  bool HasBackButton() const override { return false; }
  bool IsShow() const override { return true; }

 protected:
  static eCarTier Tier();
  static std::string BossName();  // the last tier's car has gone to the first tier's boss
  static int Stake();             // gold
  // `line` is the number of what he says.
  void ShowBoss(std::string_view title, int line);
  static void GoOnWithStory();  // he has said his last word; after the last tier, the credits roll

 private:
  Ref<TextSprite> Title, Body, Caption;
  Ref<Sprite> Character, Backdrop, Badge;

  FIELDS(VexaScreen, Title, Body, Caption, Character, Backdrop, Badge)
};

// A row of a table of prizes: a bar with the cash, its place in the streak, and the cards that come with it.
// Template: "Prizes/PrizeEntry".
// Would be used by a screen that lists what a streak wins.
#pragma once

#include "engine/base/colour.h"
#include "engine/object/component.h"

class FullScreenFlash;
class PrizeCards;
class PrizeCount;
class Sprite;
class TextSprite;

class PrizeEntry : public Component {
 public:
  CLASS_ENUM(eState, WonAlready, ToWin, Winning, LosePrize, Inactive)

  void Setup(eState state, int cash, int cards);
  void SetRGBTint(Colour colour);  // of the lit bar
  void SetRGBGlowTint(Colour colour);
  std::string GetAnimation() const;  // empty when it is inactive

  void Anim_Initialize();
  void Anim_Play();
  void Anim_Finish();
  void Anim_Cards();
  void Anim_FullScreenFlash();

  float Width = 1.6f;
  Ref<PrizeCount> Count;

 private:
  void OnChanged() override;
  void LayOut();

  Ref<TextSprite> MainText, TextPrizeRevealed;
  Ref<PrizeCards> Cards;
  Ref<SceneObject> CardNode;
  Ref<Sprite> LeftSpriteOn, MidSpriteOn, RightSpriteOn, LeftSpriteOff, MidSpriteOff, RightSpriteOff,
      GlowSprite;
  Ref<FullScreenFlash> flash;
  float BarOnAlpha = 1;  // its clips move these two
  Colour PrizeTextColor = Colours::White;

  eState mState = eState::Inactive;

  FIELDS(Component, Width, Count, MainText, TextPrizeRevealed, Cards, CardNode, LeftSpriteOn, MidSpriteOn,
         RightSpriteOn, LeftSpriteOff, MidSpriteOff, RightSpriteOff, GlowSprite, flash, BarOnAlpha,
         PrizeTextColor)
  METHODS(Component, Anim_Cards, Anim_FullScreenFlash)
};

// The number before such a row, on a bar that lights up. Template: "Prizes/PrizeCount".
class PrizeCount : public Component {
 public:
  void SetText(const std::string& text);
  void SetWon(bool won);
  void SetFlareColor(Colour colour);

 private:
  void OnCreate() override { OnChanged(); }
  void OnChanged() override;

  Ref<TextSprite> CountText;
  Ref<Sprite> SpriteWon, SpriteInactive, SpriteFlare, SpriteBackgroundDark, SpriteBackground;
  Colour TextColor = Colours::White;
  float LitBarWidth = 0;  // as a share of the dark one

  FIELDS(Component, CountText, SpriteWon, SpriteInactive, SpriteFlare, SpriteBackgroundDark, SpriteBackground,
         TextColor, LitBarWidth)
};

// The line between two rows, which fades towards both ends. Template: "Prizes/PrizeDivider".
class PrizeDivider : public Component {
 public:
  float Width = 1.6f;

 private:
  void OnStart() override;

  Ref<Sprite> DividerLeft, DividerRight;

  FIELDS(Component, Width, DividerLeft, DividerRight)
};

// The place behind the crews. It passes at half their speed and repeats; left of a point on the screen it can show one
// crew's place, and right of it the next one's.
#pragma once

#include "engine/draw/pictures/texture.h"
#include "engine/object/component.h"

class CrewProgressionScreen;
class Sprite;

class CrewBackdrop : public Component {
 public:
  struct Layer {
    int Index = -1;  // of its picture
    bool IsTransparent = false;
    bool operator==(const Layer&) const = default;
  };

  void Setup();  // with the crews' places
  void UseHireTeamTextures();
  Vector2 Size() const { return mSize; }

  void SetState(Layer alone);
  void SetState(Layer left, Layer right, float worldFadeX);
  void SetState(int crew, float worldFadeX);  // this crew's place, and the next one's
  Layer GetTextureType(int index) const;      // transparent where there is no crew, or it isn't loaded

  // With `reset` the picture stays where it is, and moves on from there.
  void SetScroll(float position, bool reset = false);

 private:
  void UpdateSprite();
  void SetUpBorder(Sprite& border, float side);
  void Put(Layer layer, Layer& shown, const char* texture, const char* alpha);
  void SetFade(float screenX);

  Ref<CrewProgressionScreen> ParentScreen;
  Ref<Sprite> TopBorder, BottomBorder;
  Ref<Sprite> UpperGlow, LowerGlow;  // what it throws on the dark beside it

  Ref<Sprite> mSprite;
  std::vector<std::string> mTextures;
  Layer mMain, mOther;
  Vector2 mSize{0};
  float mScrollPosition = 0, mScrollOrigin = 0;
  bool mUsingHireTeamTextures = false;

  FIELDS(Component, ParentScreen, TopBorder, BottomBorder, UpperGlow, LowerGlow)
};

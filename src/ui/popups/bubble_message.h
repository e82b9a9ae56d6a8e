// A speech bubble: a window around its text, a pointer on its upper or lower edge, and a glow. The
// BubbleManager makes it, inside a container through which it is moved.
#pragma once

#include "engine/base/colour.h"
#include "engine/base/curve.h"
#include "engine/draw/shading/material.h"
#include "engine/object/component.h"
#include "engine/object/event.h"
#include "ui/input/generic_touch.h"

class Sprite;
class TextSprite;
class UiPiece;

// Where a bubble points: a place in the world, or one beside a control. With a control the bubble keeps its distance
// from side to side, as when the window changes its shape.
struct BubblePlace {
  BubblePlace(Vector3 position) : Position(position) {}
  BubblePlace(SceneObject* control, Vector3 offset);

  Vector3 Position;
  Ref<SceneObject> Control;
  float Beside = 0;
};

class BubbleMessage : public Component {
 public:
  CLASS_ENUM(AnimState, BEFORE, APPEAR, DISPLAY, HIDE, FINISHED)
  static constexpr float kNoNipple = -1;

  void Create(const std::string& text, bool alreadyLocalised, const BubblePlace& place,
              bool nipplePointingDown, float nipplePos, float fontSize, float maxTextWidth,
              float extraRightHandSpace);
  void Create(const BubblePlace& place, float width, float height, bool nipplePointingDown, float nipplePos,
              bool movableNipple);

  void Dismiss();  // fades out, and goes
  void KillNow();  // gone at the end of the frame
  void Reappear();
  void ShowNow();
  AnimState CurrentState() const { return mState; }
  bool HasFinished() const { return mState == AnimState::FINISHED; }

  void SetText(const std::string& text);  // the window keeps its size
  TextSprite* GetTextSprite() const { return Text; }
  void MoveNipple(float x);
  void AddTapCallback(Callback<> callback);
  SceneObject* GetParentTransform() const { return Owner()->Parent(); }
  const Rect& Window() const { return mWindow; }  // from the pointer's tip
  void ChangeAllTints(float alpha);

  // ---- While the garage's camera is close to the car
  bool PersistThroughGarageFade = false;
  Vector3 GarageFadeZoomInPos{0};
  void MoveToGaragePosition() { GetParentTransform()->SetPosition(GarageFadeZoomInPos); }
  void ResetToDefaultPosition() { GetParentTransform()->SetPosition(mDefaultPosition); }

  // ---- The glow goes through colours, so many in a second
  void SetDefaultOneShot(float frequency);
  void SetPulsing(float frequency);
  void SetForRAINBOW(float frequency);
  void SetForFlatGlow(float frequency);
  void SetListOfGlowColours(std::vector<Colour> colours, float frequency);

  Event<BubbleMessage*> OnDestroyEvent;

 private:
  static constexpr Colour kGlow{0.6039f, 0.9961f, 1};
  static constexpr float kOneShotFrequency = 0.9f;

  // The pieces from which the window, or its glow, is made: the rest are mirrored copies.
  struct Pieces {
    Sprite *Corner, *Top, *Left, *Middle, *Nipple;
  };

  void OnStart() override;
  void OnFrame() override;
  void OnLateFrame() override;
  void OnDestroy() override;
  Ref<UiPiece> Combine(const Pieces& pieces, bool withNipple, const char* name, float z);
  void SetForFade(float interp);
  Colour NextGlowColour();
  void UpdateGlow();
  void OnTap(GenericTouch touch);

  Ref<Sprite> TopLeft, Top, Left, Middle, Nipple, GlowTopLeft, GlowTop, GlowLeft, GlowNipple;
  Ref<TextSprite> Text;
  Asset<Material> WindowMaterial;
  Curve AnimCurve;

  Ref<UiPiece> mCombinedWindow, mCombinedGlow;
  BubblePlace mPlace{Vector3(0)};
  Rect mWindow;
  AnimState mState = AnimState::BEFORE;
  float mAnimTime = 0, mAlpha = 1;
  Vector3 mDefaultPosition{0};
  std::vector<Colour> mGlowColours{Colours::Clear};
  float mGlowPosition = 0, mGlowFrequency = 1;
  bool mIsGlowAnimating = false, mGlowLoops = false;
  Callback<> mTapCallback;

  FIELDS(Component, TopLeft, Top, Left, Middle, Nipple, GlowTopLeft, GlowTop, GlowLeft, GlowNipple, Text,
         WindowMaterial, AnimCurve)
};

// For whoever keeps a bubble, which may have gone by itself. He is left with none.
inline void DismissHint(Ref<BubbleMessage>& hint) {
  if (const Ref shown = std::exchange(hint, nullptr)) shown->Dismiss();
}
inline void KillHint(Ref<BubbleMessage>& hint) {
  if (const Ref shown = std::exchange(hint, nullptr)) shown->KillNow();
}

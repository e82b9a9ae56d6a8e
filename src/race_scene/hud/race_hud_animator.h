// Slides the six groups of the HUD in before the start and out after the finish, and tells lessons where its
// controls are.
#pragma once

#include "engine/object/component.h"

class RaceHUDAnimator : public Component {
 public:
  void Reset();                   // off the screen, and never introduced
  void ResetHUD(bool offscreen);  // ends all slides
  void IntroduceHUD() { mIncoming = true; }
  void DismissHUD() { mOutgoing = true; }  // comes to nothing while it slides in
  void DismissHUDNextFrame();              // the player is through
  bool IsPlayerThrough() const { return mIsPlayerThrough; }
  void DismissThrottle() { mOutgoingThrottle = true; }
  void StepAside(bool aside);  // at once, for a race that stands still; and back to where it was
  void HideBottomGroups();     // until the next reset

  bool IsAnimating() const { return mIncoming || mOutgoing; }
  bool HUDHasBeenIntroduced() const { return IsAnimating() || mIsIn; }
  bool GetHUDIsInPositionOnscreen() const { return mIsIn; }  // also after it has left again

  // ---- For lessons. Places are in the world; a highlight brings a button in front of their dimming.
  Vector3 GetNOSButtonPosition() const { return nitrousButton->Position(); }
  Vector3 GetThrottleButtonPosition() const { return throttleButton->Position(); }
  Vector3 GetGearUpButtonPosition() const { return gearUpButton->Position(); }
  SceneObject* NOSButton() const { return nitrousButton; }
  SceneObject* ThrottleButton() const { return throttleButton; }
  SceneObject* GearUpButton() const { return gearUpButton; }
  Vector3 GetWheelSpinPosition() const { return wheelspinDevice->Position(); }
  Vector3 GetEmbeddedGearChangeDevicePosition() const;
  void SetThrottleHightlight(bool on) { Highlight(throttleButton, on); }
  void SetNOSHightlight(bool on) { Highlight(nitrousButton, on); }
  void SetGearUpHightlight(bool on) { Highlight(gearUpButton, on); }
  void EnableGearDownPaddle(bool enabled);

 private:
  struct Group {
    SceneObject* Object;
    Vector2 Offscreen, Dismissed;
  };
  void OnFrame() override;
  std::array<Group, 6> Groups() const;
  void SlideGroups();
  bool Slide(SceneObject* group, Vector2 target) const;  // whether it has arrived
  static void Highlight(SceneObject* button, bool on);

  Ref<SceneObject> AnimationPosTopLeft, AnimationPosTopMiddle, AnimationPosTopRight;
  Ref<SceneObject> AnimationPosBottomLeft, AnimationPosBottomMiddle, AnimationPosBottomRight;
  Ref<SceneObject> nitrousButton, throttleButton, gearUpButton, gearDownButton;
  Ref<SceneObject> gearChangeDevice, wheelspinDevice;
  float scrollOffsetXsml = 1.5f, scrollOffsetYsml = 1.5f;  // how far a group goes to be out of sight

  bool mIncoming = false, mOutgoing = false, mOutgoingThrottle = false, mIsIn = false;
  bool mIsPlayerThrough = false;

  FIELDS(Component, AnimationPosTopLeft, AnimationPosTopMiddle, AnimationPosTopRight, AnimationPosBottomLeft,
         AnimationPosBottomMiddle, AnimationPosBottomRight, nitrousButton, throttleButton, gearUpButton,
         gearDownButton, gearChangeDevice, wheelspinDevice, scrollOffsetXsml, scrollOffsetYsml)
};

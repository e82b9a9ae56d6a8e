// The ring around the foot of the chosen pin. It fades out there, and in again at the next one.
#pragma once

#include "widgets/pins/base_pin.h"

class Sprite;

class MapPinSelected : public Component {
 public:
  CLASS_ENUM(eState, Idle, FadeIn, Looping, FadeOut)

  void OnActivate();  // a panel was chosen
  void OnPinSelected(BasePin* pin);
  void SetNotInUse() { OnPinSelected(nullptr); }
  void Dereference(const BasePin* pin);  // it is about to go
  void Clear();                          // the ring itself is
  void SetForceAlpha(float alpha) { mForceAlpha = alpha; }

  eState State() const { return mState; }
  Ref<BasePin> CurrentPin() const;  // the one whose child it is

 private:
  void OnFrame() override;
  void OnLateFrame() override;
  void SetState(eState state);
  void SwitchToNextPin();

  std::vector<Ref<Sprite>> AllSprites;

  eState mState = eState::Idle;
  float mForceAlpha = 1;
  Ref<BasePin> mNextPin;
  bool mIsTransitioning = false;

  FIELDS(Component, AllSprites)
};

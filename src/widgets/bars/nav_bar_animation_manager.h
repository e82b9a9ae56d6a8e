// Slides the bar at the top, with all that stands on it, into the screen and out of it.
#pragma once

#include "engine/object/component.h"
#include "engine/object/event.h"

class NavBarAnimationManager : public Component {
 public:
  CLASS_ENUM(AnimState, SHOWING, SHOWN, HIDDEN, HIDING)

  static Ref<NavBarAnimationManager> Instance();  // made when there is none yet

  // It comes back to the height at which it stands now. Sideways it may move as it likes.
  void Subscribe(SceneObject* subscriber);

  void ShowNow();
  void HideNow();
  void ShowAnimate();
  void HideAnimate();

  Event<> HasCome;  // it was hidden, and stands in its place again

  bool IsStill() const { return mState == AnimState::SHOWN || mState == AnimState::HIDDEN; }
  bool IsShowing() const { return mState == AnimState::SHOWN; }
  float AmountShowing() const { return IsShowing() ? 1 : 0; }

 private:
  struct Subscriber {
    Ref<SceneObject> Object;
    float Height;
  };

  void OnCreate() override;
  void OnFrame() override;
  void Move(float hidden);

  std::vector<Subscriber> mSubscribers;
  AnimState mState = AnimState::HIDDEN;
  float mTimeLeft = 0;
  float mHidden = -1;  // as they stand; -1 when one of them doesn't
};

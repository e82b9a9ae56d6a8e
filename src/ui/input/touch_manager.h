// Follows the fingers, recognises gestures once a frame, and holds two guards that buttons and lists share: one press in
// a third of a second, and one pressed list item at a time.
#pragma once

#include <string_view>

#include "core/singleton.h"
#include "ui/input/generic_touch.h"

class TouchManager : public FirstMade<TouchManager> {
 public:
  const std::vector<GenericTouch>& Touches() const { return mTouches; }
  GenericTouch GetTouchFromIndex(int index) const;  // an invalid one when there is none
  GenericTouch GetTouchFromTouchID(int id) const;

  // While they are off, or the screen hasn't the input, nothing is recognised; a drag that was under way ends.
  bool GesturesEnabled() const { return mGesturesEnabled; }
  void SetGesturesEnabled(bool enabled);

  // ---- Guards
  static bool AttemptToUseButton(
      std::string_view name);     // true when a press counts, which then starts the pause
  static bool IsPressUnderWay();  // a button has taken it, and acts by the end of this frame
  static void DisableButtonsFor(float seconds);
  static bool TryAndGetCarouselPressedLock();
  static void ReleaseCarouselPressedLock();

 private:
  void OnCreate() override;
  void FollowTouches();
  void Recognise();
  void RecogniseKeys();
  void ContinueDrag();
  void EndDrag(const GenericTouch& touch);
  void BreakOffDrag();

  bool mGesturesEnabled = true;
  std::vector<GenericTouch> mTouches, mLastTouches;
  bool mLookForDragStart = false;
  int mDragID = -1;
  GenericTouch mLastOfDrag;
};

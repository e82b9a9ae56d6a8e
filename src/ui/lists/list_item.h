// A tile in a list. Its own class watches its button and calls InvokeTapEvent.
#pragma once

#include "ui/controls/base_runtime_control.h"

class ListItem : public Component {
 public:
  Event<ListItem*> Tap;

  virtual bool Ready() const { return true; }
  // 1 in the middle of a carousel, 0 an item away.
  virtual void SetFractionToBeingCurrentlySelected(float /*fraction*/) {}
  virtual void GreyOutThisItem(bool greyedOut) { _thisIsGreyedOut = greyedOut; }
  bool IsThisGreyedOut() const { return _thisIsGreyedOut; }
  virtual void AdjustToBe(BaseRuntimeControl::State state);
  virtual void Show();
  virtual void Hide();
  virtual void Shutdown() {}  // it leaves its list
  virtual void OnActivate() { OnFrame(); }
  virtual void LetGo() {}  // the finger on it drags its list

  float ListItemHeight = 0.2f;  // of a row in a vertical list
  // In a carousel: how much an item rises and grows in the middle, and over which width; 0 for not at all.
  float ListItemCurveScale = 0, ListItemCentreOffset = 0, ListItemCentreScale = 0,
        ListItemCentreOffsetScale = 0;

  void Press();  // what a tap does, for keys

 protected:
  virtual void OnClick() { InvokeTapEvent(); }
  void InvokeTapEvent();
  void ReleasePressedLock();  // if it holds the lock

  void OnCreate() override;
  void OnEnable() override;
  void OnStart() override { OnFrame(); }
  void OnFrame() override {}
  void OnDisable() override { ReleasePressedLock(); }
  void OnDestroy() override;

  bool _thisIsGreyedOut = false, _thisIsDisabled = false;  // taps are ignored
  bool _iHaveThePressedLock = false;
  bool _ignoreThePressLock = false;  // taps count without the lock
  bool _useOwnTouchEvent = false;    // taps count also soon after another press

  FIELDS(Component, ListItemHeight, ListItemCurveScale, ListItemCentreOffset, ListItemCentreScale,
         ListItemCentreOffsetScale, _ignoreThePressLock, _useOwnTouchEvent)
};

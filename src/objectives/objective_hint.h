// A bubble with which an objective points at something. A new one takes the place of the one before.
#pragma once

#include "engine/base/maths.h"
#include "engine/object/object.h"
#include "screens/garage/workshop_screen.h"
#include "ui/popups/bubble_message.h"

class ObjectiveHint {
 public:
  // `pointer`: where that sits on the bubble's edge, from 0 at the left to 1.
  void Above(const BubblePlace& place, const char* text, float pointer) { Show(place, text, true, pointer); }
  void Below(const BubblePlace& place, const char* text, float pointer) { Show(place, text, false, pointer); }
  void AboveTile(WorkshopScreen::MenuItems tile, const char* text, float pointer);  // while that is shown
  void BelowShopButton(const char* text);

  void FixTo(SceneObject* object, Vector3 offset);  // it moves with that, and goes with it
  void MoveTo(Vector3 position);
  void FadeBeyond(float left, float right);  // where it doesn't fit between these
  void Dismiss();                            // fades
  void Kill();                               // at once
  bool IsShown() const { return mBubble != nullptr; }

 private:
  void Show(const BubblePlace& place, const char* text, bool pointsDown, float pointer);

  Ref<BubbleMessage> mBubble;
};

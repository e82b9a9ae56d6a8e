// A column of text that scrolls by: a tap stops it for a moment, a flick throws it, a drag moves it. Its
// screen closes when the end has passed.
#pragma once

#include "engine/object/component.h"
#include "engine/object/template.h"
#include "ui/input/generic_touch.h"

class TextSprite;

class ScrollingTextController : public Component {
 protected:
  virtual void SetupVariables() {}
  virtual void SetupTextItems() {}
  virtual std::string GetTemplateForTextItem() const { return "Misc/CreditsText"; }
  virtual std::string GetTemplateForOtherTextItem() const { return "Misc/CreditsText"; }

  // One for each line. An empty one is a gap, and "@" in front chooses the other template.
  std::vector<std::string> textItems;

  // Heights and places in UI units, counted from this object.
  float textItemGap = 0.5f;       // of an empty line, and the least of any
  float textItemMinSpace = 0.1f;  // below the text of a line
  float topVisible = 2, bottomVisible = -2;
  float startOffset = -2;     // of the first line
  float scrollSpeed = 0.4f;   // in a second
  float VelocitySeek = 0.5f;  // seconds from any other speed back to that one

  Ref<SceneObject> textScrollParent;  // what is below it scrolls along

 private:
  void OnStart() override;
  void OnEnable() override;
  void OnDisable() override;
  void OnFrame() override;
  float AddLine(size_t index, float y);  // returns its height
  void Scroll(float seconds);
  void Place();
  void StartVelocityAdjust();

  void OnTap(GenericTouch touch);
  void OnFlick(GenericTouch touch);
  void OnDrag(GenericTouch touch);
  void OnDragUpdate(GenericTouch touch);
  void OnDragEnd(GenericTouch touch);
  void LetGo();

  std::vector<Ref<TextSprite>> mLines;
  float mScrollLength = 0;
  float mScrollPos = 0;     // how far the column has moved up
  float mScrollOffset = 0;  // and how much further a finger holds it
  float mScrollVelocity = 0, mVelocityAdjust = 0;
  bool mDragging = false;
};

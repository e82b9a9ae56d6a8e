// Place icons on a text button, beside its text. They stand on any object of the screen and name the button's
// placeholder.
#pragma once

#include "engine/object/component.h"

class DummyTextButton;
class Sprite;

class ButtonIcons : public Component {
 protected:
  virtual void SetPositions() = 0;
  // Depth and heights stay as they are.
  void PlaceIcon(Sprite* icon, int side,
                 float x) const;  // -1: its left edge there, 0: its middle, 1: its right edge
  void PlaceText(int side, float x) const;
  float ButtonWidth() const;

  Ref<DummyTextButton> Button;

 private:
  // Before it is first drawn, and once the button is built.
  void OnStart() override { OnFrame(); }
  void OnFrame() override;

  bool mIsDone = false;

  FIELDS(Component, Button)
};

// An icon in place of a text.
class IconButton : public ButtonIcons {
 private:
  void SetPositions() override;

  Ref<Sprite> Icon;

  FIELDS(ButtonIcons, Icon)
};

class IconTextButton : public ButtonIcons {
 public:
  void SetPositions() override;

 private:
  Ref<Sprite> Icon;
  bool DefaultPositionBig = false;  // a large icon at the edge, and the text in the middle of what is left
  bool IconRightOfText = false;
  float BigFudge = 0.1f;

  FIELDS(ButtonIcons, Icon, DefaultPositionBig, IconRightOfText, BigFudge)
};

// One of two icons at a time.
class TwoIconTextButton : public ButtonIcons {
 public:
  void SetPositions() override;
  void SetIcon(bool first);

 private:
  Ref<Sprite> Icon1, Icon2;

  FIELDS(ButtonIcons, Icon1, Icon2)
};

// The workshop's button between the career's garage and the online one, and the dip in which the room changes.
#pragma once

#include "engine/object/component.h"

class Button;
class Sprite;
class TextSprite;

class GarageModeSwitch : public Component {
 public:
  Routine Switch(Callback<> onSwitched);  // which is called while all is black
  SceneObject* ButtonObject() const;
  static void ExplainLock();
  static void ChangeRoom();  // to that of the present mode, at once

 private:
  void OnStart() override { OnFrame(); }
  void OnFrame() override;
  Routine Dip(float toBlack);

  Ref<Button> ModeSwitchButtons;
  Ref<TextSprite> ModeSwitchText;
  Ref<Sprite> Face;  // with the frames: to go online, back to the career, locked; each also held

  FIELDS(Component, ModeSwitchButtons, ModeSwitchText, Face)
};

// The large button at the foot of the map's pane. It looks disabled while it is that, or held.
#pragma once

#include "engine/object/component.h"

class Button;
class TextSprite;

class GoRaceButton : public Component {
 public:
  CLASS_ENUM(eState, Normal, Disabled)

  void SetState(eState state);  // only the look, until the next frame says otherwise
  eState GetState() const { return mState; }
  void SetDisabled(bool disabled);  // the control, and with it the look
  void ChangeAllAlphas(float alpha);
  Ref<Button> Control() const;

 private:
  void OnCreate() override;
  void OnFrame() override;

  Ref<SceneObject> NormalState, DisabledState;
  Ref<TextSprite> RaceText;
  TextId ButtonText = "TEXT_GO_RACE";

  eState mState = eState::Normal;

  FIELDS(Component, NormalState, DisabledState, RaceText, ButtonText)
};

// One row of the screen on which keys are chosen: an action of the race, and its key.
#pragma once

#include "ui/input/key_mappings.h"

class TextSprite;

class KeyRemapAction : public Component {
 public:
  void Init(KeyMappings::Action action);
  Routine Remap();  // until the player has pressed a key that no row above has

 private:
  void OnFrame() override;
  void SetArmed(bool armed);
  bool DoesClashWithPreviousMappings() const;
  void HandOn(Key freed) const;

  Ref<TextSprite> ActionText, KeyText;
  Ref<SceneObject> Highlight;

  KeyMappings::Action mAction{};
  float mFlashTimer = 0;  // 0 unless it waits for a key

  FIELDS(Component, ActionText, KeyText, Highlight)
};

// What the showroom's cutscenes are made of. Each runs its script, which nothing interrupts, and then goes back to
// the dealer's screen below it.
#pragma once

#include "ui/stack/vexa_screen.h"

class BubbleMessage;
class CarInfo;

class ShowroomCutscene : public VexaScreen {
 public:
  static bool IsRunning();

  void OnActivate(bool alreadyOnStack) override;
  void OnDeactivate() override;
  bool HasBackButton() const override { return false; }
  bool IsShow() const override { return true; }

 protected:
  virtual Routine Controller() = 0;

  Routine Say(std::string text, Ref<SceneObject> anchor, float seconds);  // a finished text
  Routine AwaitCar(const CarInfo* car);  // which is asked for, unless it is there

  Ref<SceneObject> Anchor1, Anchor2, Anchor3;

 private:
  Routine Run();

  Ref<BubbleMessage> mBubble;

  FIELDS(VexaScreen, Anchor1, Anchor2, Anchor3)
};

// Lets the arrows choose among some buttons, and Enter press the chosen one. The sprite on its object frames that
// one, from the first arrow on.
#pragma once

#include "engine/object/component.h"

class DummyTextButton;

class ButtonChooser : public Component {
 public:
  // From left to right, or from top to bottom. Those that are hidden or disabled are passed over.
  // With `asksFirst`, the first Enter only shows which one is chosen.
  void Offer(std::vector<Ref<DummyTextButton>> buttons, size_t chosen = 0, bool asksFirst = false);

 private:
  void OnFrame() override;
  void Step(int by);
  void Frame(const DummyTextButton& button) const;

  std::vector<Ref<DummyTextButton>> mButtons;
  size_t mChosen = 0;
  bool mIsSeen = false, mAsksFirst = false;
};

// The buttons of a popup that offers a choice. Their actions close it.
#pragma once

#include "ui/popups/button_details.h"
#include "ui/popups/pop_up_dialogue.h"

class BubbleMessage;

class PopUpMultipleChoice : public PopUpPart {
 public:
  void Setup(const PopUp& popUp) override;
  std::vector<Ref<DummyTextButton>> Offered() const;  // in the order of the record's

 private:
  void OnDestroy() override;
  void KeepBubble(BubbleMessage* bubble);
  void ExecuteButtonAction(size_t index);
  // What the buttons can call by name.
  void IndirectionViaReflection0() { ExecuteButtonAction(0); }
  void IndirectionViaReflection1() { ExecuteButtonAction(1); }
  void IndirectionViaReflection2() { ExecuteButtonAction(2); }
  void IndirectionViaReflection3() { ExecuteButtonAction(3); }

  std::vector<Ref<DummyTextButton>> Buttons;  // those without a choice aren't shown
  std::vector<ButtonDetails> mButtonSpecs;
  std::vector<Ref<BubbleMessage>> mBubbles;

  FIELDS(PopUpPart, Buttons)
  METHODS(PopUpPart, IndirectionViaReflection0, IndirectionViaReflection1, IndirectionViaReflection2,
          IndirectionViaReflection3)
};

// A row of joined buttons of which one, or some, are pressed at a time.
// Would be used by a screen with such a choice, in its template.
#pragma once

#include "engine/object/component.h"
#include "engine/object/template.h"
#include "ui/spare/selector_button_bit.h"

class SelectorButtonGenerator : public Component {
 public:
  Event<int, bool>
      OnOptionSelected;  // which one, and whether it is pressed now; not for one that has to make room

  // Flags that are missing count as false.
  void Generate(const std::vector<std::string>& texts, const std::vector<int>& isTranslated,
                const std::vector<int>& activeOnStart);
  bool OnSelectAction(int index);  // false when too few would stay pressed
  float Width() const { return mWidth; }
  int NumCurrentlyPressed() const { return static_cast<int>(mPressedOrder.size()); }
  bool IsPressed(int index) const;

  Asset<Template> ButtonBit;
  int MaxConcurrentSelected = 1, MinConcurrentSelected = 1;

 private:
  void OnCreate() override;
  void UpdateAllButtons();

  std::vector<std::string> ButtonTexts;
  std::vector<int> IsAlreadyTranslated, ActiveOnStart;  // 0 or 1 for each
  bool GenerateOnStart = false;

  std::vector<Ref<SelectorButtonBit>> mBits;
  std::vector<int> mPressedOrder;  // the oldest first
  float mWidth = 0;

  FIELDS(Component, ButtonBit, MaxConcurrentSelected, MinConcurrentSelected, ButtonTexts, IsAlreadyTranslated,
         ActiveOnStart, GenerateOnStart)
};

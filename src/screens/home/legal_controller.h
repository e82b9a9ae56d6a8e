// The game's legal notices.
#pragma once

#include "screens/home/scrolling_text_controller.h"

// Supplies the text, measures and line template; the base class does all the scrolling.
class LegalController : public ScrollingTextController {
 private:
  void SetupVariables() override;
  void SetupTextItems() override;
  std::string GetTemplateForTextItem() const override { return "Misc/LegalText"; }
};

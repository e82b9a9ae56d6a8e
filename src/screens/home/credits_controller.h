// Who made the game, and with what.
#pragma once

#include "screens/home/scrolling_text_controller.h"

class Sprite;

class CreditsController : public ScrollingTextController {
 private:
  void SetupVariables() override;
  void SetupTextItems() override;
  std::string GetTemplateForOtherTextItem() const override { return "Misc/CreditsTextStudio"; }

  std::vector<Ref<Sprite>> StudioLogos;  // they scroll along

  FIELDS(ScrollingTextController, StudioLogos)
};

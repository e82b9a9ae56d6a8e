// What the mechanic has to say outside the chain of objectives. Each popup is offered once, and returned.
#pragma once

#include "ui/popups/pop_up.h"

class AdhocTutorials {
 public:
  static PopUp FettleEngine(PopUpButtonAction noThanksAction);  // after a race; OK leads to the mechanic
  static void GoToMechanic();
  static PopUp Level5NitrousTutorialPopup();
};

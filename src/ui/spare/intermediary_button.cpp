/*
 * Asks TouchManager for the press and, if it is granted, has the chosen method called with no
 * delay.
 */
#include "ui/spare/intermediary_button.h"

#include "ui/input/touch_manager.h"

COMPONENT(IntermediaryButton)

bool IntermediaryButton::TryTap() {
  if (!TouchManager::AttemptToUseButton(Owner()->Name())) return false;
  if (ScriptWithMethodToInvoke && !MethodToInvoke.empty())
    ScriptWithMethodToInvoke->CallAfter(0, MethodToInvoke);
  // Also true when there is no method to call, since it only tells that the press counted.
  return true;
}

// Shows one popup at a time, over whatever screen there is.
#pragma once

#include "ui/pop_up.h"

class PopUpManager {
 public:
  static PopUpManager* Instance() {
    static PopUpManager manager;
    return &manager;
  }
  CLASS_ENUM(ePriority, Default, Objective, System, SystemUrgent)

  bool isShowingPopUp() const { return false; }
  bool TryShowPopUp(const PopUp& /*popUp*/, ePriority /*priority*/ = ePriority::Default) { return false; }
};

// The cars, liveries and logos on show, each in a slot that can be given something else at any time.
#pragma once

#include "engine/base/reflect.h"

ENUM(AsyncBundleSlotDescription, HumanCar, AICar, HumanCarLivery, AICarLivery, ManufacturerLogo)

class AsyncSwitching {
 public:
  static AsyncSwitching* Instance() {
    static AsyncSwitching switching;
    return &switching;
  }
  void ClearSlot(AsyncBundleSlotDescription slot) {}
};

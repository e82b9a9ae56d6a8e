// Something that the player has for good once its product was bought: a car, or a bigger tank.
#pragma once

#include <string>

#include "engine/base/reflect.h"

ENUM(ProductType, BundleCar, Car, FuelTank)

struct PurchasableItem {
  ProductType Type = ProductType::BundleCar;
  bool IsAvailable = false;  // carried along
  std::string Value;         // of a car: its key and its flavour, as "FordGT:loved" or "FordGT:unloved"
  std::string IAPCode;       // of its product
  RECORD(Type, IsAvailable, Value, IAPCode)

  bool IsOwned() const;
  void Apply() const;   // gives it, unless he has it already
  void Revoke() const;  // its money was paid back: the tank is small again. Cars are his to keep
};

// What one of the cards holds that the player turns after a row of online wins.
#pragma once

#include <memory>
#include <string>

#include "cars/e_car_consumables.h"
#include "engine/base/reflect.h"

ENUM(Reward, Fuel, Cash, Gold, CarPart, Consumable, FreeUpgrade, RPBoost)

struct DerevaduradPrize {
  Reward type = Reward::Fuel;
  // Pips, money, the tier of the car (from 1), the stage of the upgrade (from 1), or the share of respect
  // points.
  float amount = 0;
  int duration = 0;  // minutes, of hired help and respect points
  eCarConsumables consumablesType = eCarConsumables::EngineTune;
  std::string carDBKey;  // whose piece it is
  bool IsTaken = false;

  void VisitFields(FieldVisitor& fields) {
    fields("type", type)("amou", amount)("dura", duration)("team", consumablesType)("cdbk", carDBKey);
    fields("take", IsTaken);
  }
};

using DerevaduradPrizePtr = std::shared_ptr<DerevaduradPrize>;

// Sells the work of one member of the race team, wherever he is offered.
#pragma once

#include "cars/currency_data.h"
#include "cars/e_car_consumables.h"
#include "engine/object/callback.h"

class DummyTextButton;

struct RaceTeamHire {
  eCarConsumables Member;
  ConsumableValueData Option;

  void AttemptToBuy(const Callback<>& onHired) const;  // what is free is given without a question

  std::string TimeText() const;  // in whole hours, from more than one on
  void ShowPriceOn(DummyTextButton& button) const;

  static std::string NameOf(eCarConsumables member);
};

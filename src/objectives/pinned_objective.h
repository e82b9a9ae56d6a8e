// An objective that brings a pin to the map of every tier, and keeps it there once it is over.
#pragma once

#include "guidance/objective.h"

class EventPin;

class PinnedObjective : public Objective {
 public:
  void PopulateMapPins(CareerModeMapEventSelect& eventSelect, eCarTier tier) override;

 protected:
  void SelectPin() const;  // if the map has it

 private:
  Ref<EventPin> mPin;
};

// When a piece of a timeline starts: so long after the timeline's start, or after the start or the end of the trigger
// that stands before this one on the timeline's object.
#pragma once

#include "ui/timelines/anim_element.h"

class ChainableTrigger : public Component {
 public:
  CLASS_ENUM(eRelativeTo, ControllerStart, PreviousTriggerStart, PreviousTriggerEnd)

  virtual Playable* Piece() const = 0;  // null: it takes no time
  void CalculateTriggerTime(const ChainableTrigger* previous);
  float StartTime() const { return mStartTime; }
  float EndTime() const { return mEndTime; }

  eRelativeTo RelativeTo = eRelativeTo::ControllerStart;
  float Offset = 0;  // seconds

 private:
  float mStartTime = 0, mEndTime = 0;

  FIELDS(Component, RelativeTo, Offset)
};

class TriggerElement : public ChainableTrigger {
 public:
  Playable* Piece() const override { return Element; }
  Ref<AnimElement> Element;

  FIELDS(ChainableTrigger, Element)
};

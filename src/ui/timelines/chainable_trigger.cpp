/*
 * Works out when a trigger starts and ends, from its offset and the times of the one before it,
 * which must have been calculated first.
 */
#include "ui/timelines/chainable_trigger.h"

COMPONENT(ChainableTrigger)
COMPONENT(TriggerElement)

void ChainableTrigger::CalculateTriggerTime(const ChainableTrigger* previous) {
  float start = Offset;
  if (previous && RelativeTo == eRelativeTo::PreviousTriggerStart) start += previous->mStartTime;
  if (previous && RelativeTo == eRelativeTo::PreviousTriggerEnd) start += previous->mEndTime;
  // With a previous end of 0.6 and an offset of -0.1 the start is 0.5; a sum below 0 becomes 0.
  mStartTime = std::max(start, 0.0f);
  mEndTime = mStartTime + (Piece() ? Piece()->GetLength() : 0);
}

/*
 * Keeps a screen's prompts sorted and hands out those that are due, moving mNext forward only.
 * EvaluateAll has to run first, since a condition that was never evaluated is UNKNOWN and is
 * passed over.
 */
#include "guidance/flow_conditional.h"

#include <algorithm>

#include "ui/attention.h"
#include "ui/popups/pop_up_manager.h"

void FlowConditionalBase::AddCondition(std::unique_ptr<FlowConditionBase> condition, int priority,
                                       ConditionShowMode showMode) {
  // The place behind those of equal priority: a new 2 among 1, 2, 3 goes right before the 3.
  const auto place = std::ranges::upper_bound(mConditions, priority, {}, &ConditionContainer::Priority);
  mConditions.insert(place, {std::move(condition), priority, showMode});
}

void FlowConditionalBase::EvaluateAll() {
  if (!IsConditionalActive()) return;
  for (size_t i = mNext; i < mConditions.size(); ++i) mConditions[i].Condition->Evaluate();
}

FlowConditionBase* FlowConditionalBase::GetNextValidCondition() {
  if (!IsConditionalActive()) return nullptr;
  while (mNext < mConditions.size()) {
    // Moves on before the checks, so one that is skipped now isn't offered later, even if it
    // becomes valid.
    const ConditionContainer& next = mConditions[mNext++];
    if (next.Condition->state != ConditionState::VALID) continue;
    if (next.ShowMode == ConditionShowMode::ShowIfFirstCondition && mPopupsDisplayed > 0) continue;
    ++mPopupsDisplayed;
    return next.Condition.get();
  }
  return nullptr;
}

void FlowConditionalBase::OfferNextPopUp() {
  if (!Attention::IsFree()) return;
  FlowConditionBase* next = GetNextValidCondition();
  // A condition may have no popup to give after all; its turn is used up all the same.
  if (const std::optional<PopUp> popUp = next ? next->GetPopup() : std::nullopt)
    PopUpManager::Instance()->TryShowPopUp(*popUp, PopUpPriority::Default);
}

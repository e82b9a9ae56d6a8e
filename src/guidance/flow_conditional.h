// The prompts that one screen may raise when the player arrives. The screen evaluates them all when it is
// activated, and then asks for the next one in every frame. Each is handed out once at most.
#pragma once

#include <memory>
#include <optional>
#include <vector>

#include "ui/popups/pop_up.h"

ENUM(ConditionState, VALID, NOT_VALID, UNKNOWN)
ENUM(ConditionShowMode, AlwaysShow, ShowIfFirstCondition)

class FlowConditionBase {
 public:
  virtual ~FlowConditionBase() = default;

  void Evaluate() { state = Holds() ? ConditionState::VALID : ConditionState::NOT_VALID; }
  virtual std::optional<PopUp> GetPopup() = 0;  // its buttons outlive the condition
  virtual bool HasBubbleMessage() const { return false; }
  virtual std::string GetBubbleMessage() const { return {}; }

  ConditionState state = ConditionState::UNKNOWN;

 protected:
  virtual bool Holds() const = 0;
};

class FlowConditionalBase {
 public:
  virtual ~FlowConditionalBase() = default;

  void EvaluateAll();
  FlowConditionBase* GetNextValidCondition();  // null for none; it lives as long as this does
  void OfferNextPopUp();                       // of that one, as soon as the player is free
  virtual bool IsConditionalActive() const = 0;

 protected:
  // The lowest number comes first; of equal ones, the one that was added first.
  void AddCondition(std::unique_ptr<FlowConditionBase> condition, int priority, ConditionShowMode showMode);

 private:
  struct ConditionContainer {
    std::unique_ptr<FlowConditionBase> Condition;
    int Priority = 0;
    ConditionShowMode ShowMode = ConditionShowMode::AlwaysShow;
  };

  std::vector<ConditionContainer> mConditions;  // by priority
  size_t mNext = 0;                             // those before it were handed out or passed over
  int mPopupsDisplayed = 0;
};

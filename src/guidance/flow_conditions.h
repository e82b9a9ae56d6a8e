// The prompts themselves: when each is due, and what it offers.
#pragma once

#include "career/race_event_difficulty.h"
#include "guidance/flow_conditional.h"

// The whole race team is about to leave.
class RenewTeamIAPConditional : public FlowConditionBase {
 public:
  std::optional<PopUp> GetPopup() override;

 private:
  bool Holds() const override;
};

// Somebody who has paid for fuel before is running low again. The bigger tank and unlimited fuel take turns.
class GasTankIAPCondition : public FlowConditionBase {
 public:
  std::optional<PopUp> GetPopup() override;

 private:
  bool Holds() const override;
};

class JustBoughtRaceTeamCondition : public FlowConditionBase {
 public:
  std::optional<PopUp> GetPopup() override;

 private:
  bool Holds() const override;
};

// The reporter comes for a video, before a hard race.
class FreeBloggerPopupConditional : public FlowConditionBase {
 public:
  explicit FreeBloggerPopupConditional(
      RaceEventDifficulty::Rating difficulty = RaceEventDifficulty::Rating::Extreme)
      : mDifficulty(difficulty) {}
  std::optional<PopUp> GetPopup() override;

  static inline int TimesDismissed = 0;  // since the start, or since a streak was completed

 private:
  bool Holds() const override;

  RaceEventDifficulty::Rating mDifficulty;
};

// Fuel for an advert. It is switched off: it never holds.
class FreeGasPopupConditional : public FlowConditionBase {
 public:
  std::optional<PopUp> GetPopup() override;

  static std::optional<int> FuelPromptAvailable();  // the first whose threshold the fuel has fallen below
  static bool VideoAdsAvailableAndEnabled();
  static bool InterstitialAdsAvailableAndEnabled();

  int PromptIndex = 0;

 private:
  bool Holds() const override { return false; }
};

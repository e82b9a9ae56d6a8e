// What makes online races harder or easier. Each hook is given the ratio, and may change it.
#pragma once

#include "data/multiplayer_configuration.h"
#include "engine/base/date_time.h"

class DifficultyModifier {
 public:
  DifficultyModifier(const DifficultySettings& global, const DifficultySettingsSet& league)
      : GlobalSettings(global), LeagueSettings(league) {}
  virtual ~DifficultyModifier() = default;

  virtual void OnMultiplayerFinishedRace(float& /*ratio*/, float /*raceTime*/, bool /*wonRace*/) {}
  virtual void OnStreakFinished(float& /*ratio*/) {}
  virtual void OnProfileChanged(float& /*ratio*/) {}
  virtual void OnUpgradePurchased(float& /*ratio*/) {}
  virtual void OnStreakStarted(float& /*ratio*/) {}

 protected:
  const DifficultySettings& GlobalSettings;
  const DifficultySettingsSet& LeagueSettings;
};

// Harder after a streak without a loss.
class StreakDifficultyModifier : public DifficultyModifier {
 public:
  using DifficultyModifier::DifficultyModifier;
  void OnStreakStarted(float&) override { mStreakResults.clear(); }
  void OnMultiplayerFinishedRace(float& ratio, float raceTime, bool wonRace) override;
  void OnStreakFinished(float& ratio) override;

 private:
  std::vector<bool> mStreakResults;  // by race; one that is raced again counts as it ended last
};

// Easier after a time away.
class FalloffDifficultyModifier : public DifficultyModifier {
 public:
  using DifficultyModifier::DifficultyModifier;
  void OnStreakStarted(float& ratio) override;
  static float RatioFalloff(const DifficultySettings& settings, TimeSpan away);

  static inline bool ApplyFalloffModifier =
      false;  // the map sets it when he sets out; cleared once it is done
};

// The panel with the figures of the car that is shown: power, weight, grip and shift time. There is one, from
// "CommonUI/CarInfo", and it stays across screens.
#pragma once

#include <array>

#include "core/singleton.h"
#include "engine/object/template.h"
#include "ui/stack/screen_key.h"

class PlayerProfile;
class StatBar;
class WindowPaneBatched;
struct UpgradeScreenCarStats;

class CarInfoUI : public FirstMade<CarInfoUI> {
 public:
  static constexpr float STATBAR_WIDTH = 1.22f;

  void ShowCarStats(bool show);
  void RepositionFor(ScreenKey id);

  // An empty key hides the panel. Otherwise it is shown unless `shouldHideCarStats`, which leaves it as it is.
  void SetCurrentCarIDKey(const std::string& carDBKey, bool shouldHideCarStats = true);
  const std::string& CurrentCarIDKey() const { return mCarKey; }
  void ResetCarData();
  void SetHeadings();
  void UpdateScreenStats();  // with the figures that the calculator holds

  // Before and after an upgrade. What the calculator works out for the upgrade screen arrives here by itself.
  void ResetCarDataWithUpgrades(const UpgradeScreenCarStats& stats);
  void ResetDeltaStatCache() { mCached = {}; }

  Ref<StatBar> powerBar, weightBar, gripBar, transmissionBar;

 private:
  struct Figure {
    int Current = -1, Delta = -1;
    bool operator==(const Figure&) const = default;
  };

  void OnCreate() override;
  void OnFrame() override;
  std::array<StatBar*, 4> Bars() const;
  void Calibrate(size_t bar, Figure figure);

  Asset<Template> StatBarTemplate;
  Ref<SceneObject> powerBarContainer, weightBarContainer, gripBarContainer, transmissionBarContainer, Offset;
  OptionalRef<WindowPaneBatched> Background;

  std::array<Figure, 4> mCached;
  const PlayerProfile* mProfile = nullptr;  // only to be compared
  std::string mCarKey;
  bool mIsUpToDate = false;

  FIELDS(Component, StatBarTemplate, powerBarContainer, weightBarContainer, gripBarContainer,
         transmissionBarContainer, Offset, Background)
};

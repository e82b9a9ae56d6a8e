// The way into an online race. It is an empty screen, which stands on the stack while the loading overlay shows the two
// rivals (multiplayer_versus_screen.h).
#pragma once

#include <memory>

#include "ui/stack/screens/online_screens.h"
#include "ui/stack/vexa_screen.h"

class OpponentInfo;
struct PlayerReplay;

class MultiplayerVSDummy : public VexaScreen {
 public:
  static void BeginMultiplayerRace(const std::shared_ptr<OpponentInfo>& opponent);  // the next two
  static bool PreRaceConditionsMet();  // spends the fuel; without enough, it leads to where there is more
  static void TakeFuelAndStartRace(
      const std::shared_ptr<OpponentInfo>& opponent);  // once the gauge has shown it
  static void StartRace();

  static inline std::shared_ptr<PlayerReplay> ReplayData;  // of the opponent who was chosen last
  static inline bool LaunchingRace = false;

  ScreenKey ID() const override { return ScreenID::MultiplayerVSDummy; }
  void OnActivate(bool alreadyOnStack) override;
  bool HasBackButton() const override { return false; }
};

// The map's panel for online races.
//
// STAND-IN: there is no such panel, and nothing leads to it: no pins, no streak to reset, no league to start.
#include "screens/map/career_mode_map_event_select.h"
#include "screens/map/career_mode_map_screen.h"

bool CareerModeMapScreen::OpensOnline() {
  return false;  // while the garage is in its online mode, and online races are unlocked
}
void CareerModeMapScreen::MultiplayerPanelSetup() {
  GoToCarTier();
}
void CareerModeMapScreen::ResetStreak() {}
void CareerModeMapScreen::StartOnlineEvent(const RaceEventData&) {}
void CareerModeMapScreen::GoRaceOrGetCashZIZ() {}

void CareerModeMapEventSelect::PopulateMultiplayer() {}
void CareerModeMapEventSelect::KillTutorialMultiplayerPinBubbles() {}

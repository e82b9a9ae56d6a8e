/*
 * Compares the active profile with the last one at each frame, and looks up the first car again
 * when it has changed.
 */
#include "widgets/spare/game_setup_data.h"

#include "profile/player_profile.h"

COMPONENT(GameSetupData)

void GameSetupData::OnFrame() {
  const PlayerProfile* profile = PlayerProfile::Active();
  if (profile && std::exchange(mProfile, profile) != profile) ResetData();
}

void GameSetupData::ResetData() {
  const PlayerProfile* profile = PlayerProfile::Active();
  // Without a profile or a car, the previous key stays.
  if (profile && !profile->CarsOwned.empty()) CurrentCarID = profile->CarsOwned[0]->CarDBKey;
}

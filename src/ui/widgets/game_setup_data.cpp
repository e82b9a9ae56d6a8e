/*
 * Holds the ID of the current car and sets it to the first owned one when the active profile
 * changes, which OnFrame checks by polling.
 */
#include "ui/widgets/game_setup_data.h"

#include "profile/player_profile.h"
#include "profile/player_profile_manager.h"

COMPONENT(GameSetupData)

namespace {

Ref<GameSetupData> gInstance;

const PlayerProfile* ActiveProfile() {
  const PlayerProfileManager* profiles = PlayerProfileManager::Instance();
  return profiles ? profiles->ActiveProfile() : nullptr;
}

}  // namespace

GameSetupData* GameSetupData::Instance() {
  return gInstance;
}

void GameSetupData::OnCreate() {
  gInstance = this;
}

void GameSetupData::OnFrame() {
  const PlayerProfile* profile = ActiveProfile();
  // The exchange stores the new profile and compares the old one, so a change resets once.
  if (profile && std::exchange(mProfile, profile) != profile) ResetData();
}

void GameSetupData::ResetData() {
  const PlayerProfile* profile = ActiveProfile();
  // Without cars the old ID stays.
  if (profile && !profile->CarsOwned.empty()) CurrentCarID = profile->CarsOwned[0]->CarDBKey;
}

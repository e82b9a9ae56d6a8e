#include "widgets/spare/game_setup_data.h"

#include "profile/player_profile.h"

COMPONENT(GameSetupData)

namespace {

Ref<GameSetupData> gGameSetupData;

}  // namespace

Ref<GameSetupData> GameSetupData::IfThere() {
  return gGameSetupData;
}

void GameSetupData::OnCreate() {
  gGameSetupData = this;
}

void GameSetupData::OnFrame() {
  const PlayerProfile* profile = PlayerProfile::Active();
  if (profile && std::exchange(mProfile, profile) != profile) ResetData();
}

void GameSetupData::ResetData() {
  const PlayerProfile* profile = PlayerProfile::Active();
  if (profile && !profile->CarsOwned.empty()) CurrentCarID = profile->CarsOwned[0]->CarDBKey;
}

// Keeps the key of the car that the player owned first, for scenes that show one before anything else is
// known.
// Would be used by such a scene, on one of its objects.
#pragma once

#include "core/singleton.h"

class PlayerProfile;

class GameSetupData : public LastMade<GameSetupData> {
 public:
  void ResetData();  // looks again

  std::string CurrentCarID;

 private:
  void OnFrame() override;

  const PlayerProfile* mProfile = nullptr;  // the one last seen
};

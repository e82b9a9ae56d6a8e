// Keeps the key of the car that the player owned first, for scenes that show one before anything else is
// known.
// Would be used by such a scene, on one of its objects.
#pragma once

#include "engine/object/component.h"

class PlayerProfile;

class GameSetupData : public Component {
 public:
  static Ref<GameSetupData> Instance() { return &*IfThere(); }
  static Ref<GameSetupData> IfThere();

  void ResetData();  // looks again

  std::string CurrentCarID;

 private:
  void OnCreate() override;
  void OnFrame() override;

  const PlayerProfile* mProfile = nullptr;  // the one last seen
};

// Boots the game: an ordered list of steps, one in a frame, of which the heavy ones wait until the splash
// shows a still picture. What they make lives as long as the game, below the object "Persistence".
#pragma once

#include "boot/systems.h"
#include "engine/object/component.h"

// One step of the boot.
struct VexaIDInfo {
  const char* name;
  bool initTakesAWhile = false;
  std::vector<System*> makes;

  void callMe() const {
    for (System* system : makes) system->Make();
  }
};

class VexaInitialisation : public Component {
 public:
  static VexaInitialisation& Instance();  // made, with its object, when it is first asked for

  // Begins the boot: over many frames, or all of it at once. False when it has begun before.
  bool Init(bool asyncronous);
  bool Complete = false;
  bool okToGoBig = false;  // heavy work may run: nothing moves on the screen

  void Persist(SceneObject* object);
  static std::vector<VexaIDInfo> Initialisers();  // the steps, in their order
  void FinishInitialisation();                    // the last of them

 private:
  void OnAppPause(bool paused) override;
  Routine RunInitAsyncRoutine(std::vector<VexaIDInfo> steps);
  Routine SessionTimer(float interval);
  friend class VexaSystemOrder;
  Routine RunStartUpAsynchronousGameSystems();  // vexa_system_order.cpp

  bool mInitialising = false;
};

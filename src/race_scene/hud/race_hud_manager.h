// Owns what the player sees over the race: the HUD, and the effects that lie on the picture.
#pragma once

#include "engine/object/object.h"

class CarPhysics;
class SceneObject;

class RaceHUDManager : public PlainObject {
 public:
  static Ref<RaceHUDManager> Instance();
  static void Initialise() { Instance(); }

  // Makes what isn't there yet. The car must last until DestroyHUD, or until the scene ends.
  void CreateHUD(CarPhysics* humanPhysics, float raceDistance);
  void ResetHUD();  // for another start of the same race
  void DestroyHUD();
  void EnableVignette(bool enable);

  Ref<SceneObject> RaceHUD, WindLines, Dust, DustParticles, Sparks, Nitrous, Vignette;

 private:
  void CreateEffects();
};

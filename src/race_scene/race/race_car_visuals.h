// A car's companion in a race: binds it to the strip's lights and reflections, and shows its speed in blurred
// wheels and lamps that pass over the paint.
#pragma once

#include "engine/object/component.h"

class CarVisuals;
class ParaboloidReflectionRenderer;
class RaceCar;
class RaceEnvironmentSettings;

class RaceCarVisuals : public Component {
 public:
  // The player's car first: the opponent borrows its reflections, and has his lamps hidden by its body.
  void Setup(CarVisuals* visuals, RaceCar* car, bool isHuman);
  void Reset();  // for another run

  Ref<ParaboloidReflectionRenderer> ReflectionRenderer;

 private:
  void OnFrame() override;
  void OnDestroy() override;
  void TakeLights(RaceEnvironmentSettings& strip);
  void SetUpFlares(const RaceEnvironmentSettings& strip);
  void ApplyReflections(const RaceEnvironmentSettings& strip);
  void UseParaboloids(const RaceEnvironmentSettings& strip);

  static inline Ref<RaceCarVisuals> sPlayers;  // goes with his car

  Ref<CarVisuals> mVisuals;
  Ref<RaceCar> mCar;
  bool mIsOpponent = false;
  float mLastSpeedMph = -1;

  FIELDS(Component)
};

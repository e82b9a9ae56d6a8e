// The smoke of a race's tyres, as the race's states see it: set up on entering, told of each car in each step,
// and disposed of on leaving.
#pragma once

#include <vector>

#include "engine/object/asset.h"
#include "engine/object/scene_object.h"

class Camera;
class Material;
class Texture;
class TyreSmokeRenderer;

class TyreSmokeManager : public PlainObject {
 public:
  static Ref<TyreSmokeManager> Instance();

  // The wheels are the player's right and left, then the opponent's, which may be missing. The plane is a copy of
  // the template "TyreSmokePlane", and the manager's from here on.
  void Initialise(const std::vector<Ref<SceneObject>>& wheels, Camera* renderCamera, SceneObject* smokePlane,
                  float playerScale, float opponentScale);
  void UpdateTyreSmoke(bool ifPlayer, float wheelspin, float speed, float deltatime);  // speed in m/s
  void FlushParticles();
  bool DisposeRenderComponents();

  bool Initialised = false;
  Asset<Material> SmokeRenderMaterial, SmokePlaneMaterial;

 private:
  TyreSmokeManager();
  void UpdateOpponent(float speed, float deltatime);
  void UpdatePlayer(float wheelspin, float deltatime);
  void UpdateSmokePlane(float speed, float deltatime);

  Ref<TyreSmokeRenderer> mRenderer;
  Ref<SceneObject> mSmokePlane;
  Asset<Texture> mSmokeMaskTexture;
  float mPlayerAlpha = 0, mPlayerOldWheelspin = 0;
  float mPlayerXOffset = 0;  // of the plane's picture
  float mOpponentAlpha = 0;
  float mOpponentSmokeCounter = 0;  // how far the smoke of his start has faded, from 0 to 1
};

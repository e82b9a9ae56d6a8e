/*
 * Turns the wheelspin and speed of two cars into the values that one smoke renderer works with.
 * Initialise adds that renderer to the camera and must come before UpdateTyreSmoke has any effect.
 * The player's smoke follows his wheelspin and also drives the smoke plane, while the opponent's
 * follows a timer. DisposeRenderComponents clears it all for the next Initialise.
 */
#include "visuals/effects/tyre_smoke_manager.h"

#include "engine/draw/camera.h"
#include "visuals/effects/tyre_smoke_renderer.h"

Ref<TyreSmokeManager> TyreSmokeManager::Instance() {
  static auto* manager = new TyreSmokeManager;  // never torn down: its textures would outlast the window
  return manager;
}

TyreSmokeManager::TyreSmokeManager()
    : SmokeRenderMaterial(Material::Load("TyreSmoke")), mSmokeMaskTexture(Texture::Load("TyreSmokeMask")) {}

void TyreSmokeManager::Initialise(const std::vector<Ref<SceneObject>>& wheels, Camera* renderCamera,
                                  SceneObject* smokePlane, float playerScale, float opponentScale) {
  // Further calls are ignored until the components are disposed of. A call without a camera
  // changes nothing, so it can be repeated.
  if (Initialised || !renderCamera) return;
  mRenderer = renderCamera->Add<TyreSmokeRenderer>();
  mRenderer->Initialise(wheels, SmokeRenderMaterial, playerScale, opponentScale);
  mSmokePlane = smokePlane;
  if (const Ref plane = smokePlane ? smokePlane->GetBelow<Renderer>() : nullptr)
    SmokePlaneMaterial = plane->SharedMaterial();
  if (SmokePlaneMaterial) {
    SmokePlaneMaterial->SetFloat("_BlendMultiplier", 0);
    SmokePlaneMaterial->SetMainTexture(mSmokeMaskTexture);
  }
  Initialised = true;
}

void TyreSmokeManager::UpdateTyreSmoke(bool ifPlayer, float wheelspin, float speed, float deltatime) {
  if (!Initialised || !mRenderer) return;
  if (ifPlayer) {
    UpdatePlayer(wheelspin, deltatime);
    UpdateSmokePlane(speed, deltatime);
  } else {
    UpdateOpponent(speed, deltatime);
  }
  // Smoke billows around a car that stands, and is torn away from one that moves.
  TyreSmokeRenderer::Smoke& smoke = ifPlayer ? mRenderer->Player : mRenderer->Opponent;
  smoke.Alpha = ifPlayer ? mPlayerAlpha : mOpponentAlpha;
  // At speed 0 the drift is 2.25 and the lifetime 1.875 seconds. At 3 the drift has reached 0 and
  // the lifetime is 0.72, and from 25 on it stays at 0.5.
  smoke.WhiffleAmount = 1.5f * std::max(0.0f, 1.5f - 0.5f * speed);
  smoke.Lifetime = (smoke.WhiffleAmount + 1.5f) * 0.5f - Clamp(speed / 100, 0.0f, 0.25f);
}

// He smokes for the first four seconds of his run, whatever his tyres do.
void TyreSmokeManager::UpdateOpponent(float speed, float deltatime) {
  if (speed <= 0 || mOpponentSmokeCounter >= 1) return;
  mOpponentSmokeCounter += deltatime * 0.25f;
  mOpponentAlpha = std::max(0.0f, 1 - mOpponentSmokeCounter);
}

void TyreSmokeManager::UpdatePlayer(float wheelspin, float deltatime) {
  constexpr float kSmokesFrom = 0.1f;
  // Two updates in a row must reach the limit, so a single spike makes no smoke.
  const bool spins = wheelspin >= kSmokesFrom && mPlayerOldWheelspin >= kSmokesFrom;
  // Smoke reaches its limit of 0.5 in an eighth of a second and takes about 0.3 seconds to clear.
  mPlayerAlpha = Clamp(mPlayerAlpha + (spins ? 4.0f : -1.7f) * deltatime, 0.0f, 0.5f);
  mPlayerOldWheelspin = wheelspin;
}

void TyreSmokeManager::UpdateSmokePlane(float speed, float deltatime) {
  if (!SmokePlaneMaterial || !mSmokePlane) return;
  // The second term keeps the smoke moving even when the car stands.
  mPlayerXOffset += speed * 0.05f * deltatime + 0.65f * deltatime;
  SmokePlaneMaterial->SetFloat("_XOffset", mPlayerXOffset - mSmokePlane->Position().z * 0.37f);
  SmokePlaneMaterial->SetFloat("_BlendMultiplier", mPlayerAlpha * 1.75f);
}

void TyreSmokeManager::FlushParticles() {
  if (mRenderer) mRenderer->FlushParticles();
}

bool TyreSmokeManager::DisposeRenderComponents() {
  Initialised = false;
  DestroyNow(mSmokePlane);
  SmokePlaneMaterial = nullptr;
  mOpponentAlpha = mOpponentSmokeCounter = mPlayerAlpha = mPlayerOldWheelspin = mPlayerXOffset = 0;
  if (mRenderer) {
    // Cleared first, so the renderer has no smoke left to show if it still draws before it is
    // gone.
    mRenderer->Player.Alpha = mRenderer->Opponent.Alpha = 0;
    Destroy(std::exchange(mRenderer, nullptr));
  }
  return true;
}

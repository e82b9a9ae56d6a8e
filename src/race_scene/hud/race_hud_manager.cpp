#include "race_scene/hud/race_hud_manager.h"

#include "engine/draw/shader.h"
#include "engine/object/template.h"
#include "race_scene/hud/race_hud_controller.h"

Ref<RaceHUDManager> RaceHUDManager::Instance() {
  static RaceHUDManager manager;
  return &manager;
}

void RaceHUDManager::CreateHUD(CarPhysics* humanPhysics, float raceDistance) {
  if (!RaceHUD) {
    RaceHUD = BuildTemplate("Templates/RaceHUD");
    RaceHUDController::Instance()->Reset(humanPhysics, raceDistance);
  }
  RaceHUDController::Instance()->HookupGearEvents();
  CreateEffects();
}

void RaceHUDManager::CreateEffects() {
  // STAND-IN: dust, wind lines, sparks and the vignette.
}

void RaceHUDManager::ResetHUD() {
  RaceHUDController::Instance()->Restart();
  // STAND-IN: bubbles are not dismissed.
}

// At once: the cars go in the same frame, and the HUD must not read them again.
void RaceHUDManager::DestroyHUD() {
  for (SceneObject* object : {RaceHUD, WindLines, Dust, DustParticles, Sparks, Vignette}) DestroyNow(object);
}

void RaceHUDManager::EnableVignette(bool enable) {
  if (Vignette) Vignette->SetActive(enable);
}

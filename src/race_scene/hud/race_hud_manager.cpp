/*
 * Builds the race HUD and the screen effects from templates, and takes them down together.
 * CreateHUD may be called again: it builds just what is missing, so nothing is doubled. The HUD
 * has to stand before its controller is reset and the gear events are hooked up, which is why the
 * effects come last.
 */
#include "race_scene/hud/race_hud_manager.h"

#include "engine/object/template.h"
#include "platform/detail_allowed.h"
#include "race_scene/hud/race_hud_controller.h"
#include "ui/popups/bubble_manager.h"

Ref<RaceHUDManager> RaceHUDManager::Instance() {
  static RaceHUDManager manager;
  return &manager;
}

void RaceHUDManager::CreateHUD(CarPhysics* humanPhysics, float raceDistance) {
  // While a HUD stands, another call ignores its car and distance; the controller keeps those of
  // the call that built it.
  if (!RaceHUD) {
    RaceHUD = BuildTemplate("Templates/RaceHUD");
    RaceHUDController::Instance()->Reset(humanPhysics, raceDistance);
  }
  RaceHUDController::Instance()->HookupGearEvents();
  CreateEffects();
}

void RaceHUDManager::CreateEffects() {
  const auto create = [](Ref<SceneObject>& effect, std::string_view path, EnvShaderLOD least) {
    // Below the needed detail level the reference stays empty, so code that uses an effect must
    // expect null, as EnableVignette does.
    if (!effect && IsDetailAllowed(least)) effect = BuildTemplate(path);
  };
  create(Dust, "vfx_Racing_Dust", EnvShaderLOD::High);
  create(DustParticles, "vfx_Racing_Dust_Particles", EnvShaderLOD::High);
  create(Vignette, "Templates/HUDVignette", EnvShaderLOD::High);
  create(WindLines, "vfx_Wind_Lines", EnvShaderLOD::Med);
  // No detail check here: this one is built at any level.
  if (!Nitrous) Nitrous = BuildTemplate("vfx_Nitrous");
  create(Sparks, "vfx_Racing_Sparks", EnvShaderLOD::Med);
}

void RaceHUDManager::ResetHUD() {
  RaceHUDController::Instance()->Restart();
  BubbleManager::Instance()->DismissMessages();
}

// At once: the cars go in the same frame, and the HUD must not read them again.
void RaceHUDManager::DestroyHUD() {
  for (SceneObject* object : {RaceHUD, WindLines, Dust, DustParticles, Sparks, Nitrous, Vignette})
    DestroyNow(object);
}

void RaceHUDManager::EnableVignette(bool enable) {
  if (Vignette) Vignette->SetActive(enable);
}

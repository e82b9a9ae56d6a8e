/*
 * Waits until the main camera draws with the race no longer before its enter state, then hooks
 * itself to the end of that camera's draw. There it draws everything once and empties the pools.
 */
#include "race_scene/strip/race_warm_up.h"

#include "engine/app/working_memory.h"
#include "engine/draw/camera.h"
#include "engine/draw/render_target.h"
#include "engine/draw/renderer.h"
#include "engine/draw/warm_up.h"
#include "engine/object/world.h"
#include "race_scene/race_controller.h"
#include "visuals/effects/tyre_smoke_manager.h"

COMPONENT(RaceWarmUp)

void RaceWarmUp::OnDraw(Camera& camera) {
  const Ref race = RaceController::Instance();
  if (&camera != Camera::Main() || !race || race->Machine().StateBefore(RaceStateEnum::enter)) return;
  camera.AfterDraw.Add(this, &RaceWarmUp::DrawEverything);
  // Keeps OnDraw from adding the hook again in the next frame.
  SetEnabled(false);
}

void RaceWarmUp::DrawEverything(Camera& camera) {
  camera.AfterDraw.Remove(this, &RaceWarmUp::DrawEverything);
  DrawAtNoSize(World::FindAll<Renderer>(true));
  if (const Ref smoke = TyreSmokeManager::Instance(); smoke->Initialised)
    DrawAtNoSize(*smoke->SmokeRenderMaterial);
  RenderTarget::EmptyPool();
  WorkingMemory::GiveBack();
}

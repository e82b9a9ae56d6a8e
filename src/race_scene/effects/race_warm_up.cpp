/*
 * Waits for the right frame in OnDraw, then has DrawEverything run once, after the main camera has
 * drawn. Both steps undo themselves: OnDraw disables the component, and DrawEverything leaves the
 * camera's list.
 */
#include "race_scene/effects/race_warm_up.h"

#include "engine/app/working_memory.h"
#include "engine/draw/camera.h"
#include "engine/draw/pictures/stored_picture.h"
#include "engine/draw/render_target.h"
#include "engine/draw/renderer.h"
#include "engine/draw/same_picture.h"
#include "engine/kit/warm_up.h"
#include "engine/object/world.h"
#include "race_scene/race/race_controller.h"
#include "visuals/car/car_visuals.h"
#include "visuals/effects/tyre_smoke_manager.h"

COMPONENT(RaceWarmUp)

void RaceWarmUp::OnDraw(Camera& camera) {
  const Ref race = RaceController::IfThere();
  if (&camera != Camera::Main() || !race || race->Machine().StateBefore(RaceStateEnum::enter)) return;
  if (!SamePicture::IsTimeForOnce()) return;
  camera.AfterDraw.Add(this, &RaceWarmUp::DrawEverything);
  // Otherwise the next frame would add the handler again.
  SetEnabled(false);
}

void RaceWarmUp::DrawEverything(Camera& camera) {
  // Must go, or the whole scene would be drawn once more after each frame.
  camera.AfterDraw.Remove(this, &RaceWarmUp::DrawEverything);
  DrawAtNoSize(World::FindAll<Renderer>(true));
  if (const Ref smoke = TyreSmokeManager::Instance(); smoke->Initialised)
    DrawAtNoSize(*smoke->SmokeRenderMaterial);
  // The cars have been painted, and are hardly ever painted anew in a race.
  for (const CarVisuals* car : World::FindAll<CarVisuals>())
    for (const Asset<Texture>& paint : {car->MaskTexture(), car->RustTexture})
      if (auto* stored = dynamic_cast<StoredPicture*>(paint.Get())) stored->LetGo();
  // Memory is given back last, after the drawing above has made its own use of it.
  RenderTarget::EmptyPool();
  WorkingMemory::GiveBack();
}

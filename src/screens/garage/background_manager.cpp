/*
 * Puts the garage or the showroom behind the current screen. Each opening screen passes its
 * background type to ShowBackground, which ignores a repeat and otherwise switches rooms. The
 * garage is built once and then hidden and shown, while the showroom is built on demand and
 * destroyed with its car and livery slots when another background follows. Two signals from the
 * clean-down manager free the garage alone, or everything.
 */
#include "screens/garage/background_manager.h"

#include "assets/async_switching.h"
#include "engine/base/at_start.h"
#include "engine/draw/mesh_renderer.h"
#include "engine/kit/warm_up.h"
#include "engine/object/scenes.h"
#include "engine/object/template.h"
#include "race_scene/cameras/sequence_manager.h"
#include "race_scene/race/clean_down_manager.h"
#include "screens/garage/garage_car_visuals_settings.h"
#include "ui/stack/base_screen.h"
#include "ui/stack/scene_load_manager.h"
#include "ui/stack/screen_manager.h"

namespace {

// What would hold up the way into the garage or the showroom, for as long as the frontend is there.
std::vector<Asset<Template>> gWarmedUp;

// "Garage" becomes "GarageLow" when the low-detail environments are wanted, and stays "Garage"
// otherwise.
std::string RoomName(const std::string& room) {
  return SceneLoadManager::ShouldUseUseLowLodFrontendEnvironments() ? room + "Low" : room;
}

// Its controllers stand on its root or below, so they are made here and sleep with it.
Ref<SceneObject> BuildHiddenRoom(const std::string& kind) {
  const std::string name = RoomName(kind);
  const Ref<SceneObject> room = BuildTemplate("Environments/" + name);
  room->SetName(name);
  room->SetActive(false);
  return room;
}

void CollectSequences() {
  if (const Ref sequences = SequenceManager::IfThere()) sequences->SetupSequences();
}

}  // namespace

AT_START {
  ScreenManager::ScreenOpening.Add(+[](BaseScreen* screen) {
    // Without force, consecutive screens with the same background cause no switch.
    BackgroundManager::Instance()->ShowBackground(screen->ScreenBackground, false);
  });
  CleanDownManager::FrontendNotNeeded.Add(+[] { BackgroundManager::Instance()->UnloadAll(); });
  CleanDownManager::GarageNotNeeded.Add(+[] { BackgroundManager::Instance()->UnloadGarage(); });
}

Ref<BackgroundManager> BackgroundManager::Instance() {
  static BackgroundManager manager;
  return &manager;
}

void BackgroundManager::Load() {
  if (Scenes::Current() != "Frontend") return;
  LoadGarage();
  DrawAtNoSize(mGarage->GetAllBelow<Renderer>(true));
  // Keeping the assets in this list holds on to them until UnloadAll clears it.
  gWarmedUp = {LoadWarmedUp("Environments/" + RoomName("Showroom")), LoadWarmedUp("Cars/Common/Car")};
}

void BackgroundManager::ShowBackground(BackgroundType type, bool force) {
  // The type is stored before either test. One that was asked for outside the frontend therefore
  // counts as current afterwards, and takes force to be shown.
  if (std::exchange(mCurrent, type) == type && !force) return;
  if (!SceneLoadManager::IsIn(SceneLoadManager::Scene::Frontend)) return;
  SetMeshesForBackground(type == BackgroundType::Showroom, type == BackgroundType::Garage);
}

void BackgroundManager::SetMeshesForBackground(bool showroom, bool garage) {
  // For a type that is neither room, both flags are false: the garage is hidden and the showroom
  // freed.
  if (mGarage && !garage) mGarage->SetActive(false);
  if (showroom) return EnableShowroomScene();
  // This must come before the garage is enabled, because unloading the showroom clears the
  // sequence manager, and would take the garage's newly collected sequences with it.
  UnloadShowroom();
  ClearShowroomSlot();
  if (garage) EnableGarageScene();
}

void BackgroundManager::UnloadAll() {
  Lightmaps::Set({});
  gWarmedUp.clear();
  UnloadShowroom();
  UnloadGarage();
  ClearShowroomSlot();
}

// ---- The garage

void BackgroundManager::LoadGarage() {
  if (!mGarage) mGarage = BuildHiddenRoom("Garage");
  UpdateGarageLightmap();
}

void BackgroundManager::EnableGarageScene() {
  // Builds the garage again if it was unloaded, and renews its lightmap on each way in.
  LoadGarage();
  mGarage->SetActive(true);
  // Comes after SetActive, since the room's controllers sleep until then.
  CollectSequences();
}

// Only the garage's own: the showroom has the same shaders, and a light of its own.
void BackgroundManager::UpdateGarageLightmap() {
  if (!mGarage) return;
  Lightmaps::Set({});
  const Asset<Texture> light = GarageCarVisualsSettings::Instance()->Lightmap();
  for (const MeshRenderer* renderer : mGarage->GetAllBelow<MeshRenderer>(true))
    for (const Asset<Material>& material : renderer->Materials)
      if (material->Has("_LightMap")) material->SetTexture("_LightMap", light);
}

void BackgroundManager::UnloadGarage() {
  DestroyNow(mGarage);
}

// ---- The showroom

void BackgroundManager::EnableShowroomScene() {
  if (!mShowroom) mShowroom = BuildHiddenRoom("Showroom");
  mShowroom->SetActive(true);
  CollectSequences();
}

void BackgroundManager::UnloadShowroom() {
  if (!mShowroom) return;
  mShowroom->SetActive(false);
  // The sequences are cleared while the room still exists, so they don't outlive it.
  if (const Ref sequences = SequenceManager::IfThere()) sequences->ClearSequences();
  DestroyNow(mShowroom);
}

void BackgroundManager::ClearShowroomSlot() {
  using Slot = AsyncBundleSlotDescription;
  const Ref slots = AsyncSwitching::Instance();
  // One filled slot is enough to clear both. With both empty, the clean-down manager isn't told
  // anything.
  if (!slots->CurrentObject(Slot::ShowroomCar) && !slots->CurrentObject(Slot::ShowroomLivery)) return;
  slots->ClearSlot(Slot::ShowroomCar);
  slots->ClearSlot(Slot::ShowroomLivery);
  CleanDownManager::Instance()->OnShowroomSlotClear();
}

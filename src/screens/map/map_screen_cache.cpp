/*
 * Builds the city and one parent object for each panel, and keeps them across scenes, so that
 * later visits find them ready. Load makes it all, hidden, and the getters then hand out the
 * parts. SetMapPositions fits them to the screen at loading and at each resize, OnEnterMap labels
 * the locked tiers, and SetupMesh shifts and tints the ground. The state is shared by the whole
 * file and lasts until Unload, which the clean-down of frontend or garage calls.
 */
#include "screens/map/map_screen_cache.h"

#include <array>

#include "career/race_event_query.h"
#include "engine/app/screen.h"
#include "engine/base/at_start.h"
#include "engine/draw/mesh_renderer.h"
#include "engine/kit/warm_up.h"
#include "engine/object/template.h"
#include "race_scene/race/clean_down_manager.h"
#include "screens/map/pins/tier_locked_graphic.h"
#include "texts/localisation_manager.h"
#include "ui/cameras/gui_camera.h"

namespace {

constexpr float kDistrictWidth = 6.4f;  // in the city's own units

struct Panel {
  Ref<SceneObject> Parent;
  Ref<TierLockedGraphic> Locked;
};
Ref<SceneObject> gMap, gContainer;
Ref<MeshRenderer> gGround;
std::array<Panel, MapScreenCache::MapPanes> gPanels;  // by the number of the tier; 0 is online
std::vector<Asset<Material>> gMaterials;
std::vector<AssetBase> gKept;

// One copy serves all who shared a material, so that tinting leaves the template's own alone.
void CopyMaterials() {
  std::map<const Material*, Asset<Material>> copies;
  for (MeshRenderer* renderer : gContainer->GetAllBelow<MeshRenderer>(true))
    for (Asset<Material>& material : renderer->Materials) {
      // The first look at a material leaves an empty entry, which is filled with a copy; later
      // renderers with the same original find that copy. gMaterials keeps the copies for SetupMesh
      // to tint.
      Asset<Material>& copy = copies[material.Get()];
      if (!copy) copy = gMaterials.emplace_back(material->Copy());
      material = copy;
    }
}

// What every visit shows, and would else read from the disk.
void KeepWhatPanelsShow() {
  for (const char* path : {"Screens/CareerModeMapScreen", "Career/EventPane", "Career/EventPin"})
    gKept.push_back(LoadWarmedUp(path));
  for (int tier = 1; tier < MapScreenCache::MapPanes; ++tier)
    for (const char* path :
         {"Map_Screen/map_tier_image_glow_0{0}", "Career/HighResPins/CrewPins/crew_leader_pin_{0}"})
      if (const Asset<Texture> picture = Texture::Load(Format(path, tier))) {
        HandOver(*picture);
        gKept.push_back(picture);
      }
}

}  // namespace

AT_START {
  CleanDownManager::FrontendNotNeeded.Add(&MapScreenCache::Unload);
  CleanDownManager::GarageNotNeeded.Add(&MapScreenCache::Unload);
}

Ref<SceneObject> MapScreenCache::Map() {
  return gMap;
}
Ref<SceneObject> MapScreenCache::MapMeshContainer() {
  return gContainer;
}
Ref<MeshRenderer> MapScreenCache::MapMeshFilter() {
  return gGround;
}
Ref<SceneObject> MapScreenCache::GetMapTransform(int panel) {
  // Panels count from -1 for online, the array from 0: online is at index 0 and the first tier,
  // panel 0, at index 1. A panel outside the array throws.
  return gPanels.at(static_cast<size_t>(panel + 1)).Parent;
}

void MapScreenCache::Load() {
  if (gMap) return;
  // If the map was destroyed from elsewhere, its resize handler and materials are still here.
  // Removing them first keeps the handler from being added twice and old copies from being tinted.
  Unload();  // what is left of one that went with its screen
  gMap = new SceneObject("Maps");
  gMap->SetLayerOfAll("GUI");
  gMap->SetActive(false);
  gContainer = BuildTemplate("Map_Screen/Map_Screen_Object", gMap);
  gGround = gContainer->GetBelow<MeshRenderer>(true);
  gContainer->SetActive(false);
  for (size_t i = 0; i < gPanels.size(); ++i) {
    Panel& panel = gPanels[i];
    panel.Parent = new SceneObject(i == 0 ? "MultiplayerParent" : Format("TierParent{0}", i), gMap);
    panel.Locked = BuildTemplate("Career/TierLockedGraphic", panel.Parent)->Get<TierLockedGraphic>();
    panel.Locked->Owner()->SetActive(false);
  }
  gMap->KeepAcrossScenes();
  Screen::Resized.Add(&SetMapPositions);
  // Called once by hand, because the handler just added runs only at the next resize.
  SetMapPositions();
  CopyMaterials();
  KeepWhatPanelsShow();
  DrawAtNoSize(gContainer->GetAllBelow<Renderer>(true));
}

void MapScreenCache::Unload() {
  Screen::Resized.Remove(&SetMapPositions);
  gMaterials.clear();
  gKept.clear();
  if (gMap) DestroyNow(gMap);
}

// The city grows with the screen's width, so that each district lies under its panel.
void MapScreenCache::SetMapPositions() {
  if (!gMap) return;
  const float width = GUICamera::ScreenWorldWidth();
  // With a screen 8 wide, online stands at -8, the first tier at 0 and the second at 8. The city
  // is scaled by 8 / 6.4 = 1.25, so one district is as wide as one panel.
  for (int panel = -1; panel < MapPanes - 1; ++panel)
    GetMapTransform(panel)->SetLocalPosition(static_cast<float>(panel) * width, 0, 1);
  gContainer->SetLocalScale(width / kDistrictWidth);
}

void MapScreenCache::OnEnterMap(float paneWidth) {
  // One is added to get from the enum to the tier's number: with TIER_2 unlocked, whose value is
  // 1, open is 2 and the labels from tier 3 on are shown. Online, at 0, is never above it.
  const int open = static_cast<int>(RaceEventQuery::HighestUnlockedClass()) + 1;
  const Vector3 place((GUICamera::ScreenWorldWidth() - paneWidth) / 2, -GUICamera::ScreenWorldHeight() / 2,
                      -0.1f);
  for (int tier = 0; tier < MapPanes; ++tier) {
    const Ref label = gPanels[static_cast<size_t>(tier)].Locked;
    if (!label) continue;
    label->Owner()->SetActive(tier > open);
    if (tier <= open) continue;
    label->Setup(ToUpper(LocalisationManager::Translate(Format("TEXT_TIER_{0}", tier))));
    label->Owner()->SetLocalPosition(place);
  }
}

void MapScreenCache::SetupMesh(float offset, const Colour& tint) {
  if (!gGround) return;
  gGround->Owner()->SetLocalPosition(offset, 0, 0);
  // The tint is written only where it differs, so calling this again with the same colour changes
  // no material.
  for (const Asset<Material>& material : gMaterials)
    if (material->GetColour("_Tint") != tint) material->SetColour("_Tint", tint);
}

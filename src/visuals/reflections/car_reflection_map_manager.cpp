/*
 * Keeps one table of places for the whole program, with the names of their pictures and what is
 * loaded. The getters load on first use and then return the same picture; the unloaders empty the
 * table's entry, so the next request loads again. Low memory devices get the first of the two
 * cubemap names.
 */
#include "visuals/reflections/car_reflection_map_manager.h"

#include "engine/kit/warm_up.h"
#include "platform/base_device.h"

namespace {

const std::string kFolder = "CarReflectionTextures/";

struct Place {
  const char *LowMemory, *HighMemory, *Scroll = nullptr;
  Asset<Cubemap> LoadedCubemap{};
  Asset<Texture> LoadedScroll{};
};

Place& At(ReflectionTexType type) {
  // The rows must stay in the order of ReflectionTexType, whose value is the index. A value past
  // the end throws.
  static std::array<Place, 5> places{{
      {"Showroom_Reflection_Low", "Showroom_Reflection_High"},
      {"Garage_Reflection_Low", "Garage_Reflection_High"},
      {"Race_Downtown_Reflection", "Race_Downtown_Reflection", "Race_Downtown_Scroll"},
      {"Race_Multiplayer_Reflection", "Race_Multiplayer_Reflection", "Race_Multiplayer_Scroll"},
      {"Garage_Multi_Reflection_Low", "Garage_Multi_Reflection_High"},
  }};
  return places.at(static_cast<size_t>(type));
}

}  // namespace

std::string CarReflectionMapManager::GetCubemapName(ReflectionTexType type) {
  return kFolder +
         (BaseDevice::ActiveDevice()->IsLowMemoryDevice() ? At(type).LowMemory : At(type).HighMemory);
}

Asset<Cubemap> CarReflectionMapManager::GetLoadedCubemap(ReflectionTexType type) {
  Place& place = At(type);
  // A failed load leaves this empty, so the next call tries again.
  if (place.LoadedCubemap) return place.LoadedCubemap;
  place.LoadedCubemap = Cubemap::Load(GetCubemapName(type));
  if (place.LoadedCubemap) HandOver(*place.LoadedCubemap);
  return place.LoadedCubemap;
}

void CarReflectionMapManager::UnloadCubemap(ReflectionTexType type) {
  At(type).LoadedCubemap = nullptr;
}

Asset<Texture> CarReflectionMapManager::GetLoadedScrollTex(ReflectionTexType type) {
  Place& place = At(type);
  // Places without a scroll name return an empty texture and load nothing.
  if (!place.LoadedScroll && place.Scroll) place.LoadedScroll = Texture::Load(kFolder + place.Scroll);
  return place.LoadedScroll;
}

void CarReflectionMapManager::UnloadScrollTex(ReflectionTexType type) {
  At(type).LoadedScroll = nullptr;
}

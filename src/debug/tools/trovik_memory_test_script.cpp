/*
 * Takes stock of materials, renderers, textures and active objects and logs each group with its
 * count. OnStart reaches Log through two routines, which wait three seconds and then one more
 * frame, while LogNow gets there directly. Materials and textures are gathered from several
 * sources into sets, so that one found twice counts once.
 */
#include "debug/tools/trovik_memory_test_script.h"

#include <set>

#include "engine/base/log.h"
#include "engine/base/text.h"
#include "engine/draw/pictures/texture.h"
#include "engine/draw/renderer.h"
#include "engine/draw/shading/material.h"
#include "engine/kit/sprite.h"
#include "engine/object/loaded_assets.h"
#include "engine/object/world.h"

COMPONENT(TrovikMemoryTestScript)

namespace {

using Lines = std::vector<std::string>;

// The count is passed separately because the lines may be fewer: for textures it covers all, but
// only large ones are listed.
void Write(const char* what, size_t count, const Lines& lines) {
  LogInfo("Log() Found {0}: {1}", what, count);
  for (const std::string& line : lines) LogInfo(line);
}

template <class T>
std::set<const T*> Loaded() {
  std::set<const T*> all;
  for (const auto& asset : LoadedAssets(KeyOf<T>())) all.insert(static_cast<const T*>(asset.get()));
  return all;
}

// An inactive object is left out with everything below it. Paths read like "UI > Menu > Title".
void AddPaths(const SceneObject& object, const std::string& above, Lines& paths) {
  if (!object.IsActive()) return;
  paths.push_back(above + object.Name());
  for (const SceneObject* child : object.Children()) AddPaths(*child, above + object.Name() + " > ", paths);
}

}  // namespace

void TrovikMemoryTestScript::OnStart() {
  LogInfo("The memory test has started");
  StartRoutine(LogASyncWait(3));
}

Routine TrovikMemoryTestScript::LogASyncWait(float zDelay) {
  co_await Seconds(zDelay);
  Instance->StartRoutine(Instance->LogASync());
}

// Assets go with their last holder, and holders at the end of a frame.
Routine TrovikMemoryTestScript::LogASync() {
  co_await NextFrame();
  Log();
}

void TrovikMemoryTestScript::Log() {
  // What code has made has no path, and is found through whoever shows it.
  std::set<const Material*> materials = Loaded<Material>();
  std::set<const Texture*> textures = Loaded<Texture>();
  Lines materialNames, rendererNames, largeTextures, paths;
  for (const Renderer* renderer : World::FindAll<Renderer>(true)) {
    rendererNames.push_back(renderer->Owner()->Name());
    for (const Asset<Material>& material : renderer->Materials) materials.insert(material.Get());
    if (const auto* sprite = dynamic_cast<const Sprite*>(renderer)) textures.insert(sprite->Picture.Get());
  }
  // Empty material slots have put a null into the set, which must go before the loop below uses
  // each entry.
  materials.erase(nullptr);
  for (const Material* material : materials) {
    materialNames.push_back(material->Name());
    // Runs once the set of materials is complete, so that textures of materials found only through
    // renderers are counted too.
    if (material->Has("_MainTex")) textures.insert(material->MainTexture().Get());
  }
  textures.erase(nullptr);
  // Only the width decides: 512 by 16 is listed, 256 by 1024 is not.
  for (const Texture* texture : textures)
    if (texture->Width() > 256)
      largeTextures.push_back(Format("{0} {1}, {2}", texture->Name(), texture->Width(), texture->Height()));
  for (const SceneObject* root : World::Roots()) AddPaths(*root, "", paths);
  // The sets are ordered by address, which can differ between runs. Sorting the names makes two
  // logs comparable.
  std::ranges::sort(materialNames);
  std::ranges::sort(largeTextures);

  Write("Materials", materials.size(), materialNames);
  Write("Renderers", rendererNames.size(), rendererNames);
  Write("Textures", textures.size(), largeTextures);
  Write("SceneObjects", paths.size(), paths);
}

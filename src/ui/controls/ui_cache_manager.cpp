/*
 * Hands out copies of UI templates from pools, and builds a new one when no pool can help.
 * CreateInstances gathers and fills the pools below this object; until then GetItem builds each
 * copy afresh.
 */
#include "ui/controls/ui_cache_manager.h"

#include "engine/object/template.h"
#include "ui/controls/ui_cache.h"

COMPONENT(UICacheManager)

namespace {

Ref<UICacheManager> gUICacheManager;

}  // namespace

void UICacheManager::Create() {
  BuildTemplate("UICacheManager");
}

Ref<UICacheManager> UICacheManager::Instance() {
  if (!gUICacheManager) {
    auto* object = new SceneObject("UICacheManager");
    object->SetLayerOfAll("GUI");
    object->KeepAcrossScenes();
    // The global is set by OnCreate, not here. A manager made this way has no pools below it.
    object->Add<UICacheManager>();
  }
  return gUICacheManager;
}

void UICacheManager::OnCreate() {
  gUICacheManager = this;
}

void UICacheManager::CreateInstances() {
  if (!CachingEnabled) return;
  mPools.clear();
  for (UICache* pool : Owner()->GetAllBelow<UICache>()) {
    pool->Initialise();
    mPools.emplace_back(pool);
  }
}

void UICacheManager::DestroyInstances() {
  for (UICache* pool : mPools) pool->Destroy();
  mPools.clear();
}

Ref<SceneObject> UICacheManager::GetItem(std::string_view path, bool autoRelease) {
  for (UICache* pool : mPools) {
    if (pool->templatePathToCache != path) continue;
    // An empty pool doesn't end the search, as another may hold the same template.
    if (SceneObject* item = autoRelease ? pool->GetItem() : pool->GetItemManualRelease()) return item;
  }
  // Belongs to no pool, so ReleaseAutoItems passes it by and ReleaseItem destroys it.
  return BuildTemplate(path, Owner());
}

void UICacheManager::ReleaseAutoItems() {
  for (UICache* pool : mPools) pool->ReleaseAutoItems();
}

void UICacheManager::ReleaseItem(SceneObject* item) {
  for (UICache* pool : mPools)
    if (pool->ReleaseManualItem(item)) return;
  Destroy(item);
}

#include "ui/controls/ui_cache.h"

#include "ui/controls/runtime_button.h"

COMPONENT(UICache)

void UICache::Initialise() {
  Destroy();
  mOutUntilScreenChange.clear();
  mOutByHand.clear();
  mTemplate = Assets::Load<Template>(templatePathToCache);
  for (int i = 0; mTemplate && i < numElements; ++i) {
    mFree.emplace_back(mTemplate->Build(Owner()));
    mFree.back()->SetActive(false);
  }
}

void UICache::Destroy() {
  for (SceneObject* item : mFree) ::Destroy(item);
  mFree.clear();
  mTemplate = nullptr;
}

SceneObject* UICache::Take(Items& out) {
  if (mFree.empty()) return nullptr;
  out.push_back(mFree.back());
  mFree.pop_back();
  out.back()->SetActive(true);
  return out.back();
}

// The next holder sets its texts and its look anew; what it would call is forgotten at once.
void UICache::PutBack(SceneObject* item) {
  for (RuntimeButton* button : item->GetAll<RuntimeButton>()) button->SetCallback(nullptr, {});
  item->SetActive(false);
  item->SetParent(Owner(), false);
  mFree.emplace_back(item);
}

// The last one out is the first to go out again.
void UICache::ReleaseAutoItems() {
  for (Items out = std::exchange(mOutUntilScreenChange, {}); !out.empty(); out.pop_back())
    if (SceneObject* item = out.back()) PutBack(item);
}

bool UICache::ReleaseManualItem(SceneObject* item) {
  if (!item || std::erase(mOutByHand, Ref<SceneObject>(item)) == 0) return false;
  PutBack(item);
  return true;
}

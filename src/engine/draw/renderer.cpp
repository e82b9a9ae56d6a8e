/*
 * Keeps the list of renderers that may be drawn, their materials and their bounds, which are
 * reckoned only when asked for after a change.
 */
#include "engine/draw/renderer.h"

#include "engine/draw/renderer_list.h"
#include "engine/object/time.h"

COMPONENT(Renderer)

std::vector<Renderer*>& AllRenderers() {
  static auto* all = new std::vector<Renderer*>;
  return *all;
}

// In the list exactly while it can be seen, but for its own switch and the cameras.
void Renderer::ActivityChanged() {
  std::vector<Renderer*>& all = AllRenderers();
  const bool belongs = !IsDestroyed() && Owner()->IsActive() && (IsEnabled() || DrawsWhenOff());
  if (belongs == (mListIndex >= 0)) return;
  if (belongs) {
    static uint32_t sBirths = 0;
    // Given on first entering the list and kept when it leaves and comes back.
    if (!mBirth) mBirth = ++sBirths;
    mListIndex = static_cast<int>(all.size());
    all.push_back(this);
  } else {
    // The last one fills the gap, so nothing else moves: when number 1 of four leaves, number 3
    // becomes number 1. If it is the last itself, this changes nothing.
    all.back()->mListIndex = mListIndex;
    all[static_cast<size_t>(mListIndex)] = all.back();
    all.pop_back();
    mListIndex = -1;
  }
}

Asset<Material> Renderer::SharedMaterial(size_t index) const {
  return index < Materials.size() ? Materials[index] : nullptr;
}

void Renderer::SetSharedMaterial(Asset<Material> material, size_t index) {
  if (Materials.size() <= index) Materials.resize(index + 1);
  Materials[index] = std::move(material);
}

Material* Renderer::OwnMaterial(size_t index) {
  if (index >= Materials.size() || !Materials[index]) return nullptr;
  if (mOwn.size() <= index) mOwn.resize(index + 1);
  // True also when another material was set since the last copy; then that one is copied.
  if (mOwn[index].lock() != Materials[index].Shared()) {
    Materials[index] = Materials[index]->Copy();
    mOwn[index] = Materials[index].Shared();
  }
  return Materials[index].Get();
}

const Bounds& Renderer::WorldBounds() const {
  if (mBoundsValid && mPlaceVersion == Owner()->PlaceVersion()) return mWorldBounds;
  // After a mere move the local bounds still hold, and only the box in the world is made anew.
  if (!mBoundsValid) mLocalBounds = LocalBounds();
  mWorldBounds = Moved(mLocalBounds, Owner()->WorldMatrix());
  mPlaceVersion = Owner()->PlaceVersion();
  mBoundsValid = true;
  return mWorldBounds;
}

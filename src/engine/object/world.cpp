#include "engine/object/world.h"

#include <algorithm>
#include <unordered_set>

#include "engine/object/time.h"

// ---- Lists of components that have a hook, in the order in which the components were created

class HookList {
 public:
  explicit HookList(Hook hook) : mBit(1u << static_cast<int>(hook)) {}

  void Add(Component* component) {
    if (!(component->mClass->Hooks & mBit)) return;
    component->mWanted |= mBit;
    if (component->mListed & mBit) return;  // it left and came back before the list was cleaned
    component->mListed |= mBit;
    mNew.push_back(component);
  }
  // The entry itself goes with the next cleaning, so that a pass over the list isn't disturbed.
  void Remove(Component* component) {
    if (!(component->mWanted & mBit)) return;
    component->mWanted &= ~mBit;
    mDirty = true;
  }
  // Those who join meanwhile wait for the next pass. One pass may run inside another: a camera that draws for
  // another one.
  template <class F>
  void ForEach(F call) {
    if (mPasses++ == 0) Merge();
    const size_t count = mItems.size();
    for (size_t i = 0; i < count; ++i)
      if ((mItems[i]->mWanted & mBit) && mItems[i]->mStarted) call(mItems[i]);
    --mPasses;
  }
  void Clean() {
    if (!mDirty) return;
    Merge();
    std::erase_if(mItems, [this](Component* component) {
      if (component->mWanted & mBit) return false;
      component->mListed &= ~mBit;
      return true;
    });
    mDirty = false;
  }

 private:
  static bool Before(const Component* a, const Component* b) { return a->mOrder < b->mOrder; }
  void Merge() {
    if (mNew.empty()) return;
    if (!std::is_sorted(mNew.begin(), mNew.end(), Before)) std::sort(mNew.begin(), mNew.end(), Before);
    const auto middle = static_cast<std::ptrdiff_t>(mItems.size());
    const bool inOrder = mItems.empty() || Before(mItems.back(), mNew.front());
    mItems.insert(mItems.end(), mNew.begin(), mNew.end());
    if (!inOrder) std::inplace_merge(mItems.begin(), mItems.begin() + middle, mItems.end(), Before);
    mNew.clear();
  }

  uint32_t mBit;
  std::vector<Component*> mItems, mNew;
  int mPasses = 0;  // running now
  bool mDirty = false;
};

namespace {

struct PendingCall {
  double Due;
  uint64_t AddedInPass;
  Component* Target;
  std::string Method;  // empty: the callback
  Callback<> Function;
};

struct LivingWorld {
  std::vector<SceneObject*> Roots;
  HookList Lists[4] = {HookList(Hook::FixedStep), HookList(Hook::Frame), HookList(Hook::LateFrame),
                       HookList(Hook::Draw)};
  std::vector<Component*> ToStart;
  std::vector<PendingCall> Calls;
  uint64_t CallPass = 1;
  std::vector<Object*> ToDestroy;
  struct Delayed {
    double Due;
    Ref<SceneObject> Target;
  };
  std::vector<Delayed> ToDestroyLater;
  std::vector<Object*> Destroyed;  // their memory is still there
};

// Never torn down: at the end of the program nothing needs to be put in order.
LivingWorld& Living() {
  static LivingWorld* world = new LivingWorld;
  return *world;
}

// Those with a list follow one another among the hooks.
HookList& ListFor(Hook hook) {
  return Living().Lists[static_cast<int>(hook) - static_cast<int>(Hook::FixedStep)];
}

constexpr const char* kHookNames[] = {"OnCreate",  "OnEnable",    "OnStart",    "OnFixedStep",
                                      "OnFrame",   "OnLateFrame", "OnDraw",     "OnDisable",
                                      "OnDestroy", "OnChanged",   "OnAppPause", "OnAppFocus"};

// An error ends the hook in which it happens.
template <class F>
void RunHook(const Component* component, Hook hook, F call) {
  try {
    call();
  } catch (...) {
    ReportError(component, kHookNames[static_cast<int>(hook)]);
  }
}

}  // namespace

// ---- Finding

const std::vector<SceneObject*>& World::Roots() {
  return Living().Roots;
}

std::vector<SceneObject*>& World::Siblings(SceneObject* parent) {
  return parent ? parent->mChildren : Living().Roots;
}

std::vector<SceneObject*> World::AllBelow(SceneObject* object) {
  std::vector<SceneObject*> all{object};
  SceneObject::FindIf(object->mChildren, true, [&](SceneObject* each) { return all.push_back(each), false; });
  return all;
}

Ref<SceneObject> World::Named(SceneObject* found, std::string_view lookedFor) {
  return found ? Ref(found) : Ref<SceneObject>::Missing(lookedFor);
}

Ref<SceneObject> World::Find(std::string_view nameOrPath, bool inactive) {
  const auto hasName = [&](SceneObject* object) { return object->Name() == nameOrPath; };
  if (nameOrPath.find('/') == std::string_view::npos)
    return Named(SceneObject::FindIf(Roots(), inactive, hasName), nameOrPath);
  return Named(FindAt(Roots(), nameOrPath.substr(nameOrPath.starts_with('/') ? 1 : 0), inactive), nameOrPath);
}

SceneObject* World::FindAt(const std::vector<SceneObject*>& objects, std::string_view path, bool inactive) {
  const size_t slash = path.find('/');
  const std::string_view first = path.substr(0, slash);
  for (SceneObject* object : objects) {
    if (object->Name() != first || (!inactive && !object->IsActive())) continue;
    if (slash == std::string_view::npos) return object;
    if (SceneObject* found = FindAt(object->mChildren, path.substr(slash + 1), inactive)) return found;
  }
  return nullptr;
}

Ref<SceneObject> World::FindWithTag(std::string_view tag) {
  return Named(SceneObject::FindIf(Roots(), false, [&](SceneObject* object) { return object->Tag() == tag; }),
               tag);
}

std::vector<SceneObject*> World::FindAllWithTag(std::string_view tag) {
  std::vector<SceneObject*> found;
  for (SceneObject* root : Roots())
    for (SceneObject* object : AllBelow(root))
      if (object->IsActive() && object->Tag() == tag) found.push_back(object);
  return found;
}

// ---- Hooks

void World::CallHook(Component* component, Hook hook) {
  if (!component->mClass->Has(hook)) return;
  // By their numbers. Those that take an argument are called where it is known.
  static constexpr void (Component::* kMethods[])() = {&Component::OnCreate,
                                                       &Component::OnEnable,
                                                       &Component::OnStart,
                                                       &Component::OnFixedStep,
                                                       &Component::OnFrame,
                                                       &Component::OnLateFrame,
                                                       nullptr,
                                                       &Component::OnDisable,
                                                       &Component::OnDestroy,
                                                       &Component::OnChanged};
  RunHook(component, hook, [&] { (component->*kMethods[static_cast<int>(hook)])(); });
}

void World::CallHooks(Hook hook) {
  ListFor(hook).ForEach([hook](Component* component) { CallHook(component, hook); });
}

void World::CallDrawHooks(Camera& camera) {
  ListFor(Hook::Draw).ForEach([&](Component* component) {
    RunHook(component, Hook::Draw, [&] { component->OnDraw(camera); });
  });
}

void World::Activate(Component* component) {
  SceneObject* owner = component->mOwner;
  if (component->IsDestroyed() || component->mEnding || !owner->mActiveInTree) return;
  if (!component->mCreated) {
    component->mCreated = true;
    RunHook(component, Hook::Create, [component] {
      component->BeforeCreate();
      CallHook(component, Hook::Create);
    });
  }
  if (component->IsDestroyed() || !owner->mActiveInTree) return;
  const bool wasActive = component->mActive;
  component->mActive = component->mEnabled;
  component->ActivityChanged();
  if (wasActive || !component->mActive) return;
  for (HookList& list : Living().Lists) list.Add(component);
  if (!component->mStarted && !component->mStartPending) {
    component->mStartPending = true;
    Living().ToStart.push_back(component);
  }
  CallHook(component, Hook::Enable);
}

void World::Deactivate(Component* component) {
  const bool wasActive = component->mActive;
  component->mActive = false;
  component->ActivityChanged();
  if (!wasActive) return;
  for (HookList& list : Living().Lists) list.Remove(component);
  CallHook(component, Hook::Disable);
}

void World::RunStarts() {
  std::vector<Component*>& waiting = Living().ToStart;
  // What a start hook creates is started, too. A chain that never ends goes on in the next pass.
  for (int round = 0; round < 64 && !waiting.empty(); ++round) {
    std::vector<Component*> batch = std::exchange(waiting, {});
    std::stable_sort(batch.begin(), batch.end(),
                     [](const Component* a, const Component* b) { return a->mOrder < b->mOrder; });
    for (Component* component : batch) {
      component->mStartPending = false;
      if (!component->mActive || component->mStarted) continue;  // it queues again when it is switched on
      component->mStarted = true;
      CallHook(component, Hook::Start);
    }
  }
}

// ---- Calls by name after a time

void Component::CallAfter(float seconds, std::string method) {
  if (IsDestroyed()) return;
  Living().Calls.push_back(
      {Time::Now() + static_cast<double>(seconds), Living().CallPass, this, std::move(method), {}});
}

void Component::CallAfter(float seconds, Callback<> callback) {
  if (IsDestroyed()) return;
  Living().Calls.push_back(
      {Time::Now() + static_cast<double>(seconds), Living().CallPass, this, {}, std::move(callback)});
}

void Component::CancelCalls() {
  std::erase_if(Living().Calls, [&](const PendingCall& c) { return c.Target == this; });
}

void World::RunCalls() {
  LivingWorld& world = Living();
  if (world.Calls.empty()) return;
  const uint64_t pass = world.CallPass++;
  // One by one, since each may cancel or add others: the earliest that is due and was there before the pass.
  for (;;) {
    auto next = world.Calls.end();
    for (auto call = world.Calls.begin(); call != world.Calls.end(); ++call)
      if (call->AddedInPass <= pass && call->Due <= Time::Now() &&
          (next == world.Calls.end() || call->Due < next->Due))
        next = call;
    if (next == world.Calls.end()) return;
    const PendingCall call = std::move(*next);
    world.Calls.erase(next);
    if (call.Method.empty())
      call.Function();
    else
      call.Target->Call(call.Method);
  }
}

// ---- Destruction

void World::MarkDestroyed(Object* object) {
  object->mDestroyed = true;
  ++RefBase::sGenerations[object->mSlot];
  Living().Destroyed.push_back(object);
}

void World::MarkDestroyed(Component* component) {
  component->mActive = false;
  for (HookList& list : Living().Lists) list.Remove(component);
  MarkDestroyed(static_cast<Object*>(component));
  component->ActivityChanged();
}

// Usually that has happened. But the object may be destroyed by a hook of its own deactivation, before the
// turn of its other components has come.
void World::DeactivateAll(SceneObject* object) {
  for (SceneObject* each : AllBelow(object)) {
    const std::vector<Component*> components = each->mComponents;
    for (Component* component : components)
      if (component->mActive && !each->mActiveInTree) Deactivate(component);
  }
}

void World::End(Component* component) {
  if (component->IsDestroyed()) return;
  component->mEnding = true;
  Deactivate(component);
  if (std::exchange(component->mCreated, false)) CallHook(component, Hook::Destroy);
  if (component->IsDestroyed()) return;  // a hook destroyed it, or its object
  RoutineRun::StopAll(component);
  component->CancelCalls();
  std::erase(component->mOwner->mComponents, component);
  MarkDestroyed(component);
}

void World::End(SceneObject* object) {
  if (object->IsDestroyed()) return;
  object->mEnding = true;
  if (object->mActive) object->SetActive(false);
  DeactivateAll(object);
  // From the top down: parents hear of it before their children, and may save some of them. What a hook puts here
  // hears of it in the next round.
  for (bool isOver = false; !std::exchange(isOver, true);)
    for (SceneObject* each : AllBelow(object)) {
      if (!each->IsBelow(object)) continue;
      const std::vector<Component*> components = each->mComponents;
      for (Component* component : components) {
        if (component->IsDestroyed() || !std::exchange(component->mCreated, false)) continue;
        CallHook(component, Hook::Destroy);
        isOver = false;
      }
    }
  if (object->IsDestroyed()) return;  // one of the hooks did that
  object->Unlink();
  for (SceneObject* each : AllBelow(object)) {
    for (Component* component : each->mComponents) {
      RoutineRun::StopAll(component);
      component->CancelCalls();
      MarkDestroyed(component);
    }
    if (each->mSmoothIndex >= 0) each->SetSmooth(false);
    MarkDestroyed(each);
  }
}

void World::DestroyQueued() {
  LivingWorld& world = Living();
  for (size_t i = 0; i < world.ToDestroyLater.size();) {
    if (world.ToDestroyLater[i].Due > Time::Now()) {
      ++i;
      continue;
    }
    if (SceneObject* object = world.ToDestroyLater[i].Target) world.ToDestroy.push_back(object);
    world.ToDestroyLater.erase(world.ToDestroyLater.begin() + static_cast<std::ptrdiff_t>(i));
  }
  while (!world.ToDestroy.empty()) {
    const std::vector<Object*> batch = std::exchange(world.ToDestroy, {});
    for (Object* object : batch) {
      if (auto* component = dynamic_cast<Component*>(object))
        End(component);
      else
        End(static_cast<SceneObject*>(object));
    }
  }
}

void World::FreeMemory() {
  LivingWorld& world = Living();
  for (HookList& list : world.Lists) list.Clean();
  if (world.Destroyed.empty()) return;
  std::erase_if(world.ToStart, [](const Component* component) { return component->IsDestroyed(); });
  std::erase_if(world.ToDestroy, [](const Object* object) { return object->IsDestroyed(); });

  // A component that a routine holds still asks for its object, and that for those above.
  std::unordered_set<const Object*> needed;
  for (const Object* object : world.Destroyed) {
    if (object->mHolds == 0) continue;
    const auto* component = dynamic_cast<const Component*>(object);
    const SceneObject* above = component ? component->mOwner : static_cast<const SceneObject*>(object);
    for (; above; above = above->mParent) needed.insert(above);
  }
  std::vector<Object*> gone;
  std::erase_if(world.Destroyed, [&](Object* object) {
    if (object->mHolds > 0 || needed.contains(object)) return false;
    gone.push_back(object);
    return true;
  });
  for (Object* object : gone) {
    if (needed.empty()) break;
    if (auto* component = dynamic_cast<Component*>(object)) {
      if (needed.contains(component->mOwner)) std::erase(component->mOwner->mComponents, component);
    } else if (auto* child = static_cast<SceneObject*>(object); needed.contains(child->mParent)) {
      std::erase(child->mParent->mChildren, child);
    }
  }
  // Freeing one may let go of another, which then goes with the next frame.
  for (Object* object : gone) delete object;
}

void World::Clear() {
  const std::vector<SceneObject*> roots = Roots();
  for (SceneObject* root : roots)
    if (!root->mKept) DestroyNow(root);
}

void Destroy(SceneObject* object, float afterSeconds) {
  if (!object || object->IsDestroyed()) return;
  if (afterSeconds > 0)
    Living().ToDestroyLater.push_back({Time::Now() + static_cast<double>(afterSeconds), object});
  else
    Living().ToDestroy.push_back(object);
}

void Destroy(Component* component) {
  if (component && !component->IsDestroyed()) Living().ToDestroy.push_back(component);
}

void DestroyNow(SceneObject* object) {
  if (object) World::End(object);
}

void DestroyNow(Component* component) {
  if (component) World::End(component);
}

// Those of the window, which are rare: nobody keeps a list of who has them.
template <class F>
void World::TellAll(Hook hook, F call) {
  std::vector<Component*> all = FindAll<Component>();
  std::erase_if(all, [hook](const Component* component) { return !component->mClass->Has(hook); });
  std::sort(all.begin(), all.end(),
            [](const Component* a, const Component* b) { return a->mOrder < b->mOrder; });
  for (Component* component : all) {
    if (component->IsActive()) RunHook(component, hook, [&] { call(component); });
  }
}

void World::TellPaused(bool paused) {
  TellAll(Hook::AppPause, [paused](Component* component) { component->OnAppPause(paused); });
}

void World::TellFocus(bool focused) {
  TellAll(Hook::AppFocus, [focused](Component* component) { component->OnAppFocus(focused); });
}

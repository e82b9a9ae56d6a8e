#include "engine/object/component.h"

#include "engine/base/log.h"
#include "engine/object/scene_object.h"
#include "engine/object/world.h"

std::string Component::Path() const {
  return (mOwner ? mOwner->Path() : "") + ":" + (mClass ? mClass->Name : "?");
}

bool Component::IsActive() const {
  return mEnabled && !IsDestroyed() && mOwner->IsActive();
}

void Component::SetEnabled(bool enabled) {
  if (mEnabled == enabled) return;
  mEnabled = enabled;
  if (!mOwner || !mOwner->mAlive || IsDestroyed()) return;
  if (enabled) {
    if (mCreated) World::Activate(this);
  } else {
    World::Deactivate(this);
  }
}

void Component::FieldsWritten() {
  if (mCreated) World::CallHook(this, Hook::Changed);
}

const MethodTable& Component::Methods() const {
  static const MethodTable none;
  return none;
}

bool Component::Call(std::string_view method, const Argument& argument) {
  const MethodInfo* info = Methods().Find(method);
  if (!info) return false;
  try {
    info->Call(this, argument);
  } catch (...) {
    ReportError(this, method);
  }
  return true;
}

void* Component::Field(std::string_view name, const FieldType** type) {
  const FieldInfo* field = mClass->Fields().Find(name);
  if (!field) return nullptr;
  if (type) *type = field->Type;
  return field->In(this);
}

void Component::ThrowDestroyed() const {
  throw NullReferenceError("something was asked of " + Path() + ", which was destroyed");
}

void Component::Discard(Component* component) {
  delete component;
}

RunningRoutine Component::StartRoutine(Routine routine, std::string name) {
  if (!name.empty()) StopRoutine(name);
  if (IsDestroyed() || !mOwner->IsActive()) {
    LogError("{0}: a routine can't start on an inactive object", Path());
    return {};
  }
  return RunningRoutine(RoutineRun::Start(this, std::move(routine), std::move(name)));
}

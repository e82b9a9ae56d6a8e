#include "engine/object/object.h"

#include <vector>

#include "engine/base/log.h"
#include "engine/object/class_info.h"

uint32_t* RefBase::sGenerations = nullptr;

namespace {

// The number of a slot's present object. Slots are used again; a reference to a former object has its old
// number.
std::vector<uint32_t>& Generations() {
  static auto* generations = new std::vector<uint32_t>;  // never torn down: statics hold references
  return *generations;
}
std::vector<uint32_t>& FreeSlots() {
  static auto* slots = new std::vector<uint32_t>;
  return *slots;
}

// What the last lookups that failed were after. A reference that is older than these names only its class.
struct FailedLookups {
  static constexpr uint32_t kKept = 256;
  uint32_t Count = 0;
  std::string Names[kKept];
};
FailedLookups& Failed() {
  static auto* failed = new FailedLookups;
  return *failed;
}

}  // namespace

Object::Object() {
  std::vector<uint32_t>& free = FreeSlots();
  if (free.empty()) {
    mSlot = static_cast<uint32_t>(Generations().size());
    Generations().push_back(0);
    RefBase::sGenerations = Generations().data();
  } else {
    mSlot = free.back();
    free.pop_back();
  }
}

Object::~Object() {
  ++Generations()[mSlot];
  FreeSlots().push_back(mSlot);
}

std::string PlainObject::Path() const {
  return PlainTypeName(typeid(*this));
}

void RefBase::SetMissing(std::string_view what) {
  mObject = nullptr;
  mGeneration = ++Failed().Count;
  Failed().Names[mGeneration % FailedLookups::kKept] = what;
}

void RefBase::ThrowNull(const std::type_info& type) const {
  const std::string name = PlainTypeName(type);
  if (mObject) throw NullReferenceError("a reference to something destroyed was used: a " + name);
  if (mGeneration != 0 && Failed().Count - mGeneration < FailedLookups::kKept)
    throw NullReferenceError(
        Format("there is no {0} \"{1}\"", name, Failed().Names[mGeneration % FailedLookups::kKept]));
  throw NullReferenceError("an empty reference was used: there is no " + name);
}

void ReportError(const Object* where, std::string_view during) {
  LogCaught((where ? where->Path() + ": " : "") + std::string(during));
}

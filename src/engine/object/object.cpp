#include "engine/object/object.h"

#include <vector>

#include "engine/base/log.h"

uint32_t* RefBase::sGenerations = nullptr;

namespace {

// The number of a slot's present object. Slots are used again; a reference to a former object has its old
// number.
std::vector<uint32_t>& Generations() {
  static std::vector<uint32_t> generations;
  return generations;
}
std::vector<uint32_t>& FreeSlots() {
  static std::vector<uint32_t> slots;
  return slots;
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

void RefBase::ThrowNull() const {
  throw NullReferenceError(mObject ? "a reference to something destroyed was used"
                                   : "an empty reference was used");
}

void ReportError(const Object* where, std::string_view during) {
  std::string what;
  try {
    throw;
  } catch (const std::exception& error) {
    what = error.what();
  } catch (...) {
    what = "an unknown error";
  }
  LogError("{0}{1}: {2}", where ? where->Path() + ": " : std::string(), during, what);
}

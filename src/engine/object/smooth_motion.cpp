/*
 * Keeps two places for each smoothed object, the former and the true one, and gives the object
 * whichever the moment needs. BeginSteps puts back the true places, BeginStep then opens each
 * step, and EndSteps sets a mixed place for drawing. An object finds its entry through
 * mSmoothIndex, which must match the position in gEntries. While gPosing is set, PositionSet and
 * RotationSet return at once, so that a mixed place isn't taken for a true one.
 */
#include "engine/object/smooth_motion.h"

#include "engine/object/scene_object.h"
#include "engine/object/time.h"

namespace {

struct Place {
  Vector3 Position;
  Quaternion Rotation;
};

struct Entry {
  SceneObject* Object;
  Place Former, True;
  uint64_t SinceStep;  // in the step in which it begins, it is still being put in its place
};

std::vector<Entry> gEntries;
bool gPosing = false;  // places are being set by this file

// A place that is set outside of a step is a jump: nothing is drawn on the way there.
bool Jumps(const Entry& entry) {
  return !Time::InFixedStep() || entry.SinceStep == Time::StepCount();
}

}  // namespace

void SmoothMotion::Add(SceneObject* object) {
  const Place place{object->LocalPosition(), object->LocalRotation()};
  object->mSmoothIndex = static_cast<int>(gEntries.size());
  gEntries.push_back({object, place, place, Time::InFixedStep() ? Time::StepCount() : 0});
}

void SmoothMotion::Remove(SceneObject* object) {
  const auto index = static_cast<size_t>(object->mSmoothIndex);
  const Place place = gEntries[index].True;
  // The index is cleared first, so that the object no longer counts as smoothed while it is put at
  // its true place.
  object->mSmoothIndex = -1;
  object->SetLocalPosition(place.Position);
  object->SetLocalRotation(place.Rotation);
  // The last entry fills the gap, and its object must learn the new index: of 5 entries, removing
  // 1 moves entry 4 there.
  if (index + 1 != gEntries.size()) {
    gEntries[index] = gEntries.back();
    gEntries[index].Object->mSmoothIndex = static_cast<int>(index);
  }
  gEntries.pop_back();
}

void SmoothMotion::BeginSteps() {
  gPosing = true;
  for (const Entry& entry : gEntries) {
    entry.Object->SetLocalPosition(entry.True.Position);
    entry.Object->SetLocalRotation(entry.True.Rotation);
  }
  gPosing = false;
}

void SmoothMotion::BeginStep() {
  for (Entry& entry : gEntries) entry.Former = entry.True;
}

void SmoothMotion::EndSteps(float between) {
  gPosing = true;
  for (const Entry& entry : gEntries) {
    entry.Object->SetLocalPosition(Lerp(entry.Former.Position, entry.True.Position, between));
    // glm::slerp doesn't clamp, so a value outside 0 to 1 would turn the object past one of its
    // two rotations.
    entry.Object->SetLocalRotation(glm::slerp(entry.Former.Rotation, entry.True.Rotation, Clamp01(between)));
  }
  gPosing = false;
}

void SmoothMotion::PositionSet(SceneObject* object, Vector3 position) {
  if (gPosing) return;
  Entry& entry = gEntries[static_cast<size_t>(object->mSmoothIndex)];
  entry.True.Position = position;
  if (Jumps(entry)) entry.Former.Position = position;
}

void SmoothMotion::RotationSet(SceneObject* object, const Quaternion& rotation) {
  if (gPosing) return;
  Entry& entry = gEntries[static_cast<size_t>(object->mSmoothIndex)];
  entry.True.Rotation = rotation;
  if (Jumps(entry)) entry.Former.Rotation = rotation;
}

void SmoothMotion::Jump(SceneObject* object) {
  Entry& entry = gEntries[static_cast<size_t>(object->mSmoothIndex)];
  entry.Former = entry.True = {object->LocalPosition(), object->LocalRotation()};
}

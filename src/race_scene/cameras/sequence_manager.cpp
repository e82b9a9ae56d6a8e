/*
 * Drives the main camera from whichever sequence is active. In each frame OnFrame has PlaceCamera
 * ask the sequence for a state, blend it with a running transition and write it to the camera.
 * When the sequence reports its end, listeners hear of it first, and only then is it looped. The
 * last state is kept, so that a transition can start from it.
 */
#include "race_scene/cameras/sequence_manager.h"

#include "engine/draw/camera.h"
#include "engine/object/time.h"
#include "engine/object/world.h"

COMPONENT(SequenceManager)

namespace {
Ref<SequenceManager> gSequenceManager;
}

Ref<SequenceManager> SequenceManager::IfThere() {
  return gSequenceManager;
}

void SequenceManager::OnCreate() {
  gSequenceManager = this;
  SetupSequences();
}

void SequenceManager::OnEnable() {
  // Enabling claims the global again, so an older manager that is switched back on takes over from
  // a newer one.
  gSequenceManager = this;
}

void SequenceManager::SetupSequences() {
  Owner()->SetActive(true);
  // Without this a second call would list the sequences twice. It also stops the one that is
  // playing.
  ClearSequences();
  for (SceneObject* object : World::FindAllWithTag("Sequence"))
    mSequences.push_back(object->Get<ShotSequence>());
}

void SequenceManager::ClearSequences() {
  mSequences.clear();
  StopSequence();
}

Ref<ShotSequence> SequenceManager::GetSequence(std::string_view name) const {
  for (const Ref<ShotSequence>& sequence : mSequences)
    if (sequence && sequence->Owner()->Name() == name) return sequence;
  return Ref<ShotSequence>::Missing(name);
}

void SequenceManager::PlaySequence(std::string_view name, bool loop, bool longVersion) {
  if (const Ref sequence = GetSequence(name)) PlaySequence(sequence, loop, longVersion);
}

// One that ends at once is looped by the next frame, not from here: that might never end.
void SequenceManager::PlaySequence(ShotSequence* sequence, bool loop, bool longVersion) {
  // This already raises OnShotStart for the first shot, while ActiveSequence still returns the
  // sequence before.
  sequence->Activate(longVersion);
  mActiveSequence = sequence;
  mLoop = loop;
  mLongVersion = longVersion;
  // A sequence can end in its very first update. Its end is then raised before its start, and a
  // listener may have stopped it, hence the check below.
  if (!PlaceCamera()) TriggerSequenceEndCall();
  if (mActiveSequence) OnSequenceStart(mActiveSequence->Owner()->Name());
}

void SequenceManager::TransitionToSequence(std::string_view name, float duration, Curve curve) {
  // Set before playing, because PlaySequence places the camera at once and that first state must
  // already be blended. If no state was ever placed, it is a plain cut.
  if (mLastCameraState) mTransition = Transition{*mLastCameraState, duration, std::move(curve)};
  PlaySequence(name);
}

void SequenceManager::TriggerSequenceEndCall() {
  if (mActiveSequence) OnSequenceEnd(mActiveSequence->Owner()->Name());
}

void SequenceManager::OnFrame() {
  const Ref played = mActiveSequence;
  if (!played || PlaceCamera()) return;
  TriggerSequenceEndCall();
  // Whoever heard of the end may have stopped it, or begun another.
  if (mLoop && mActiveSequence && mActiveSequence.Get() == played.Get())
    PlaySequence(played, true, mLongVersion);
}

bool SequenceManager::PlaceCamera() {
  CameraState state;
  const bool isRunning = mActiveSequence->OnUpdate(state);
  Blend(state);
  // Kept after blending, so a transition that interrupts another starts from what was last shown.
  // The widening below isn't part of it.
  mLastCameraState = state;
  if (Camera* camera = Camera::Main()) {
    camera->Owner()->SetPosition(state.position);
    camera->Owner()->SetRotation(state.rotation);
    // With a LeastAspect of 1.5 and a window of 1.2 the factor is 1.25, and 40 degrees become 50.
    // A wider window, or a LeastAspect of 0, leaves the view as it is.
    camera->FieldOfView = state.fov * std::max(1.0f, LeastAspect / camera->Aspect());
  }
  return isRunning;
}

void SequenceManager::Blend(CameraState& state) {
  if (!mTransition) return;
  mTransition->Timer += Time::Delta();
  // Leaving here keeps the sequence's own state untouched, and a duration of 0 never reaches the
  // division.
  if (mTransition->Timer >= mTransition->Duration) return mTransition.reset();
  const float ratio = mTransition->Timer / mTransition->Duration;
  state = CameraState::Lerp(mTransition->Start, state,
                            mTransition->Shape.Empty() ? ratio : mTransition->Shape.At(ratio));
}

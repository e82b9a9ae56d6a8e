/*
 * Aims at the player's car from a fixed place and derives from the yaw how level the car is with
 * the camera. In a close race that level drives time scale, physics step, sound and zoom together.
 * The slow motion is global, so it must be undone whichever way the shot ends: Begin, OnLateFrame
 * and OnDisable all lead to EndSlowMotion.
 */
#include "race_scene/cameras/race_camera_finish_line.h"

#include "audio/audio_manager.h"
#include "cars/physics/car_physics.h"
#include "engine/object/time.h"
#include "engine/sound/sound_bus.h"
#include "handover/race.h"
#include "race/race_event_info.h"
#include "race_scene/cameras/sequence_manager.h"
#include "race_scene/race/race_competitor.h"
#include "race_scene/race/race_controller.h"

COMPONENT(RaceCameraFinishLine)

namespace {

constexpr float kCloseGap = 3;  // metres
constexpr float kAcross = 270;  // the yaw that looks straight across the strip

// 0 is normal sound; 1 gives a fifth of the pitch and half the volume.
void SlowSound(float slowness) {
  AudioManager::SFX().SetPitch(1 - 0.8f * slowness);
  AudioManager::SFX().SetVolume(1 - 0.5f * slowness);
}

bool IsFeatureCarEvent() {
  const RaceEventData* event = RaceEventInfo::Instance().CurrentEvent;
  return event && event->IsFeatureCarEvent();
}

}  // namespace

void RaceCameraFinishLine::Begin() {
  // Has to come before the fixed step is read below, or a step that is still slowed would be kept
  // as the original.
  EndSlowMotion();
  closeRace = mOther && std::abs(Gap()) < kCloseGap;
  mOriginalFixedDelta = Time::FixedDelta();
}

void RaceCameraFinishLine::Film(CameraState& state) {
  const View view = ViewOf(LocalCar(), mOther ? Gap() : 0);
  state = view.State;
  if (!closeRace) return;
  mSlowness = TimeBlend.At(view.Level);
  SlowDown(mSlowness);
  state.fov = Lerp(fovFinishLine, fovFinishLineZoomed, mSlowness);
  // The exchange lets the event fire only in the first slow frame.
  if (!std::exchange(mIsInSlowMotion, true))
    RaceController::Instance()->Events.FireEvent(RaceEvents::eEvent::RaceEnteredCloseRaceSlowMo);
}

// It turns less than it would have to, so that the car sweeps through the picture.
RaceCameraFinishLine::View RaceCameraFinishLine::ViewOf(Vector3 car, float lead) const {
  // Only a feature car event shifts the camera, by 3 m at most.
  lead = IsFeatureCarEvent() ? Clamp(lead, 0.0f, 3.0f) : 0;
  CameraState state;
  state.fov = fovFinishLine;
  state.position = RaceController::IsHalfMile() ? HalfMileFinishCamPos : QuarterMileFinishPos;
  state.position.z += lead;
  state.LookAt(car + Vector3(0, 1.2f, 1.4f - 2 * lead));
  const Vector3 angles = ToEuler(state.rotation);
  const float yaw = Repeat(angles.y, 360);
  const bool hasPassed = yaw > kAcross;
  // Up to 270 degrees the level rises from 190, after that it falls towards 340. A yaw of 230
  // gives 0.5 and is drawn as 247.5; 305 also gives 0.5 and is drawn as 290.
  const float level = InverseLerp(hasPassed ? 340 : 190, kAcross, yaw);
  state.rotation = FromEuler({angles.x, Lerp(hasPassed ? 310.0f : 225.0f, kAcross, level), angles.z});
  return {state, level};
}

// ---- Slow motion

void RaceCameraFinishLine::SlowDown(float slowness) const {
  Time::SetScale(1 - 0.99f * slowness);
  // The step shrinks with the time scale, down to a hundredth, so physics keeps its number of
  // steps for each real second.
  Time::SetFixedDelta(mOriginalFixedDelta * Time::Scale());
  SlowSound(slowness);
}

// The pause's buttons sound as always, the race goes on after it as slowly as it was, and however the shot ends,
// nothing stays slow.
void RaceCameraFinishLine::OnLateFrame() {
  if (!mIsInSlowMotion) return;
  if (!IsOnAir())
    EndSlowMotion();
  else if (Handover::Pause.isGamePaused)
    SlowSound(0);
  else
    SlowDown(mSlowness);
}

bool RaceCameraFinishLine::IsOnAir() const {
  const Ref sequence = SequenceManager::Instance()->ActiveSequence();
  // Behaviours and their shot sit on the same object, so comparing owners is enough.
  return sequence && sequence->ActiveShot()->Owner() == Owner();
}

void RaceCameraFinishLine::EndSlowMotion() {
  // Makes repeated calls harmless: without slow motion, time and sound aren't touched.
  if (!std::exchange(mIsInSlowMotion, false)) return;
  Handover::Pause.isGamePaused ? SlowSound(0) : SlowDown(0);
}

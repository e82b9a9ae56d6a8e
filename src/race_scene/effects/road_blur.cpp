#include "race_scene/effects/road_blur.h"

#include <cmath>

#include "engine/draw/camera.h"
#include "engine/draw/draw.h"
#include "engine/object/time.h"

COMPONENT(RoadBlur)

namespace {

constexpr float kMostGain = 30;           // metres in a second, within a frame: more is a cut between shots
constexpr float kFasterThanAnyCar = 130;  // metres in a second: right after a cut, this is another one
constexpr float kRepeatsAfter = 64;       // metres, in all that the road's shader reads
constexpr float kExposure = 0.014f;       // seconds

}  // namespace

void RoadBlur::OnDraw(Camera& camera) {
  if (&camera != Camera::Main()) return;
  const float z = camera.Owner()->Position().z;
  if (std::exchange(mFrame, Time::FrameCount()) != Time::FrameCount()) Follow(z);
  Draw::SetGlobalVector("_RoadFlow", {mScale, mPlaceInPicture - z * mScale, mSpeed * kExposure, 0});
}

// The picture is stretched around the camera's place, so that the road under it never slips.
void RoadBlur::Follow(float cameraZ) {
  const float moved = cameraZ - std::exchange(mCameraZ, cameraZ);
  const float seconds = Time::Delta(), most = mIsCut ? kFasterThanAnyCar : mSpeed + kMostGain;
  if (std::abs(moved) > most * seconds) {
    mIsCut = true;
  } else if (seconds > 0 && Time::Scale() > 0) {  // in the frame that pauses the race, the camera stands already
    const float pace = std::exchange(mIsCut, false) ? 1 : std::min(8 * Time::RealDelta(), 1.0f);
    mSpeed = Lerp(mSpeed, std::abs(moved) / seconds, pace);
  }
  const float share = mSpeed / HalfSharpAt;
  mScale = 1 / std::sqrt(1 + 3 * share * share);
  mPlaceInPicture = Repeat(mPlaceInPicture + moved * mScale, kRepeatsAfter);
}

/*
 * Blends place and view from a start measured from the line into the finish camera's own state, so
 * that the two agree where the ride ends. Film takes the player's distance and the gap to the
 * opponent, and gets the early view from LookAtBoth. Begin must clear mHasEnded, because Film sets
 * it and TimeToEnd reads it.
 */
#include "race_scene/cameras/race_camera_run_in.h"

#include "race_scene/cameras/race_camera_finish_line.h"
#include "race_scene/race/race_car_audio.h"
#include "race_scene/race/race_competitor.h"
#include "race_scene/race/race_controller.h"

COMPONENT(RaceCameraRunIn)

void RaceCameraRunIn::Begin() {
  mHasEnded = false;
  if (mLocal->RaceCarAudio) RaceCarAudio::PassLine(FinishLine->ViewOf(LocalCar(), 0).State.position);
}

void RaceCameraRunIn::Film(CameraState& state) {
  const float finish = RaceController::RaceDistance(), toGo = finish - LocalCar().z;
  const float lead = mOther ? Gap() : 0;
  const CameraState end = FinishLine->ViewOf(LocalCar(), lead).State;
  // An opponent ahead gives a negative lead, which brings the ride forward by up to MostLead. With
  // 50 m to go and a lead of -10, 40 counts, and (80 - 40) / (80 - 8) is about 0.56.
  const float ridden = InverseLerp(BeginsBefore, EndsBefore, toGo - Clamp(-lead, 0.0f, MostLead));
  state.position = Lerp(StartPos + Vector3(0, 0, finish), end.position, ridden);
  state.fov = Lerp(fovStart, end.fov, ridden);
  state.rotation = glm::slerp(LookAtBoth(state.position, finish), end.rotation,
                              glm::smoothstep(TurnsBefore, EndsBefore, toGo));
  mHasEnded = toGo < EndsBefore;
}

// Midway between the two, as they are seen. An opponent who is through no longer draws the eye from the line.
Quaternion RaceCameraRunIn::LookAtBoth(Vector3 from, float finish) const {
  constexpr Vector3 kBonnet{0, 0.8f, 1};
  const Vector3 player = LocalCar();
  Vector3 other = mOther ? mOther->SceneObject->Position() : player;
  other.z = std::min({other.z, player.z + MostLead, finish});
  return LookRotation(
      glm::normalize(glm::normalize(player + kBonnet - from) + glm::normalize(other + kBonnet - from)));
}

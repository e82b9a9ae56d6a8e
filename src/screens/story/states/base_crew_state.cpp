/*
 * Gives states their clock and their places on the stage, and runs a CrewStateChange: wait, move
 * evenly, finish.
 */
#include "screens/story/states/base_crew_state.h"

#include "core/scene/scene_object_helper.h"
#include "engine/kit/sprite.h"
#include "engine/object/time.h"
#include "screens/story/crew_leader_graphic.h"
#include "screens/story/crews/crew_container.h"

float BaseCrewState::CountTime() {
  // A second call in one frame would count its time twice.
  return mTimeInState += Time::Delta();
}

Ref<CrewLeaderGraphic> BaseCrewState::GetLeader(int crew) {
  return Screen().Crew(crew)->Leader;
}

Vector3 BaseCrewState::GetPosition(eSide side, float halfWidth, float margin) {
  const Vector3 middle = (Screen().CenterLeft->Position() + Screen().CenterRight->Position()) / 2.0f;
  // On a stage 10 wide, a half width of 1 and a margin of 0.05 give 3.95 from the middle.
  const float outwards = Screen().StageWidth() / 2 - halfWidth - margin;
  return SceneObjectHelper::To2DP(
      Vector3(middle.x + (side == RIGHT ? outwards : -outwards), middle.y, -0.5f));
}

Vector3 BaseCrewState::GetPosition(eSide side, const Sprite& sprite, float margin) {
  return GetPosition(side, sprite.Width() / 2, margin);
}

Vector3 BaseCrewState::GetPosition(eSide side, const CrewLeaderGraphic& portrait, float margin) {
  const float padding = side == RIGHT ? portrait.RightPadding() : portrait.LeftPadding();
  return GetPosition(side, portrait.GetWidth() / 2 - padding, margin);
}

void CrewStateChange::OnEnter() {
  if (mRow.Enter) mRow.Enter();
}

bool CrewStateChange::OnMain() {
  const float time = CountTime() - mRow.Delay;
  if (time < 0) return false;
  // A Length of 0 gives 1 at once, without a division, and the last value is exactly To.
  const float share = time < mRow.Length ? time / mRow.Length : 1;
  if (mRow.Apply) mRow.Apply(Lerp(mRow.From, mRow.To, share));
  // A row that is not waited for still holds up its step during its Delay.
  return share >= 1 || !mRow.IsWaitedFor;
}

void CrewStateChange::OnExit() {
  if (mRow.Exit) mRow.Exit();
}

/*
 * Moves or scales an object a step in each frame, by the time that has added up. The throb runs by
 * itself; a flight waits for TriggerWhizz, which can also begin it again from the same start.
 */
#include "ui/spare/motion_helpers.h"

#include <algorithm>

#include "engine/object/time.h"

COMPONENT(ThrobHelper)
COMPONENT(WhizzHelper)

void ThrobHelper::OnFrame() {
  mTimer += Time::Delta();
  // The absolute sine runs between 0 and 1, so the size goes from 1 to Factor. One pulse takes pi
  // times ThrobbingRate, about 1.57 seconds at 0.5.
  Owner()->SetLocalScale(1 + std::fabs(std::sin(mTimer / ThrobbingRate)) * (Factor - 1));
}

void WhizzHelper::OnStart() {
  // Replaces a start position that was set earlier, unless a flight was triggered before this.
  if (mState == WhizzState::Start) mStart = Owner()->Position();
}

void WhizzHelper::TriggerWhizz() {
  if (TargetObject) mTarget = TargetObject->Position();
  const Vector3 way = mTarget - mStart;
  // The way turned a quarter clockwise, at the same length: a way of (2, 0) gives (0, -2), so a
  // Displacement of 0.5 shifts the object 1 down.
  mSideways = {way.y, -way.x, 0};
  mProgress = 0;
  mState = WhizzState::Whizzing;
  OnFrame();
}

void WhizzHelper::OnFrame() {
  if (mState != WhizzState::Whizzing) return;
  mProgress += Time::Delta();
  // The limit makes the last step land exactly on 1, which the comparison below relies on.
  const float t = std::min(1.0f, mProgress / TimeToWhizz);
  Owner()->SetLocalScale(Scale.At(t));
  const float way = Position.At(t);
  Owner()->SetPosition(way * mTarget + (1 - way) * mStart + mSideways * Displacement.At(t));
  if (t == 1) mState = WhizzState::Finished;
}

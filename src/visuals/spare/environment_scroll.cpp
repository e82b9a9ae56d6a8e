/*
 * Moves three pieces of road on as an object travels, and makes no new ones after Initialise.
 * OnLateFrame waits until Initialise has made the pieces, as mAhead is null before that.
 */
#include "visuals/spare/environment_scroll.h"

COMPONENT(EnvironmentScroll)

namespace {
Vector3 AlongRoad(float distance) {
  return {0, 0, distance};
}
}  // namespace

void EnvironmentScroll::Initialise() {
  mLastScrolledAt = ObjectToKeepUpWith->Position();
  ObjectToScroll->SetPosition(Vector3(0));
  for (const auto& [piece, distance] :
       {std::pair(&mBehind, -ObjectLength), std::pair(&mAhead, ObjectLength)}) {
    // Pieces from an earlier call go first, so that Initialise can be called again.
    Destroy(*piece);
    *piece = ObjectToScroll->Copy(ObjectToScroll->Parent());
    (*piece)->SetPosition(AlongRoad(distance));
  }
}

void EnvironmentScroll::OnLateFrame() {
  if (!ObjectToKeepUpWith || !mAhead) return;
  const float beyond =
      glm::distance(ObjectToKeepUpWith->Position(), mLastScrolledAt) - TravelDistanceBeforeScroll;
  if (beyond <= 0) return;
  // From back to front, so that each piece reads the place of the one ahead before that one moves.
  mBehind->SetPosition(ObjectToScroll->Position());
  ObjectToScroll->SetPosition(mAhead->Position() + AlongRoad(beyond / 2));
  mAhead->SetPosition(mAhead->Position() + AlongRoad(ObjectLength + beyond));
  mLastScrolledAt = ObjectToKeepUpWith->Position();
}

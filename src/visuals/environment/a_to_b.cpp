/*
 * Alternates between a random wait and one prop's trip: OnFrame counts mWait down, SetOff picks
 * and places a prop, and WaitForNext hides it on arrival. An empty mTraveller means waiting.
 */
#include "visuals/environment/a_to_b.h"

#include "engine/base/random.h"
#include "engine/object/time.h"

COMPONENT(AtoB)

void AtoB::OnCreate() {
  StartPos->SetActive(false);
  EndPos->SetActive(false);
  for (const Ref<SceneObject>& object : Objects) object->SetActive(false);
  WaitForNext();
}

void AtoB::WaitForNext() {
  if (mTraveller) mTraveller->SetActive(false);
  mTraveller = nullptr;
  mWait = GameRandom().Range(MinWait, MaxWait);
}

void AtoB::SetOff() {
  mTraveller = GameRandom().Pick(Objects);
  mTraveller->SetPosition(StartPos->Position());
  mTraveller->SetActive(true);
  mProgress = 0;
  // Metres a second become shares of the way: 40 over 200 metres gives 0.2, so five seconds.
  mSpeed = GameRandom().Range(MinSpeed, MaxSpeed) / glm::distance(StartPos->Position(), EndPos->Position());
}

void AtoB::OnFrame() {
  if (!mTraveller) {
    mWait -= Time::Delta();
    if (mWait <= 0 && !Objects.empty()) SetOff();
    return;
  }
  mProgress += mSpeed * Time::Delta();
  mTraveller->SetPosition(Lerp(StartPos->Position(), EndPos->Position(), mProgress));
  if (mProgress >= 1) WaitForNext();
}

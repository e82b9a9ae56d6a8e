/*
 * Picks which shots of a sequence are played and steps through them. Activate fills mPlayed
 * through ChooseShots and starts the first shot. After that OnUpdate passes on the active shot's
 * state, and moves on or pauses when that shot is done. The other methods index mPlayed, so
 * Activate has to come first.
 */
#include "race_scene/cameras/shot_sequence.h"

#include "engine/base/random.h"
#include "profile/player_profile.h"
#include "profile/player_profile_manager.h"
#include "profile/topics/player_seen.h"
#include "race_scene/cameras/sequence_manager.h"

COMPONENT(ShotSequence)

namespace {

// The profile remembers the last one, so that the next race begins with another.
int NextIntroShot(int count) {
  static int seenByNobody = 0;
  const Ref profiles = PlayerProfileManager::IfThere();
  int& seen = profiles && profiles->ActiveProfile() ? profiles->ActiveProfile()->Seen().LastIntroCamSeen
                                                    : seenByNobody;
  // The modulo brings a remembered index into range if there are now fewer shots. Of 5 shots, with
  // 4 seen last and a step of 2, the next is 6 % 5 = 1.
  return seen = (std::max(seen, 0) % count + GameRandom().Range(1, 4)) % count;
}

}  // namespace

void ShotSequence::Activate(bool longVersion) {
  if (shots.empty())
    for (BaseShot* shot : Owner()->GetAllBelow<BaseShot>(true)) shots.emplace_back(shot);
  ChooseShots(longVersion);
  CurrentShot = 0;
  PlayShot(0);
}

// With 7 shots, NumRandomShots 4 and NumRandomShotsToPlay 2, the short version plays 4, 5, 6. The
// long one plays two picked from 0 to 3, then 5 and 6.
void ShotSequence::ChooseShots(bool longVersion) {
  mPlayed.clear();
  int next = std::max(NumRandomShots, 0);
  if (longVersion && NumRandomShots > 0) {
    for (int i = 0; i < NumRandomShotsToPlay; ++i)
      mPlayed.push_back(shots.at(static_cast<size_t>(NextIntroShot(NumRandomShots))));
    ++next;
  }
  for (auto i = static_cast<size_t>(next); i < shots.size(); ++i) mPlayed.push_back(shots[i]);
}

void ShotSequence::PlayShot(int index) {
  // Listeners are told before the shot is activated, and while CurrentShot still holds the old
  // index.
  SequenceManager::Instance()->CallShotStart(index, static_cast<int>(mPlayed.size()));
  mPlayed.at(static_cast<size_t>(index))->Activate();
  CurrentShot = index;
}

bool ShotSequence::OnUpdate(CameraState& result) {
  if (ActiveShot()->OnUpdate(result)) return true;
  if (IsAtLastShot()) return false;
  // While paused, the finished shot is still asked in each update and fills the result. UnPause is
  // what moves on.
  Paused = PauseBetweenShots;
  if (Paused) return true;
  PlayShot(CurrentShot + 1);
  ActiveShot()->OnUpdate(result);  // the cut comes in the frame in which the scene changes for it
  return true;
}

void ShotSequence::UnPause() {
  // Clearing the flag as it is read keeps a second call from skipping a shot.
  if (std::exchange(Paused, false) && !IsAtLastShot()) PlayShot(CurrentShot + 1);
}

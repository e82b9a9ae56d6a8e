/*
 * Decides where the panes stand, what they say and when they vanish. OnStart subscribes to the
 * sequence manager's shots, and two shots near the end of an intro lead to Enable, which resets
 * the timers, places the panes and fills them. GridSideView then moves them to the grid markers,
 * and OnFrame waits, fades them and hides them. Enable has to come before GridSideView, since it
 * alone fills the panes and sets the timers back.
 */
#include "race_scene/cameras/race_start_names.h"

#include "cars/car_database.h"
#include "engine/base/log.h"
#include "engine/object/time.h"
#include "profile/car_garage_instance.h"
#include "profile/player_profile.h"
#include "profile/player_profile_manager.h"
#include "race/race_event_info.h"
#include "race_scene/cameras/race_start_info_pane.h"
#include "race_scene/cameras/sequence_manager.h"
#include "race_scene/lessons/ingame_tutorial.h"
#include "race_scene/race/competitor_manager.h"
#include "race_scene/race/race_controller.h"

COMPONENT(RaceStartNames)

namespace {

constexpr float kFadeLength = 1;  // seconds

struct Badge {
  eCarTier Tier;
  int Index;
};

// In a lesson the cars are lent, and no card knows of them.
Badge BadgeOf(const RaceCompetitor& competitor, const std::shared_ptr<CarGarageInstance>& lent) {
  // Without a lent car the badge comes from the competitor's PlayerInfo, even in a lesson.
  if (IngameTutorial::IsInTutorial() && lent) return {lent->CurrentTier, lent->CurrentPPIndex};
  return {competitor.PlayerInfo->CarTier, competitor.PlayerInfo->PPIndex};
}

void Fill(RaceStartInfoPane& pane, const std::string& name, const std::string& carKey, Badge badge) {
  pane.Owner()->SetActive(true);
  pane.Populate(name, CarDatabase::Instance().GetCarShortName(carKey), badge.Tier, badge.Index);
}

void Place(RaceStartInfoPane& pane, const SceneObject& marker) {
  pane.Owner()->SetLocalPosition(marker.LocalPosition());
  pane.Owner()->SetLocalRotation(marker.LocalRotation());
}

}  // namespace

void RaceStartNames::OnCreate() {
  if (IfThere() != this)
    LogError("Multiple instances of RaceStartNames detected. This should be a singleton.");
}

void RaceStartNames::OnStart() {
  SequenceManager::Instance()->OnShotStart.Add(this, &RaceStartNames::OnShotStart);
  Disable();
}

void RaceStartNames::OnShotStart(int started, int total) {
  const Ref race = RaceController::IfThere();
  // True from the race state onwards. Without a race controller it is false, and the panes may
  // still appear.
  const bool isRacing = race && !race->Machine().StateBefore(RaceStateEnum::race);
  if (isRacing || IngameTutorial::IsIn1stTutorialRace()) return;
  // Shots are counted from the end, so it doesn't matter how many come before. Of 6 shots, index 3
  // and then index 4 bring up the panes.
  if (started == total - 3) BackOfCarsShotActivate();
  if (started == total - 2) Car1ShotActivate();
}

void RaceStartNames::BackOfCarsShotActivate() {
  state = State::ShowingBackOfCars;
  Enable();
}

void RaceStartNames::Car1ShotActivate() {
  state = State::ShowingCar1;
  Enable();
  // Enable has just copied the markers' rotation, so the half turn starts afresh from there and
  // doesn't add up over several calls.
  for (SceneObject* pane : {CarInfo1->Owner(), CarInfo2->Owner()})
    pane->SetLocalRotation(pane->LocalRotation() * FromEuler({0, 180, 0}));
}

void RaceStartNames::Enable() {
  mFadeStartTimer = mFadeOffTimer = 0;
  // Hiding both first leaves the second pane off when there is no opponent to fill it, and undoes
  // the scale that GridSideView gave it.
  Disable();
  Place(*CarInfo1, *CarInfo1Intro);
  Place(*CarInfo2, *CarInfo2Intro);

  const RaceEventInfo& race = RaceEventInfo::Instance();
  const Ref competitors = CompetitorManager::Instance();
  const Badge own = BadgeOf(*competitors->LocalCompetitor(), race.HumanCarGarageInstance);
  Fill(*CarInfo1, PlayerProfileManager::Instance()->ActiveProfile()->GetPlayerRaceName(),
       race.LocalPlayerCarDBKey, own);
  // In a daily battle the opponent's pane repeats the player's own tier and index.
  if (const Ref other = competitors->OtherCompetitor())
    Fill(*CarInfo2, other->PlayerInfo->DisplayName, race.OpponentCarDBKey,
         race.IsDailyBattleEvent() ? own : BadgeOf(*other, race.AICarGarageInstance));
}

void RaceStartNames::GridSideView() {
  state = State::StartGrid;
  Place(*CarInfo1, *CarInfo1Grid);
  Place(*CarInfo2, *CarInfo2Grid);
  CarInfo2->SetScale(1.5f);
  CarInfo2->Owner()->SetActive(false);
}

void RaceStartNames::Disable() {
  CarInfo1->Owner()->SetActive(false);
  CarInfo2->Owner()->SetActive(false);
  CarInfo2->SetScale(1);
}

void RaceStartNames::OnFrame() {
  if (state == State::StartGrid) {
    // The wait is tested before this frame's time is added. Once FadeOff has changed the state,
    // the code below takes the first step of the fade in the same frame.
    if (mFadeStartTimer >= fadeOffStart) FadeOff();
    mFadeStartTimer += Time::Delta();
  }
  if (state != State::FadeOff) return;
  mFadeOffTimer += Time::Delta();
  for (RaceStartInfoPane* pane : {CarInfo1, CarInfo2})
    pane->SetAlpha(Clamp01(1 - mFadeOffTimer / kFadeLength));
  // The alpha has already been clamped to 0 here. Populate sets it back to 1 when the panes are
  // next filled.
  if (mFadeOffTimer <= kFadeLength) return;
  state = State::Idle;
  Disable();
}

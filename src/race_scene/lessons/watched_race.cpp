/*
 * Answers the lessons' questions from the race controller, the competitors, the car's setup and
 * the HUD, so that they needn't check for missing ones themselves. Nothing is stored here: each
 * call looks afresh, and two calls in one frame can differ if the race has moved on between them.
 */
#include "race_scene/lessons/watched_race.h"

#include "handover/race.h"
#include "race/race_event_info.h"
#include "race_scene/hud/race_hud_animator.h"
#include "race_scene/hud/race_hud_controller.h"
#include "race_scene/race/competitor_manager.h"
#include "race_scene/race/race_controller.h"
#include "texts/localisation_manager.h"
#include "ui/input/key_mappings.h"

RaceStateEnum WatchedRace::State() {
  const Ref race = RaceController::IfThere();
  // Callers compare with < and >=, so this value must sort below precountdown for them to go on
  // waiting.
  if (!race) return RaceStateEnum::base_dont_use_this;
  const RaceStateEnum state = race->Machine().currentId();
  // An opponent still on the track keeps the machine in race; once the player's time is set the
  // answer is end all the same.
  return state == RaceStateEnum::race && race->HasHumanTimeBeenSet() ? RaceStateEnum::end : state;
}

// Both ends belong to the range.
bool WatchedRace::IsBetween(RaceStateEnum first, RaceStateEnum last) {
  return State() >= first && State() <= last;
}

const CarPhysics* WatchedRace::Car() {
  const Ref player = CompetitorManager::Instance()->LocalCompetitor();
  return player ? player->CarPhysics : nullptr;
}

bool WatchedRace::CarHasNitrous() {
  const RaceEventInfo::Setup& setup = RaceEventInfo::Instance().LocalPlayerCarUpgradeSetup;
  // No setup, or a fitted level of 0, means no nitrous.
  return setup && setup->UpgradeStatus[static_cast<size_t>(eUpgradeType::NITROUS)].levelFitted >= 1;
}

Ref<RaceHUDAnimator> WatchedRace::HUD() {
  const Ref hud = RaceHUDController::IfThere();
  return hud ? hud->HUDAnimator : Ref<RaceHUDAnimator>::Missing("RaceHUDAnimator");
}

// Without a HUD this and IsHUDMoving both say false: a lesson waits for the HUD to arrive, but not
// for a missing one to stop.
bool WatchedRace::HasHUDArrived() {
  return HUD() && HUD()->GetHUDIsInPositionOnscreen();
}

bool WatchedRace::IsHUDMoving() {
  return HUD() && HUD()->IsAnimating();
}

void WatchedRace::Restart() {
  // Set before the reset, so that whatever the reset sets off can see it. Unlike the questions
  // above, this needs a race.
  Handover::RestartFromTutorial = true;
  RaceController::Instance()->ResetRace();
}

std::string WatchedRace::TextWithKeys(const std::string& textId) {
  using enum KeyMappings::Action;
  const Ref keys = KeyMappings::Instance();
  // The texts refer to the keys by position, so a new key has to go at the end.
  return LocalisationManager::Format(textId, keys->GetMappingString(THROTTLE), keys->GetMappingString(NITRO),
                                     keys->GetMappingString(GEAR_UP), keys->GetMappingString(GEAR_DOWN));
}

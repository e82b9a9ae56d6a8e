/*
 * Works out anew in each late frame which lamps burn, from the state of the race and the number on
 * the HUD, and sets every listed lamp in both lanes. Nothing is remembered between frames, so a
 * restarted race needs no reset here.
 */
#include "race_scene/effects/start_tree_signals.h"

#include "race_scene/hud/messages/race_centre_messaging.h"
#include "race_scene/hud/race_hud_controller.h"
#include "race_scene/race/competitor_manager.h"
#include "race_scene/race/race_controller.h"
#include "race_scene/strip/start_tree.h"

COMPONENT(StartTreeSignals)

namespace {

// Has to be above 3, so that no amber comes on.
constexpr int kNoNumberYet = 4;

// The number that the HUD shows. Its "go" comes a step before the race does; the last number holds till then.
int ShownNumber() {
  // The HUD's value counts from 0: a value of 2 is the number 3 and lights the first amber, while
  // 0 is the number 1 and lights all three.
  const RaceCentreMessaging& countdown = *RaceHUDController::Instance()->hudRaceCentreMessage;
  return countdown.State() == RaceCentreMessaging::eState::LEAD_IN ? kNoNumberYet
                                                                   : countdown.CountdownValue() + 1;
}

}  // namespace

void StartTreeSignals::OnLateFrame() {
  const Ref race = RaceController::IfThere();
  if (!race) return;
  const RaceStateEnum state = race->Machine().currentId();
  const int number = state == RaceStateEnum::countdown ? ShownNumber() : kNoNumberYet;
  // The comparisons with <= rely on the order of the race's states. Once the race state comes, the
  // number is 4 again, so the ambers go out as green comes on.
  const std::pair<TreeLamp, bool> lamps[] = {
      {TreeLamp::PreStage, state <= RaceStateEnum::countdown},
      {TreeLamp::Stage, state == RaceStateEnum::precountdown || state == RaceStateEnum::countdown},
      {TreeLamp::Amber1, number <= 3},
      {TreeLamp::Amber2, number <= 2},
      {TreeLamp::Amber3, number <= 1},
      {TreeLamp::Green, state == RaceStateEnum::race}};
  const Ref tree = Get<StartTree>();
  const bool hasOpponent = CompetitorManager::Instance()->OtherCompetitor() != nullptr;
  for (const auto& [lamp, on] : lamps) {
    tree->Light(TreeLane::Right, lamp, on);
    tree->Light(TreeLane::Left, lamp, on && hasOpponent);
  }
}

/*
 * Looks up objectives in the table by number and tests them against the active player's profile.
 */
#include "guidance/objective_chain.h"

#include "engine/base/lists.h"
#include "profile/player_profile.h"

const ObjectiveRule& ObjectiveChain::Of(ObjectiveEnum objective) {
  // The number serves as the index, so the table must keep the enum's order without gaps.
  return Rules()[static_cast<size_t>(objective)];
}

bool ObjectiveRule::IsRecorded() const {
  return IsAmong(UID, Player().ObjectivesCompleted);
}

bool ObjectiveRule::ShouldForceCompletion() const {
  using enum ObjectiveEnum;
  constexpr ObjectiveEnum kIntroductions[] = {FirstLadderRace, IntroduceMechanic, SecondLadderRace,
                                              BuyFirstUpgrade, DailyBattleRaces,  IntroduceCarDealer,
                                              CrewRaces};
  return IsAmong(Number, kIntroductions) &&
         IsAmong(ObjectiveChain::kSecondCrewRace, Player().EventsCompleted);
}

eObjectiveState ObjectiveRule::MasterCompletionState() const {
  // A forced objective counts as complete without its own CompletionState being asked.
  return ShouldForceCompletion() ? eObjectiveState::Complete : CompletionState();
}

/*
 * Sets up the prompts for four screens. Each constructor hands its conditions to the base class
 * with a number and a show mode, and IsConditionalActive tests separately how far the player has
 * come, in his career or online.
 */
#include "guidance/screen_conditionals.h"

#include "guidance/flow_conditions.h"
#include "handover/guidance.h"
#include "handover/online.h"
#include "online/streak_manager.h"
#include "profile/player_profile.h"
#include "profile/topics/online_record.h"
#include "profile/topics/player_seen.h"

using enum ConditionShowMode;

MapScreenConditional::MapScreenConditional() {
  AddCondition(std::make_unique<FreeGasPopupConditional>(), 4, ShowIfFirstCondition);
  AddCondition(std::make_unique<GasTankIAPCondition>(), 4, AlwaysShow);
  AddCondition(std::make_unique<RenewTeamIAPConditional>(), 5, AlwaysShow);
}

bool MapScreenConditional::IsConditionalActive() const {
  // The comparison follows the enum's order, so Finished passes as well, which is also the answer
  // when nobody is guided.
  return Handover::GarageInMultiplayerMode ? Player().Seen().MultiplayerTutorial_FirstCarPartCompleted
                                           : Ask::CurrentObjective() >= ObjectiveEnum::FacebookSignIn;
}

LeagueScreenConditional::LeagueScreenConditional() {
  AddCondition(std::make_unique<FreeGasPopupConditional>(), 4, ShowIfFirstCondition);
}

bool LeagueScreenConditional::IsConditionalActive() const {
  constexpr int kWholeStreak = 6;
  // A streak of 5 still passes, one of 6 doesn't.
  return Player().Online().HasCompletedMultiplayerLeague &&
         Player().Seen().MultiplayerTutorial_FirstCarPartCompleted &&
         StreakManager::CurrentStreak() < kWholeStreak;
}

MultiplayerVersusScreenConditional::MultiplayerVersusScreenConditional(
    RaceEventDifficulty::Rating difficulty) {
  // The difficulty is fixed when the screen's conditional is made; another rating needs a new one.
  AddCondition(std::make_unique<FreeBloggerPopupConditional>(difficulty), 4, ShowIfFirstCondition);
}

bool MultiplayerVersusScreenConditional::IsConditionalActive() const {
  return Player().Online().HasCompletedMultiplayerLeague;
}

ConsumableScreenConditional::ConsumableScreenConditional() {
  AddCondition(std::make_unique<JustBoughtRaceTeamCondition>(), 0, ShowIfFirstCondition);
}

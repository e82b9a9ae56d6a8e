/*
 * Rewrites the profile's list of completed objectives, so that a player stands at a chosen place
 * in the chain. Tests do this to a stored player before the game starts, or let a screen handler
 * do it for new players while the game runs.
 */
#include "support/played_objectives.h"

#include "career/race_event_query.h"
#include "guidance/objective_chain.h"
#include "guidance/objective_manager.h"
#include "profile/player_profile.h"
#include "ui/stack/base_screen.h"
#include "ui/stack/screen_manager.h"
#include "ui/stack/screens/system_screens.h"

void PlayedObjectives::StartAt(PlayerProfile& player, ObjectiveEnum objective) {
  using enum ObjectiveEnum;
  player.ObjectivesCompleted.clear();
  // The online objectives, from UnlockMultiplayer to WinMultiplayerRace, stay open even when they
  // come before the one asked for.
  for (const ObjectiveRule& rule : ObjectiveChain::Rules())
    if (rule.Number < objective && (rule.Number < UnlockMultiplayer || rule.Number > WinMultiplayerRace))
      player.ObjectivesCompleted.push_back(rule.UID);
}

void PlayedObjectives::SkipIntroductions(PlayerProfile& player) {
  using enum ObjectiveEnum;
  // The highest open class is the index: a class with value 2 puts him at EnterTier4.
  constexpr ObjectiveEnum kByTier[] = {CrewRaceFirst, EnterTier3, EnterTier4, EnterTier5, BeatTier5};
  StartAt(player, kByTier[static_cast<size_t>(RaceEventQuery::HighestUnlockedClass())]);
}

void PlayedObjectives::SkipThemForNewPlayers() {
  ScreenManager::ScreenOpening.Add(+[](BaseScreen* screen) {
    PlayerProfile* player = PlayerProfile::Active();
    // An empty list marks a new player. Once it has been filled, later screens leave him as he is.
    if (screen->ID() == ScreenID::Splash || !player || !player->ObjectivesCompleted.empty()) return;
    SkipIntroductions(*player);
    ObjectiveManager::Instance()->OnProfileChanged();
  });
}

// A season can end while the player is anywhere. Screens tell this when he arrives, and it leads him through
// the results and the prizes to the next season, or out of online play.
#pragma once

#include "engine/base/date_time.h"
#include "engine/object/routine.h"
#include "online/multiplayer_utils.h"

class Component;

class SeasonFlowManager {
 public:
  // ---- What screens tell. They give themselves, for a routine to run on.
  static void OnEnteredWorkshop(Component* routineHost) { RunSeasonEndedFlowLogic(routineHost); }
  static void OnEnteredMultiplayerMap(Component* routineHost) { RunSeasonEndedFlowLogic(routineHost); }
  static bool OnReceivedPlayerList(Component* routineHost);  // false: the list isn't to be used
  static void OnReceivedRaceResults() { EndOfRaceSeasonChangeTriggered = !CanContinuePlayingMultiplayer(); }
  static void OnRespectRankingResults(int leaderboardIDReceived);  // -1 without one

  static bool HasSeasonChanged();                                  // since he last played
  static bool CanContinuePlayingMultiplayer();                     // the season of his opponents is still on
  static void KickOutOfMultiplayer(MultiplayerKickReason reason);  // says why first
  static void KickOutOfMultiplayerInternal();                      // without a word
  static void OnDismissSeasonEndedDialog();
  static void IntroduceNewSeasonFlow();

  static inline bool EndOfRaceSeasonChangeTriggered = false;  // the screens after the race lead out, not on
  static inline int LastPlayedMultiplayerLeaderboardID = 0;   // of his opponents; -1 when they were refused

 private:
  static bool RunSeasonEndedFlowLogic(Component* routineHost);  // true when online play may go on
  static bool OnNewSeason();
  static bool OnBetweenSeasons();
  static void OnDataOutOfDate();
  static void OfferForgottenPrizes(Component* routineHost);
  static Routine DoBackupPrizeGive();
  static void ShowSeasonResultScreen();
  static void SetSeasonLastPlayedFlags();

  static inline DateTime sLastShownDataOutOfDateTime;
};

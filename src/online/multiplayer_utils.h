// What the rest of the game asks about online races: are they open to the player, can they be reached, and is
// he there? And the way into a race against somebody's run.
#pragma once

#include "cars/e_car_consumables.h"
#include "ui/stack/screen_key.h"

struct PlayerReplay;
struct ServerReply;

ENUM(MultiplayerKickReason, SeasonEnded, MultiplayerUnavailable)

class MultiplayerUtils {
 public:
  static constexpr int UnlockConsumablesAfterBestStreakOf = 4;

  static bool IsMultiplayerUnlocked();          // the player has been there
  static bool IsMultiplayerObjectiveEnabled();  // he may go there
  static bool IsMultiplayerObjectiveComplete();
  static bool HasNeverTakenAMultiplayerRace();
  static bool HasPlayedAtLeastOneMultiplayerRace();
  static bool IsOnlineScreen(ScreenKey screen);
  static bool IsPlayingMultiplayer();  // an online race is on, or one of these is open

  static bool IsMultiplayerOnline();  // the server answers, and has told of its seasons
  static bool IsServerUnavailable();  // as its last answer says
  static bool IsAppOutOfDate();
  static bool KickFromMultiplayerIfNecessary();  // true when he has to leave, and is told so

  // The replay is one that StrangersReplay has read.
  static void SetUpReplayData(const PlayerReplay& replay);
  static void ZaduVadOvuza(const PlayerReplay& replay);  // and off to the race

  // ---- For testing
  static inline bool DisableMultiplayer = false, ForceNoSeasonsChange = false;
  static void ToggleMultiplayerDisabled(bool andUnlock);  // switching it off forgets that he was ever there
  // The race team as if nobody, or one of them, had been hired.
  static inline bool FakeNoComsumablesActive = false, FakeAComsumableActive = false;
  static inline eCarConsumables FakeComsumable = eCarConsumables::Tyre;
};

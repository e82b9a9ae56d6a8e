// The player's online races, and where he stands in leagues and seasons. He begins anew in the league that he was kicked
// out of by the network, or that he has paid for, until he has raced there.
#pragma once

#include "profile/topics/topic.h"

// clang-format off
#define ONLINE_RECORD_FIELDS(FIELD) \
  FIELD(int, OnlineRacesWon, "morw") \
  FIELD(int, OnlineRacesLost, "morl") \
  FIELD(DateTime, LastOnlineRace, "molr", Now()) \
  FIELD(int, OnlineRacesWonToday, "mort") \
  FIELD(int, OnlineRacesLostToday, "mlrt") \
  FIELD(DateTime, LastPlayedMultiplayer, "lply") \
  FIELD(float, MultiplayerDifficulty, "lpld") \
  FIELD(int, ConsecutiveRacesWonAtLowDifficulty, "crld") \
  FIELD(int, BestEverMultiplayerWinStreak, "bmws") \
  FIELD(int, BestEverMultiplayerWinStreakBanked, "bmsb") \
  FIELD(int, TotalMultiplayerStreaksCompleted, "tmsc") \
  FIELD(int, TotalMultiplayerStreaksLost, "tmsl") \
  FIELD(int, StreaksUntilMysteryRacer, "sumr") \
  FIELD(DateTime, LastRematchOffered, "lrmo", Now(), Now()) \
  FIELD(std::vector<int>, LatestReceivedRematchesUTC, "lrru") \
  FIELD(int, LatestSeenRematchUTC, "lsru") \
  FIELD(int, KickedOutOfLeague, "kool") \
  FIELD(bool, HasCompletedMultiplayerLeague, "hcml") \
  FIELD(int, SeasonLastPlayedLeaderboardID, "lpli", -1, -1) \
  FIELD(int, SeasonLastPrizeCheckLeaderboardID, "pcli", -1, -1) \
  FIELD(int, SeasonLastPlayedEventID, "lpei", -1, -1) \
  FIELD(bool, SeasonFirstTimeInCurrent, "ftic", true, true) \
  FIELD(int, MultiplayerConsumableUpsellCount, "mcuc") \
  FIELD(int, MultiplayerConsumableMapUpsellCount, "mmuc") \
  FIELD(int, MultiplayerConsumableMapUpsellStreaksLost, "mcsl")
// clang-format on

PROFILE_TOPIC(OnlineRecord, ONLINE_RECORD_FIELDS)

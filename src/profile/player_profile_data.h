// What a profile remembers of its player. Other systems reach it through PlayerProfile, which adds the rules.
#pragma once

#include <array>
#include <string>
#include <vector>

#include "cars/e_car_consumables.h"
#include "core/wait_clock.h"
#include "profile/car_garage_instance.h"
#include "profile/multiplayer_car_prize.h"
#include "profile/records/arrival.h"
#include "profile/records/bundle_offer_profile_data.h"
#include "profile/records/feature_car_profile_data.h"
#include "profile/records/game_platform_records.h"
#include "profile/records/paid_time.h"
#include "profile/records/rp_multiplier_profile_data.h"
#include "profile/records/season_prize_identifier.h"
#include "profile/records/special_offer_profile_data.h"
#include "profile/topics/topic.h"

struct OnlineRecord;
struct PlayerOffers;
struct PlayerSeen;
struct PlayerSharing;
struct PrizePools;

// Stored by name.
ENUM(eAvatarType, VEXA_AVATAR, FACEBOOK_AVATAR, GAME_CENTER_AVATAR, GOOGLE_PLAY_GAMES_AVATAR, NO_AVATAR,
     NUM_AVATAR_TYPES)
ENUM(GarageSortOrder, NameAscending, NameDecending, TierAscending, TierDecending)
ENUM(BossChallengeStateEnum, BEGIN, INPROGRESS, FINISHED)

// A member of the race team, hired for a time or for a number of races.
struct ConsumableInfo : PaidTime {
  int RacesLeft = 0;           // of a hire by the race
  int AntiCheatRacesLeft = 0;  // online races that a hire by time allows, whatever the clocks say
  int CmlMinutesPurchased = 0;
};

// A new one is the profile of a new player.
struct PlayerProfileData {
  template <class T>
  static std::array<T, 5> Five(const T& value) {
    return {value, value, value, value, value};
  }

#define FIELD(type, name, key, ...) type name = StoredValues<type>{__VA_ARGS__}.WhenNew;
#define FIVE(type, name, keys, ...) std::array<type, 5> name = Five(StoredValues<type>{__VA_ARGS__}.WhenNew);
#include "profile/player_profile_fields.inc"
#undef FIELD
#undef FIVE

  std::array<ConsumableInfo, 5> Consumables;  // by eCarConsumables

  // ---- By topic: the fields stand in profile/topics/
  PlayerSeen& Seen() const {
    return *mSeen;
  }
  PrizePools& Pools() const {
    return *mPools;
  }
  PlayerSharing& Sharing() const {
    return *mSharing;
  }
  PlayerOffers& Offers() const {
    return *mOffers;
  }
  OnlineRecord& Online() const {
    return *mOnline;
  }

  // ---- For this run of the game only
  float BestReactionTime = 0;
  int NumMPCardPrizesWon = 0;
  int TotalCardCount = 0;  // prize cards dealt
  int ConsecutiveOnlineWins = 0;
  bool DifficultyNeedsReset = true;
  bool InRollingRoadSession = false;
  int LastBoughtCarRacesEntered = 0;  // RacesEntered when the last car was ordered
  int RacesRemainingUntilNextFeatureCarCutscene = 0;
  int RacesDoneForPostSuperNitrousDeal = 0;
  std::vector<DateTime> VideoForFuelTimestamps;  // of the last 24 hours

  template <class Visit>
  void ForEachTopic(const Visit& visit) const;  // in all_topics.h

  static PlayerProfileData OfEmptyFile();  // what a file without a single key stands for
  void VisitFields(FieldVisitor& fields);  // the stored ones, under their keys

 private:
  static DateTime Now() {
    return VexaDateTime::UtcNow();
  }

  Topic<PlayerSeen> mSeen;
  Topic<PrizePools> mPools;
  Topic<PlayerSharing> mSharing;
  Topic<PlayerOffers> mOffers;
  Topic<OnlineRecord> mOnline;
};

// What a profile remembers of its player. Other systems reach it through PlayerProfile, which adds the rules.
#pragma once

#include <array>
#include <string>
#include <vector>

#include "core/vexa_date_time.h"
#include "data/cars/feature/feature_car_profile_data.h"
#include "economy/arrival.h"
#include "economy/e_car_consumables.h"
#include "economy/paid_time.h"
#include "economy/rp_multiplier_profile_data.h"
#include "engine/base/random.h"
#include "offers/bundle_offer_profile_data.h"
#include "offers/special_offer_profile_data.h"
#include "online/seasons/season_prize_identifier.h"
#include "profile/car_garage_instance.h"
#include "profile/intelligent_tutorial_usage.h"
#include "profile/multiplayer_car_prize.h"
#include "social/game_platform_records.h"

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
  // A field's value in a new profile, and when it isn't in the file.
  template <class T>
  struct Values {
    T WhenNew{}, WhenAbsent{};
  };
  template <class T>
  static std::array<T, 5> Five(const T& value) {
    return {value, value, value, value, value};
  }

#define FIELD(type, name, key, ...) type name = Values<type>{__VA_ARGS__}.WhenNew;
#define FIVE(type, name, keys, ...) std::array<type, 5> name = Five(Values<type>{__VA_ARGS__}.WhenNew);
#include "profile/player_profile_fields.inc"
#undef FIELD
#undef FIVE

  std::array<ConsumableInfo, 5> Consumables;  // by eCarConsumables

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

  static PlayerProfileData OfEmptyFile();  // what a file without a single key stands for
  void VisitFields(FieldVisitor& fields);  // the stored ones, under their keys

 private:
  static DateTime Now() { return VexaDateTime::UtcNow(); }
};

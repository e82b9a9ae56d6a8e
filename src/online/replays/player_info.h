// A racer's card: who he is, what he drives and what he has done. It travels with each recorded race.
#pragma once

#include <string>
#include <vector>

#include "cars/car_upgrade_status.h"
#include "cars/physics/e_car_tier.h"
#include "engine/base/colour.h"
#include "engine/object/asset.h"

class JsonDict;
class PlayerProfile;
class RaceEventData;
class Texture;
enum class eAvatarType;
enum class UserNameType;

class PlayerInfo {
 public:
  // ---- The player's own card. Without a profile nothing happens.
  void PopulateFromLocalProfile();
  void PopulatePhysicsCarSetup();
  void PopulateConsumablesSetup();
  void PopulateTop10CarsFromProfile(const PlayerProfile& profile);
  // How his car looks in the race. The livery is named as its asset, or empty.
  void PopulatePostRaceSetup(const Colour& colour, int colourIndex, int liveryColorIndex,
                             const std::string& livery);
  // ---- That of the event's driver
  void PopulateFromEvent(const RaceEventData& event);

  void SerialiseToJson(JsonDict& json) const;
  void SerialiseFromJson(const JsonDict& json);

  void SetAvatarTexture(const Asset<Texture>& texture);  // null changes nothing
  int VexaUserID() const;                                // 0 when his user name holds none
  std::string ToString() const;

  // ---- Who
  eAvatarType AvatarType{};
  Asset<Texture> Avatar;  // once somebody has loaded it
  std::string DisplayName, VexaUserName, FacebookID, GameCenterID;
  int PreferredVexaAvatarPic = 1;
  UserNameType PreferredDisplayName{};

  // ---- What he drives
  std::string CarDBKey;
  int PPIndex = 0;
  ::CarUpgradeStatus::All CarUpgradeStatus{};
  eCarTier CarTier = eCarTier::TIER_1;
  bool HasSportsUpgrade = false;
  int ConsumablePRAgent = 0, ConsumableTyre = 0, ConsumableN2O = 0, ConsumableEngine = 0;  // 1 when hired
  Colour CarColour{1, 1, 1, 1};
  int AppliedColourIndex = 1, AppliedLiveryColorIndex = 0;
  std::string AppliedLivery;  // its short name
  std::string NumberPlate;

  // ---- What he has done
  std::vector<std::string> Top10CarsDBKey;  // the best first
  std::vector<int> Top10CarsPPIndex;
  int RankPoints = 0, Rank = 0, WorldRank = 0;
  int TotalOnlineRacesWon = 0, TotalOnlineRacesLost = 0;
  int TotalCash = 0, TotalGold = 0, Level = 0, CarsOwned = 0;
  int TotalPlayTime = 0;                // minutes
  float TotalDistanceTravelled = 0;     // metres
  float HalfMile = 0, QuarterMile = 0;  // best times
  std::string MatchId;                  // of a race that came from the server

 private:
  template <class Card, class Visit>
  static void VisitKeys(Card& card, Visit visit);
};

// The player: what he owns, has done and has been shown, and the rules by which that changes.
//
//   PlayerProfile* player = PlayerProfile::Active();
//   if (player->CanBuyUpgrade(0, price, CostType::GOLD)) player->OrderUpgrade(...);
//
// What has no rule is a plain field of the record (player_profile_fields.inc); what has one is private there
// and an operation here. An order never refuses: whoever gives one has asked before. Nobody asks for a save: the
// PlayerProfileManager writes whatever has changed, at the end of each frame. So money leaves in the same frame in
// which the thing that it buys comes.
#pragma once

#include <memory>
#include <stdexcept>
#include <string>
#include <vector>

#include "cars/car_upgrade_setup.h"
#include "engine/object/event.h"
#include "profile/player_profile_data.h"
#include "profile/topics/online_record.h"

class CarInfo;
class CarPhysicsSetupCreator;
class RaceEventData;
struct RaceResultsData;
struct SeasonPrizeMetadata;

ENUM(CostType, NONE, CASH, GOLD, CASHANDGOLD, FREE)
ENUM(UserNameType, Vexa, Facebook, Gamecenter)

struct PlayerGivenCarEventArgs {
  std::string CarDBKey;
  bool IsAlreadyOwned, IsLoved;
};

class PlayerProfile : public PlayerProfileData {
 public:
  static PlayerProfile* Active();  // null until the game knows who plays

  static inline Event<int> RPChanged;                          // by an online race: the new total
  static inline Event<const std::string&> FastestCarSelected;  // its key; the game has chosen, not the player

  static inline Event<const PlayerGivenCarEventArgs&> PlayerGivenCar;
  static inline Event<int> CashWasSpent, GoldWasSpent;   // the new total
  static inline Event<PlayerProfile&> InactivityCounts;  // from now on: he has done something
  static inline Event<int> FeatureRaceWon;               // the event's id

  explicit PlayerProfile(std::string name) : mName(std::move(name)) {}

  // ---- The file (player_profile.cpp)
  const std::string& Name() const { return mName; }  // of the user's account, and of the file
  PlayerProfileData& ProfileData() { return *this; }
  void CreateDefault();
  // False when there is no file that can be read, or only somebody else's: the profile is as it was then.
  bool Load();
  const std::string& DamagedFile() const { return mDamagedFile; }  // that Load has found, where it lies now
  bool LoadServerCopy();
  void Save();
  bool HasChanged() const;        // since it was read or written
  void ResumeWaits();             // after loading: from now on, time passes for them
  void Rename(std::string name);  // saves it under the new name; the old file stays
  bool ProfileHasUpdatedOverVersion(const std::string& criticalVersion) const;

  // ---- Names, and small things that more than one field decides
  UserNameType PreferredUserName() const;
  std::string DisplayName() const;
  std::string GetPlayerRaceName() const;  // "You", when there is nothing better
  bool MechanicIsUnlocked() const;
  bool HasPaidForSomething() const;
  bool HasBoughtSuperNitrousForTier(eCarTier tier) const;
  void SetSuperNitrousPurchaseForTier(eCarTier tier, bool purchased);
  void ResetLastPlayedMultiplayerTimer();

  // ---- Money, experience, rank (player_profile_money.cpp). Without an account in play there is none of it,
  // and the level is 1.
  int GetCurrentCash() const;
  int GetCurrentGold() const;
  void AddCash(int cash);
  void AddGold(int gold);
  void SpendCash(int cash);
  void SpendGold(int gold);
  int GetPlayerXP() const;
  void AddPlayerXP(int xpAmount);  // for the rules of XPDatabase, through which everybody else gives some
  void IncrementPlayerLevel();
  int GetPlayerLevel() const;
  int GetPlayerRP() const;
  void SetPlayerRP(int value);
  // Upgrades that cost nothing, by the stage that they are good for: 1 to 5.
  void AddFreeUpgrade(int stage);
  void SubtractFreeUpgrade(int stage);
  int GetFreeUpgradesLeft(int stage) const;
  void SetFreeUpgradesLeft(int stage, int upgrades);

  // ---- The garage (player_profile_garage.cpp)
  CarGaragePtr GetCurrentCar() const;  // one that isn't owned is made up, and forgets what is done to it
  const std::string& CurrentlySelectedCarDBKey() const {
    return PlayerProfileData::CurrentlySelectedCarDBKey;
  }
  void SetCurrentlySelectedCarDBKey(const std::string& carDBKey);
  void UpdateCurrentCarSetup() { FillInUpgradeSetup(*GetCurrentCar()); }
  void FillInUpgradeSetup(const CarGarageInstance& garageCar);
  std::shared_ptr<CarUpgradeSetup> GetCurrentCarUpgradeSetup();
  void UpdateCurrentPhysicsSetup();
  std::shared_ptr<CarPhysicsSetupCreator> PlayerPhysicsSetup;
  void CurrentCarNewPP(int ppIndex, float newQuarterMileTime);
  int GetUpgradeLevelOwned(eUpgradeType type) const;
  int GetUpgradeLevelFitted(eUpgradeType type) const;
  void SetUpgradeLevelOwned(eUpgradeType type, int level);
  void SetUpgradeLevelFitted(eUpgradeType type, int level);
  void ForcePlayerIntoValidOwnedCar();  // after cars were taken away
  void GetIntoFastestCar();

  bool IsCarOwned(const std::string& carDBKey) const { return GetCarFromID(carDBKey) != nullptr; }
  // The one that he drives before he has bought any is only lent.
  bool IsCarBought(const std::string& carDBKey) const { return HasBoughtFirstCar && IsCarOwned(carDBKey); }
  bool PlayerOwnsCurrentCar() const { return IsCarOwned(CurrentlySelectedCarDBKey()); }
  CarGaragePtr GetCarFromID(const std::string& carDBKey) const;  // null when he has no such car
  eCarTier GetHighestCarTierOwned() const;
  bool OwnsACarInEveryTier() const;
  int GetMaxPPOfCarOwnedInThisTier(eCarTier tier) const;  // -1 without a car there
  bool AllCarsOwned() const;                              // of those that the showroom sells

  void AddToTransactionHistory(const std::string& item, int deltaCash, int deltaGold);
  // The first one takes the place of the car that everybody begins with. With alreadyOwn, others only hear of
  // it.
  void GiveCar(const std::string& carDBKey, int colourIndex, int liveryColorIndex, bool alreadyOwn,
               bool carIsLoved);
  void RemoveCar(CarGaragePtr car);
  void GiveInitialCar();  // into an empty garage

  bool CanBuyUpgrade(int cashCost, int goldCost, CostType costing) const;
  // Takes the money, or a free upgrade; the part comes with GiveUpgrade.
  void OrderUpgrade(const CarGarageInstance& car, eUpgradeType type, CostType costType, int cashCost,
                    int goldCost);
  bool GiveUpgrade(const std::string& carDBKey, eUpgradeType type);  // false without such a car
  // Pay for a delivery that needn't be waited for. False when the gold doesn't suffice. The caller delivers.
  bool DeliverCarNow(const std::string& carDBKey);
  bool DeliverUpgradeNow(const std::string& carDBKey, eUpgradeType type);

  // ---- Races and the career (player_profile_races.cpp)
  void RaceCompleted(const RaceResultsData& results);
  void RaceReward(int cash, int gold, int xp);
  void RaceRewardMultiplayer(int newRP);
  void RaceRewardNewRank(int newRank);
  void RegisterTime(const RaceEventData& event, float seconds);
  void RegisterQuarterMileTime(float seconds);
  void RegisterHalfMileTime(float seconds);
  float BestTime() const;  // over the distance of the current event
  void AddEventCompleted(int eventID);

  // Of one tier. What is no tier has nothing, "None" or the state of the first.
  int GetNumEventsCompleted(eCarTier tier) const;
  void SetNumEventsCompleted(eCarTier tier, int count);
  BossChallengeStateEnum GetBossChallengeState(eCarTier tier) const;
  void SetBossChallengeState(eCarTier tier, BossChallengeStateEnum state);
  std::string GetTargetCarModelForCarSpecificEvents(eCarTier tier) const;
  void SetTargetCarModelForCarSpecificEvents(eCarTier tier, const std::string& carDBKey);
  std::string GetTargetManufacturerForManufacturerEvents(eCarTier tier) const;
  void SetTargetManufacturerForManufacturerEvents(eCarTier tier, const std::string& manufacturerID);
  int GetNumBossesBeaten() const;  // the highest tier whose boss was beaten

  int NumDailyBattleEventsAvailable();  // today
  int NumDailyBattlesInARow();          // days, without today
  void DoDailyBattle();
  void UpdateOnlineRacesWonToday();
  bool HasCompletedAnOnlineRace() const {
    return Online().OnlineRacesLost > 0 || Online().OnlineRacesWon > 0;
  }
  bool HasPlayedMultiplayer() const { return HasCompletedAnOnlineRace(); }
  bool GetMechanicServicesAvailable() const { return MechanicTuningRacesRemaining > 0; }

  // ---- Fuel (player_profile_fuel.cpp). Without an account in play there is none.
  int GetFuel() const;
  void AddFuel(int pips);  // the tank's size is the FuelManager's to know
  bool SpendFuel(int pips);
  bool HasEnoughFuel(int pips) const;
  DateTime LastFuelAutoReplenishedTime() const;
  void SetFuelAutoReplenishTimestampToNow();
  // May this question for a video be asked? Once for each time that the fuel falls.
  void EnableFuelAdPrompt(int prompt) { SetFuelAdPrompt(prompt, true); }
  void DisableFuelAdPrompt(int prompt) { SetFuelAdPrompt(prompt, false); }
  bool FuelAdPromptEnabled(int prompt) const;
  void VideoForFuelTimestamp();
  void RemoveVideoForFuelTimestampsOlderThan24H();
  bool CanWatchVideoForFuel(int limitLast24H);
  void DisplayedGasTankReminder();
  int GasTankMessageDurationSinceLastShownInMinutes() const;
  void DisplayedUnlimitedFuelRaceTeamPopup();

  // ---- The race team (player_profile_consumables.cpp)
  bool IsConsumableActive(eCarConsumables type) const;
  TimeSpan GetConsumableTimeRemaining(eCarConsumables type) const;  // nothing for a hire by the race alone
  int GetConsumableExpireTimeTotalMinutes(eCarConsumables type) const;
  int GetConsumableExpireTimeTotalSeconds(eCarConsumables type) const;
  int GetConsumableRacesLeft(eCarConsumables type) const { return Hire(type).RacesLeft; }
  int GetConsumableAntiCheatRacesLeft(eCarConsumables type) const { return Hire(type).AntiCheatRacesLeft; }
  int GetConsumableNumMinutesLastPurchased(eCarConsumables type) const {
    return Hire(type).CmlMinutesPurchased;
  }
  DateTime GetConsumableExpireTime(eCarConsumables type) const;  // unset when its races are used up
  DateTime GetConsumableExpireTimeSync(eCarConsumables type) const { return Hire(type).ExpiresSync; }
  void SetConsumableExpireTime(eCarConsumables type, int minutesActive);  // hires him anew
  void SetConsumableExpireTime(eCarConsumables type, DateTime time) { Hire(type).Expires = time; }
  void SetConsumableExpireTimeSync(eCarConsumables type, DateTime time) { Hire(type).ExpiresSync = time; }
  void SetConsumableAntiCheatRacesLeft(eCarConsumables type, int races) {
    Hire(type).AntiCheatRacesLeft = races;
  }
  void SetConsumableRacesLeft(eCarConsumables type, int races);
  void SetConsumableCumulativeMinutesPurchased(eCarConsumables type, int minutes) {
    Hire(type).CmlMinutesPurchased = minutes;
  }
  void IncrementConsumableExpireTime(eCarConsumables type, int minutesActive);
  void ExtendConsumableDuration(eCarConsumables type, int minutes);  // a new hire for what is left and these
  void ResetConsumable(eCarConsumables type) { Hire(type) = {}; }
  void ConsumeRacesLeft(int races);  // of all, after an online race
  void UpdateConsumablesFromNetworkTime();
  int NumTimedConsumablesActive() const;  // engine, nitrous and tyres
  bool AnyConsumablesActive() const;      // with the agent, too, as the next
  bool AnyConsumablesAvailableToBuy() const;

  // ---- Prizes and offers (player_profile_prizes.cpp)
  std::vector<MultiplayerCarPrize*> GetFullyWonMultiplayerCars();
  std::vector<MultiplayerCarPrize*> GetPartiallyWonMultiplayerCars();
  bool CarIsAFullyWonMultiplayerCar(const std::string& carDBKey) const;
  bool CarIsAPartiallyWonMultiplayerCar(const std::string& carDBKey) const;
  std::vector<int> GetPiecesOfMultiplayerCarWon(const std::string& carDBKey) const;
  // The next piece, or a chosen one. True when that completes the car, which then stands in the garage.
  bool AwardDerevaduradCarPart(const std::string& carDBKey, bool skipIfCompleted);
  bool AwardSpecificDerevaduradCarPart(int part, const std::string& carDBKey);
  // Its missing pieces, for that, when the money suffices.
  void BuyDerevaduradCar(const std::string& carDBKey, int gold, int cash);
  void RemoveAllPiecesOfIncompletePrizeCar(const std::string& carDBKey);
  void RemoveAllFullyAndPartiallyWonMultiplayerCars() { CarsWonInMultiplayer.clear(); }
  bool AllDerevaduradCarsOwned() const;

  bool HasSeasonPrizeBeenAwarded(const SeasonPrizeIdentifier& prize) const;
  bool HasSeasonPrizeBeenAwarded(int leaderboardID) const;
  void AwardSeasonPrize(const SeasonPrizeIdentifier& prize, const SeasonPrizeMetadata& prizeData);  // once

  ::BundleOfferProfileData* GetBundleOfferWithID(int id);
  ::BundleOfferProfileData* GetOngoingBundleOffer();
  void SetBundleOfferProfileData(const ::BundleOfferProfileData& data);  // unless there is one for this offer

 private:
  // Only through the operations above.
  using PlayerProfileData::BossChallengeState;
  using PlayerProfileData::CarSpecificEventTarget;
  using PlayerProfileData::Consumables;
  using PlayerProfileData::EventsCompletedInTier;
  using PlayerProfileData::FreeUpgrades;
  using PlayerProfileData::FuelAdPromptToggles;
  using PlayerProfileData::FuelPips;
  using PlayerProfileData::ManufacturerSpecificEventTarget;
  using PlayerProfileData::PlayerLevel;
  using PlayerProfileData::PlayerRP;
  using PlayerProfileData::PlayerXP;
  using PlayerProfileData::SeasonPrizesAwarded;
  using PlayerProfileData::SuperNitrousPurchased;
  using PlayerProfileData::TransactionHistory;
  using PlayerProfileData::VideoForFuelTimestamps;

  void Take(PlayerProfileData data);
  bool TakeStored(const std::string& json);
  const ConsumableInfo& Hire(eCarConsumables type) const { return Consumables[static_cast<size_t>(type)]; }
  ConsumableInfo& Hire(eCarConsumables type) { return Consumables[static_cast<size_t>(type)]; }
  void SetFuelAdPrompt(int prompt, bool enabled);
  bool PayForDelivery(const Arrival& wanted);
  const MultiplayerCarPrize* PrizeCar(const std::string& carDBKey) const;
  MultiplayerCarPrize& PrizeCarToAward(const std::string& carDBKey);  // made when there is none
  bool PostAwardPart(const MultiplayerCarPrize& prize);
  void AwardSeasonCar(const std::string& carDBKey, bool isPro);

  std::string mName, mDamagedFile;
  uint64_t mStored = 0;  // the fingerprint of what is in the file
  std::shared_ptr<CarUpgradeSetup> mCurrentUpgradeSetup;
};

// The active profile, for rules that only run while somebody plays.
inline PlayerProfile& Player() {
  if (PlayerProfile* player = PlayerProfile::Active()) return *player;
  throw std::runtime_error("Nobody plays yet");
}

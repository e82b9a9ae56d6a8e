// Decides what the prize cards hold that the player gets after a row of online wins, before he turns the
// first one.
//
//   rewards.ResetAllowances();
//   rewards.league = 0;                                  // 0 bronze, 1 silver, 2 gold
//   rewards.PrecacheRewards(3, false);
//   DerevaduradPrizePtr first = rewards.GetPrecachedReward(0);
//
// Each card is drawn from the league's table, by weight. What the player couldn't use is left out or
// exchanged: fuel for a tank that is half full, a third bonus on respect points, help that is hired for long
// already...
#pragma once

#include <array>
#include <vector>

#include "engine/draw/pictures/texture.h"
#include "profile/records/derevadurad_prize.h"
#include "ui/popups/pop_up.h"

struct DerevaduradPrizeRow;
struct LeaguePrizes;

class DerevADuradRewardsManager {
 public:
  static constexpr int kMostCards = 3;  // of one deal

  static DerevADuradRewardsManager& Instance();

  int league = 0;
  Asset<Texture> carPartTexture;  // of the car whose piece is shown

  void ResetAllowances();  // for new cards
  // The card for beating the mystery racer always comes by chance.
  void PrecacheRewards(int count, bool mysteryRacer);
  DerevaduradPrizePtr GetPrecachedReward(int index) const;  // null beyond the last one

  // ---- Cards that the player has won are his, also when the game is closed before he has turned them.
  static void Promise(int count, int fromLeague, bool mysteryRacer);
  static bool AreCardsWaiting();  // promised, or dealt and not taken
  int DealWhatIsWaiting();        // returns how many there are

  void UpdateAllowancesAndLogs(const DerevaduradPrize& latestAwardedPrize);

  // For testing: cards that hold nothing but one kind of prize, and tables in place of the league's own. In
  // these, the amounts of hired help say how likely each member of the team is: LowerAmount the engine's,
  // UpperAmount the nitrous's, Amount the tyres', and the agent has the rest.
  void PrecacheForcedRewards(int count, Reward kind);
  void OverrideProbabilities(const LeaguePrizes& prizes, int whichLeague);
  void RemoveOverrides() { mOverrides = {}; }

  // Both take the key of the car whose piece it is.
  void DisplayAPrizePopup(const DerevaduradPrizePtr& whichReward, const std::string& whichCar,
                          const PopUpButtonAction& confirmAction) const;
  static std::string GetPrizePopUpBody(const DerevaduradPrize& whichReward, const std::string& whichCar);

 private:
  struct Entry {
    int Weight;
    DerevaduradPrizePtr Prize;
  };
  using Pool = std::vector<Entry>;  // the least likely one first

  const LeaguePrizes& GetCurrentLeaguePrizes() const;
  void UpdatePrePrizeAllowances();
  bool Allows(Reward kind) const { return mAllowed[static_cast<size_t>(kind)]; }
  void Allow(Reward kind, bool allowed) { mAllowed[static_cast<size_t>(kind)] = allowed; }

  Pool MakePool(const LeaguePrizes& prizes) const;
  static float TotalWeight(const Pool& pool);
  eCarConsumables PickTeamMember(const DerevaduradPrizeRow& row) const;
  DerevaduradPrizePtr GetRandomLeagueReward(const LeaguePrizes& prizes);
  DerevaduradPrizePtr GetScriptedReward(const LeaguePrizes& prizes);
  DerevaduradPrizePtr GetCarPartSubstitutePrize(const LeaguePrizes& prizes, const DerevaduradPrizePtr& prize);

  static bool CanBeKept(DerevaduradPrize& prize);
  DerevaduradPrizePtr SubstituteIfNecessary(const Pool& pool, size_t index);
  DerevaduradPrizePtr GetSubstitutePrize(const Pool& pool, const DerevaduradPrizePtr& prize, size_t index);

  std::array<bool, 7> mAllowed{};         // by Reward
  std::array<bool, 4> mTeamAllowed{};     // by eCarConsumables
  std::array<bool, 4> mTeamDealt{};       // by a card of this deal
  std::vector<Reward> mPrizesAwardedLog;  // in this deal
  bool mHasDealtCarPart = false;          // the next ones are of a higher tier
  std::vector<DerevaduradPrizePtr> mSubstitutedPrizes;
  std::array<std::shared_ptr<const LeaguePrizes>, 3> mOverrides;  // by league
};

/*
 * Deals prize cards by weighted chance, keeps them on the profile's table and words the pop-up
 * that shows one. Promise() notes how many cards are owed; DealWhatIsWaiting() turns that into a
 * deal through PrecacheRewards(). For each card the allowances are brought up to date, then a
 * scripted prize or a draw from MakePool()'s entries is taken, and prizes of no use are exchanged
 * through SubstituteIfNecessary() and GetSubstitutePrize(), which call each other. The allowances
 * build up over one deal, so ResetAllowances() has to come before it.
 */
#include "economy/derev_a_durad_rewards_manager.h"

#include <algorithm>

#include "cars/car_database.h"
#include "data/multiplayer_database.h"
#include "economy/consumables_manager.h"
#include "economy/currency_utils.h"
#include "economy/derev_a_durad_scripting_manager.h"
#include "economy/derevadurad_car_piece_chooser.h"
#include "economy/fuel_manager.h"
#include "economy/rp_bonus_manager.h"
#include "engine/base/lists.h"
#include "engine/base/random.h"
#include "profile/player_profile.h"
#include "profile/topics/prize_pools.h"
#include "ui/popups/pop_up_manager.h"

using Chooser = DerevaduradCarPieceChooser;

static constexpr int kMostMinutes = 120;     // that one of the team is hired for
static constexpr int kMostFreeUpgrades = 3;  // of one stage

// In the order in which they are drawn.
static constexpr std::pair<Reward, LeaguePrizes::Rows LeaguePrizes::*> kKinds[] = {
    {Reward::Fuel, &LeaguePrizes::Fuel},
    {Reward::Cash, &LeaguePrizes::Cash},
    {Reward::Gold, &LeaguePrizes::Gold},
    {Reward::CarPart, &LeaguePrizes::CarParts},
    {Reward::FreeUpgrade, &LeaguePrizes::FreeUpgrades},
    {Reward::Consumable, &LeaguePrizes::Consumables},
    {Reward::RPBoost, &LeaguePrizes::RPBoosts}};

static std::vector<DerevaduradPrizePtr>& Table() {
  return Player().Pools().CardsOnTable;
}
static bool HasAllPrizeCars() {
  return Chooser::AllCarPiecesCompleted() || Player().AllDerevaduradCarsOwned();
}

DerevADuradRewardsManager& DerevADuradRewardsManager::Instance() {
  static DerevADuradRewardsManager manager;
  return manager;
}

// ---- A deal

void DerevADuradRewardsManager::ResetAllowances() {
  mAllowed.fill(true);
  mTeamAllowed.fill(true);
  mTeamDealt.fill(false);
  mPrizesAwardedLog.clear();
  mHasDealtCarPart = false;
}

const LeaguePrizes& DerevADuradRewardsManager::GetCurrentLeaguePrizes() const {
  const DerevaduradPrizes& tables =
      MultiplayerDatabase::Instance().Configuration.OnlineData.DerevaduradPrizes;
  const auto place = static_cast<size_t>(league);
  if (place < mOverrides.size() && mOverrides[place]) return *mOverrides[place];
  return OfLeague(league, tables.BronzeLeaguePrizes, tables.SilverLeaguePrizes, tables.GoldLeaguePrizes);
}

void DerevADuradRewardsManager::PrecacheRewards(int count, bool mysteryRacer) {
  const LeaguePrizes& prizes = GetCurrentLeaguePrizes();
  // The promise is redeemed here: with the count at 0, DealWhatIsWaiting finds the cards on the
  // table next time and doesn't deal again.
  Promise(0, league, mysteryRacer);
  Table().clear();
  Chooser::BeginDeal();
  while (count-- > 0) {
    UpdatePrePrizeAllowances();
    // Cards for the mystery racer skip the script, and so don't use up a scripted moment.
    DerevaduradPrizePtr prize = mysteryRacer ? nullptr : GetScriptedReward(prizes);
    if (!prize) prize = GetRandomLeagueReward(prizes);
    if (prize->type == Reward::CarPart) Chooser::CountPiece(prize->carDBKey);
    Table().push_back(prize);
    UpdateAllowancesAndLogs(*prize);
    Player().TotalCardCount++;
  }
  Chooser::EndDeal();
}

void DerevADuradRewardsManager::PrecacheForcedRewards(int count, Reward kind) {
  // Only the rows of the wanted kind are copied in, so the ordinary draw picks among these; if
  // there are none, its fallback of 2 fuel comes instead.
  LeaguePrizes prizes;
  for (const auto& [which, rows] : kKinds)
    if (which == kind) prizes.*rows = GetCurrentLeaguePrizes().*rows;
  Table().clear();
  Chooser::BeginDeal();
  while (count-- > 0) {
    ResetAllowances();
    Table().push_back(GetRandomLeagueReward(prizes));
    if (Table().back()->type == Reward::CarPart) Chooser::CountPiece(Table().back()->carDBKey);
  }
  Chooser::EndDeal();
}

void DerevADuradRewardsManager::OverrideProbabilities(const LeaguePrizes& prizes, int whichLeague) {
  const auto place = static_cast<size_t>(whichLeague);
  // Kept as a copy. An override also changes how PickTeamMember reads the rows.
  if (place < mOverrides.size()) mOverrides[place] = std::make_shared<LeaguePrizes>(prizes);
}

DerevaduradPrizePtr DerevADuradRewardsManager::GetPrecachedReward(int index) const {
  const auto place = static_cast<size_t>(index);
  return place < Table().size() ? Table()[place] : nullptr;
}

// ---- Cards that wait for the player

void DerevADuradRewardsManager::Promise(int count, int fromLeague, bool mysteryRacer) {
  // A new promise replaces the old one; the counts aren't added up.
  PrizePools& pools = Player().Pools();
  pools.CardsToDeal = count;
  pools.CardsLeague = fromLeague;
  pools.CardIsForMysteryRacer = mysteryRacer;
}

bool DerevADuradRewardsManager::AreCardsWaiting() {
  return Player().Pools().CardsToDeal > 0 ||
         std::ranges::any_of(Table(), [](const auto& card) { return !card->IsTaken; });
}

int DerevADuradRewardsManager::DealWhatIsWaiting() {
  const PrizePools& pools = Player().Pools();
  ResetAllowances();
  league = pools.CardsLeague;
  // Both values are passed as copies, so PrecacheRewards may set the promise to 0 while it deals.
  // Without a promise, the cards of an earlier deal stay on the table, and the taken ones are
  // dropped below.
  if (pools.CardsToDeal > 0)
    PrecacheRewards(std::min(pools.CardsToDeal, kMostCards), pools.CardIsForMysteryRacer);
  std::erase_if(Table(), [](const DerevaduradPrizePtr& card) { return card->IsTaken; });
  return static_cast<int>(Table().size());
}

// ---- What may still be given

void DerevADuradRewardsManager::UpdatePrePrizeAllowances() {
  const FuelManager& fuel = FuelManager::Instance();
  // Fuel is offered below half a tank: 7 of 15 gives 14 < 15 and is allowed, 5 of 10 isn't.
  // Doubling instead of halving avoids rounding.
  Allow(Reward::Fuel, fuel.GetFuel() * 2 < fuel.CurrentMaxFuel());
  Allow(Reward::RPBoost, RPBonusManager::GetCardBonusCount() < 2);
  // This only closes car parts, and ResetAllowances opens them again. GetCarPartSubstitutePrize
  // relies on it to undo its own Allow.
  if (HasAllPrizeCars() || Chooser::AreCarsDisallowedYet()) Allow(Reward::CarPart, false);
  for (size_t member = 0; member < mTeamAllowed.size(); member++) {
    const auto type = static_cast<eCarConsumables>(member);
    mTeamAllowed[member] =
        !mTeamDealt[member] && ConsumablesManager::GetMinutesRemainingForConsumable(type) < kMostMinutes;
  }
}

void DerevADuradRewardsManager::UpdateAllowancesAndLogs(const DerevaduradPrize& latestAwardedPrize) {
  const auto member = static_cast<size_t>(latestAwardedPrize.consumablesType);
  mPrizesAwardedLog.push_back(latestAwardedPrize.type);
  // Noted in mTeamDealt too, because UpdatePrePrizeAllowances works out mTeamAllowed anew before
  // the next card.
  if (latestAwardedPrize.type == Reward::Consumable && member < mTeamDealt.size()) {
    mTeamAllowed[member] = false;
    mTeamDealt[member] = true;
  }
  // Three cards don't hold the same.
  if (mPrizesAwardedLog.size() >= 2 && mPrizesAwardedLog[0] == mPrizesAwardedLog[1])
    Allow(mPrizesAwardedLog[0], false);
  if (latestAwardedPrize.type == Reward::CarPart) mHasDealtCarPart = true;
}

// ---- Drawing one

eCarConsumables DerevADuradRewardsManager::PickTeamMember(const DerevaduradPrizeRow& row) const {
  const auto place = static_cast<size_t>(league);
  // In an overridden league the row's amounts are probabilities, read one after the other. With
  // 0.2, 0.3 and 0.4, a draw of 0.6 is above 0.5 but not above 0.9 and gives Tyre; 0.95 gives
  // PRAgent. mTeamAllowed isn't asked here.
  if (place < mOverrides.size() && mOverrides[place]) {
    const float drawn = GameRandom().Value();
    return drawn <= row.LowerAmount                                  ? eCarConsumables::EngineTune
           : drawn <= row.LowerAmount + row.UpperAmount              ? eCarConsumables::Nitrous
           : drawn <= row.LowerAmount + row.UpperAmount + row.Amount ? eCarConsumables::Tyre
                                                                     : eCarConsumables::PRAgent;
  }
  std::vector<eCarConsumables> allowed;
  for (size_t member = 0; member < mTeamAllowed.size(); member++)
    if (mTeamAllowed[member]) allowed.push_back(static_cast<eCarConsumables>(member));
  return allowed.empty() ? eCarConsumables::EngineTune : GameRandom().Pick(allowed);
}

DerevADuradRewardsManager::Pool DerevADuradRewardsManager::MakePool(const LeaguePrizes& prizes) const {
  Pool pool;
  for (const auto& [kind, rows] : kKinds) {
    if (!Allows(kind)) continue;
    for (const DerevaduradPrizeRow& row : prizes.*rows) {
      // A fresh prize for each row, since CanBeKept may alter it and the tables must stay as they
      // are.
      auto prize = std::make_shared<DerevaduradPrize>();
      prize->type = kind;
      prize->amount = row.Amount;
      if (kind == Reward::Cash) prize->amount = GameRandom().Range(row.LowerAmount, row.UpperAmount);
      if (kind == Reward::Consumable) {
        prize->amount = 0;
        prize->consumablesType = PickTeamMember(row);
      }
      if (kind == Reward::Consumable || kind == Reward::RPBoost) prize->duration = row.Duration;
      if (kind == Reward::CarPart) {
        // After a first car part in this deal, a row of tier 3 asks for tier 4, while tier 5 stays
        // as it is.
        if (mHasDealtCarPart && row.Amount < 5) prize->amount++;
        prize->carDBKey = Chooser::GetCarDBKeyForTier(static_cast<int>(prize->amount));
      }
      pool.push_back({row.Weight, std::move(prize)});
    }
  }
  // Lightest first: GetSubstitutePrize looks for a likelier prize further on, and
  // GetCarPartSubstitutePrize takes the front as the least likely. Equal weights keep the order of
  // kKinds.
  std::ranges::stable_sort(pool, {}, &Entry::Weight);
  return pool;
}

float DerevADuradRewardsManager::TotalWeight(const Pool& pool) {
  float total = 0;
  for (const Entry& entry : pool) total += static_cast<float>(entry.Weight);
  return total;
}

DerevaduradPrizePtr DerevADuradRewardsManager::GetRandomLeagueReward(const LeaguePrizes& prizes) {
  const Pool pool = MakePool(prizes);
  mSubstitutedPrizes.clear();
  const float total = TotalWeight(pool);
  float passed = 0;
  // Picks by running total: weights 1, 3 and 6 with a Value of 0.35 give 3.5, which is past 1 but
  // not past 4, so the second entry is drawn.
  const float drawn = GameRandom().Value() * total;
  for (size_t i = 0; i < pool.size() && total > 0; i++) {
    passed += static_cast<float>(pool[i].Weight);
    if (drawn <= passed) return SubstituteIfNecessary(pool, i);
  }
  // Reached when the pool is empty or weighs nothing, so the caller gets a prize rather than null.
  return std::make_shared<DerevaduradPrize>(DerevaduradPrize{.type = Reward::Fuel, .amount = 2});
}

// ---- Exchanging one that is of no use

// May change the car, or the stage of the upgrade.
bool DerevADuradRewardsManager::CanBeKept(DerevaduradPrize& prize) {
  if (prize.type == Reward::Consumable) {
    const int minutes = ConsumablesManager::GetMinutesRemainingForConsumable(prize.consumablesType);
    // 90 minutes left and 30 more make 120, which is already too much.
    return minutes + prize.duration < kMostMinutes;
  }
  if (prize.type == Reward::CarPart) {
    const std::string car = Chooser::GetCarDBKeyForTier(static_cast<int>(prize.amount));
    if (!car.empty()) prize.carDBKey = car;
    return !car.empty();
  }
  if (prize.type == Reward::FreeUpgrade) {
    const int stage = static_cast<int>(prize.amount);
    if (Player().GetFreeUpgradesLeft(stage) < kMostFreeUpgrades) return true;
    // One stage up is tried, no more: with three upgrades left at stage 2 the card becomes one for
    // stage 3, unless three are left there too. From stage 5 it doesn't go higher.
    if (stage >= 5 || Player().GetFreeUpgradesLeft(stage + 1) >= kMostFreeUpgrades) return false;
    prize.amount++;
  }
  return true;
}

DerevaduradPrizePtr DerevADuradRewardsManager::SubstituteIfNecessary(const Pool& pool, size_t index) {
  const DerevaduradPrizePtr& prize = pool[index].Prize;
  return CanBeKept(*prize) ? prize : GetSubstitutePrize(pool, prize, index);
}

// By another one that is as likely as the entry; in the gold league by any. Else by a more likely one.
DerevaduradPrizePtr DerevADuradRewardsManager::GetSubstitutePrize(const Pool& pool,
                                                                  const DerevaduradPrizePtr& prize,
                                                                  size_t index) {
  constexpr int kGold = 2;
  // Noted first, so that the prize isn't drawn as its own substitute and the calls back and forth
  // with SubstituteIfNecessary come to an end.
  mSubstitutedPrizes.push_back(prize);
  std::vector<size_t> candidates;
  for (size_t i = 0; i < pool.size(); i++)
    if ((league == kGold || pool[i].Weight == pool[index].Weight) &&
        !IsAmong(pool[i].Prize, mSubstitutedPrizes))
      candidates.push_back(i);
  if (!candidates.empty()) return SubstituteIfNecessary(pool, GameRandom().Pick(candidates));
  // Out of equals, it moves on to the next heavier weight. With 2, 5, 5 and 9 outside the gold
  // league, a useless first 5 leads to the other 5, then to 9, and not to 2. With nothing heavier
  // left, the last prize is returned as it is.
  for (size_t i = index; i < pool.size(); i++)
    if (pool[i].Weight != pool[index].Weight) return SubstituteIfNecessary(pool, i);
  return prize;
}

// ---- Prizes that the game's data has planned

DerevaduradPrizePtr DerevADuradRewardsManager::GetScriptedReward(const LeaguePrizes& prizes) {
  DerevaduradPrizePtr prize = DerevADuradScriptingManager::GetRewardForScriptedMoment(league);
  if (!prize) return nullptr;
  // The moment counts as used even if the prize is exchanged below.
  DerevADuradScriptingManager::CountScriptedMoment(league);
  const bool isOfNoUse =
      prize->type == Reward::CarPart && (HasAllPrizeCars() || Player().IsCarOwned(prize->carDBKey));
  return isOfNoUse ? GetCarPartSubstitutePrize(prizes, prize) : prize;
}

// Another car, while there is one; else another sort of prize that is about as likely.
DerevaduradPrizePtr DerevADuradRewardsManager::GetCarPartSubstitutePrize(const LeaguePrizes& prizes,
                                                                         const DerevaduradPrizePtr& prize) {
  if (!HasAllPrizeCars()) {
    prize->carDBKey = Chooser::GetCarDBKeyForTier(static_cast<int>(prize->amount));
    return prize;
  }
  // Opened just to see how likely the lost car part would have been; UpdatePrePrizeAllowances
  // closes it again, as no prize car is left to win.
  Allow(Reward::CarPart, true);
  const Pool withCars = MakePool(prizes);
  const auto similar = std::ranges::find_if(withCars, [&](const Entry& entry) {
    return entry.Prize->type == Reward::CarPart && entry.Prize->amount == prize->amount;
  });
  const float likelihood =
      similar == withCars.end() ? 0 : static_cast<float>(similar->Weight) / TotalWeight(withCars);
  UpdatePrePrizeAllowances();
  const Pool pool = MakePool(prizes);
  if (pool.empty()) return GetRandomLeagueReward(prizes);
  // Starts from the lightest entry, or from the second if the lightest is rarer than the lost
  // part: 10 of 200 is 0.05, and a first entry of 3 in 150 is 0.02, so it starts at 1.
  const bool isFirstLessLikely = static_cast<float>(pool.front().Weight) / TotalWeight(pool) < likelihood;
  mSubstitutedPrizes.clear();
  return GetSubstitutePrize(pool, prize, pool.size() > 1 && isFirstLessLikely ? 1 : 0);
}

// ---- Telling the player

std::string DerevADuradRewardsManager::GetPrizePopUpBody(const DerevaduradPrize& whichReward,
                                                         const std::string& whichCar) {
  const int amount = static_cast<int>(whichReward.amount);
  const auto say = [](const char* id, const auto&... values) {
    return LocalisationManager::Format(id, values...);
  };
  switch (whichReward.type) {
    case Reward::Fuel:
      return say("TEXT_PRIZE_PIPS_BODY", amount);
    case Reward::Cash:
      return say("TEXT_PRIZE_CASH_BODY", CurrencyUtils::GetCostStringBrief(amount, 0));
    case Reward::Gold:
      return say("TEXT_PRIZE_GOLD_BODY", CurrencyUtils::GetCostStringBrief(0, amount));
    case Reward::CarPart:
      return say("TEXT_PRIZE_CARPART_BODY",
                 whichCar.empty() ? "" : CarDatabase::Instance().GetCarNiceName(whichCar));
    case Reward::FreeUpgrade:
      return say("TEXT_PRIZE_UPGRADE_BODY", amount);
    case Reward::RPBoost:
      return say("TEXT_PRIZE_RP_BODY", whichReward.amount * 100, whichReward.duration);
    case Reward::Consumable:
      break;
  }
  // The order must match the enum, and a type without a line here must not get this far: the index
  // goes straight into the array.
  static constexpr const char* kTeam[] = {"TEXT_PRIZE_TUNER_BODY", "TEXT_PRIZE_N2O_BODY",
                                          "TEXT_PRIZE_TIRE_BODY",
                                          "TEXT_PRIZE_BLOGGER_BODY"};  // by eCarConsumables
  return say(kTeam[static_cast<size_t>(whichReward.consumablesType)], whichReward.duration);
}

void DerevADuradRewardsManager::DisplayAPrizePopup(const DerevaduradPrizePtr& whichReward,
                                                   const std::string& whichCar,
                                                   const PopUpButtonAction& confirmAction) const {
  PopUp popUp = PopUp::Named("Prizes/Card");
  popUp.BodyText = GetPrizePopUpBody(*whichReward, whichCar);
  // GetPrizePopUpBody has already translated and filled in the text, so the pop-up mustn't take it
  // for a text id.
  popUp.TitleAlreadyTranslated = popUp.BodyAlreadyTranslated = true;
  popUp.CardReward = whichReward;
  popUp.CarRewardCarDBKey = whichCar;
  popUp.CarPartTexture = carPartTexture;
  popUp.League = league;
  popUp.ConfirmAction = confirmAction;
  PopUpManager::Instance()->TryShowPopUp(popUp);
}

// What the prize cards hold: by chance, but nothing that the player couldn't use; the first ones as planned.
#include <gtest/gtest.h>

#include <set>

#include "data/currency_configuration_database.h"
#include "data/multiplayer_database.h"
#include "economy/consumables_manager.h"
#include "economy/derev_a_durad_rewards_manager.h"
#include "economy/derevadurad_car_piece_chooser.h"
#include "economy/rp_bonus_manager.h"
#include "economy/spare/award_prize.h"
#include "profile/topics/prize_pools.h"
#include "support/test_player.h"

namespace {

using Chooser = DerevaduradCarPieceChooser;

// Each test starts with the server's time known and a tank that holds ten, then sets the bronze
// prizes itself and looks at what is dealt from them.
class PrizeCards : public testing::Test {
 protected:
  PrizeCards() {
    Game.TellServerTime(DateTime(2026, 6, 1));
    CurrencyConfigurationDatabase::Instance().ProcessEventAssetDataString(
        R"({ "CurrencyData": { "Fuel": { "FuelTankSize": 10 } } })");
  }

  // This is a reference into the shared database, so an assignment to it changes what the next
  // deal draws from. Kinds that the assignment doesn't name become empty lists and can't be drawn.
  static LeaguePrizes& Bronze() {
    return MultiplayerDatabase::Instance().Configuration.OnlineData.DerevaduradPrizes.BronzeLeaguePrizes;
  }
  // Allowances are reset first, so that what an earlier deal used up can't limit this one. The
  // cards are then read back by position, and asking for one position past the last must give
  // nothing.
  std::vector<DerevaduradPrize> Deal(int count, bool mysteryRacer = false) {
    Rewards.ResetAllowances();
    Rewards.PrecacheRewards(count, mysteryRacer);
    std::vector<DerevaduradPrize> prizes;
    for (int i = 0; i < count; i++) prizes.push_back(*Rewards.GetPrecachedReward(i));
    EXPECT_FALSE(Rewards.GetPrecachedReward(count));
    return prizes;
  }
  // Single cards are dealt, so no rule about cards of the same kind within one deal comes into
  // play. With three kinds of equal weight, the chance that sixty draws all miss a given one is
  // (2/3)^60, about 3 in 100 billion.
  std::set<Reward> KindsInManyDeals() {
    std::set<Reward> kinds;
    for (int i = 0; i < 60; i++) kinds.insert(Deal(1)[0].type);
    return kinds;
  }
  // This adds pieces and doesn't take any away. The parts are numbered from 0, so 9 pieces are the
  // parts 0 to 8.
  void SetPieces(const std::string& car, int pieces) {
    for (int i = 0; i < pieces; i++) Game.Player().AwardSpecificDerevaduradCarPart(i, car);
  }

  TestPlayer Game;
  DerevADuradRewardsManager& Rewards = DerevADuradRewardsManager::Instance();
};

TEST_F(PrizeCards, HoldOnlyWhatIsOfUse) {
  Bronze() = {.Fuel = {{.Amount = 3, .Weight = 10}},
              .Cash = {{.LowerAmount = 100, .UpperAmount = 200, .Weight = 10}},
              .RPBoosts = {{.Amount = 0.1f, .Duration = 30, .Weight = 10}}};
  FuelManager& tank = FuelManager::Instance();
  // Emptied first, so that the level is known to be 4 of 10 after the next line.
  tank.EmptyTank();
  tank.AddFuel(4, FuelReplenishTimeUpdateAction::KEEP, FuelAnimationLockAction::OBEY);
  EXPECT_EQ(KindsInManyDeals(), (std::set{Reward::Fuel, Reward::Cash, Reward::RPBoost}));
  // One more makes 5 of 10, which is already enough to keep fuel off the cards.
  tank.AddFuel(1, FuelReplenishTimeUpdateAction::KEEP, FuelAnimationLockAction::OBEY);
  EXPECT_EQ(KindsInManyDeals(), (std::set{Reward::Cash, Reward::RPBoost})) << "the tank is half full";
  // Two bonuses from cards are running now, and no third is dealt. Whether one alone would be
  // enough isn't tested here.
  for (int i = 0; i < 2; i++) RPBonusManager::AddBonus(RPBonus::Card(0.1f, 30));
  EXPECT_EQ(KindsInManyDeals(), std::set{Reward::Cash});

  // Only cash is left to give, so the third card meets the limit of two of a kind. Fuel then steps
  // in although the tank is half full, and with an amount of 2, not the 3 that is set above.
  const auto prizes = Deal(3);
  EXPECT_GE(prizes[0].amount, 100);
  EXPECT_LE(prizes[0].amount, 200);
  EXPECT_EQ(prizes[2].type, Reward::Fuel) << "never three of a kind; with nothing else to give, it is fuel";
  EXPECT_EQ(prizes[2].amount, 2);
}

TEST_F(PrizeCards, ExchangeHelpThatIsHiredForLong) {
  Bronze() = {.Gold = {{.Amount = 5, .Weight = 1}}, .Consumables = {{.Duration = 30, .Weight = 1}}};
  const auto hire = [&](int minutes) {
    // All four have to be busy, since a card could otherwise still offer the one who is free.
    for (const auto type : {eCarConsumables::EngineTune, eCarConsumables::Nitrous, eCarConsumables::Tyre,
                            eCarConsumables::PRAgent})
      ConsumablesManager::SetupRaceTeamConsumable(type, {.MinutesActive = minutes}, 0, 0);
  };
  // The card would add 30 minutes: 85 and 30 make 115, which is under 120, while 95 and 30 make
  // 125. The second hiring replaces the first, so the times don't add up to 180.
  hire(85);
  EXPECT_EQ(KindsInManyDeals(), (std::set{Reward::Gold, Reward::Consumable}));
  hire(95);
  EXPECT_EQ(KindsInManyDeals(), std::set{Reward::Gold}) << "nobody stays for two hours";
}

TEST_F(PrizeCards, RaiseFreeUpgradesThatThePlayerHasEnoughOf) {
  Bronze() = {.FreeUpgrades = {{.Amount = 2, .Weight = 1}}};
  EXPECT_EQ(Deal(1)[0].amount, 2);
  // The card isn't dropped as fuel would be: its amount goes up from the 2 that is set to 3.
  Game.Player().SetFreeUpgradesLeft(2, 3);
  EXPECT_EQ(Deal(1)[0].amount, 3);
}

TEST_F(PrizeCards, GivePiecesOfCarsThatAreBeingCollected) {
  // With nothing collected yet, this is the car that the chooser falls back on. The rest of the
  // test compares with it.
  const std::string slowest = Chooser::GetCarDBKeyForTier(1);
  SetPieces("MiniJCW", 9);
  EXPECT_EQ(Chooser::GetCarDBKeyForTier(1), slowest) << "a second car is begun";
  // Two cars are begun now, and from here on the chooser stays with these two and starts no third.
  SetPieces("BMW125i", 2);
  EXPECT_EQ(Chooser::GetCarCollectionForLeague(0),
            (std::vector<std::pair<std::string, int>>{{"MiniJCW", 9}, {"BMW125i", 2}}));
  // Between here and the end of the deal, pieces on cards can be counted before the player has
  // them. A car that the deal itself completes is then not offered again.
  Chooser::BeginDeal();
  std::set<std::string> cars;
  for (int i = 0; i < 40; i++) cars.insert(Chooser::GetCarDBKeyForTier(1));
  EXPECT_EQ(cars, (std::set<std::string>{"MiniJCW", "BMW125i"}));
  // Nine pieces and this one make ten, so the car is complete and only the BMW125i is still being
  // collected. That leaves room for a second car, and the slowest is chosen again.
  Chooser::CountPiece("MiniJCW");  // that was the last one
  EXPECT_EQ(Chooser::GetCarDBKeyForTier(1), slowest);
  Chooser::EndDeal();

  Game.ChangePlayer("somebody7");
  EXPECT_EQ(Chooser::GetCarDBKeyForTier(1), slowest) << "he collects nothing yet";
  // Once he owns every car there is nothing left to collect, and the chooser answers with an empty
  // key, which callers have to expect.
  for (const CarInfo* car : CarDatabase::Instance().GetAllCars())
    Game.Player().CarsOwned.push_back(std::make_shared<CarGarageInstance>(car->Key));
  EXPECT_EQ(Chooser::GetCarDBKeyForTier(3), "");
  EXPECT_TRUE(Chooser::AreCarsDisallowedYet());
}

TEST_F(PrizeCards, FollowAPlanAtFirst) {
  // Gold is the only kind left to chance, so any other kind in this test must come from the plan.
  Bronze() = {.Gold = {{.Amount = 5, .Weight = 1}}};
  // The plan is looked up by the number of the card, and number 4 is left out on purpose.
  MultiplayerDatabase::Instance()
      .Configuration.DerevaduradScriptingData.ScriptedBronzeLeague.ScriptedMoments = {
      {1, {.Type = "Cash", .Value = 700}},
      {2, {.Type = "Consumable", .SubType = "Tires", .Duration = 90}},
      {3, {.Type = "CarPart", .CarDBKey = "FordGT"}},
      {5, {.Type = "Cash", .Value = 1}}};
  // This card doesn't use up a step of the plan either: the next deal still begins with number 1.
  EXPECT_EQ(Deal(1, true)[0].type, Reward::Gold) << "the mystery racer's card is left to chance";
  const auto prizes = Deal(3);
  EXPECT_EQ(prizes[0].amount, 700);
  EXPECT_EQ(prizes[1].consumablesType, eCarConsumables::Tyre);
  EXPECT_EQ(prizes[2].carDBKey, "FordGT");
  EXPECT_EQ(prizes[2].amount, 4);
  EXPECT_EQ(Deal(1)[0].type, Reward::Gold) << "the plan has a gap, and ends there";

  // The counter holds the number of the next card, not of the last one: 3 leads to the car part,
  // while a step further would be the gap and give gold.
  Game.Player().Pools().ScriptedMomentsBronze = 3;
  Game.Player().CarsOwned.push_back(std::make_shared<CarGarageInstance>("FordGT"));
  const DerevaduradPrize other = Deal(1)[0];
  EXPECT_EQ(other.type, Reward::CarPart);
  // The plan still decides the kind of prize; only the car is replaced by another.
  EXPECT_NE(other.carDBKey, "FordGT") << "he has it";
}

TEST_F(PrizeCards, CanBeStacked) {
  Bronze() = {.Gold = {{.Amount = 5, .Weight = 1}}, .CarParts = {{.Amount = 1, .Weight = 1}}};
  // Forced cards skip the limit of two of a kind that holds for cards dealt by chance.
  Rewards.PrecacheForcedRewards(3, Reward::CarPart);
  for (int card = 0; card < 3; card++) EXPECT_EQ(Rewards.GetPrecachedReward(card)->type, Reward::CarPart);

  // Only the agent, and no gold.
  Rewards.OverrideProbabilities({.Consumables = {{.Duration = 10, .Weight = 1}}}, 0);
  for (int i = 0; i < 10; i++) EXPECT_EQ(Deal(1)[0].consumablesType, eCarConsumables::PRAgent);
  Rewards.RemoveOverrides();
  // The bronze prizes above hold no consumables, so one could only come from an override that is
  // still in place.
  EXPECT_NE(Deal(1)[0].type, Reward::Consumable);
}

// ---- Prizes that credit themselves

TEST_F(PrizeCards, AreNotTheOnlyPrizes) {
  PlayerProfile& player = Game.Player();
  AwardCarPrize car("BMW125i");
  // The number is that of the piece to be given next, not of those he has: it says 1 with none and
  // 10 with nine.
  EXPECT_EQ(car.GetDebugString(), "Awarding Car: BMW125i (1/10)");
  for (int piece = 0; piece < 9; piece++) car.AwardPrize();
  EXPECT_EQ(car.GetDebugString(), "Awarding Car: BMW125i (10/10)");
  car.AwardPrize();
  EXPECT_EQ(car.GetDebugString(), "Awarding Car: BMW125i (Car Completed)");
  EXPECT_TRUE(player.IsCarOwned("BMW125i"));

  AwardFreeUpgradePrize upgrade;
  player.Pools().NumberOfUpgradeRewardsRemaining = 4;
  upgrade.AwardPrize();
  // The upgrade stays with the player, who still has one below. Only the count of rewards
  // remaining in the pool has gone down, from 4 to 3.
  upgrade.TakePrizeAwayFromProfile();
  EXPECT_EQ(player.GetFreeUpgradesLeft(1), 1);
  EXPECT_EQ(player.Pools().NumberOfUpgradeRewardsRemaining, 3);

  player.Pools().NumberOfTireCrewRewardsRemaining = 2;
  for (const auto& [member, name] :
       {std::pair(eCarConsumables::Tyre, "Race Team Tire Crew"), {eCarConsumables::PRAgent, ""}}) {
    // Nothing is awarded here, so the count for the tire crew goes from 2 to 1 by the taking away
    // alone, and the agent's turn leaves it as it is.
    AwardConsumablePrize help(member);
    help.TakePrizeAwayFromProfile();
    EXPECT_EQ(help.GetMetricsTypeString(), name);
  }
  EXPECT_EQ(player.Pools().NumberOfTireCrewRewardsRemaining, 1);

  // The large prize is worth 0.2. It counts at once because the fixture has told the server's
  // time.
  AwardRPPrize(RewardSize::Large).AwardPrize();
  EXPECT_FLOAT_EQ(RPBonusManager::GetOverallMultiplier(), 1.2f);
}

}  // namespace

// The career as the content builder made it, and the rules by which the player moves through it.
#include <gmock/gmock.h>

#include <set>

#include "assets/asset_texts.h"
#include "career/boost_nitrous.h"
#include "career/race_event_difficulty.h"
#include "career/race_event_query.h"
#include "cars/car_physics_setup_creator.h"
#include "cars/car_rules.h"
#include "cars/physics/car_physics.h"
#include "cars/test_strip.h"
#include "cars/trials/car_performance_index_calculator.h"
#include "data/currency_configuration_database.h"
#include "data/currency_database.h"
#include "economy/race_reward.h"
#include "engine/object/scene_object.h"
#include "handover/story.h"
#include "platform/signed_text.h"
#include "race/boss_events.h"
#include "race/game_data_database.h"
#include "race/race_event_info.h"
#include "race/race_results_data.h"
#include "support/test_player.h"
#include "ui/stack/vexa_screen_manager.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// The shared setup for the career: a test player together with the loaded event, game and currency
// data. Tests win events or give cars through the profile and then ask the queries what comes
// next, so the order of wins and questions within a test matters.
class Career : public testing::Test {
 protected:
  // Game is a member and so is complete before this body runs. The databases asked for here are
  // filled only after the test player has been set up.
  Career() {
    GameDataDatabase::Instance().OnAssetDatabaseLoaded();
    RaceEventDatabase::Instance().Load();
    CurrencyConfigurationDatabase::Instance().Initialise();
  }

  PlayerProfile& Player() { return Game.Player(); }
  // EventData() is null until the events are ready and again after Unload, so this may be called
  // only in between.
  const RaceEventDatabaseData& Events() { return *RaceEventDatabase::Instance().EventData(); }
  // Numbers count from 1 and the enum from 0, so Tier(1) is TIER_1. Only 1 to 5 may be passed:
  // GetTierEvents answers null beyond the last tier, and that would be dereferenced.
  const BaseCarTierEvents& Tier(int number) {
    return *Events().GetTierEvents(static_cast<eCarTier>(number - 1));
  }
  // The place comes before the group here, the other way round than in Win. A wrong place or group
  // throws from at() instead of reading past the end.
  static const RaceEventData& EventOf(const RaceEventTopLevelCategory& category, size_t place,
                                      size_t group = 0) {
    return category.RaceEventGroups.at(group).RaceEvents.at(place);
  }
  // Starts at the first event each time, so count is the total to have won and not a number to
  // add. Win(c, 1, 1) followed by Win(c, 1, 3) wins the first event again and then two more.
  void Win(const RaceEventTopLevelCategory& category, size_t group, size_t count) {
    for (size_t i = 0; i < count; i++) Player().AddEventCompleted(EventOf(category, i, group).EventID);
  }

  TestPlayer Game;
};

// ---- What is there

TEST_F(Career, HasFiveFullTiers) {
  // Announced ahead of the lookup with MAX_CAR_TIERS further down, which asks for a tier that
  // doesn't exist.
  Game.ExpectError("MAX_CAR_TIERS");
  ASSERT_TRUE(RaceEventDatabase::Instance().Ready());
  // Kept outside the loop over the tiers, so an ID used in two different tiers is found as well as
  // one used twice in the same tier.
  std::set<int> ids;
  int events = 0;
  for (int number = 1; number <= 5; number++) {
    const BaseCarTierEvents& tier = Tier(number);
    EXPECT_EQ(tier.GetCarTier(), static_cast<eCarTier>(number - 1));
    EXPECT_EQ(tier.CrewBattleEvents.FirstGroup()->NumOfEvents(), 7);
    EXPECT_EQ(tier.RegulationRaceEvents.FirstGroup()->NumOfEvents(), 3);
    // The seventh battle is the one by which the rest of the game recognises that a tier's boss is
    // beaten, so its ID has to agree with the table in BossEvents.
    EXPECT_EQ(EventOf(tier.CrewBattleEvents, 6).EventID,
              BossEvents::FinalBossEvents[static_cast<size_t>(number - 1)]);
    // Strictly rising: two neighbours with the same index would fail too.
    for (size_t i = 1; i < 7; i++)
      EXPECT_GT(EventOf(tier.CrewBattleEvents, i).AIPerformancePotentialIndex,
                EventOf(tier.CrewBattleEvents, i - 1).AIPerformancePotentialIndex);
    EXPECT_EQ(tier.WinACarEvent.AICar, CarDatabase::GetTierBossCarName(tier.Tier));
    // WinACarEvent belongs to none of these lists. It is checked on its own above, and the lookup
    // by ID doesn't find it.
    for (const RaceEventTopLevelCategory* category :
         {&tier.CrewBattleEvents, &tier.RestrictionEvents, &tier.DailyBattleEvents, &tier.LadderEvents,
          &tier.RegulationRaceEvents, &tier.CarSpecificEvents, &tier.ManufacturerSpecificEvents})
      for (const RaceEventGroup& group : category->RaceEventGroups)
        for (const RaceEventData& event : group.RaceEvents) {
          events++;
          // insert reports false in second when the ID was there already.
          EXPECT_TRUE(ids.insert(event.EventID).second) << event.EventID;
          // Compares addresses: the lookup must hand out the very event in the tier, not a copy,
          // because other tests and queries compare events by pointer.
          EXPECT_EQ(RaceEventDatabase::Instance().GetEventByEventIndex(event.EventID), &event);
          EXPECT_TRUE(CarDatabase::Instance().PeekGetCar(event.AICar)) << event.EventID;
          // Some events pay a fixed prize and others a range. The sum is above zero as soon as
          // either is set.
          EXPECT_GT(event.RaceReward.CashPrize + event.RaceReward.MinCashPrize, 0) << event.EventID;
        }
  }
  // A lower bound, so that added events don't break the test.
  EXPECT_GE(events, 200);
  EXPECT_EQ(RaceEventDatabase::Instance().GetEventByEventIndex(Tier(1).WinACarEvent.EventID), nullptr);
  EXPECT_EQ(Events().GetTierEvents(eCarTier::MAX_CAR_TIERS), nullptr);
  EXPECT_TRUE(Events().IsAnUnlockEvent(5383));
  EXPECT_FALSE(Events().IsAnUnlockEvent(534));
}

// Who has beaten the last boss goes on for what is left, not for the same race again and again.
TEST_F(Career, TheLastTierPaysMostForWhatIsWonOnce) {
  const BaseCarTierEvents& last = Tier(5);
  // The third regulation race stays open after a win, so the most it can pay is the bar. An event
  // that is won once has to pay more than that, and an equal sum fails.
  const int repeated = EventOf(last.RegulationRaceEvents, 2).RaceReward.MaxCashPrize;
  for (const RaceEventTopLevelCategory* category :
       {&last.LadderEvents, &last.RestrictionEvents, &last.CarSpecificEvents,
        &last.ManufacturerSpecificEvents})
    for (const RaceEventGroup& group : category->RaceEventGroups)
      for (const RaceEventData& event : group.RaceEvents)
        EXPECT_GT(event.RaceReward.CashPrize, repeated) << event.EventID;
}

// Else the best-paid job of a district would be to lose its dearest race again and again.
TEST_F(Career, NoLostRacePaysMoreThanTheHardOpenOneDoesWhenItIsWon) {
  constexpr int kMostChanges = 8;  // of gear, over half a mile
  // The best a loser can do: a great launch and each change of gear optimal. The fields not named
  // keep their defaults, and that must mean a lost race.
  const RaceResultsData cleanButLost{.NumberOfOptimalChanges = kMostChanges, .GreatLaunch = true};
  for (int number = 1; number <= 5; number++) {
    const BaseCarTierEvents& tier = Tier(number);
    // The lowest prize of that race, so the comparison holds even for its worst-paid win.
    const int hard = EventOf(tier.RegulationRaceEvents, 2).RaceReward.MinCashPrize;
    for (const RaceEventTopLevelCategory* category :
         {&tier.CrewBattleEvents, &tier.LadderEvents, &tier.RestrictionEvents, &tier.CarSpecificEvents,
          &tier.ManufacturerSpecificEvents})
      for (const RaceEventGroup& group : category->RaceEventGroups)
        for (const RaceEventData& event : group.RaceEvents)
          EXPECT_LE(RaceReward::Of(event, cleanButLost).TotalCash(), hard) << event.EventID;
    // The daily battle is left out of the loop above because its pay can be multiplied. It has to
    // stay within the limit even at this multiplier.
    const float atMost = CurrencyDatabase::DailyBattleRewardMultipliers().ThreeDaysInARow;
    const int daily = RaceReward::Of(EventOf(tier.DailyBattleEvents, 0), cleanButLost).TotalCash();
    // Compared as floats, so that a fraction of the multiplied sum isn't cut off before the
    // comparison.
    EXPECT_LE(static_cast<float>(daily) * atMost, static_cast<float>(hard))
        << "daily battle of tier " << number;
  }
}

// The builder drove them to find their upgrades: the race does the same with what it is told.
TEST_F(Career, OpponentsAreAsFastAsTheirIndexSays) {
  // Taken off the driven time before it is turned into an index, so a run of 12.24 is rated like
  // one of 12.00. A change here shifts the index of each opponent.
  constexpr float kPlayersMistakes = 0.24f;
  RaceEventInfo& race = RaceEventInfo::Instance();
  for (int number = 1; number <= 5; number++)
    for (const RaceEventData& event : Tier(number).CrewBattleEvents.FirstGroup()->RaceEvents) {
      // Has to come first in each round: the car, its upgrades and the driver's data below are all
      // read from this one shared object, which still holds the event before.
      race.PopulateFromRaceEvent(event);
      TestStrip strip(*CarDatabase::Instance().GetCar(race.OpponentCarDBKey));
      strip.SetUp(*race.OpponentCarUpgradeSetup);
      // Has no value until CalculatePerformanceIndex fills it through its last parameter.
      int index;
      CarPerformanceIndexCalculator::CalculatePerformanceIndex(
          CarRules::Current().CarPPData, strip.Drive(race.AIDriverData) - kPlayersMistakes, index);
      // Compared exactly, so any change to the physics or to the upgrades that moves a car by a
      // single point shows here.
      EXPECT_EQ(index, event.AIPerformancePotentialIndex) << event.EventID << " " << race.GetRivalName();
    }
  // race still holds the last event of the loops, the seventh crew battle of tier 5.
  EXPECT_EQ(race.GetRivalName(), "Corvin Kade");
}

TEST_F(Career, IsPutTogetherInWhateverOrderItIsAskedFor) {
  // Taken before anything is unloaded and read only at the end, to show that unloading leaves the
  // event itself in place.
  const RaceEventData* event = RaceEventDatabase::Instance().GetEventByEventIndex(534);
  RaceEventDatabase::Instance().Unload();
  GameDataDatabase::Instance().ShutDown();
  EXPECT_EQ(RaceEventDatabase::Instance().EventData(), nullptr);
  // Load comes before the game data this time. It can't finish yet, but it isn't lost: the arrival
  // of the data below completes it without a second call.
  RaceEventDatabase::Instance().Load();
  EXPECT_FALSE(RaceEventDatabase::Instance().Ready());
  GameDataDatabase::Instance().OnAssetDatabaseLoaded();
  EXPECT_TRUE(RaceEventDatabase::Instance().Ready());
  EXPECT_EQ(event->EventID, 534) << "a race may still hold it";
}

TEST_F(Career, EventsKnowTheirPlace) {
  const RaceEventTopLevelCategory& crew = Tier(1).CrewBattleEvents;
  EXPECT_TRUE(EventOf(crew, 0).IsFirstCrewMemberRace());
  EXPECT_TRUE(EventOf(crew, 3).IsCrewRace());
  // The seven battles are four against the crew and three against the boss. Place 3 therefore has
  // no boss index, and places 4, 5 and 6 have 0, 1 and 2.
  EXPECT_EQ(EventOf(crew, 3).BossRaceIndex(), -1);
  for (int i = 0; i < 3; i++) EXPECT_EQ(EventOf(crew, static_cast<size_t>(4 + i)).BossRaceIndex(), i);
  EXPECT_TRUE(EventOf(crew, 6).IsFinalRaceInGroup());

  const RaceEventTopLevelCategory& ladder = Tier(2).LadderEvents;
  const size_t last = ladder.FirstGroup()->RaceEvents.size() - 1;
  int count;
  // The position counts from 0, and the length comes back through count. In a ladder of 24 races
  // last is 23, so the semi-final answers 22 and sets count to 24.
  EXPECT_EQ(EventOf(ladder, last - 1).GetLadderRaceInfo(count), static_cast<int>(last - 1));
  EXPECT_EQ(count, static_cast<int>(last + 1));
  EXPECT_TRUE(EventOf(ladder, last - 1).IsLadderSemiFinal());
  EXPECT_TRUE(EventOf(ladder, last).IsLadderFinal());
  EXPECT_EQ(EventOf(ladder, last).EventName, "TEXT_CAREER_LADDER_RACE24");
  EXPECT_EQ(EventOf(ladder, 6).EventName, "TEXT_CAREER_LADDER_RACE");

  const RaceEventData& challenge = Tier(1).WinACarEvent;
  EXPECT_TRUE(challenge.IsHighStakesEvent());
  EXPECT_FALSE(challenge.IsCrewBattle());
  // count still holds the length of the ladder here, so the 0 expected next proves that the call
  // also writes it when the event is no progression race.
  EXPECT_EQ(challenge.IsProgressionRace(count), -1);
  EXPECT_EQ(count, 0);
}

// ---- Which event is next

TEST_F(Career, TiersOpenWithTheBossBelow) {
  EXPECT_EQ(RaceEventQuery::HighestUnlockedClass(), eCarTier::TIER_1);
  // This one win leads from TIER_1 straight to TIER_3. The highest open tier is looked for, and a
  // gap below it doesn't matter.
  Player().AddEventCompleted(4273);
  EXPECT_EQ(RaceEventQuery::HighestUnlockedClass(), eCarTier::TIER_3) << "whether the second is open or not";
  // The win is still in the profile, but without events there is nothing to match it against, and
  // the answer falls back to the first tier.
  RaceEventDatabase::Instance().Unload();
  EXPECT_EQ(RaceEventQuery::HighestUnlockedClass(), eCarTier::TIER_1);
}

TEST_F(Career, PinsLeadFromEventToEvent) {
  const BaseCarTierEvents& tier = Tier(1);
  const RaceEventData& first = EventOf(tier.LadderEvents, 0);
  // The flag matters once the whole ladder is won: false then gives null, and true gives the first
  // race again.
  EXPECT_EQ(RaceEventQuery::GetLadderEvent(tier, false), &first);
  Player().AddEventCompleted(first.EventID);
  // Asked about a race already won, the query leads on to the one after it.
  EXPECT_EQ(RaceEventQuery::GetNextEventOnPin(first), &EventOf(tier.LadderEvents, 1));
  Win(tier.LadderEvents, 0, tier.LadderEvents.FirstGroup()->RaceEvents.size());
  EXPECT_EQ(RaceEventQuery::GetLadderEvent(tier, false), nullptr);
  EXPECT_EQ(RaceEventQuery::GetLadderEvent(tier, true), &first);

  const RaceEventData& regulation = EventOf(tier.RegulationRaceEvents, 1);
  // A regulation race leads back to itself because it can be driven again. The challenge for a car
  // has no successor and gives null.
  EXPECT_EQ(RaceEventQuery::GetNextEventOnPin(regulation), &regulation);
  EXPECT_EQ(RaceEventQuery::GetNextEventOnPin(tier.WinACarEvent), nullptr);
  EXPECT_THAT(RaceEventQuery::GetEventGroups(eCarTier::TIER_1),
              ElementsAre(tier.RegulationRaceEvents.FirstGroup()));
}

TEST_F(Career, CarEventsStayWithACarThatThePlayerLacks) {
  const BaseCarTierEvents& tier = Tier(1);
  const RaceEventTopLevelCategory& cars = tier.CarSpecificEvents;
  // The opponent's car in the first event of a group is taken as the car that the group asks for.
  const std::string first = EventOf(cars, 0, 0).AICar, second = EventOf(cars, 0, 1).AICar;
  Player().GiveCar(first, 0, 0, false, false);
  // With the first car in the garage the choice falls on the group whose car is missing. After the
  // query the profile names that car as the target.
  EXPECT_EQ(RaceEventQuery::GetCarSpecificEvent(tier, false), &EventOf(cars, 0, 1));
  EXPECT_EQ(Player().GetTargetCarModelForCarSpecificEvents(eCarTier::TIER_1), second);
  // Now neither car is missing, and only the remembered target keeps the choice on this group. Its
  // first event is won, so the second is next.
  Player().GiveCar(second, 0, 0, false, false);
  Win(cars, 1, 1);
  EXPECT_EQ(RaceEventQuery::GetCarSpecificEvent(tier, false), &EventOf(cars, 1, 1)) << "also once he has it";
  Win(cars, 1, 3);
  // Once the group of the target is finished, the choice returns to the group passed over before,
  // though its car has long been in the garage, and the target is cleared to None.
  EXPECT_EQ(RaceEventQuery::GetCarSpecificEvent(tier, false), &EventOf(cars, 0, 0)) << "then what is left";
  EXPECT_EQ(Player().GetTargetCarModelForCarSpecificEvents(eCarTier::TIER_1), "None");
  EXPECT_NE(RaceEventQuery::GetManufacturerSpecificRaceEvent(tier, false), nullptr);
  // A profile can name a car that no event asks for. Such a target is ignored and the answer stays
  // as before.
  Player().SetTargetCarModelForCarSpecificEvents(eCarTier::TIER_1, "NoLongerMade");
  EXPECT_EQ(RaceEventQuery::GetCarSpecificEvent(tier, false), &EventOf(cars, 0, 0));
}

TEST_F(Career, RestrictionEventsPreferGroupsWithPriorityAndFewerWins) {
  // Taken from the game data because Events() gives only constant access and the priorities have
  // to be changed here.
  RaceEventDatabaseData& events = GameDataDatabase::Instance().CareerEvents();
  auto& groups = events.Tier1.RestrictionEvents.RaceEventGroups;
  ASSERT_GE(groups.size(), 3u);
  // Group 0 keeps no priority and the other two get one below zero, which puts them ahead of it.
  const int priorities[] = {0, -2, -3};
  for (size_t i = 0; i < 3; i++) groups[i].GroupPriority = static_cast<int16_t>(priorities[i]);
  // Follows the result without asking for null, so it may be called only while an event of the
  // tier is left.
  const auto next = [&] { return RaceEventQuery::GetRestrictionEvent(events.Tier1, false)->Group; };
  Win(events.Tier1.RestrictionEvents, 1, 1);
  // Group 1 has one win and group 2 none, so group 2 is next.
  EXPECT_EQ(next(), &groups[2]);
  Win(events.Tier1.RestrictionEvents, 2, 1);
  // With one win each, group 1 at -2 comes before group 2 at -3. How far a priority lies below
  // zero doesn't decide; the order in the list does.
  EXPECT_EQ(next(), &groups[1]) << "the earlier one of two";
  for (const size_t done : {1u, 2u})
    Win(events.Tier1.RestrictionEvents, done, groups[done].RaceEvents.size());
  // Only when both groups with priority are finished is the one at 0 offered.
  EXPECT_EQ(next(), &groups[0]);
}

// Two that take turns might ask for cars that exclude each other.
TEST_F(Career, ACupWithRulesGoesOnUntilItIsWon) {
  for (int number = 1; number <= 5; number++) {
    const RaceEventGroup* last = nullptr;
    // Each round wins the event it was given, and false makes the query answer null when none is
    // left, so the loop ends.
    while (const RaceEventData* next = RaceEventQuery::GetRestrictionEvent(Tier(number), false)) {
      // A change of group is allowed in the first round, when last is still null, or when the
      // group before is completely won. Since groups with fewer wins are preferred, this depends
      // on the priorities in the content.
      EXPECT_TRUE(!last || next->Group == last ||
                  RaceEventQuery::NumEventsComplete(*last) == last->NumOfEvents())
          << next->Group->EventGroupName << " comes between, in tier " << number;
      last = next->Group;
      Player().AddEventCompleted(next->EventID);
    }
  }
}

TEST_F(Career, DailyBattlesAreOfferedOnOneTier) {
  const auto offered = [&](int tier) {
    return RaceEventQuery::GetDailyBattleEvent(Tier(tier), false) != nullptr;
  };
  EXPECT_TRUE(offered(1));
  Player().AddEventCompleted(4273);
  // This win opens the third tier, but the player has no car for it, so the battle is offered one
  // tier lower.
  EXPECT_TRUE(offered(2)) << "without a car for the third";
  EXPECT_FALSE(offered(1));
  // A car for the third tier moves the offer up, with no further win.
  Player().GiveCar("KazamaRaijin", 0, 0, false, false);
  EXPECT_TRUE(offered(3));
  // After three battles the offer ends even on the right tier.
  for (int i = 0; i < 3; i++) Player().DoDailyBattle();
  EXPECT_FALSE(offered(3));
  EXPECT_EQ(RaceEventQuery::GetDailyBattleRewardMultiplier(false), 1);
  // 1.25 has an exact binary form, so comparing for equality is sound.
  EXPECT_EQ(RaceEventQuery::GetDailyBattleRewardMultiplier(true), 1.25f);
}

// ---- What it costs and pays

TEST_F(Career, EventsCostFuelAndPayByTheirKind) {
  const BaseCarTierEvents& tier = Tier(1);
  const FuelData& fuel = CurrencyDatabase::CurrencyData().Fuel;
  // No event costs nothing, so callers needn't test for null first.
  EXPECT_EQ(CurrencyDatabase::FuelCostForEvent(nullptr), 0);
  EXPECT_EQ(CurrencyDatabase::FuelCostForEvent(&EventOf(tier.CrewBattleEvents, 0)), fuel.CrewBattleCost);
  // For fuel the boss begins at place 4, the first of his three races.
  EXPECT_EQ(CurrencyDatabase::FuelCostForEvent(&EventOf(tier.CrewBattleEvents, 4)), fuel.BossBattleCost);
  // If both costs were equal, the two checks above couldn't tell the kinds apart.
  EXPECT_NE(fuel.CrewBattleCost, fuel.BossBattleCost);
  EXPECT_EQ(CurrencyDatabase::FuelCostForEvent(&tier.WinACarEvent), fuel.DefaultOtherCost);

  const RewardsMultipliers& rewards = CurrencyDatabase::RewardMultiplierData();
  // Returns the address of the row that was chosen. Two rows may hold the same numbers, and then
  // comparing their values would prove nothing.
  const auto paid = [](const RaceEventData& event) {
    return &CurrencyDatabase::RaceEventTypeRewardMultipliers(event);
  };
  EXPECT_EQ(paid(EventOf(tier.CrewBattleEvents, 5)), &rewards.CrewBattleRaceMultipliers);
  // Only place 6 has multipliers of its own. Place 5 is a boss race too, yet pays like the rest of
  // the crew, unlike its fuel, which already costs more.
  EXPECT_EQ(paid(EventOf(tier.CrewBattleEvents, 6)), &rewards.FinalCrewBattleMultipliers);
  EXPECT_EQ(paid(tier.WinACarEvent), &rewards.RegulationRaceMultipliers);

  EXPECT_THAT(CurrencyDatabase::CurrentMechanicScreenData(eCarTier::TIER_3), testing::SizeIs(6));
  EXPECT_THAT(CurrencyDatabase::CurrentMechanicScreenData(eCarTier::TIER_1), testing::SizeIs(3));
  // A tier out of range takes the delivery time of the first.
  EXPECT_EQ(CurrencyDatabase::CarDeliveryTime(eCarTier::MAX_CAR_TIERS),
            CurrencyDatabase::CarDeliveryTime(eCarTier::TIER_1));
  EXPECT_EQ(CurrencyDatabase::CalculateLiveryRaceBonus(eCarTier::TIER_1, 2000, 0), 40);
  EXPECT_EQ(CurrencyDatabase::CalculateLiveryRaceBonus(eCarTier::TIER_1, 2000, 5), 40) << "gold counts alone";
}

TEST_F(Career, DifficultyIsTheDistanceToTheOpponent) {
  using Rating = RaceEventDifficulty::Rating;
  RaceEventData event;
  event.AIPerformancePotentialIndex = 300;
  // Each pair of neighbours stands at a border. Against an opponent of 300, a lead of 13 is easy,
  // 12 down to 0 is challenging, 1 to 9 behind is difficult and 10 behind is extreme.
  const std::pair<int, Rating> kRatings[] = {{313, Rating::Easy},        {312, Rating::Challenging},
                                             {300, Rating::Challenging}, {299, Rating::Difficult},
                                             {291, Rating::Difficult},   {290, Rating::Extreme}};
  Player().GiveCar("KazamaRaijin", 0, 0, false, false);
  Player().SetCurrentlySelectedCarDBKey("KazamaRaijin");
  for (const auto& [index, rating] : kRatings) {
    // Written straight into the car, so no upgrades are needed to reach these values.
    Player().GetCurrentCar()->CurrentPPIndex = index;
    EXPECT_EQ(RaceEventDifficulty::GetRating(event), rating) << index;
  }
  event.Kind = eRaceEventKind::DailyBattle;
  // The car still has 290 from the last round, which would be extreme. For a daily battle the
  // distance isn't used.
  EXPECT_EQ(RaceEventDifficulty::GetRating(event), Rating::Challenging);
}

// ---- The boss's car

TEST_F(Career, ABeatenBossOffersHisCarOnce) {
  Game.Systems().Add<VexaScreenManager>();
  EXPECT_FALSE(BoostNitrous::CheckShouldBossChallenge());
  Player().AddEventCompleted(5383);
  Player().AddEventCompleted(4273);
  // A challenge that was begun but has no result counts as still open, so it is offered again.
  Player().SetBossChallengeState(eCarTier::TIER_1, BossChallengeStateEnum::INPROGRESS);
  // The check does more than answer: it also leaves the tier in Handover::Story, where the next
  // line reads it.
  EXPECT_TRUE(BoostNitrous::CheckShouldBossChallenge());
  EXPECT_EQ(Handover::Story.TierForChallenge, eCarTier::TIER_1) << "that race never ended";
  const int stake = BoostNitrous::GetGoldPunishmentFromTierBossRace(eCarTier::TIER_1);
  // One more than the stake, so that the 1 left after the defeat shows that exactly the stake was
  // taken.
  Player().AddGold(stake + 1);
  BoostNitrous::DoRaceReward(false);
  EXPECT_EQ(Player().GetCurrentGold(), 1);
  // The defeat settles the first tier for good, and the same check moves on to the second.
  EXPECT_TRUE(BoostNitrous::CheckShouldBossChallenge());
  EXPECT_EQ(Handover::Story.TierForChallenge, eCarTier::TIER_2);
  // Losing costs as much gold as the final battle against that boss pays. A tier out of range
  // costs nothing.
  EXPECT_EQ(BoostNitrous::GetGoldPunishmentFromTierBossRace(eCarTier::TIER_2),
            EventOf(Tier(2).CrewBattleEvents, 6).RaceReward.GoldPrize);
  EXPECT_EQ(BoostNitrous::GetGoldPunishmentFromTierBossRace(eCarTier::MAX_CAR_TIERS), 0);

  RaceEventInfo& race = RaceEventInfo::Instance();
  // Fills in the opponent's car and upgrades, which are compared below with what the player
  // receives.
  race.PopulateFromRaceEvent(*BoostNitrous::GetChallengeRaceForTier(eCarTier::TIER_2), eCarTier::TIER_2);
  const std::string car = race.OpponentCarDBKey;
  // Set by hand, because no race is run here that would put the opponent's car in place.
  race.AICarGarageInstance = std::make_shared<CarGarageInstance>(car);
  Game.PlayersAccount().SuperNitrous = 2;
  BoostNitrous::DoRaceReward(true);
  EXPECT_EQ(Player().BoostNitrousUsed, 1);
  // The won car becomes the selected one at once, so the upgrade level asked for below is that of
  // the new car, and it must match what the boss had fitted.
  EXPECT_EQ(Player().CurrentlySelectedCarDBKey(), car);
  const int engine = race.OpponentCarUpgradeSetup->StatusOf(eUpgradeType::ENGINE).levelFitted;
  EXPECT_EQ(Player().GetUpgradeLevelOwned(eUpgradeType::ENGINE), engine);
  // The first challenge was lost and the second won, so neither is offered again.
  EXPECT_FALSE(BoostNitrous::CheckShouldBossChallenge());
}

// ---- Who may enter

TEST(RaceEventRestrictions, TestACarAgainstTheirLimits) {
  using Type = eRaceEventRestrictionType;
  using Restriction = RaceEventRestriction;
  SceneObject* systems = new SceneObject("Systems");
  CarDatabase& cars = *systems->Add<CarDatabase>();
  // Has to come before GetCar, whose result is dereferenced without a test.
  cars.OnAssetDatabaseLoaded();
  CarPhysics physics;
  CarPhysicsSetupCreator car(*cars.GetCar("FordMustangGT390"), physics);
  car.New.Weight = 1000;  // 2205 pounds
  car.New.HP = 300;
  // Nitrous counts as fitted, and so does an upgrade of some kind. Turbo and tyres are left as
  // they were, so the cases about them go the other way.
  car.HasAnyNitrousUpgradeBeenFitted = car.HaveAnyUpgradesBeenFitted = true;

  // The limits include their own value: 300 horsepower meets "less than" 300. A model has to match
  // in full, so the beginning of its name isn't enough. The last checks of this test pick cases 0,
  // 5 and 6 by position, so new ones belong at the end.
  const std::pair<Restriction, bool> kCases[] = {
      {{.RestrictionType = Type::CAR_WEIGHT_LESS_THAN, .Weight = 2205}, true},
      {{.RestrictionType = Type::CAR_WEIGHT_LESS_THAN, .Weight = 2204}, false},
      {{.RestrictionType = Type::CAR_WEIGHT_MORE_THAN, .Weight = 2206}, false},
      {{.RestrictionType = Type::CAR_HORSEPOWER_LESS_THAN, .Horsepower = 300}, true},
      {{.RestrictionType = Type::CAR_HORSEPOWER_MORE_THAN, .Horsepower = 301}, false},
      {{.RestrictionType = Type::CAR_MANUFACTURER, .Manufacturer = "Garrick"}, true},
      {{.RestrictionType = Type::CAR_MANUFACTURER, .Manufacturer = "id_ford"}, false},
      {{.RestrictionType = Type::CAR_CLASS, .Classes = "TEXT_TIER_1"}, false},  // the tier that is kept out
      {{.RestrictionType = Type::CAR_CLASS, .Classes = "TEXT_TIER_2"}, true},
      {{.RestrictionType = Type::CAR_MODEL, .Model = "FordMustangGT390"}, true},
      {{.RestrictionType = Type::CAR_MODEL, .Model = "FordMustang"}, false},
      {{.RestrictionType = Type::CAR_NO_UPGRADES_ALLOWED}, false},
      {{.RestrictionType = Type::CAR_NO_NITROUS_ALLOWED}, false},
      {{.RestrictionType = Type::CAR_NITROUS_NEEDED}, true},
      {{.RestrictionType = Type::CAR_NO_TURBO_ALLOWED}, true},
      {{.RestrictionType = Type::CAR_NO_TYRES_ALLOWED}, true},
      {{.RestrictionType = Type::CAR_TYRES_NEEDED}, false},
      {{.RestrictionType = Type::CAR_CONCOURSE}, false},  // the player's own car is stock
      {{.RestrictionType = Type::CAR_MANUFACTURER_REGION, .Region = "Moon"}, true},
      {{.RestrictionType = Type::NOT_SET}, true}};
  for (const auto& [restriction, isMet] : kCases) {
    std::string reason;
    EXPECT_EQ(restriction.DoesMeetRestriction(car, reason), isMet) << EnumName(restriction.RestrictionType);
  }

  using Met = Restriction::RestrictionMet;
  RaceEventData event;
  // With no restrictions there is nothing to fail.
  EXPECT_EQ(event.DoesMeetRestrictions(car.carInfo), Met::TRUE);
  event.Restrictions = {kCases[0].first, kCases[5].first};
  // Only the model is passed here, not a car with its upgrades. Case 5, the manufacturer, can be
  // judged from that, but case 0, the weight, can't, so the whole stays open.
  EXPECT_EQ(event.DoesMeetRestrictions(car.carInfo), Met::UNKNOWN);
  event.Restrictions.push_back(kCases[6].first);
  // One restriction that surely fails decides the matter, even though the weight is still unknown.
  EXPECT_EQ(event.DoesMeetRestrictions(car.carInfo), Met::FALSE);
}

}  // namespace

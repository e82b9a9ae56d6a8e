/*
 * Drives the objective manager through a career and checks which objective is current and which
 * line the map shows for it. Tests change the profile of a test player directly, then let the
 * manager look at it, either through Settle() or through a call that has to move on by itself. The
 * line is worked out from the profile when it is asked for, so it can change while the objective
 * stays the same.
 */
#include "guidance/objective_manager.h"

#include <gtest/gtest.h>

#include <set>

#include "career/boost_nitrous.h"
#include "guidance/objective_chain.h"
#include "profile/topics/player_seen.h"
#include "support/career_player.h"
#include "support/played_objectives.h"

namespace {

using enum ObjectiveEnum;
using namespace ObjectiveChain;

class Objectives : public testing::Test {
 protected:
  Objectives() { CareerPlayer::LoadRules(Game); }

  // Changing the profile alone isn't taken as enough: the manager is told first, and only then is
  // the current objective read.
  static ObjectiveEnum Settle() {
    ObjectiveManager::Instance()->OnProfileChanged();
    return Ask::CurrentObjective();
  }
  // Puts the profile at the given objective and settles, so the result can differ from the
  // argument if the profile already shows that objective as done. Tests that rely on the start
  // therefore assert it.
  static ObjectiveEnum SettleAt(ObjectiveEnum objective) {
    PlayedObjectives::StartAt(Player(), objective);
    return Settle();
  }
  // Completes only the first group of the tier's crew battles. That is what counts as winning the
  // tier here; its other events stay open.
  static void WinTier(eCarTier tier) {
    for (const RaceEventData& event : RaceEventDatabase::Instance()
                                          .EventData()
                                          ->GetTierEvents(tier)
                                          ->CrewBattleEvents.FirstGroup()
                                          ->RaceEvents)
      Player().AddEventCompleted(event.EventID);
  }
  static std::string Line() { return Of(Ask::CurrentObjective()).Line(); }

  TestPlayer Game;
};

TEST_F(Objectives, EachStandsAtItsNumberWithAnIdOfItsOwn) {
  std::set<int> ids;
  for (const ObjectiveRule& rule : Rules()) {
    // The set's size is the number of different ids so far. A repeated id would leave it one
    // short, so the next rule's number wouldn't match; a repeat in the last rule shows in the
    // final count of 40.
    EXPECT_EQ(static_cast<size_t>(rule.Number), ids.size());
    ids.insert(rule.UID);
  }
  EXPECT_EQ(ids.size(), 40u);
}

// For a profile that has lost its list, or was closed before the workshop could see what was done.
TEST_F(Objectives, WhatTheProfileShowsIsRecordedWithWhatLiesBetween) {
  // The steps add up: each is applied to the profile that the ones before it left behind.
  const std::pair<std::function<void()>, ObjectiveEnum> steps[] = {
      {[] {}, NewPlayer},
      {[] { Player().FirstCarOrderKey = "MiniCooperS"; }, DeliverFirstCar},
      {[] { Player().HasBoughtFirstCar = true; }, IntroduceGarage},
      {[] { Player().RacesWon = 1; }, FirstCrewRace},
      {[] { Player().AddEventCompleted(kFirstCrewRace); }, FirstLadderRace},
      {[] { Player().AddEventCompleted(kSecondCrewRace); }, UnlockPro},
      {[] { Player().AddEventCompleted(kThirdCrewRace); }, EnterTier2},
      {[] { Player().GiveCar("Nissan370Z", 0, 0, false, false); }, DoRacesTier2},
  };
  // The last step relies on this car being of tier 2; if the car data changes, this says so before
  // the steps fail.
  ASSERT_EQ(CarDatabase::Instance().GetCar("Nissan370Z")->BaseCarTier, eCarTier::TIER_2);
  for (const auto& [happens, expected] : steps) {
    happens();
    // With the list emptied each time, the objective has to be found again from the rest of the
    // profile alone.
    Player().ObjectivesCompleted.clear();
    EXPECT_EQ(EnumName(Settle()), EnumName(expected));
  }
  EXPECT_TRUE(Ask::IsObjectiveComplete(BuyFirstBodyUpgrade)) << "between two that were forced";
  EXPECT_FALSE(Ask::IsObjectiveComplete(UnlockMultiplayer)) << "it is only switched off";
  // Gives the game a step before the stored profile is read back through a second object.
  Game.Step();
  PlayerProfile stored(Player().Name());
  ASSERT_TRUE(stored.Load());
  EXPECT_EQ(stored.ObjectivesCompleted, Player().ObjectivesCompleted);
}

TEST_F(Objectives, OnlinePlayIsPassedOverAndNeverAskedForWhileItIsOff) {
  ASSERT_EQ(SettleAt(CrewRaceFirst), CrewRaceFirst);
  EXPECT_EQ(Line(), "TEXT_OBJECTIVE_CREW_RACES");
  ObjectiveManager::Instance()->CompleteCurrentObjective();
  EXPECT_EQ(Ask::CurrentObjective(), CrewRaceSecond);
  // The next crew race follows directly, and no online objective stands beside it.
  EXPECT_EQ(ObjectiveManager::Instance()->CurrentMultiplayerObjective(), nullptr);
}

TEST_F(Objectives, TheSecondCrewRaceEndsTheIntroductions) {
  ASSERT_EQ(SettleAt(SecondLadderRace), SecondLadderRace);
  // Without a finished crew race the call must not raise the flag.
  ObjectiveManager::Instance()->ProgressTutorialSkipSet();
  EXPECT_FALSE(Player().Seen().ShouldShowSkipTo2ndCrewMemberPopup);
  Player().AddEventCompleted(kFirstCrewRace);
  Player().AddEventCompleted(kSecondCrewRace);
  // Nothing is settled in between: the objectives from the second ladder race up to UnlockPro are
  // passed without the test completing them.
  ObjectiveManager::Instance()->ProgressTutorialSkipSet();
  EXPECT_TRUE(Player().Seen().ShouldShowSkipTo2ndCrewMemberPopup);
  EXPECT_EQ(Ask::CurrentObjective(), UnlockPro);
}

TEST_F(Objectives, OneThatIsDoneAlreadyGivesWayInsideTheCall) {
  ASSERT_EQ(SettleAt(IntroduceMechanic), IntroduceMechanic);
  for (const int ladderRace : {1101, 1102}) Player().AddEventCompleted(ladderRace);
  // Settle() isn't called afterwards, so the objective must have changed by the time this returns.
  ObjectiveManager::Instance()->RaceResultCheck(false, false);
  EXPECT_EQ(Ask::CurrentObjective(), BuyFirstUpgrade);
}

TEST_F(Objectives, TheMapsLineFollowsTheCareerToItsEnd) {
  SettleAt(EnterTier2);
  EXPECT_EQ(Line(), "TEXT_OBJECTIVE_FINISH_TIER_1");
  WinTier(eCarTier::TIER_1);
  // The objective is still EnterTier2; only the line has changed, because the tier's crew battles
  // are won now.
  EXPECT_EQ(Line(), "TEXT_OBJECTIVE_ENTER_TIER_2");
  SettleAt(DoRacesTier2);
  // What is left is 5 minus the races won, but at least 1: 3 won leave 2, 4 leave 1, and 7 leave 1
  // rather than -2. The line can be asked for with 7 won because nothing has settled since, so the
  // objective hasn't moved on yet.
  for (const auto& [won, left] : {std::pair(0, 5), {3, 2}, {4, 1}, {7, 1}}) {
    Player().SetNumEventsCompleted(eCarTier::TIER_2, won);
    EXPECT_EQ(Line(), Format("TEXT_OBJECTIVE_COMPLETE_{0}_EVENTS_IN_TIER_2", left));
  }
  EXPECT_EQ(Settle(), CompleteRestrictionEvent);
  WinTier(eCarTier::TIER_2);
  EXPECT_EQ(Settle(), EnterTier3) << "nobody has to go back for it";
  // With the chain at its end there is no objective to describe, and the line depends on what is
  // still open: first races, then the leaderboards, and at last nothing.
  SettleAt(Finished);
  EXPECT_EQ(ObjectiveManager::Instance()->CurrentSinglePlayerObjective(), nullptr);
  EXPECT_EQ(Line(), "TEXT_OBJECTIVE_RACES_LEFT") << "the last stake was lost, and the city isn't his";
  Player().AddEventCompleted(BoostNitrous::GetChallengeRaceIDForTier(eCarTier::TIER_5));
  EXPECT_EQ(Line(), "TEXT_OBJECTIVE_LEADBOARDS");
  // Raises the count in each of the tiers 0 to 4 to its full number of events, which is what the
  // last line waits for.
  for (int number = 0; number < 5; ++number) {
    const auto tier = static_cast<eCarTier>(number);
    Player().SetNumEventsCompleted(
        tier, RaceEventDatabase::Instance().EventData()->GetTierEvents(tier)->NumEvents());
  }
  EXPECT_EQ(Line(), "TEXT_OBJECTIVE_ALL_WON");
}

// He can't leave the upgrades without one, whichever car he drives by then.
TEST_F(Objectives, TheAgentsMoneyPaysForAnUpgradeOfEveryFirstCar) {
  // Boss cars and those not sold in the showroom are left out, since they can't be the first car
  // bought. The first engine upgrade may cost 1000 exactly, but no more.
  for (const CarInfo* car : CarDatabase::Instance().GetCarsOfTier(eCarTier::TIER_1))
    if (car->IsAvailableToBuyInShowroom() && !CarDatabase::IsBossCar(car->Key))
      EXPECT_LE(car->Upgrade(eUpgradeType::ENGINE, 1)->CostInCash(), 1000) << car->Key;
}

}  // namespace

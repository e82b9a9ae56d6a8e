// A player with no cash, no gold and no fuel has a way forward, wherever that happens to him.
#include <gtest/gtest.h>

#include "economy/fuel_manager.h"
#include "profile/player_profile.h"
#include "support/played_career.h"
#include "support/played_garage.h"
#include "support/played_map.h"
#include "support/played_objectives.h"
#include "support/played_results.h"
#include "support/purse.h"
#include "ui/stack/screens/home_screens.h"
#include "ui/stack/screens/shop_screens.h"
#include "ui/stack/vexa_screen_manager.h"

namespace {

using enum ObjectiveEnum;

// The worst state he can be in. The wait for fuel starts at this moment, so that time passed in
// the stored career doesn't bring him a pip at once.
void LoseEverything(PlayerProfile& player) {
  SetMoney(0, 0, player);
  player.SpendFuel(player.GetFuel());
  player.SetFuelAutoReplenishTimestampToNow();
  player.FuelRefillsBoughtWithGold = 1;  // the free one, too
}

// Tried in the first and the last tier: he can't race, waits for one pip, races with it and comes
// back with cash.
TEST(BrokePlayer, WaitsForOnePipAndEarnsCashWithIt) {
  constexpr int kLongestWait = 120;
  for (const eCarTier tier : {eCarTier::TIER_1, eCarTier::TIER_5}) {
    SCOPED_TRACE(EnumName(tier));
    Computer computer;
    PlayedMap::StorePlayer(computer, tier, LoseEverything);
    computer.Run([&](PlayedGame& game) {
      PlayedMap map(game);
      ASSERT_TRUE(map.Enter());
      ASSERT_EQ(Player().GetCurrentCash() + Player().GetCurrentGold() + Player().GetFuel(), 0);
      // Has to be refused, or the race below wouldn't show that the wait was what helped.
      ASSERT_FALSE(map.StartRace(eRaceEventKind::RegulationRace));

      // Two minutes at most, if the time is in seconds as LeaveFor takes it.
      EXPECT_LE(FuelManager::Instance().TimeUntilNextReplenish(), kLongestWait);
      game.LeaveFor(FuelManager::Instance().TimeUntilNextReplenish());
      game.Wait(1.5f);
      ASSERT_TRUE(map.StartRace(eRaceEventKind::RegulationRace));
      ASSERT_TRUE(PlayedRace(game).DriveToResult());
      ASSERT_TRUE(PlayedResults(game).LeaveForFrontend());
      EXPECT_GT(Player().GetCurrentCash(), 0);
    });
  }
}

// These lead him to things that have a price, and one doesn't let him go before he has bought.
TEST(BrokePlayer, GetsPastTheObjectivesThatAskHimToBuy) {
  for (const ObjectiveEnum objective :
       {IntroduceMechanic, BuyFirstUpgrade, BuyFirstBodyUpgrade, IntroduceCarDealer}) {
    SCOPED_TRACE(EnumName(objective));
    Computer computer;
    PlayedGarage::StorePlayer(computer, [=](PlayerProfile& player) {
      // The order matters: he is emptied last, so nothing that the start of an objective may give
      // him is left in his pocket.
      PlayedObjectives::StartAt(player, objective);
      LoseEverything(player);
    });
    computer.Run([=](PlayedGame& game) {
      ASSERT_TRUE(game.Reach(ScreenID::Home));
      ASSERT_EQ(Ask::CurrentObjective(), objective);
      // Objectives are compared by their order, so a greater one means that he is past this one,
      // whichever comes next.
      EXPECT_TRUE(PlayedCareer(game).PlayUntil([=] { return Ask::CurrentObjective() > objective; }, 20))
          << PlayedCareer::Where();
    });
  }
}

// The tank stands still while he is taught about it.
TEST(BrokePlayer, GetsFuelByWaitingWhenTheLessonAboutItWasCutShort) {
  Computer computer;
  PlayedGarage::StorePlayer(computer, [](PlayerProfile& player) {
    LoseEverything(player);
    // Takes back what LoseEverything has set: the free refill is still to come, and with it the
    // lesson that the test breaks off.
    player.FuelRefillsBoughtWithGold = 0;
  });
  PlayedGame game(computer);
  ASSERT_TRUE(game.ReachHome());
  game.Press("Return");
  ASSERT_TRUE(game.Reach(ScreenID::GetMoreFuel)) << PlayedCareer::Where();
  game.CloseNotices();
  // Goes home through the stack, past the screen's own buttons, so the lesson ends without the
  // refill. Fuel has to come by waiting all the same.
  VexaScreenManager::Instance()->PopToScreen(ScreenID::Home);
  ASSERT_TRUE(game.Reach(ScreenID::Home));
  game.LeaveFor(FuelManager::Instance().TimeUntilNextReplenish());
  EXPECT_GT(Player().GetFuel(), 0);
}

}  // namespace

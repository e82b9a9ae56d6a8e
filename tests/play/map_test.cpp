#include "economy/fuel_manager.h"
#include "race/race_event_info.h"
#include "support/played_garage.h"
#include "support/played_map.h"
#include "support/played_race.h"

using Kind = eRaceEventKind;

TEST(Map, APinAndTheButtonStartItsRaceForItsFuel) {
  Computer computer;
  PlayedMap::StorePlayer(computer, eCarTier::TIER_2);
  PlayedGame game(computer);
  PlayedMap map(game);
  ASSERT_TRUE(map.Enter());
  PlayedMap::Screen()->EventSelect->PopulateLadderRaces(eCarTier::TIER_2);
  PlayedMap::Screen()->EventSelect->PopulateCustomCarRaces(eCarTier::TIER_2);
  ASSERT_TRUE(map.Pick(Kind::RegulationRace));
  game.Picture("CareerModeMap");
  ASSERT_TRUE(map.StartRace(Kind::Ladder));
  ASSERT_TRUE(PlayedRace(game).DriveTo(RaceStateEnum::race));
  EXPECT_TRUE(RaceEventInfo::Instance().CurrentEvent->IsLadderEvent());
}

// A new player's way, from an empty data folder on.
#include <gtest/gtest.h>

#include "career/boost_nitrous.h"
#include "career/race_event_query.h"
#include "cars/car_database.h"
#include "engine/base/clock.h"
#include "engine/base/file.h"
#include "engine/kit/text_sprite.h"
#include "guidance/objective_chain.h"
#include "screens/showroom/showroom_screen.h"
#include "support/belongings.h"
#include "support/on_screen.h"
#include "support/played_career.h"
#include "support/played_dealer.h"
#include "support/played_garage.h"
#include "support/played_map.h"
#include "support/played_objectives.h"
#include "support/purse.h"
#include "ui/popups/bubble_manager.h"
#include "ui/stack/screens/dealer_screens.h"
#include "ui/stack/screens/garage_screens.h"
#include "ui/stack/screens/home_screens.h"

namespace {

using enum ObjectiveEnum;
using enum eCarTier;
using Kind = eRaceEventKind;

// The most cash he may have before the purchase, and the sum from which the car's price is taken
// to check that he paid once.
constexpr int kForTheFirstCar = 25000;

// A fatal assertion returns from the function it stands in, so this fits only functions and
// lambdas that return nothing. A caller has to check for the failure itself, or it runs on.
#define ASSERT_LED(done) ASSERT_TRUE(done) << "he is at " << PlayedCareer::Where()

// Somebody plays on, and the test looks over his shoulder.
class Watched : public PlayedCareer {
 public:
  explicit Watched(PlayedGame& game, PlayedRace::Controls controls = PlayedRace::Keys)
      : PlayedCareer(game, controls), mGame(game) {}

  // Plays on until the popup speaks or the steps run out. The picture is taken only on success,
  // which is why Picture returns true.
  bool Hears(const std::string& popUp) {
    return PlayUntil([&] { return IsSaid("Objectives/" + popUp); }, kSoon) && Picture("Objective-" + popUp);
  }
  // A bubble beneath an open popup doesn't count, for he couldn't follow it yet.
  bool Sees(const std::string& bubble, const std::string& picture) {
    return PlayUntil([&] { return !HasPopUp() && IsPointedAt(bubble); }, kSoon) && Picture(picture);
  }
  bool Reaches(ScreenKey screen) {
    return PlayUntil([=] { return !HasPopUp() && PlayedGame::CurrentScreen() == screen; }, kSoon);
  }
  // He tries to leave, and is told why he shouldn't.
  bool IsHeldBy(const std::string& popUp) {
    // Remembered before the key is pressed, since it takes both to be held: the screen is still
    // the same, and the popup gives the reason. The popup is left open.
    const ScreenKey screen = PlayedGame::CurrentScreen();
    mGame.Press("Escape");
    mGame.Wait(1);
    return PlayedGame::CurrentScreen() == screen && IsSaid("Objectives/" + popUp);
  }

 private:
  static constexpr int kSoon = 30;  // steps
  bool Picture(const std::string& name) {
    mGame.Picture(name);
    return true;
  }

  PlayedGame& mGame;
};

// Lists the kinds in the fixed order below, each followed by a space, so that one comparison shows
// both what is on the map and what is not. A completed pin is left out. A lone crew race gives
// "CrewBattle " with its trailing space.
std::string Pins() {
  std::string pins;
  for (const Kind kind : {Kind::RegulationRace, Kind::CrewBattle, Kind::Ladder, Kind::DailyBattle,
                          Kind::Restriction, Kind::CarSpecific, Kind::ManufacturerSpecific})
    if (const Ref pin = PlayedMap::Pin(kind); pin && !pin->IsCompleted()) pins += EnumName(kind) + " ";
  return pins;
}

// Goes from the welcome to the free livery, each step starting where the last one ended, so their
// order can't be changed. The caller chooses FirstCar beforehand, because the selected car is
// compared with it.
void BuyFirstCarWith(PlayedGame& game, Watched& somebody) {
  ASSERT_LED(somebody.Hears("Welcome"));
  ASSERT_LED(somebody.Reaches(ScreenID::Showroom));
  ASSERT_TRUE(PlayedDealer(game).AwaitCar());
  game.Picture("Lesson-first-car");
  ASSERT_LED(somebody.IsHeldBy("BuyACarFirst"));
  ASSERT_LED(somebody.Sees("TEXT_TAP_TO_DELIVER_CAR", "Lesson-first-car-delivery"));
  ASSERT_LED(somebody.Hears("DeliverNow"));
  ASSERT_LED(somebody.Sees("TEXT_TOUCH_TO_DRIVE", "Lesson-my-cars"));
  ASSERT_LED(somebody.IsHeldBy("ChooseTheCarFirst"));
  EXPECT_EQ(Player().CurrentlySelectedCarDBKey(), somebody.FirstCar);
  // Taken after the purchase and before the livery, so that the equal sum at the end proves the
  // livery cost nothing.
  const int cash = Player().GetCurrentCash();
  ASSERT_LED(somebody.Sees("TEXT_FREELIVERY_TIP", "Lesson-livery"));
  game.Press("Return");
  ASSERT_LED(game.Reach(ScreenID::Customise) && somebody.Sees("TEXT_FREELIVERY_TIP", "Lesson-livery-menu"));
  ASSERT_LED(somebody.Reaches(ScreenID::LiveryCustomise) && somebody.IsHeldBy("FreeLiveryAreYouSure"));
  ASSERT_LED(somebody.Hears("MoreLiveries"));
  EXPECT_NE(Player().GetCurrentCar()->AppliedLiveryName, "");
  EXPECT_EQ(Player().GetCurrentCash(), cash);
}

// Continues from the garage after the first livery. Comparing the whole text of Pins shows that
// each introduction leaves just its own kind of race on the map.
void RaceTheCrewWith(Watched& somebody) {
  ASSERT_LED(somebody.Sees("TEXT_GOTO_MAP_AND_RACE", "Lesson-workshop"));
  ASSERT_LED(somebody.Sees("TEXT_TAP_TO_RACE", "Lesson-map"));
  EXPECT_EQ(Pins(), "RegulationRace ");
  ASSERT_LED(somebody.Hears("CrewRaces"));
  ASSERT_LED(somebody.Sees("TEXT_TAP_TO_RACE_FANGZ", "Lesson-map-crew"));
  EXPECT_EQ(Pins(), "CrewBattle ");
  ASSERT_LED(somebody.PlayTo(FirstCrewRaceResult, 12));
}

// One unbroken run in which the order of the lines is the order of the introductions. The two
// helpers are wrapped because a fatal failure inside them would otherwise end only the helper.
TEST(NewPlayer, IsLedFromTheFirstStartThroughAllIntroductions) {
  PlayedGame game(Guidance::Followed);
  Watched somebody(game);
  somebody.FirstCar = "BMW125i";
  ASSERT_NO_FATAL_FAILURE(BuyFirstCarWith(game, somebody));
  ASSERT_NO_FATAL_FAILURE(RaceTheCrewWith(somebody));

  ASSERT_LED(somebody.Sees("TEXT_TAP_TO_UPGRADE", "Lesson-workshop-upgrade"));
  ASSERT_LED(somebody.Hears("LadderRaces"));
  // The introduction must also have selected the ladder on the map, beyond speaking of it.
  EXPECT_EQ(PlayedMap::Pane()->SelectedRaceEvent()->Kind, Kind::Ladder);
  ASSERT_LED(somebody.Hears("Mechanic"));
  ASSERT_LED(somebody.Sees("TEXT_TAP_TO_ACCESS_MECHANIC", "Lesson-map-mechanic"));
  ASSERT_LED(somebody.Hears("FirstUpgrade"));
  ASSERT_LED(somebody.Hears("StartWithTheEngine"));
  ASSERT_LED(somebody.Reaches(ScreenID::Tuning));
  game.Picture("Lesson-upgrade");
  ASSERT_LED(somebody.IsHeldBy("BuyAnUpgradeFirst"));
  ASSERT_LED(somebody.Hears("DailyBattles"));
  // The daily battles may be announced only when the engine part is fitted, and from then on all
  // four kinds stand on the map together.
  EXPECT_EQ(Player().GetUpgradeLevelFitted(eUpgradeType::ENGINE), 1);
  EXPECT_EQ(Pins(), "RegulationRace CrewBattle Ladder DailyBattle ");

  ASSERT_LED(somebody.Hears("Restoration"));
  ASSERT_LED(somebody.Sees("TEXT_FIRST_RESTORE_TIP", "Lesson-workshop-body"));
  ASSERT_LED(somebody.Reaches(ScreenID::Tuning));
  ASSERT_LED(somebody.Sees("TEXT_FIRST_RESTORE_TIP", "Lesson-body"));
  ASSERT_LED(somebody.Hears("Dealer"));
  ASSERT_LED(somebody.Sees("TEXT_TAP_CARDEALER", "Lesson-dealer"));
  ASSERT_LED(somebody.Hears("BackToTheCrew"));
  // At least, not exactly: confirming the popup may or may not have moved him on by now.
  EXPECT_GE(Ask::CurrentObjective(), CrewRaceFirst);
}

TEST(NewPlayer, DeclinesTheLiveryAndBeatsTheFirstOfTheCrewByMouseAlone) {
  PlayedGame game(Guidance::Followed);
  // With the keyboard gone and the mouse for the races, each step has to be possible by pointing.
  // The limit is 60 steps because he starts at the very beginning.
  game.HasKeyboard = false;
  Watched somebody(game, PlayedRace::Mouse);
  somebody.TakesFreeLivery = false;
  ASSERT_LED(somebody.PlayTo(FirstCrewRaceResult, 60));
}

// ---- Closing the game

void ExpectOneCarPaidOnce(const std::string& car) {
  // What can be checked depends on how far he has come. Up to the purchase he has at most the
  // starting sum; after it, exactly that sum less the price. If the car cost 18000, he would have
  // 7000, and a second payment after a restart would show.
  const ObjectiveEnum objective = Ask::CurrentObjective();
  const int left = kForTheFirstCar - CarDatabase::Instance().GetCar(car)->BuyPrice(false);
  if (objective <= BuyFirstCar) EXPECT_LE(Player().GetCurrentCash(), kForTheFirstCar);
  // Once he has entered a race his cash may have changed for other reasons, so the exact sum holds
  // only before that.
  if (objective > BuyFirstCar && Player().RacesEntered == 0) EXPECT_EQ(Player().GetCurrentCash(), left);
  // Until the delivery is done the car needn't be among those he owns, so the count is checked
  // only afterwards.
  if (objective <= DeliverFirstCar) return;
  ASSERT_EQ(Player().CarsOwned.size(), 1u);
  EXPECT_EQ(Player().CarsOwned[0]->CarDBKey, car);
}

// A restart takes him back to the beginning of his objective. So he closes the game after its first step, then after
// its second, and so on until it is done.
TEST(NewPlayer, GoesOnAfterARestartAtEveryStep) {
  // Lives through all the runs, so each start finds the data that the one before has left.
  Computer computer(Guidance::Followed);
  // Each run leaves the objective it reached here. As long as the file is absent there has been no
  // earlier run to compare with.
  const std::string place = computer.Folder() + "/place";
  int steps = 0, objective = 0;
  // A fatal assertion inside a run leaves only the lambda, so the loop has to look for failures
  // itself.
  while (objective < static_cast<int>(CrewRaceFirst) && !HasFailure()) {
    // Counts the steps allowed within one objective. If it isn't done with 19, more won't help.
    ASSERT_LT(++steps, 20) << "he is stuck at " << EnumName(static_cast<ObjectiveEnum>(objective));
    computer.Run([&](PlayedGame& game) {
      if (FileExists(place)) ExpectAllAsHeLeftIt(game);
      ASSERT_TRUE(game.Reach(ScreenID::Home));
      EXPECT_GE(static_cast<int>(Ask::CurrentObjective()), objective);
      // A restart may finish the objective he was at, but must not skip the one after it.
      EXPECT_LE(static_cast<int>(Ask::CurrentObjective()), objective + 1) << "he hears all of it";
      Watched somebody(game);
      somebody.FirstCar =
          "DodgeCoronetRT";  // neither the one that he is lent, nor the one that the dealer opens on
      // The result is ignored, because running out of steps halfway is the very case wanted here.
      somebody.PlayTo(static_cast<ObjectiveEnum>(objective + 1), steps);
      ExpectOneCarPaidOnce(somebody.FirstCar);
      WriteFile(place, std::to_string(static_cast<int>(Ask::CurrentObjective())));
    });
    const int reached = std::stoi(ReadFile(place).value_or("0"));
    // If the first objective takes three steps, the runs last one, two and three steps. The third
    // reaches the next objective, the count falls back to zero, and the following run has one step
    // again.
    if (std::exchange(objective, reached) != reached) steps = 0;
  }
}

// Starts at the objective of the first upgrade with an empty purse.
TEST(NewPlayer, WithoutCashIsGivenEnoughForHisFirstUpgrade) {
  Computer computer;
  PlayedGarage::StorePlayer(computer, [](PlayerProfile& player) {
    PlayedObjectives::StartAt(player, BuyFirstUpgrade);
    SetCash(0, player);
  });
  PlayedGame game(computer);
  Watched somebody(game);
  ASSERT_LED(somebody.Hears("FirstUpgrade"));
  // The gift must be there when the popup speaks. Playing on to the daily battles then shows that
  // it pays for the upgrade.
  EXPECT_EQ(Player().GetCurrentCash(), 1000);
  ASSERT_LED(somebody.PlayTo(DailyBattleRaces, 12));
}

// One battle has been driven before the first start. On the same day he is still at this
// objective; when days have passed, he is led on without a second battle, whether one day or a
// week.
TEST(NewPlayer, WhoDrivesOneDailyBattleAnEveningHearsTheRest) {
  for (const int days : {1, 7}) {  // until the next one
    Computer computer;
    PlayedGarage::StorePlayer(computer, [](PlayerProfile& player) {
      PlayedObjectives::StartAt(player, DailyBattleRaces);
      player.DoDailyBattle();
    });
    computer.Run([&](PlayedGame& game) {
      ASSERT_TRUE(game.Reach(ScreenID::Home));
      EXPECT_EQ(Ask::CurrentObjective(), DailyBattleRaces);
    });
    computer.Run([&](PlayedGame& game) {
      // The clock is moved before he reaches the home screen, so the objective is judged there
      // with the later time.
      DeviceClock::Advance(TimeSpan::FromDays(days));
      ASSERT_TRUE(game.Reach(ScreenID::Home));
      EXPECT_GT(Ask::CurrentObjective(), DailyBattleRaces) << days;
      EXPECT_TRUE(Watched(game).Hears("Restoration")) << days << " " << PlayedCareer::Where();
    });
  }
}

// The hint follows its tile along the row of parts.
TEST(NewPlayer, SeesTheHintAtTheBodyWhereverItHasRoom) {
  Computer computer;
  PlayedGarage::StorePlayer(
      computer, [](PlayerProfile& player) { PlayedObjectives::StartAt(player, BuyFirstBodyUpgrade); });
  PlayedGame game(computer);
  Watched somebody(game);
  ASSERT_LED(somebody.Hears("Restoration"));
  ASSERT_LED(somebody.Reaches(ScreenID::Tuning));
  // Waits for the row to come to rest, then asks for full opacity, so a half faded hint counts as
  // unseen. A message must exist, for an empty list has no front.
  const auto isSeen = [&] {
    game.Wait(1);
    return BubbleManager::Instance()->Messages().front()->GetTextSprite()->Tint.A == 1;
  };
  EXPECT_TRUE(isSeen());
  // He sees the hint at the start, loses it for four presses to the right, and has it back at the
  // fifth.
  for (const bool hasRoom : {false, false, false, false, true}) {
    game.Press("RightArrow");
    EXPECT_EQ(isSeen(), hasRoom) << "at the edges it is cut off, or covers the price";
  }
}

// With the car fully restored there is nothing to buy for the body, so the first popup after the
// home screen must be the next introduction, that of the dealer.
TEST(NewPlayer, WithARestoredCarIsToldNothingOfRust) {
  Computer computer;
  PlayedGarage::StorePlayer(computer, [](PlayerProfile& player) {
    PlayedObjectives::StartAt(player, BuyFirstBodyUpgrade);
    CarUpgradeStatus::UpgradeCarToLoved(player.GetCurrentCar()->UpgradeStatus);
  });
  PlayedGame game(computer);
  ASSERT_TRUE(game.ReachHome());
  game.Press("Return");
  ASSERT_TRUE(game.ReachPopUp());
  EXPECT_TRUE(PlayedCareer::IsSaid("Objectives/Dealer")) << PlayedCareer::Where();
}

TEST(NewPlayer, WithAPlainCarIsOfferedABetterOne) {
  Computer computer;
  PlayedGarage::StorePlayer(computer,
                            [](PlayerProfile& player) { PlayedObjectives::StartAt(player, CrewRaces); });
  PlayedGame game(computer);
  ASSERT_TRUE(game.ReachHome());
  game.Press("Return");
  ASSERT_LED(game.ReachPopUp() && PlayedCareer::IsSaid("Objectives/BetterCar"));
  game.Confirm();
  ASSERT_TRUE(game.Reach(ScreenID::Showroom));
  game.Wait(2);
  game.Press("Escape");
  // A better car is an offer: unlike at his first purchase, he may leave the showroom without
  // buying.
  EXPECT_TRUE(game.Reach(ScreenID::Manufacturer));
}

// His car is good enough for the crew's second race.
void StoreBeforeSecondCrewRace(Computer& computer, ObjectiveEnum objective) {
  // The callback returns false until the stored career has won the second crew race, and that is
  // when it stops. By then the car is strong enough.
  computer.StoreCareerUntil([=](PlayerProfile& player) {
    PlayedObjectives::StartAt(player, objective);
    if (!std::ranges::count(player.EventsCompleted, ObjectiveChain::kSecondCrewRace)) return false;
    // Takes back all but the first crew race, so the second is open again while the car keeps what
    // it has gained.
    player.EventsCompleted = {ObjectiveChain::kFirstCrewRace};
    return true;
  });
}

// Winning the second crew race at its own objective gives the usual announcement; winning it while
// the chain is elsewhere says that something was skipped. All three cases have to meet at the same
// objective.
TEST(NewPlayer, IsToldWhatTheSecondCrewRaceHasOpened) {
  for (const auto& [objective, popUp] : {std::pair(CrewRaceSecond, "RookieUnlocked"),
                                         {FirstLadderRace, "Skipped"},
                                         {BuyFirstBodyUpgrade, "Skipped"}}) {
    SCOPED_TRACE(EnumName(objective));
    Computer computer;
    StoreBeforeSecondCrewRace(computer, objective);
    computer.Run([&](PlayedGame& game) {
      ASSERT_TRUE(PlayedMap(game).Enter() && PlayedMap(game).StartRace(Kind::CrewBattle));
      Watched somebody(game);
      ASSERT_LED(somebody.Hears(popUp));
      game.Confirm();
      EXPECT_EQ(Ask::CurrentObjective(), UnlockPro);
    });
  }
}

// The dealer's introduction is still running when he leaves without a car. The way on to the crew
// and the promotion after the race must not be blocked by it.
TEST(NewPlayer, IsPromotedAlthoughHeHasJustLeftTheDealer) {
  Computer computer;
  StoreBeforeSecondCrewRace(computer, IntroduceCarDealer);
  PlayedGame game(computer);
  Watched somebody(game);
  ASSERT_LED(somebody.Hears("Dealer"));
  game.Confirm();
  PlayedGarage(game).PressTile(WorkshopScreen::MenuItems::Showroom);
  ASSERT_TRUE(game.Reach(ScreenID::Manufacturer));
  game.Press("Escape");
  ASSERT_LED(somebody.Hears("BackToTheCrew"));  // and isn't offered the way back
  game.Confirm();
  ASSERT_TRUE(PlayedMap(game).Enter() && PlayedMap(game).StartRace(Kind::CrewBattle));
  EXPECT_TRUE(somebody.Hears("RookieUnlocked"));
}

// ---- The later tiers

void StoreAt(Computer& computer, eCarTier tier, ObjectiveEnum objective) {
  PlayedMap::StorePlayer(computer, tier,
                         [=](PlayerProfile& player) { PlayedObjectives::StartAt(player, objective); });
}

TEST(LaterTiers, TheSecondIsAnnouncedAndLeadsToTheDealer) {
  Computer computer;
  // Plays the career up to the unlocked second tier, then settles what would get in the way: the
  // boss of the first tier is done with, and the owned cars lose their upgrades before the
  // objective is set.
  computer.StoreCareerUntil([](PlayerProfile& player) {
    if (!RaceEventQuery::IsTierUnlocked(TIER_2)) return false;
    player.SetBossChallengeState(TIER_1, BossChallengeStateEnum::FINISHED);
    for (const CarGaragePtr& car : player.CarsOwned) car->UpgradeStatus = {};
    PlayedObjectives::StartAt(player, EnterTier2);
    return true;
  });
  PlayedGame game(computer);
  Watched somebody(game);
  ASSERT_LED(somebody.Hears("SecondTier"));
  ASSERT_LED(somebody.Hears("NeedTier2Car"));
  EXPECT_EQ(CareerModeMapScreen::carTierSelected(), TIER_2);
  game.Confirm();
  ASSERT_TRUE(game.Reach(ScreenID::Manufacturer));
  game.Wait(1);
  game.Picture("Manufacturer-second-tier");
  // Confirming the popup has both moved the objective on and brought him to the dealer; the
  // showroom has to open on a car of the new tier.
  EXPECT_EQ(Ask::CurrentObjective(), BuyTier2Car);
  game.Press("Return");
  ASSERT_TRUE(game.Reach(ScreenID::Showroom));
  EXPECT_EQ(ShowroomScreen::Active()->SelectedCar()->BaseCarTier, TIER_2);
}

TEST(LaterTiers, EachIsAnnouncedAndBringsItsKindOfEvent) {
  // One row for each tier: where he starts, which popup he hears and which kind of event the map
  // then has selected. Each row gets a computer of its own, so nothing carries over.
  const struct {
    eCarTier Tier;
    ObjectiveEnum Objective;
    const char* PopUp;
    Kind Pin;
  } cases[] = {
      {TIER_2, CompleteRestrictionEvent, "RestrictionEvents", Kind::Restriction},
      {TIER_3, CompleteCarSpecificEvent, "CarSpecificEvents", Kind::CarSpecific},
      {TIER_4, CompleteManufacturerEvent, "ManufacturerEvents", Kind::ManufacturerSpecific},
  };
  for (const auto& each : cases) {
    SCOPED_TRACE(each.PopUp);
    Computer computer;
    StoreAt(computer, each.Tier, each.Objective);
    computer.Run([&](PlayedGame& game) {
      Watched somebody(game);
      ASSERT_LED(somebody.Hears(each.PopUp));
      game.Confirm();
      game.Wait(1);
      EXPECT_EQ(PlayedMap::Pane()->SelectedRaceEvent()->Kind, each.Pin);
      game.Press("Escape");
      // Long enough for a second trip to the map to show, if there were one.
      game.Wait(2);
      EXPECT_EQ(game.CurrentScreen(), ScreenID::Workshop) << "he is taken to the map only once";
    });
  }
}

// Three runs on one computer. The boss is finished just before the first closes, so the second
// start has to catch up with the lost keys. Only the challenge race, booked at the end of that
// run, lets the third announce the career as won and end the chain.
TEST(LaterTiers, TheLastIsAnnouncedAndItsBossEndsTheChain) {
  Computer computer;
  PlayedMap::StorePlayer(computer, TIER_5, [](PlayerProfile& player) {
    player.SetNumEventsCompleted(TIER_5, 0);  // he may have earned that car there
    PlayedObjectives::StartAt(player, EnterTier5);
  });
  computer.Run([](PlayedGame& game) {
    Watched somebody(game);
    ASSERT_LED(somebody.PlayTo(BeatTier5, 12));
    EXPECT_EQ(CareerModeMapScreen::carTierSelected(), TIER_5);
    // He closes the game before the last word.
    Player().SetBossChallengeState(TIER_5, BossChallengeStateEnum::FINISHED);
  });
  computer.Run([](PlayedGame& game) {
    Watched somebody(game);
    ASSERT_TRUE(game.ReachHome());
    game.Press("Return");
    ASSERT_LED(somebody.Hears("KeysLost"));  // the last stake was
    Player().AddEventCompleted(BoostNitrous::GetChallengeRaceIDForTier(TIER_5));
  });
  computer.Run([](PlayedGame& game) {
    Watched somebody(game);
    ASSERT_TRUE(game.ReachHome());
    game.Press("Return");
    ASSERT_LED(somebody.Hears("CareerWon"));
    game.Confirm();
    EXPECT_EQ(Ask::CurrentObjective(), Finished);
  });
}

}  // namespace

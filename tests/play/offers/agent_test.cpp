// The agent's deals and his advice.
#include <gmock/gmock.h>

#include "cars/car_database.h"
#include "data/kill_switch_database.h"
#include "economy/arrival_manager.h"
#include "economy/fuel_manager.h"
#include "handover/dealer.h"
#include "handover/garage.h"
#include "in_workshop.h"
#include "offers/agent_deal.h"
#include "offers/agent_deals_database.h"
#include "offers/agent_deals_manager.h"
#include "offers/agent_nagger.h"
#include "offers/bundle_offer_database.h"
#include "profile/topics/player_offers.h"
#include "profile/topics/player_seen.h"
#include "profile/topics/player_sharing.h"
#include "race/race_event_database.h"
#include "race/race_event_info.h"
#include "race/race_results_tracker.h"
#include "support/on_screen.h"
#include "support/played_dealer.h"
#include "support/purse.h"
#include "support/servers/test_ad_service.h"
#include "support/servers/test_store.h"
#include "ui/stack/screens/dealer_screens.h"
#include "ui/stack/screens/garage_screens.h"

namespace {

// Sets up a player's wins, money and car, then checks what the agent offers or advises. Some tests
// come back to the workshop and follow the screens from there; others ask AgentNagger or a deal
// object directly. The helpers write to the shared profile and deal rules, so they have to run
// before the return or the question they are meant to influence. A deal reaches the dealer's
// screen through Handover::Dealer, where the tests read its car and discount.
class Agent : public InWorkshop {
 protected:
  // Hands out the database's own configuration, not a copy, so a changed rule holds for the game's
  // code as well.
  static AgentDealsConfiguration& Rules() { return AgentDealsDatabase::Instance().Configuration; }
  static const CarInfo& Model(const std::string& key) { return *CarDatabase::Instance().GetCar(key); }
  static void WinLadder(int races) {
    const auto& ladder =
        RaceEventDatabase::Instance().EventData()->Tier1.LadderEvents.FirstGroup()->RaceEvents;
    // Counting starts at the first race on each call: WinLadder(5) after WinLadder(4) adds only
    // the fifth. The number must not exceed the races in the group.
    for (int i = 0; i < races; ++i) Player().AddEventCompleted(ladder[static_cast<size_t>(i)].EventID);
  }
  static void WinEnoughForARoll() {
    // Puts the count straight at the interval. A roll uses it up, so this is called again before
    // each further roll that a test expects.
    Player().Offers().NumberOfRacesSinceLastAgentDealOpportunity = Rules().RaceIntervalAgentDealOpportunity;
  }
  // The advice, a deal, a pack and the day's advert, at his next return.
  TestAdService& MakeEverythingDue() {
    // With a chance of 1 the roll can't fail, which leaves only the order of the four offers open.
    Rules().BaseAgentDealChance = 1;
    WinLadder(5);
    WinEnoughForARoll();
    Own({1, 1, 1, 1, 1, 1, 1});  // the first stages were within his reach from the start
    SetMoney(100'000, 0);
    Player().AddEventCompleted(
        BundleOfferDatabase::Instance().Configuration.EventCompletedStarterPacks[0].UnlockEventID);
    TestAdService& adverts = TestAdService::Install();
    VexaScreenManager::Instance()->PushScreen(ScreenID::Customise);
    game.Wait(0.5f);
    // The advert is requested while he is still on the Customise screen, so that it is already
    // waiting when Escape takes him back and the other three come due.
    VexaAdManager::Instance()->Precache(AdSpace::MOTD);
    game.Press("Escape");
    game.Wait(1);
    return adverts;
  }
  static void Own(const std::array<int, 7>& levels) {
    // Both values of a slot get the same level. The array's order is that of UpgradeStatus; the
    // sixth entry is the tyres.
    for (size_t i = 0; i < levels.size(); ++i)
      Player().GetCurrentCar()->UpgradeStatus[i] = {levels[i], levels[i]};
  }
};

TEST_F(Agent, TakesHimToACarThatHeCanPayForAndTheDealerChargesThatPrice) {
  Rules().BaseAgentDealChance = 1;
  Rules().TierDiscounts[0].Discounts = {0.2f, 0.5f};
  WinLadder(5);
  // Ten gold don't reach any discounted car, and without a TestStore there is no gold to buy, so
  // the return must end in the workshop.
  SetMoney(0, 10);
  WinEnoughForARoll();
  ComeBack();
  EXPECT_EQ(game.CurrentScreen(), ScreenID::Workshop) << "nobody sells the gold that he lacks";

  SetMoney(0, 55);
  WinEnoughForARoll();
  // The block swallows one return and coming from the manufacturer's screen another. The races
  // counted above aren't used up by either, since the third return brings the deal without new
  // wins.
  AgentDealsManager::BlockNextAgentDeal();
  ComeBack();
  EXPECT_EQ(game.CurrentScreen(), ScreenID::Workshop);
  ComeBackFrom(ScreenID::Manufacturer);
  EXPECT_EQ(game.CurrentScreen(), ScreenID::Workshop) << "he has just left the dealer's";
  ComeBack();
  ASSERT_EQ(game.CurrentScreen(), ScreenID::Showroom);
  const CarInfo& car = *Handover::Dealer.AgentDealCar;
  // The car counts as seen as soon as the dealer's screen is reached, before he has answered.
  EXPECT_EQ(Player().Offers().AgentDealCarsAlreadySeenKeys, std::vector{car.Key});
  game.Wait(3);
  game.Picture("AgentDeal");
  game.Confirm();
  PlayedDealer dealer(game);
  ASSERT_TRUE(dealer.AwaitCar());
  game.Picture("AgentDeal-price");
  ASSERT_TRUE(dealer.Buy(CostType::GOLD));
  // The larger discount, 0.5, applies, and the half price is rounded up: a car at 75 gold costs
  // (75 + 1) / 2 = 38 and leaves him 17 of his 55.
  EXPECT_EQ(Player().GetCurrentGold(), 55 - (car.GoldPrice(!Handover::Dealer.AgentDealUnloved) + 1) / 2);
  EXPECT_TRUE(Player().IsCarOwned(car.Key));
}

TEST(AgentsDeal, IsRepeatedWhenTheGameWasClosedOverItUntilHeLeavesTheDealer) {
  Computer computer;
  // The profile is stored before the first start, so each run has to find the unanswered deal in
  // the saved data rather than in memory.
  PlayedGarage::StorePlayer(computer, [](PlayerProfile& player) {
    player.AddGold(500);
    player.Offers().AgentDealUnanswered = "DodgeChargerRT";
    player.Offers().AgentDealUnansweredDiscount = 0.4f;
    player.GiveCar("FordGT", 0, 0, false, false);  // a better one, which was delivered meanwhile
  });
  // Two starts show that merely seeing the deal again doesn't settle it. Car and discount must
  // both survive, or he would come back to a different price.
  for (int start = 0; start < 2; ++start)
    computer.Run([](PlayedGame& game) {
      ASSERT_TRUE(game.ReachHome());
      game.Press("Return");
      ASSERT_TRUE(game.Reach(ScreenID::Showroom)) << "it isn't offered";
      EXPECT_EQ(Handover::Dealer.AgentDealCar->Key, "DodgeChargerRT");
      EXPECT_EQ(Handover::Dealer.AgentDealDiscountLoved, 0.4f);
      game.Wait(3);  // and he closes the window
    });
  computer.Run([](PlayedGame& game) {
    ASSERT_TRUE(game.ReachHome());
    game.Press("Return");
    ASSERT_TRUE(game.Reach(ScreenID::Showroom));
    game.CloseNotices();
    // Leaving can take several presses, with a question in between. The limit of five turns a
    // dealer's screen that won't close into a failure instead of an endless loop.
    for (int presses = 0; game.CurrentScreen() == ScreenID::Showroom && presses < 5; ++presses) {
      game.Press("Escape");
      if (game.ReachPopUp()) game.Confirm();  // "Leave this deal?"
    }
    ASSERT_TRUE(game.Reach(ScreenID::Workshop));
    EXPECT_EQ(Player().Offers().AgentDealUnanswered, "");
  });
}

TEST_F(Agent, RollsAfterEnoughWinsAndEachFailureRaisesTheChance) {
  // A negative base makes the first rolls certain to fail: the chance is -0.5, then -0.5 + 0.4 =
  // -0.1. Each failure adds 0.4, so the extra chance goes to 0.4 and 0.8.
  Rules().BaseAgentDealChance = -0.5f;
  Rules().AgentDealChanceIncrease = 0.4f;
  WinLadder(4);
  WinEnoughForARoll();
  // With four ladder wins no roll takes place at all; a failed one would have raised the extra
  // chance.
  EXPECT_FALSE(AgentDealsManager::AgentDealOffered());
  EXPECT_EQ(Player().Offers().CurrentAgentDealAdditionalChance, 0) << "less than half the ladder";
  WinLadder(5);
  for (const float extra : {0.4f, 0.8f}) {
    WinEnoughForARoll();
    EXPECT_FALSE(AgentDealsManager::AgentDealOffered());
    // The extra chance is compared only after this second call, which must therefore neither roll
    // nor raise it.
    EXPECT_FALSE(AgentDealsManager::AgentDealOffered()) << "no second roll without new wins";
    EXPECT_FLOAT_EQ(Player().Offers().CurrentAgentDealAdditionalChance, extra);
  }
  // Now 0.2 + 0.8 makes 1, so the roll succeeds, and success sets the extra chance back to 0.
  Rules().BaseAgentDealChance = 0.2f;
  WinEnoughForARoll();
  EXPECT_TRUE(AgentDealsManager::AgentDealOffered());
  EXPECT_EQ(Player().Offers().CurrentAgentDealAdditionalChance, 0);
}

TEST_F(Agent, WithGoldOnSaleADealStaysJustBeyondHisPurse) {
  // Never used by name: gold is on sale because this object exists, so it has to live until the
  // end of the test.
  const TestStore store;
  const AgentDealStandard deal;
  Rules().TierDiscounts[0].Discounts = {0.5f, 0.15f, 0.3f};
  const CarInfo* car = &Model("DodgeChargerRT");
  const int price = car->GoldPrice(false);
  // The smallest discount that still leaves the price above his gold isn't needed; the largest
  // such one is chosen. With 60 percent of the price in hand, 0.5 would ask 50 and be payable, so
  // 0.3 asks 70. With 80 percent, 0.15 asks 85. Once he has the full price, none of the three
  // keeps it out of reach and the separate rule applies.
  const std::pair<int, float> cases[] = {
      {0, 0.5f}, {price * 6 / 10, 0.3f}, {price * 8 / 10, 0.15f}, {price, Rules().AllCarsAffordableDiscount}};
  for (const auto& [gold, discount] : cases) {
    SetMoney(0, gold);
    EXPECT_FLOAT_EQ(deal.ChooseTerms({car})->Discount, discount) << gold;
  }

  Rules().CarExclusionList = {"FordGT"};
  const AgentDeal::Cars all = deal.Candidates();
  for (const CarInfo* each : all) {
    EXPECT_TRUE(each->BaseCarTier > eCarTier::TIER_1 && each->Key != "FordGT" &&
                !each->Key.ends_with("Boss"));
    // Every candidate but one is marked as seen, which must leave just that one. Marking it too
    // empties the choice, and then the full list comes back.
    if (each != car) Player().Offers().AgentDealCarsAlreadySeenKeys.push_back(each->Key);
  }
  EXPECT_EQ(deal.Candidates(), AgentDeal::Cars{car});
  Player().Offers().AgentDealCarsAlreadySeenKeys.push_back(car->Key);
  EXPECT_EQ(deal.Candidates(), all) << "it begins anew";
}

// Whoever has let a car pass gets a second chance.
TEST_F(Agent, OffersEachCarOnceAndThenBeginsAnew) {
  for (const char* car : {"DodgeChargerRT", "KazamaRaijin", "FordGT", "ShelbyCobra"})
    Player().GiveCar(car, 0, 0, false, false);
  // There is no store in this test, so he needs gold enough for every car in turn; otherwise a
  // missing offer could be put down to his purse.
  SetMoney(0, 5000);
  const AgentDealStandard deal;
  const AgentDeal::Cars all = deal.Candidates();
  for (size_t offers = 0; offers < all.size(); ++offers) {
    const auto terms = deal.ChooseTerms(deal.Candidates());
    ASSERT_TRUE(terms) << "he falls silent after " << offers;
    Player().Offers().AgentDealCarsAlreadySeenKeys.push_back(terms->Car->Key);
  }
  EXPECT_EQ(deal.Candidates(), all);
  // A car that is on its way isn't in his garage yet, but must no longer be offered.
  ArrivalManager::Instance().AddArrival(
      {.deliveryTimeSecs = 60, .arrivalType = ArrivalType::Car, .carId = all.front()->Key});
  EXPECT_THAT(deal.Candidates(), testing::Not(testing::Contains(all.front()))) << "it is on order";
}

TEST_F(Agent, HasOneDealInATierForWhoeverWonTheBossCarWithSuperNitrous) {
  Player().AddEventCompleted(RaceEventDatabase::Instance().EventData()->Tier2.UnlockEventID);
  Player().GiveCar(CarDatabase::GetTierBossCarName(eCarTier::TIER_1), 0, 0, false, true);
  Player().RacesDoneForPostSuperNitrousDeal = Rules().RacesInTierBeforeSuperNitrousDeal;
  AgentDealPostSuperNitrous deal;
  // The boss car and the races are there, and only the purchase is missing; setting it below is
  // what turns the answer.
  EXPECT_FALSE(deal.CanOffer());
  Player().SetSuperNitrousPurchaseForTier(eCarTier::TIER_1, true);
  EXPECT_TRUE(deal.CanOffer());
  // CanOffer uses the deal up when it says yes. The race count is put back to the threshold so
  // that the second refusal can't be explained by too few races.
  Player().RacesDoneForPostSuperNitrousDeal = Rules().RacesInTierBeforeSuperNitrousDeal;
  EXPECT_FALSE(deal.CanOffer());
  const TestStore store;
  SetMoney(0, 0);
  const AgentDeal::Terms terms = *deal.ChooseTerms(deal.Candidates());
  EXPECT_EQ(terms.Car->BaseCarTier, eCarTier::TIER_2);
  EXPECT_EQ(terms.Discount, Rules().PostSuperNitrousDiscount);
}

TEST_F(Agent, TellsOfAnUpgradeOnceAndNotOfOneThatHeHasSeen) {
  const CarInfo& car = *Player().GetCurrentCar()->CarInfo();
  Own({1, 1, 1, 1, 1, 1, 1});
  std::vector<const CarUpgradeData*> next;
  for (const CarUpgradeData& upgrade : car.AvailableUpgradeData)
    if (upgrade.UpgradeLevel == 1) next.push_back(&upgrade);
  std::ranges::sort(next, {}, &CarUpgradeData::CostInCash);

  // The money is set before the reset, so the cheapest stage is already within reach by then and
  // isn't told of.
  SetMoney(next.front()->CostInCash() + 1, 0);
  AgentNagger::ResetLastUpgradeNags();
  EXPECT_FALSE(AgentNagger::CheckUpgradeNowAffordable());

  // Having exactly the price is enough. Every next stage is now payable, and he must be led to the
  // dearest; costs are compared rather than kinds, so a tie would do no harm.
  SetMoney(next.back()->CostInCash(), 0);
  ComeBack();
  if (PopUpTitle().empty()) ComeBack();  // every second time
  ASSERT_EQ(PopUpTitle(), "TEXT_POPUPS_NAG_NEW_UPGRADE_TITLE");
  game.Picture("AgentNag");
  game.Confirm();
  ASSERT_TRUE(game.Reach(ScreenID::Tuning));
  EXPECT_EQ(car.Upgrade(Handover::Garage.StartScreenOn, 2)->CostInCash(), next.back()->CostInCash());
  EXPECT_FALSE(AgentNagger::CheckUpgradeNowAffordable());

  Own({2, 2, 2, 2, 2, 2, 2});
  SetMoney(1'000'000, 0);
  Player().AddEventCompleted(RaceEventDatabase::Instance().EventData()->Tier2.UnlockEventID);
  EXPECT_FALSE(AgentNagger::CheckUpgradeNowAffordable()) << "he would advise him to save for a car of tier 2";
  Player().Seen().DoneUpgradeWarningOnNewTier = true;
  EXPECT_FALSE(AgentNagger::CheckUpgradeNowAffordable()) << "he has done so";
  // Only the garage changes between these two checks, yet the advice returns: a car for the new
  // tier ends the silence about upgrades.
  Player().GiveCar("FordGT40Vexa", 0, 0, false, false);
  EXPECT_TRUE(AgentNagger::CheckUpgradeNowAffordable());
}

// He counts winnings, and these bring none.
TEST_F(Agent, CallsNothingNewThatHeCouldAlreadyPayFor) {
  const auto isNews = [] { return AgentNagger::CheckUpgradeNowAffordable(); };
  Own({2, 2, 2, 2, 2, 2, 2});
  SetMoney(1'000'000, 0);
  // Called by hand to take note of what he can pay for at this moment. The million has to be set
  // first, or it would look like winnings later.
  AgentNagger::OnProfileChanged();  // the game has started
  EXPECT_FALSE(isNews());

  // Raising the stages makes a further one available without any income. Neither the trip to the
  // dealer nor, below, the change of car may turn that into news.
  Own({3, 3, 3, 3, 3, 3, 3});
  ASSERT_TRUE(PlayedDealer(game).Enter("FordGT"));
  game.Press("Escape");
  game.Press("Escape");
  ASSERT_TRUE(garage.ReachWorkshop());
  EXPECT_FALSE(isNews()) << "he has been to the dealer's";

  Player().GiveCar("FordGT40Vexa", 0, 0, false, false);
  Player().SetCurrentlySelectedCarDBKey("FordGT40Vexa");
  Own({3, 3, 3, 3, 3, 3, 3});
  ComeBack();
  EXPECT_FALSE(isNews()) << "he has changed cars";
}

TEST_F(Agent, RecommendsNoPowerThatTheTyresCantHold) {
  SetMoney(1'000'000, 0);
  Own({2, 2, 0, 0, 0, 0, 0});
  EXPECT_FALSE(AgentNagger::CheckUpgradeNowAffordable());
  // Only the tyres differ from the case above: at 0 they silence the advice, at 2 they allow it.
  Own({2, 2, 0, 0, 0, 2, 0});
  EXPECT_TRUE(AgentNagger::CheckUpgradeNowAffordable());
}

TEST_F(Agent, AdviceDealPackAndAdvertComeOneAtATime) {
  const TestStore store;
  const TestAdService& adverts = MakeEverythingDue();
  ASSERT_EQ(PopUpTitle(), "TEXT_POPUPS_NAG_NEW_UPGRADE_TITLE");
  game.Press("Escape");
  ASSERT_TRUE(game.Reach(ScreenID::Showroom) && game.ReachPopUp());
  EXPECT_EQ(PopUpTitle(), "TEXT_POPUPS_AGENT_CAR_DEAL_TITLE");
  game.Confirm();
  ASSERT_TRUE(PlayedDealer(game).AwaitCar());
  // Escape raises the question whether to leave the deal and Confirm answers it; only then does
  // the way back to the workshop open for the pack.
  game.Press("Escape");
  game.Confirm();  // he lets it go
  ASSERT_TRUE(game.Reach(ScreenID::Workshop) && game.ReachPopUp(300));
  EXPECT_EQ(PopUpTitle(), "TEXT_STARTER_PACK_TITLE");
  // The advert has been waiting since before the first advice and must hold back until the pack is
  // closed too.
  EXPECT_TRUE(adverts.Shown.empty());
  game.Cancel();
  EXPECT_EQ(adverts.Shown, std::vector<std::string>{"MOTD"});
}

TEST_F(Agent, WhoFollowsHisAdviceIsntLedElsewhere) {
  const TestStore store;
  const TestAdService& adverts = MakeEverythingDue();
  ASSERT_EQ(PopUpTitle(), "TEXT_POPUPS_NAG_NEW_UPGRADE_TITLE");
  // The start is the same as in the test above, but he accepts. The deal, the pack and the advert
  // must then stay away from the Tuning screen.
  game.Press("Return");
  game.Wait(1);
  EXPECT_EQ(game.CurrentScreen(), ScreenID::Tuning);
  EXPECT_NE(PopUpTitle(), "TEXT_STARTER_PACK_TITLE");
  EXPECT_TRUE(adverts.Shown.empty());
}

TEST_F(Agent, HasAGoldDealOnceAfterAWinOfCertainRaces) {
  const RaceEventData trigger{.EventID = 534}, other{.EventID = 535};
  const auto speaksAfter = [](const RaceEventData& event, bool isWon) {
    // A pop-up left from the previous question is removed first, so that each answer depends on
    // the race alone.
    PopUpManager::Instance()->KillPopUp();
    RaceEventInfo::Instance().CurrentEvent = &event;
    RaceResultsTracker::SetYou(std::make_shared<RaceResultsData>(RaceResultsData{.IsWinner = isWon}));
    const bool speaks = AgentNagger::DoAgentHasGoldDeal();
    // The event is a local of this test, so the shared pointer to it is cleared before anything
    // else can follow it.
    RaceEventInfo::Instance().CurrentEvent = nullptr;
    return speaks;
  };
  SetMoney(0, 0);
  EXPECT_FALSE(speaksAfter(trigger, false));
  EXPECT_TRUE(speaksAfter(trigger, true));
  EXPECT_FALSE(speaksAfter(trigger, true)) << "not again before he has raced elsewhere";
  // This race brings no deal itself, but it ends the ban on repeating, so the trigger works again
  // on the next line.
  EXPECT_FALSE(speaksAfter(other, true));
  ASSERT_TRUE(speaksAfter(trigger, true));
  // Kept now because the text is gone once he confirms. Below it is compared with the handover:
  // the car and the percentage he was promised must be those the dealer shows.
  const std::string body = PopUpBody();
  game.Wait(0.5f);
  game.Picture("AgentNag-gold");
  // Confirming must clear this leftover, or the new deal would be taken for one of the unloved
  // kind.
  Handover::Dealer.AgentDealUnloved = true;  // of an earlier deal
  game.Confirm();
  ASSERT_TRUE(game.Reach(ScreenID::Showroom) && PlayedDealer(game).AwaitCar());

  const DealerHandover& deal = Handover::Dealer;
  const CarInfo& car = *deal.AgentDealCar;
  EXPECT_TRUE(car.BaseCarTier == eCarTier::TIER_1 && !Player().IsCarOwned(car.Key) && !deal.AgentDealUnloved);
  EXPECT_THAT(body, testing::HasSubstr(LocalisationManager::Translate(car.LongName())));
  EXPECT_THAT(body, testing::HasSubstr(std::to_string(RoundToInt(deal.AgentDealDiscountLoved * 100))));
}

TEST_F(Agent, AsksARegularToSignInOnceAndOnlyWhereHeCould) {
  const auto asks = [] { return AgentNagger::DoFacebookFuelNag({}); };
  FuelManager::Instance().SpendFuel(1);
  // He was last asked at 20 races, and 15 more are needed: 34 is one short, 35 is enough. At 60
  // the distance is large again, but he has been asked already.
  Player().Sharing().RacesEnteredAtLastFacebookNag = 20;
  Player().RacesEntered = 35;
  EXPECT_FALSE(asks()) << "the network is switched off";
  KillSwitchDatabase::SwitchedOnForTests.insert(KillSwitchDatabase::KS_FACEBOOK);
  Player().RacesEntered = 34;
  EXPECT_FALSE(asks());
  Player().RacesEntered = 35;
  EXPECT_TRUE(asks());
  EXPECT_EQ(PopUpTitle(), "TEXT_FACEBOOK_NAG2_TITLE");
  Player().RacesEntered = 60;
  EXPECT_FALSE(asks());
}

TEST_F(Agent, ReadsTheStagesOfTheCar) {
  // The level isn't simply the highest one owned: three parts at 3 with the rest behind give 2.
  // Tyres at 1 are lacking beside a 3 and a 2, at 2 they aren't, and with nothing above 1 even
  // tyres at 0 pass.
  const struct {
    std::array<int, 7> Levels;
    int Naggable;
    bool LacksTyres;
  } cases[] = {{{3, 3, 3, 3, 3, 3, 3}, 3, false},
               {{3, 3, 3, 1, 0, 0, 0}, 2, true},
               {{1, 1, 1, 0, 0, 0, 0}, 1, false},
               {{3, 2, 0, 0, 0, 1, 0}, 2, true},
               {{3, 2, 0, 0, 0, 2, 0}, 2, false}};
  for (const auto& each : cases) {
    Own(each.Levels);
    EXPECT_EQ(AgentNagger::GetHighestNaggableUpgradeLevel(), each.Naggable);
    EXPECT_EQ(AgentNagger::ShouldShowUpgradeTyres(), each.LacksTyres);
  }
  Own({3, 2, 0, 0, 0, 1, 0});
  EXPECT_TRUE(AgentNagger::TryNag_UpgradeTyres());

  const CarInfo& car = Model("DodgeChargerRT");
  // Cash for 62 percent of the price gives 65, a little above what he has. At 40 percent he is too
  // far away and gets no percentage at all.
  SetMoney(car.BuyPrice(false) * 62 / 100, 0);
  EXPECT_EQ(AgentNagger::GetDynamicDiscountPercentages(car), 65);
  SetMoney(car.BuyPrice(false) * 40 / 100, 0);
  EXPECT_FALSE(AgentNagger::GetDynamicDiscountPercentages(car));
}

}  // namespace

/*
 * Runs a purchase of 5 gold or 100 cash inside a played game and looks at the player's money, the
 * refill counter and the count of purchases given up. The fixture wires those two counters to the
 * purchase's callbacks, so a test sets the money, calls Begin, answers what comes up and compares
 * before with after. The last test leaves the purchase aside and checks the rounding of the car
 * discount.
 */
#include "offers/purchase.h"

#include <gtest/gtest.h>

#include "economy/car_purchase.h"
#include "engine/base/percent.h"
#include "handover/dealer.h"
#include "support/on_screen.h"
#include "support/played_game.h"
#include "support/purse.h"
#include "ui/popups/pop_up_manager.h"

namespace {

class Purchases : public testing::Test {
 protected:
  Purchases() {
    EXPECT_TRUE(mGame.ReachHome());
    mPurchase.NotEnoughCashText = mPurchase.NotEnoughGoldText = "TEXT_POPUPS_INSUFFICIENT_GOLD_BODY_FUEL";
    mPurchase.Give = {nullptr, [] { ++Player().FuelRefillsBoughtWithGold; }};
    mPurchase.OnGivenUp = {nullptr, [this] { ++mGivenUp; }};
  }
  static int Bought() { return Player().FuelRefillsBoughtWithGold; }

  PlayedGame mGame;
  Purchase mPurchase{.Item = ItemTypeId("test"), .Cost = {.GoldCost = 5, .CashCost = 100}};
  int mGivenUp = 0;
};

// Each row is money before, money after and the title of the popup expected. In the last row 100
// cash would do but 4 gold is less than 5, so neither is touched and both stay as they were.
TEST_F(Purchases, TakeOnlyTheCurrencyChosenOrSayWhichIsShort) {
  const struct {
    CostType PayWith;
    int Cash, Gold, CashLeft, GoldLeft;
    const char* Shortage;
  } cases[] = {{CostType::CASH, 100, 9, 0, 9, nullptr},
               {CostType::GOLD, 0, 5, 0, 0, nullptr},
               {CostType::CASHANDGOLD, 150, 6, 50, 1, nullptr},
               {CostType::FREE, 0, 0, 0, 0, nullptr},
               {CostType::CASH, 99, 9, 99, 9, "TEXT_POPUPS_INSUFFICIENT_CASH_TITLE"},
               {CostType::CASHANDGOLD, 100, 4, 100, 4, "TEXT_POPUPS_INSUFFICIENT_GOLD_TITLE"}};
  for (const auto& each : cases) {
    SCOPED_TRACE(EnumName(each.PayWith));
    SetMoney(each.Cash, each.Gold);
    // One fixture serves all rows, so the counters keep growing and only their difference says
    // what this row did.
    const int bought = Bought(), givenUp = mGivenUp;
    mPurchase.PayWith = each.PayWith;
    mPurchase.Begin();
    EXPECT_EQ(Player().GetCurrentCash(), each.CashLeft);
    EXPECT_EQ(Player().GetCurrentGold(), each.GoldLeft);
    EXPECT_EQ(Bought() - bought, each.Shortage ? 0 : 1);
    if (!each.Shortage) continue;
    ASSERT_TRUE(mGame.ReachPopUp());
    EXPECT_EQ(PopUpTitle(), each.Shortage);
    mGame.Cancel();
    EXPECT_EQ(mGivenUp - givenUp, 1);
  }
}

// Before the first car there is nothing to earn money with.
TEST_F(Purchases, GiveAdviceThatCanBeFollowed) {
  // EXPECT and not ASSERT, as a lambda that returns a value can't hold gtest's ASSERT. The body is
  // copied before Cancel closes the popup it belongs to.
  const auto advice = [&](bool hasCar) {
    Player().HasBoughtFirstCar = hasCar;
    SetMoney(0, 0);
    mPurchase.Begin();
    EXPECT_TRUE(mGame.ReachPopUp());
    const std::string body = PopUpManager::Instance()->GetCurrentPopUp()->BodyText;
    mGame.Cancel();
    return body;
  };
  EXPECT_NE(advice(false).find("pick one you can afford"), std::string::npos);
  EXPECT_NE(advice(true).find("Open races"), std::string::npos);
}

// The profile is read anew from storage after a single step, so both the 100 paid and the refill
// must have been written together by then.
TEST_F(Purchases, AreStoredWithTheirThingInTheFrameInWhichTheyArePaid) {
  SetMoney(500, 0);
  mPurchase.Begin();
  mGame.Step();
  PlayerProfile stored(Player().Name());
  ASSERT_TRUE(stored.Load());
  EXPECT_EQ(stored.GetCurrentCash(), 400);
  EXPECT_EQ(stored.FuelRefillsBoughtWithGold, 1);
}

// The answer is kept and given by hand. Said twice, it takes 100 of 500 once; said after the cash
// has dropped to 50, it takes and gives nothing.
TEST_F(Purchases, AreChargedOnceAndOnlyWhileTheMoneyIsStillThere) {
  Callback<> yes;
  mPurchase.Ask = {nullptr, [&](const ItemCost&, Callback<> answer) { yes = std::move(answer); }};
  SetMoney(500, 0);
  mPurchase.Begin();
  EXPECT_EQ(Bought(), 0);
  yes();
  yes();
  EXPECT_EQ(Player().GetCurrentCash(), 400);

  mPurchase.Begin();
  SetMoney(50, 0);
  yes();
  EXPECT_EQ(Player().GetCurrentCash(), 50);
  EXPECT_EQ(Bought(), 1);
}

// A question that is killed unanswered counts as a no, or its purchase would stay open.
TEST_F(Purchases, AreGivenUpWithANoOrWithTheirQuestion) {
  SetMoney(500, 0);
  mPurchase.Question = [](const ItemCost&) { return PopUp::Named("Upgrades/CheckFit"); };
  mPurchase.Begin();
  ASSERT_TRUE(mGame.ReachPopUp());
  mGame.Cancel();
  EXPECT_EQ(mGivenUp, 1);
  mPurchase.Begin();
  PopUpManager::Instance()->KillPopUp();
  EXPECT_EQ(mGivenUp, 2);
  EXPECT_EQ(Player().GetCurrentCash(), 500);
}

// Of 1000 each per cent is 10, so an error of one shows: 7 must give 930. Most hundredths have no
// exact float, hence the whole range, while a true fraction such as 12.5 still goes up to 13.
TEST_F(Purchases, AnAgentsDiscountIsTheWholePerCentThatItSays) {
  for (int percent = 0; percent <= 100; ++percent) {
    Handover::Dealer.AgentDealDiscountUnloved = static_cast<float>(percent) / 100;
    EXPECT_EQ(CarPurchase({.AgentDiscount = true}).GetDiscountedCarPrice(1000), 1000 - 10 * percent);
  }
  EXPECT_EQ(CeilToPercent(0.125f), 13);
}

}  // namespace

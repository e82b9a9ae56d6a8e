// Starter packs and car bundles, with a test's store behind them.
#include <gmock/gmock.h>

#include "core/vexa_date_time.h"
#include "economy/arrival_manager.h"
#include "engine/base/json_record.h"
#include "engine/kit/text_sprite.h"
#include "engine/object/world.h"
#include "in_workshop.h"
#include "offers/bundle_offer_database.h"
#include "profile/topics/player_offers.h"
#include "screens/shop/offers/offer_price_tag.h"
#include "screens/shop/offers/starter_pack_controller.h"
#include "support/on_screen.h"
#include "support/played_map.h"
#include "support/servers/test_store.h"
#include "ui/popups/bubble_manager.h"
#include "ui/popups/pop_up_dialogue.h"
#include "ui/stack/screens/garage_screens.h"
#include "ui/stack/screens/shop_screens.h"

namespace {

using testing::ElementsAre;

// Plays timed shop offers through the running game: a test completes an unlocking event, has the
// database show the pop-up, pays or lets time pass, then reads the profile. The fixture edits the
// very configuration the database works with, so a changed rule counts without a reload. A
// purchase stays open until the test calls the callback held by the store, which lets it fail,
// succeed or come late.
constexpr int kPack = 1, kRepeat = 2, kBundle = 3, kHour = 3600;

class EventOffers : public InWorkshop {
 protected:
  // Anything but kPack takes the bundle's event, so kRepeat can't be unlocked this way.
  void Unlock(int offer) {
    Player().AddEventCompleted(offer == kPack ? rules.EventCompletedStarterPacks[0].UnlockEventID
                                              : rules.EventCompletedBundleOffers[0].UnlockEventID);
  }
  static std::string OnPopUp(const char* name) {
    return TextOf(*PopUpManager::Instance()->PopUpScreenInstance()->Owner(), name);
  }
  static bool IsClosed(int offer) { return Player().GetBundleOfferWithID(offer)->HasBeenBoughtOrExpired; }
  // Asking has an effect: a valid offer is really shown, and so begun in the profile. The pop-up
  // is killed before the ID is read, which works because the offer stays the ongoing one without
  // it.
  int Offered() {  // 0 for none
    const bool isShown = offers.ShowPopupIfValid();
    PopUpManager::Instance()->KillPopUp();
    return isShown ? Player().GetOngoingBundleOffer()->OfferID : 0;
  }
  // Feeds the current rules, with a test's edits, through the database's own loading, while the
  // profile keeps what it has.
  void StartAnew() { offers.ProcessEventAssetDataString(WriteRecord(rules).ToString()); }
  void Answer(Store::Result result) {
    ASSERT_TRUE(game.StepUntil([&] { return static_cast<bool>(store.Answer); }));
    // The slot is emptied before the callback runs, so the next Answer waits for a new request
    // instead of finding this one.
    std::exchange(store.Answer, {})(result);
    game.Wait(0.5f);
    if (result != Store::Result::Cancelled) game.Confirm();
    game.Wait(0.5f);
  }

  BundleOfferDatabase& offers = BundleOfferDatabase::Instance();
  // Bound to a member of offers, so it has to be declared after it.
  BundleOfferConfiguration& rules = offers.Configuration;
  TestStore store;
};

TEST_F(EventOffers, APackIsShownOnceWaitsInTheShopAndIsCreditedWhenPaid) {
  Unlock(kPack);
  ComeBack();
  ASSERT_EQ(PopUpTitle(), "TEXT_STARTER_PACK_TITLE");
  EXPECT_EQ(OnPopUp("OldPrice"), "$9.98");
  EXPECT_EQ(OnPopUp("DiscountPercent"), "70% OFF");
  game.Picture("StarterPack");
  game.Press("Escape");
  ComeBack();
  EXPECT_EQ(PopUpTitle(), "");
  game.Picture("Workshop-offer");
  ASSERT_FALSE(BubbleManager::Instance()->Messages().empty());
  // The pack runs for 48 hours and some seconds of them have passed, which leaves 47 whole hours:
  // 1 day and 23.
  EXPECT_EQ(BubbleManager::Instance()->Messages().back()->GetTextSprite()->Text, "1D 23H");

  const int gold = Player().GetCurrentGold();
  game.Tap("ShopButton");
  game.Wait(0.5f);
  // The shop opens the pack by itself. It is declined here so that the pack's own button can be
  // tried next.
  game.Cancel();
  game.Picture("ShopOverview-offer");
  game.Tap("StarterPackButton");
  game.Confirm();
  Answer(Store::Result::Failed);
  EXPECT_FALSE(IsClosed(kPack));
  ASSERT_EQ(PopUpTitle(), "TEXT_STARTER_PACK_TITLE");
  game.Confirm();
  Answer(Store::Result::Bought);
  // The failed attempt was asked for too, yet the gold rises by 130 once.
  EXPECT_THAT(store.Asked, ElementsAre("starterpack", "starterpack"));
  EXPECT_EQ(Player().GetCurrentGold(), gold + 130);
  EXPECT_TRUE(IsClosed(kPack));
  EXPECT_EQ(PopUpTitle(), "");
}

TEST_F(EventOffers, APackIsClosedWhenPaidAlthoughHeHasLeftTheShop) {
  Unlock(kPack);
  const int gold = Player().GetCurrentGold();
  game.Tap("ShopButton");
  game.Wait(0.5f);
  game.Confirm();
  ASSERT_TRUE(game.StepUntil([&] { return static_cast<bool>(store.Answer); }));
  game.Press("Escape");
  ASSERT_TRUE(game.Reach(ScreenID::ShopOverview));
  ASSERT_EQ(PopUpTitle(), "TEXT_STARTER_PACK_TITLE");
  // Called directly, since the callback is already there and Answer would press Confirm before the
  // checks.
  store.Answer(Store::Result::Bought);
  EXPECT_EQ(Player().GetCurrentGold(), gold + 130);
  EXPECT_TRUE(IsClosed(kPack));
  EXPECT_EQ(PopUpTitle(), "") << "he can't pay for it twice";
  EXPECT_EQ(Offered(), 0);
}

TEST_F(EventOffers, OneThatRunsOutHasALastChanceAndIsFollowedByTheNext) {
  Unlock(kPack);
  store.Withheld = {"cash3"};
  // The store withholds the product, so nothing is shown, but the 48 hours begin with this
  // attempt.
  EXPECT_EQ(Offered(), 0);
  game.LeaveFor(48 * kHour - 3);  // its time runs all the same
  game.CloseNotices();
  store.Withheld.clear();
  ASSERT_TRUE(offers.ShowPopupIfValid());
  // At most three seconds were left, so four seconds take the open pop-up past zero before its
  // text is read.
  game.Wait(4);
  EXPECT_EQ(OnPopUp("LastChanceText"), "LAST CHANCE!");
  game.Picture("StarterPack-last");
  game.Cancel();
  EXPECT_EQ(Offered(), kPack);
  StartAnew();
  EXPECT_EQ(Offered(), 0);

  // The repeat needs a full week: 167 hours are too few, and one more makes 7 * 24 = 168.
  game.LeaveFor(167 * kHour);
  EXPECT_EQ(Offered(), 0);
  game.LeaveFor(kHour);
  EXPECT_EQ(Offered(), kRepeat);
}

TEST_F(EventOffers, EachListHasOneTryAndPacksComeBeforeCars) {
  EventCompletedStarterPack higher = rules.EventCompletedStarterPacks[0];
  higher.OfferID = 7;
  higher.UnlockEventID = 4267;
  rules.EventCompletedStarterPacks.push_back(higher);
  Player().AddEventCompleted(4267);
  Unlock(kPack);
  Unlock(kBundle);
  Player().SetBundleOfferProfileData({.OfferID = 99, .HasBeenBoughtOrExpired = false});  // no longer made
  // The added pack wins over kPack. Once it is closed the packs have had their try, so kPack is
  // passed over and the bundle comes next. The unknown record 99 must not count as an ongoing
  // offer that blocks them.
  EXPECT_EQ(Offered(), 7);
  Player().GetBundleOfferWithID(7)->HasBeenBoughtOrExpired = true;
  EXPECT_EQ(Offered(), kBundle);
  const Arrival ordered{.deliveryTimeSecs = 60, .arrivalType = ArrivalType::Car, .carId = "Nissan370Z"};
  ArrivalManager::Instance().AddArrival(ordered);
  EXPECT_FALSE(rules.EventCompletedBundleOffers[0].IsEligible()) << "it is on its way to him";
  // The order is removed first, so that owning the car is what closes the bundle below.
  ArrivalManager::Instance().RemoveCar(ordered.carId);
  Player().GiveCar("Nissan370Z", 0, 0, false, false);
  EXPECT_TRUE(IsClosed(kBundle));
  EXPECT_EQ(Offered(), 0);
}

TEST_F(EventOffers, ThePackOfOlderProfilesDoesntComeAgain) {
  // The old profile has a plain flag without an ID, so the rules must say which offer it stands
  // for.
  rules.OldStarterPackOfferID = kPack;
  Player().Offers().StarterPackPopupBoughtOrExpired = true;
  Unlock(kPack);
  EXPECT_EQ(Offered(), 0);
  EXPECT_TRUE(IsClosed(kPack));
}

TEST_F(EventOffers, ABundleBringsTheCarOfTheSideThatWasBought) {
  Unlock(kBundle);
  ASSERT_TRUE(offers.ShowPopupIfValid());
  game.Wait(2);
  game.Picture("BundleOffer");
  PlayedMap(game).Tap(*World::Find("RightSection")->FindBelow("BuyButton"));
  Answer(Store::Result::Bought);
  EXPECT_THAT(store.Asked, ElementsAre("hayaterestored"));
  EXPECT_EQ(Player().CurrentlySelectedCarDBKey(), "Nissan370Z");
  EXPECT_TRUE(CarUpgradeStatus::IsCarLovedOrBetter(Player().GetCurrentCar()->UpgradeStatus));
  EXPECT_TRUE(garage.ReachWorkshop());
  EXPECT_GT(Player().GetCurrentCar()->CurrentPPIndex, CarGarageInstance("Nissan370Z").CurrentPPIndex);
}

TEST_F(EventOffers, EnterBuysOnlyTheSideThatTheArrowsHaveChosen) {
  Unlock(kBundle);
  ASSERT_TRUE(offers.ShowPopupIfValid());
  game.Wait(1);
  // With no side chosen, Enter just closes the pop-up, and the offer can be shown again.
  game.Press("Return");
  EXPECT_EQ(PopUpTitle(), "");
  EXPECT_EQ(game.CurrentScreen(), ScreenID::Workshop);

  ASSERT_TRUE(offers.ShowPopupIfValid());
  game.Wait(2);
  // The second LeftArrow must stay on the left. If it wrapped round to the right, the car would
  // come loved and the last check would fail.
  for (const char* key : {"RightArrow", "LeftArrow", "LeftArrow"}) game.Press(key);
  game.Picture("BundleOffer-keys");
  game.Press("Return");
  Answer(Store::Result::Bought);
  ASSERT_TRUE(Player().IsCarOwned("Nissan370Z"));
  EXPECT_FALSE(CarUpgradeStatus::IsCarLovedOrBetter(Player().GetCarFromID("Nissan370Z")->UpgradeStatus));
}

TEST_F(EventOffers, CountdownAndSavingReadWell) {
  // The two largest units are shown: 27 hours are 1 day and 3 hours, and 3600 - 55 = 3545 seconds
  // are 59 minutes and 5 seconds.
  const std::pair<int, const char*> times[] = {{27 * kHour, "ENDS IN 1 D 3 H"},
                                               {kHour, "ENDS IN 1 H 0 MIN"},
                                               {kHour - 55, "ENDS IN 59 MIN 5 S"},
                                               {0, "LAST CHANCE!"}};
  for (const auto& [seconds, text] : times)
    EXPECT_EQ(StarterPackController::CountdownText(TimeSpan::FromSeconds(seconds), false), text);
  EXPECT_EQ(OfferPriceTag::SavingPercent(14.98, 9.99), 33);
  // One eighth is 12.5 percent and reads as 12, not 13. An old price of 0, as in the next line,
  // gives 0 instead of a division by zero.
  EXPECT_EQ(OfferPriceTag::SavingPercent(8, 7), 12);
  EXPECT_EQ(OfferPriceTag::SavingPercent(0, 7), 0);
}

}  // namespace

// Hiring the race team: by time, beside the strip, and all at once.
#include "cars/car_physics_setup_creator.h"
#include "core/vexa_date_time.h"
#include "data/currency_database.h"
#include "economy/iap_database.h"
#include "engine/kit/sprite.h"
#include "engine/kit/text_sprite.h"
#include "online/multiplayer_utils.h"
#include "online/streak_manager.h"
#include "profile/player_profile.h"
#include "profile/topics/online_record.h"
#include "profile/topics/player_seen.h"
#include "screens/team/consumable_buy_screen.h"
#include "screens/team/consumable_overview_screen.h"
#include "support/on_screen.h"
#include "support/played_online.h"
#include "support/purse.h"
#include "support/servers/test_store.h"
#include "ui/stack/screens/career_screens.h"
#include "ui/stack/screens/home_screens.h"
#include "ui/stack/screens/online_screens.h"
#include "ui/stack/screens/shop_screens.h"
#include "ui/stack/vexa_screen_manager.h"
#include "widgets/panels/rp_boost_list_item.h"

namespace {

using enum eCarConsumables;
using enum eCarConsumableMode;

// Searches the live screen anew at each call, so a part is never kept from a screen that has been
// replaced.
Ref<SceneObject> Part(const std::string& path) {
  return LiveScreen().Child(path);
}

// Relies on each card's object bearing the name of its enum value: Tyre with "BackSide/Offer2/Buy"
// gives "Cards/Tyre/BackSide/Offer2/Buy".
std::string On(eCarConsumables card, const std::string& path) {
  return "Cards/" + EnumName(card) + "/" + path;
}

// Joins the number and its unit as the card shows them, such as "2 MINUTES LEFT". A hidden line
// gives an empty text, which means that nothing is running or that the card can be renewed.
std::string Left(eCarConsumables card) {
  const Ref left = Part(On(card, "FrontSide/Details/Remaining"));
  if (!left->IsActive()) return "";
  return left->Child("TimerText")->Get<TextSprite>()->Text + " " +
         left->Child("RemainingText")->Get<TextSprite>()->Text;
}

// A stored career up to tier 2, started at home without a network. Money, seen tutorials and a
// nitrous bottle remove the obstacles, and single tests put back the one they are about.
class RaceTeam : public testing::Test {
 protected:
  RaceTeam() {
    EXPECT_TRUE(mGame.ReachHome());
    Player().AddCash(100'000);
    Player().AddGold(100);
    // With the first flag unset the tuner would be free, and with the second unset an explanation
    // would cover the timed offers.
    Player().Seen().MultiplayerTutorial_VersusRaceTeamCompleted = true;
    Player().Seen().MultiplayerTutorial_ConsumablesTimeRaceTeamCompleted = true;
    // The setup has to be brought up to date before the bottle is entered in it. Without a bottle
    // nitrous can't be hired.
    Player().UpdateCurrentPhysicsSetup();
    Player().PlayerPhysicsSetup->HasAnyNitrousUpgradeBeenFitted = true;
  }
  // The mode is static and has to be set before the screen opens.
  void Open(eCarConsumableMode mode) {
    ConsumableOverviewScreen::ConsumableMode = mode;
    VexaScreenManager::Instance()->PushScreen(ScreenID::ConsumableOverview);
    mGame.Wait(1);
  }
  void Hire(eCarConsumables card, const std::string& button = "HireButton") {
    mGame.Tap(Part(On(card, "FrontSide/Details/" + button))->Path());
  }

  Computer mComputer;
  // The game starts from the computer's stored career, so mComputer must stay declared before it.
  // It is also destroyed after the game for that reason.
  PlayedGame mGame{mComputer.StoreCareerUpTo(eCarTier::TIER_2)};
};

TEST(RaceTeamOnline, EachIsHiredByTimeFromTheMapAtThePriceOfTheTier) {
  // The bindings hold the whole OnlinePlayer, so its computer, game and connection last until the
  // end of the test.
  auto [computer, game, online] = OnlinePlayer([](PlayerProfile& player) {
    player.AddCash(100'000);
    player.Online().BestEverMultiplayerWinStreak = player.Online().BestEverMultiplayerWinStreakBanked = 5;
    player.Seen().MultiplayerTutorial_ConsumablesTimeRaceTeamCompleted = false;
  });
  ASSERT_TRUE(online.EnterMap());
  // Whatever mode was left behind, the pin on the map has to open the offers by time.
  ConsumableOverviewScreen::ConsumableMode = Trackside;
  ASSERT_TRUE(online.PressPin(PlayedOnline::CustomType::Consumables));
  ASSERT_TRUE(game.ReachPopUp()) << "Verazaz explains it, once";
  game.Confirm();
  game.Wait(1);
  Player().PlayerPhysicsSetup->HasAnyNitrousUpgradeBeenFitted = true;
  const float byTier = StreakManager::GetConsumableCostMultiplierForTier(eCarTier::TIER_2);
  // With a factor of 1 the price of the tier couldn't be told from the plain one.
  ASSERT_GT(byTier, 1);
  for (const eCarConsumables member : {EngineTune, Nitrous, Tyre, PRAgent}) {
    const ConsumableValueData& option = CurrencyDatabase::GetConsumableData(member).TimedOption2;
    const int cash = Player().GetCurrentCash();
    // A touch on the front turns the card, and the offers are on its back. Offer2 sells
    // TimedOption2.
    game.Tap(Part(On(member, "FrontSide/Details/CardTouchDetector"))->Path());
    game.Tap(Part(On(member, "BackSide/Offer2/Buy"))->Path());
    game.Confirm();
    game.Wait(1);
    // Broken prices are rounded up: 1001 at a factor of 1.5 would be 1501.5 and cost 1502.
    EXPECT_EQ(cash - Player().GetCurrentCash(), std::ceil(static_cast<float>(option.CashCost) * byTier));
    EXPECT_EQ(Left(member), Format("{0} MINUTES LEFT", option.MinutesActive));
  }
  game.Picture("ConsumableOverview-timed");
  game.Tap("DoneButton");
  EXPECT_TRUE(game.Reach(ScreenID::CareerModeMap));
}

TEST_F(RaceTeam, EachIsHiredForARaceBesideTheStrip) {
  Open(Trackside);
  mGame.Picture("ConsumableOverview-trackside");
  for (const eCarConsumables member : {EngineTune, Nitrous, Tyre, PRAgent}) {
    // Gold is read once, before the cancelled attempt, so the sum below also proves that
    // cancelling costs nothing.
    const int gold = Player().GetCurrentGold();
    Hire(member, "TracksideButton");
    mGame.Cancel();
    EXPECT_FALSE(Player().IsConsumableActive(member));
    Hire(member, "TracksideButton");
    mGame.Confirm();
    EXPECT_EQ(Player().GetCurrentGold(),
              gold - CurrencyDatabase::GetConsumableData(member).Trackside.GoldCost);
    EXPECT_EQ(Left(member), "1 LEFT TO RACE");
  }
  mGame.Picture("ConsumableOverview-races");
  mGame.Tap("DoneButton");
  EXPECT_EQ(mGame.CurrentScreen(), ScreenID::Home);
}

TEST_F(RaceTeam, TheFirstHireIsTheTunerAndIsFree) {
  Player().Seen().MultiplayerTutorial_VersusRaceTeamCompleted = false;
  const int gold = Player().GetCurrentGold();
  Open(Trackside);
  mGame.Picture("ConsumableOverview-first");
  // Moving right and left must not lose the tuner. Return then hires him without a question and
  // closes the screen.
  mGame.Press("RightArrow");
  mGame.Press("LeftArrow");
  mGame.Press("Return");
  EXPECT_EQ(Player().GetConsumableRacesLeft(EngineTune), 1);
  EXPECT_EQ(Player().GetCurrentGold(), gold);
  EXPECT_TRUE(Player().Seen().MultiplayerTutorial_VersusRaceTeamCompleted);
  EXPECT_EQ(mGame.CurrentScreen(), ScreenID::Home);
}

// Nitrous is tried with neither bottle nor gold, and the missing bottle has to be named first. The
// tyres then fail for gold alone.
TEST_F(RaceTeam, NobodyIsHiredWithoutMoneyABottleOrTheNetwork) {
  Player().PlayerPhysicsSetup->HasAnyNitrousUpgradeBeenFitted = false;
  SetGold(0);
  Open(Trackside);
  Hire(Nitrous, "TracksideButton");
  EXPECT_EQ(PopUpTitle(), "TEXT_POPUPS_CANT_FIT_TRACKSIDE_NITROUS_TITLE");
  mGame.Confirm();
  Hire(Tyre, "TracksideButton");
  EXPECT_EQ(PopUpTitle(), "TEXT_POPUPS_INSUFFICIENT_GOLD_TITLE");
  mGame.Cancel();
  mGame.Press("Escape");

  // Hiring by time needs the network, so the offer is refused although there is cash enough.
  Open(Timed);
  mGame.Picture("ConsumableOverview");
  Hire(Tyre);
  mGame.Press("DownArrow");
  mGame.Picture("ConsumableOverview-prices");
  mGame.Press("Return");
  EXPECT_EQ(PopUpTitle(), "TEXT_POPUP_PLAYERLIST_NET_ERROR_TITLE");
  mGame.Confirm();
  mGame.Press("Escape");
  EXPECT_EQ(mGame.CurrentScreen(), ScreenID::ConsumableOverview) << "the card turns back first";
  mGame.Press("Escape");
  EXPECT_EQ(mGame.CurrentScreen(), ScreenID::Home);
  EXPECT_FALSE(Player().AnyConsumablesActive());
}

TEST_F(RaceTeam, TheWholeTeamComesFromTheShopAndIsRenewedNearItsEnd) {
  TestStore store;
  IAPConfiguration& products = IAPDatabase::Instance().Configuration;
  products.WholeTeamConsumableActive = true;
  // Used twice: the same button leads first to the purchase and later to the renewal. The shop
  // must return to the team by itself once the store has answered.
  const auto buy = [&] {
    Hire(WholeTeam);
    ASSERT_TRUE(mGame.Reach(ScreenID::Shop));
    mGame.Tap("BuyButton");
    store.Answer(Store::Result::Bought);
    mGame.Wait(0.5f);
    mGame.CloseNotices();
    ASSERT_TRUE(mGame.Reach(ScreenID::ConsumableOverview));
  };
  Open(Timed);
  buy();
  // 1440 minutes are a day. One purchase sets the time of each member and of the team's own card.
  for (const eCarConsumables member : {EngineTune, Nitrous, Tyre, PRAgent, WholeTeam})
    EXPECT_EQ(Left(member), "1440 MINUTES LEFT");
  mGame.Picture("ConsumableOverview-hired");

  // Leaves 90 seconds, which round up to 2 minutes. The team's card shows no time by then, because
  // it can be renewed. Another 60 seconds away leave 30, shown in seconds.
  mGame.LeaveFor(Player().GetConsumableExpireTimeTotalSeconds(WholeTeam) - 90);
  mGame.Step();
  EXPECT_EQ(Left(Tyre), "2 MINUTES LEFT");
  EXPECT_EQ(Left(WholeTeam), "");
  mGame.LeaveFor(60);
  mGame.Step();
  EXPECT_TRUE(Left(Tyre).ends_with("SECONDS LEFT"));
  buy();
  // The order counts: the full product first, then the renewal.
  EXPECT_EQ(store.Asked,
            (std::vector{products.WholeTeamConsumableProductCode, products.WholeTeamRenewalProductCode}));
}

TEST_F(RaceTeam, OneMemberByHimselfSellsAtThePlainPrice) {
  const int cash = Player().GetCurrentCash();
  const ConsumableValueData& option = CurrencyDatabase::GetConsumableData(Nitrous).TimedOption2;
  ConsumableBuyScreen::ConsumableType = Nitrous;
  VexaScreenManager::Instance()->PushScreen(ScreenID::ConsumableBuy);
  mGame.Wait(0.5f);
  mGame.Picture("ConsumableBuy");
  mGame.Tap(Part("Offers/Offer2/Buy")->Path());
  mGame.Picture("ConsumableBuy-confirm");
  mGame.Confirm();
  // The price isn't multiplied by the tier here, unlike on the overview that is reached from the
  // map.
  EXPECT_EQ(Player().GetCurrentCash(), cash - option.CashCost);
  EXPECT_EQ(Player().GetConsumableNumMinutesLastPurchased(Nitrous), option.MinutesActive);
  EXPECT_TRUE(mGame.Reach(ScreenID::Home));
}

TEST_F(RaceTeam, ARowOfBonusesSaysHowMuchAndForHowLong) {
  // 80 hours are shown in whole days, but 72 hours and 330 seconds as "72h 05m", with the half
  // minute dropped. The extra half second in 90.5 keeps "1:30" from becoming "1:29" while the row
  // is built. A time that has passed stays at "0:00".
  const struct {
    RP_BONUS_TYPE Type;
    double SecondsLeft;
    const char* Count;
  } cases[] = {{RP_BONUS_TYPE::WEEKEND_BONUS, 80 * 3600, "3 Days"},
               {RP_BONUS_TYPE::WEEKEND_BONUS, 72 * 3600 + 330, "72h 05m"},
               {RP_BONUS_TYPE::CARD_BONUS, 90.5, "1:30"},
               {RP_BONUS_TYPE::CARD_BONUS, -90, "0:00"},
               {RP_BONUS_TYPE::PROGRESSION_BONUS, 0, "1 boss beaten"}};
  for (const auto& [type, secondsLeft, count] : cases) {
    const Ref row = BuildTemplate("ListItems/RPBoostListItem")->Get<RPBoostListItem>();
    row->BonusType = type;
    row->Multiplier = 1.5f;
    // Zero means a bonus without an end, which counts beaten bosses instead of time.
    if (secondsLeft != 0)
      row->bonusWindow = {.EndTime = VexaDateTime::UtcNow() + TimeSpan::FromSeconds(secondsLeft)};
    mGame.Step();
    const auto part = [&](const char* path) { return row->Owner()->Child(path); };
    EXPECT_EQ(part("ItemCountText")->Get<TextSprite>()->Text, count);
    // The multiplier is shown as it is, so 1.5 reads +150% and not +50%.
    EXPECT_EQ(part("ItemRPPercentageText")->Get<TextSprite>()->Text, "+150%");
    // The bar is full in each case, even when the time has run out.
    EXPECT_EQ(part("BarBackground/BarFill")->Get<Sprite>()->Width(),
              part("BarBackground")->Get<Sprite>()->Width());
  }
}

}  // namespace

// The bar at the top and the screens that it leads to, in the running game.
#include <gtest/gtest.h>

#include "economy/currency_utils.h"
#include "economy/fuel_manager.h"
#include "economy/iap_database.h"
#include "engine/draw/clips/animation.h"
#include "engine/kit/text_sprite.h"
#include "profile/player_profile.h"
#include "profile/xp_database.h"
#include "screens/results/level_up_screen.h"
#include "social/screenshot_capture.h"
#include "support/on_screen.h"
#include "support/played_game.h"
#include "support/played_garage.h"
#include "support/purse.h"
#include "texts/number_format.h"
#include "ui/controls/dummy_text_button.h"
#include "ui/popups/bubble_manager.h"
#include "ui/stack/screens/home_screens.h"
#include "ui/stack/screens/shop_screens.h"
#include "ui/stack/vexa_screen_manager.h"
#include "widgets/bars/common_ui.h"
#include "widgets/bars/network_activity.h"

namespace {

// Starts the game with a chosen amount of fuel and gold and gives the tests short ways to the bar
// and to the level-up screen.
class TopBar : public testing::Test {
 protected:
  // At the home screen, with so much in his tank and his pocket.
  PlayedGame& Begin(int fuel, int gold, int refills = 1) {
    // The condition changes the player itself, in the call that ends the career, so nothing is
    // played afterwards that could alter the amounts. Level 4 is the least it stops at.
    mComputer.StoreCareerUntil([=](PlayerProfile& player) {
      if (player.GetPlayerLevel() < 4) return false;
      // Emptied first, so that the tank holds exactly the fuel asked for and not that much more.
      player.SpendFuel(player.GetFuel());
      player.AddFuel(fuel);
      player.SetFuelAutoReplenishTimestampToNow();
      SetGold(gold, player);
      player.FuelRefillsBoughtWithGold = refills;
      return true;
    });
    mGame.emplace(mComputer);
    EXPECT_TRUE(mGame->ReachHome());
    return *mGame;
  }
  static Ref<CommonUI> UI() { return CommonUI::Instance(); }
  static Ref<LevelUpScreen> LevelUp() {
    return VexaScreenManager::Instance()->ActiveScreen()->Get<LevelUpScreen>();
  }
  // Adds just the points that are missing: from level 4, two levels need the total at the end of
  // level 5, less what he has. The locks on the display are lifted first, so the gain can show.
  static void GainLevels(int levels) {
    XPDatabase& xp = XPDatabase::Instance();
    UI()->GetXPStats()->XPLockedState(false);
    UI()->GetXPStats()->LevelUpLockedState(false);
    xp.AddPlayerXP(xp.XPTotalAtEndOfLevel(xp.GetPlayerLevel() + levels - 1) - xp.GetPlayerXP());
  }

  // The game runs on this computer and so is declared after it, to be destroyed before it.
  Computer mComputer;
  std::optional<PlayedGame> mGame;
};

TEST_F(TopBar, TheGaugeLeadsToARefillAndTheButtonLeadsBack) {
  PlayedGame& game = Begin(2, 100);
  game.Tap("FuelButton");
  ASSERT_TRUE(game.Reach(ScreenID::GetMoreFuel));
  game.Picture("GetMoreFuel");
  const int pips = FuelManager::Instance().CurrentMaxFuel() - FuelManager::Instance().GetFuel();
  game.Tap("FillTankButton");
  ASSERT_TRUE(game.ReachPopUp());
  // Fills the tank behind the open question. The yes that follows then has nothing left to buy and
  // must not cost gold.
  FuelManager::Instance().AddFuel(pips, FuelReplenishTimeUpdateAction::KEEP, FuelAnimationLockAction::OBEY);
  game.Confirm();
  game.Wait(1);
  EXPECT_EQ(Player().GetCurrentGold(), 100) << "it has filled itself while he was asked";

  // Empties it by the same number of pips, which brings back the state of the beginning for a
  // purchase that really happens.
  FuelManager::Instance().SpendFuel(pips);
  game.Wait(1);
  game.Tap("FillTankButton");
  ASSERT_TRUE(game.ReachPopUp());
  game.TapAgain();
  EXPECT_TRUE(HasPopUp()) << "a double click doesn't pay for what he hasn't read";
  game.Confirm();
  game.Picture("GetMoreFuel-filled");
  game.Wait(1.5f);
  EXPECT_LT(Player().GetCurrentGold(), 100);
  // By now the counting has come to rest, so the bar and the profile have to agree.
  EXPECT_EQ(UI()->GetCashStats()->DisplayedGold(), Player().GetCurrentGold());
  EXPECT_EQ(UI()->FuelStats()->ShownPips(), FuelManager::Instance().CurrentMaxFuel());

  // The pips that drop are the ones that he has just bought.
  ASSERT_TRUE(FuelManager::Instance().SpendFuel(3));
  // Three pips fewer than the full tank of ten. The gauge follows with a delay, hence the waiting.
  ASSERT_TRUE(game.StepUntil([] { return UI()->FuelStats()->ShownPips() == 7; }));
  // One falling picture for each of the three pips spent.
  EXPECT_EQ(UI()->Owner()->FindBelow("Pips")->Child("AnimOffset")->Children().size(), 3u);

  UI()->ShowBackMessage();
  game.Wait(0.3f);
  game.Picture("GetMoreFuel-hint");
  for (const char* window : {"resize 960x720", "resize 1680x720"}) {
    game.Play(window);
    game.Step(2);
    const Vector3 hint = BubbleManager::Instance()->Messages().back()->GetParentTransform()->Position();
    // The hint has to stay at the back button when the window's width moves that button.
    EXPECT_LT(glm::distance(Vector2(hint), Vector2(UI()->NavBar()->BackButton->Owner()->Position())), 0.3f)
        << window;
  }
  game.Tap("BackButton");
  EXPECT_TRUE(game.Reach(ScreenID::Home));
}

TEST_F(TopBar, TheFirstEmptyTankIsFilledForFreeAndNobodyLeavesBefore) {
  // No fuel, 3 gold and no refill so far, which makes the next refill the free one.
  PlayedGame& game = Begin(0, 3, 0);
  game.Tap("FuelButton");
  ASSERT_TRUE(game.ReachPopUp());
  game.Confirm();
  // Escape doesn't let him leave here; it brings a message, and after that he is still on the same
  // screen.
  game.Press("Escape");
  ASSERT_TRUE(game.ReachPopUp());
  game.Confirm();
  ASSERT_EQ(game.CurrentScreen(), ScreenID::GetMoreFuel);
  game.Tap("FillTankButton");
  ASSERT_TRUE(game.ReachPopUp());
  game.Confirm();
  ASSERT_TRUE(game.Reach(ScreenID::Home));
  EXPECT_EQ(Player().GetFuel(), FuelManager::Instance().CurrentMaxFuel());
  // The free refill takes no gold, but it is counted, so the next one will have its price.
  EXPECT_EQ(Player().GetCurrentGold(), 3);
  EXPECT_EQ(Player().FuelRefillsBoughtWithGold, 1);
  EXPECT_FALSE(FuelManager::Instance().StopFuelRefills);
  EXPECT_TRUE(UI()->FuelStats()->ButtonEnabled);
}

TEST_F(TopBar, ProductsOnOfferHaveTheirButtonsAndTheirPages) {
  PlayedGame& game = Begin(14, 10);
  // A reference to the configuration in use: the offers have to be there before the screen is
  // opened.
  IAPConfiguration& products = IAPDatabase::Instance().Configuration;
  products.UpgradedGasTankAvailable = products.UnlimitedFuelActive = products.UnlimitedFuelIsNew = true;
  products.UnlimitedFuelProductCode = "fuel";
  game.Tap("FuelButton");
  ASSERT_TRUE(game.Reach(ScreenID::GetMoreFuel));
  game.Picture("GetMoreFuel-products");
  for (const auto& [button, picture] :
       {std::pair{"UpgradeButton", "FuelUpgradeShop"}, {"UnlimitedButton", "FuelUpgradeShop-unlimited"}}) {
    game.Tap(button);
    ASSERT_TRUE(game.Reach(ScreenID::FuelUpgradeShop));
    game.Picture(picture);
    game.Tap("FuelButton");  // back to the screen that is on the stack, not to a second one
    ASSERT_TRUE(game.Reach(ScreenID::GetMoreFuel));
  }
  game.Press("Escape");
  EXPECT_TRUE(game.Reach(ScreenID::Home));
}

TEST_F(TopBar, NewLevelsAreCelebratedAndPaidOnce) {
  PlayedGame& game = Begin(5, 0);
  const int level = Player().GetPlayerLevel();
  // Two levels at once have to give one celebration, not two in a row.
  GainLevels(2);
  UI()->GetXPStats()->SetToCurrentKnown();  // as for a career that is loaded with them
  ASSERT_TRUE(UI()->GetXPStats()->DoLevelUpCheck());
  // Worked out while the levels are still uncollected, to be compared with his gold at the end.
  const int reward = XPDatabase::Instance().CalculateGoldReward();
  ASSERT_TRUE(game.StepUntil([] { return PlayedGame::CurrentScreen() == ScreenID::LevelUp; }));
  game.Wait(0.4f);
  // Return and Escape during the counting must not collect the reward or skip it, so his level is
  // still the old one.
  game.Press("Return");
  game.Picture("LevelUp-counting");
  game.Press("Escape");
  ASSERT_EQ(Player().GetPlayerLevel(), level);
  ASSERT_TRUE(
      game.StepUntil([] { return LevelUp()->CurrentState() == LevelUpScreen::LevelUpState::Finished; }));
  game.Wait(1.1f);
  game.Picture("LevelUp");
  game.Press("Return");
  ASSERT_TRUE(game.Reach(ScreenID::Home));
  // Leaves time for a second celebration to appear, which would be wrong.
  game.Wait(1);
  EXPECT_EQ(game.CurrentScreen(), ScreenID::Home);
  EXPECT_EQ(Player().GetPlayerLevel(), level + 2);
  EXPECT_EQ(UI()->GetXPStats()->DisplayedLevel(), level + 2);
  // He began with no gold, so any amount paid twice would show here.
  EXPECT_EQ(Player().GetCurrentGold(), reward);
  EXPECT_TRUE(UI()->NavBar()->ShopButtonIsEnabled);
}

TEST_F(TopBar, TheCelebrationGoesOnWhenItsClipEndsShortOfAFullBar) {
  PlayedGame& game = Begin(5, 0);
  GainLevels(1);
  ASSERT_TRUE(game.StepUntil([] { return PlayedGame::CurrentScreen() == ScreenID::LevelUp; }));
  game.Wait(1);
  // Stops the clip in the middle, so that the bar never gets to the end through it. The screen has
  // to finish by itself.
  LevelUp()->Get<Animation>()->Stop();
  EXPECT_TRUE(
      game.StepUntil([] { return LevelUp()->CurrentState() == LevelUpScreen::LevelUpState::Finished; }));
}

TEST_F(TopBar, RespectTakesThePlaceOfTheLevelAndLockedCashWaits) {
  PlayedGame& game = Begin(5, 0);
  Player().SetPlayerRP(12480);
  UI()->SetRankBars(eRankBarMode::MULTIPLAYER_RANK, true);
  EXPECT_FALSE(UI()->Owner()->FindBelow("uiTxtPlayerLevel")->IsActive());
  EXPECT_EQ(UI()->Owner()->FindBelow("PointsText")->Get<TextSprite>()->Text,
            CurrencyUtils::GetRankPointsString(12480, true));
  // The second call is refused because the bubble of the first is still there.
  EXPECT_TRUE(UI()->GetRPStats()->DisplayRespectBubble());
  EXPECT_FALSE(UI()->GetRPStats()->DisplayRespectBubble());

  const Ref money = UI()->GetCashStats();
  const int cash = Player().GetCurrentCash();
  money->CashLockedState(true);
  // While cash is locked the profile grows, but the bar keeps the old sum.
  Player().AddCash(2'500'000);
  game.Wait(0.5f);
  EXPECT_EQ(money->DisplayedCash(), cash);
  // An override shows even through the lock. Setting it to 0 ends it, and without the lock the bar
  // counts up to the real sum.
  money->OverrideCash(77);
  game.Step();
  EXPECT_EQ(money->DisplayedCash(), 77);
  money->OverrideCash(0);
  money->CashLockedState(false);
  game.Wait(2.5f);
  EXPECT_EQ(money->DisplayedCash(), cash + 2'500'000);
  game.Picture("Home-online");
}

TEST_F(TopBar, AShortDownloadSlidesItsStripRightInBeforeItGoesAgain) {
  PlayedGame& game = Begin(5, 0);
  const Ref strip = UI()->GetNetworkActivity()->Owner()->FindBelow("AnimOffset");
  UI()->GetNetworkActivity()->FireConnection();
  UI()->GetNetworkActivity()->SetText(BasePlatform::eReachability::WIFI);
  game.Step(2);
  // The strip has to arrive exactly at 0, within 30 steps, and not turn back halfway because the
  // download is already over.
  ASSERT_TRUE(game.StepUntil([&] { return strip->LocalPosition().y == 0; }, 30));
  game.Picture("Home-downloading");
  EXPECT_TRUE(strip->IsActive());
  game.Wait(0.4f);
  EXPECT_FALSE(strip->IsActive());
}

TEST_F(TopBar, TheStripOfADownloadIsNotInAPictureOfTheScreen) {
  PlayedGame& game = Begin(5, 0);
  const Ref strip = UI()->GetNetworkActivity()->Owner()->FindBelow("AnimOffset");
  UI()->GetNetworkActivity()->FireConnection();
  // Waits until the strip can be seen, or its absence after the capture would prove nothing.
  ASSERT_TRUE(game.StepUntil([&] { return strip->IsActive(); }, 30));
  ScreenshotCapture::CaptureAndTweetIfPossible("", {});
  game.Step();
  EXPECT_FALSE(strip->IsActive());
}

// The first run ends on the level-up screen with the reward uncollected; the second starts from
// the same computer and has to offer it again.
TEST(NewLevel, ComesAgainWhenTheGameWasClosedBeforeItWasCollected) {
  Computer computer;
  PlayedGarage::StorePlayer(computer);
  computer.Run([](PlayedGame& game) {
    ASSERT_TRUE(PlayedGarage(game).Enter());
    XPDatabase& xp = XPDatabase::Instance();
    // Exactly the points that are missing to the end of the current level, so a single level is
    // gained.
    xp.AddPlayerXP(xp.XPTotalAtEndOfLevel(xp.GetPlayerLevel()) - xp.GetPlayerXP());
    EXPECT_TRUE(game.Reach(ScreenID::LevelUp));
  });
  PlayedGame game(computer);
  ASSERT_TRUE(game.ReachHome());
  game.Press("Return");
  EXPECT_TRUE(game.Reach(ScreenID::LevelUp));
}

}  // namespace

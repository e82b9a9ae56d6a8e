// The league screen: a streak from its first race to the bank, the next league, or its loss.
#include <gmock/gmock.h>

#include "data/currency_database.h"
#include "economy/fuel_manager.h"
#include "economy/rp_bonus_manager.h"
#include "engine/kit/text_sprite.h"
#include "engine/object/world.h"
#include "guidance/objective_manager.h"
#include "net/polled_network_state.h"
#include "online/network_replay_manager.h"
#include "online/replays/player_info.h"
#include "online/season_flow_manager.h"
#include "online/streak_manager.h"
#include "profile/player_profile.h"
#include "profile/topics/online_record.h"
#include "profile/topics/player_seen.h"
#include "race/race_results_tracker.h"
#include "screens/online/league/league_screen.h"
#include "screens/prizes/derev_a_durad_screen.h"
#include "screens/results/race_re_common.h"
#include "support/on_screen.h"
#include "support/played_online.h"
#include "support/played_opponents.h"
#include "support/played_race.h"
#include "support/played_results.h"
#include "texts/number_format.h"
#include "ui/stack/screens/garage_screens.h"
#include "ui/stack/screens/online_screens.h"
#include "ui/stack/screens/prizes_screens.h"
#include "ui/stack/screens/shop_screens.h"
#include "ui/stack/vexa_screen_manager.h"
#include "widgets/bars/common_ui.h"

namespace {

using enum LeagueScreen::eMode;
using testing::HasSubstr;

// Leagues count from zero and each spans six streak positions, so silver begins at position 6 and
// gold at 12.
constexpr int kBronze = 0, kSilver = 1, kGold = 2;

// Every test starts on the online map with a stored player. Some then drive real races, others let
// Book() enter the races without driving, which is enough where only the bank, the cards or the
// next league matter.
class League : public testing::Test, protected OnlinePlayer {
 protected:
  // A best streak of 6 stands for an experienced player. Tests about the introductions set it back
  // to 0.
  League() : OnlinePlayer([](PlayerProfile& player) { player.Online().BestEverMultiplayerWinStreak = 6; }) {
    // ASSERT_TRUE can't be used in a constructor, so if the map fails to open the test body still
    // runs.
    EXPECT_TRUE(online.EnterMap());
  }

  // Books races as if they had been driven, with the player's present team.
  static void Book(int races, bool isWon = true) {
    // Both runs are recorded with the same arguments, so the second that is added or taken away
    // below decides who is faster.
    PlayerReplay own = ScriptedServer::RecordRun("MiniCooperS", 0),
                 other = ScriptedServer::RecordRun("MiniCooperS", 0);
    other.replayData->finishTime += isWon ? 1.0f : -1.0f;
    own.playerInfo->CarTier = Player().GetCurrentCar()->CurrentTier;
    // The same pair of replays is booked again each time, and zero races book nothing.
    while (races-- > 0) {
      // The bank gets the streak as it stood before this race, so UpdateStreak() has to stay
      // behind it.
      NetworkReplayManager::Instance().AddReplayToBank(own, other, StreakManager::StreakData().Blogger,
                                                       StreakManager::CurrentTripleStreak());
      // A driven race leaves its result in the tracker, so a booked one does the same, with a new
      // object for each race.
      RaceResultsTracker::SetYou(std::make_shared<RaceResultsData>());
      RaceResultsTracker::You()->IsWinner = isWon;
      StreakManager::UpdateStreak(isWon);
    }
  }
  // The league has to be set before the races are booked, because Book() reads the current streak
  // for each entry. A failed ASSERT here leaves just this helper, and the test goes on behind the
  // call.
  void ArriveAfterWins(int wins, int league = kBronze) {
    StreakManager::SetCurrentLeague(league);
    Book(wins);
    LeagueScreen::StartBankFlow();
    ASSERT_TRUE(game.Reach(ScreenID::League));
  }
  // The loss isn't forced: the race is really driven against a recorded run, and the test insists
  // that it was lost before it leaves the results.
  void LoseARealRace() {
    online.StartRaceAgainst(ScriptedServer::RecordRun("FordGT", 3));
    ASSERT_TRUE(PlayedRace(game).DriveToResult());
    ASSERT_FALSE(RaceResultsTracker::You()->IsWinner);
    LeaveResults();
  }
  void LeaveResults() {
    PlayedResults results(game);
    ASSERT_TRUE(results.Skip());
    results.PressTile(PlayedResults::Tile::Next);
  }
  // Steps until the object exists, at most 1500 steps, then gives it half a second to settle. That
  // wait also passes when nothing was found.
  bool See(const char* object) {
    const bool isSeen = game.StepUntil([=] { return World::Find(object) != nullptr; }, 1500);
    game.Wait(0.5f);
    return isSeen;
  }
  bool Leaves() {
    return game.StepUntil([] { return PlayedGame::CurrentScreen() != ScreenID::League; }, 1500);
  }
  // Through the cards and the ranking, with Enter alone.
  bool ReturnToLeague() {
    // He must have left the league first. Otherwise the loop would find the league screen still
    // open, press nothing and report a return that never happened.
    if (!Leaves()) return false;
    for (int press = 0; press < 80 && game.CurrentScreen() != ScreenID::League; ++press) game.Press("Return");
    return game.CurrentScreen() == ScreenID::League;
  }
  // The table of prizes is already summed up and counts from zero: three races in silver are
  // position 1 * 6 + 3 - 1 = 8, six in bronze are position 5. With no race in bronze the position
  // would be -1, so at least one is needed.
  static int PromisedRP(int league, int races) {
    return StreakManager::AccumulatedRPPrizeForStreakPosition(league * 6 + races - 1);
  }
  static int PromisedCash(int league, int races) {
    return StreakManager::AccumulatedCashPrizeForStreakPosition(league * 6 + races - 1);
  }
};

// The whole way with real races: six wins, the bank, the promotion, the cards and the return to a
// league that is now silver.
TEST_F(League, SixWinsAreBankedAndLeadThroughTheCardsToSilver) {
  // The introduction of silver counts as unseen, and its pop-up is awaited after the bank.
  Player().Online().BestEverMultiplayerWinStreak = Player().Seen().MultiplayerTutorial_IntroduceSilver = 0;
  ASSERT_TRUE(online.PressRace());
  ASSERT_TRUE(game.Reach(ScreenID::League));
  game.Picture("League-ladder");
  ASSERT_TRUE(See("RaceButton"));
  game.Picture("League-start");
  for (int race = 1; race <= 6; ++race) {
    SCOPED_TRACE(race);
    // Races cost fuel, so the tank is filled halfway through to last for all six.
    if (race == 4) FuelManager::Instance().FillTank(FuelAnimationLockAction::DONTCARE);
    game.Press("Return");
    PlayedOpponents opponents(game);
    ASSERT_TRUE(opponents.ReachCards());
    // Opponents count from zero: the first race takes opponent 0, the sixth opponent 5.
    ASSERT_TRUE(opponents.Choose(race - 1));
    ASSERT_TRUE(opponents.PressRace());
    ASSERT_TRUE(PlayedRace(game).DriveToResult());
    LeaveResults();
    // The sixth win completes the league, so WonPopup follows in place of the streak's pop-up and
    // the choice to bank.
    if (race == 6) break;
    ASSERT_TRUE(game.ReachPopUp(600));
    EXPECT_THAT(PopUpTitle(), HasSubstr(Format("WINSTREAK_TITLE_{0}", race)));
    game.Confirm();
    ASSERT_TRUE(See("BankButton"));
    if (race == 3) game.Picture("League");
  }
  // Cash and respect are read before Return sets off the payment, and so is the content of the
  // bank, for comparison afterwards.
  const int cash = Player().GetCurrentCash(), rp = Player().GetPlayerRP();
  const int wonRP = NetworkReplayManager::Instance().GetCurrentRPBank(true);
  ASSERT_TRUE(See("WonPopup"));
  game.Wait(0.6f);
  game.Picture("League-won");
  game.Press("Return");
  ASSERT_TRUE(See("CashRow"));
  game.Wait(1);
  game.Picture("League-bank");
  EXPECT_EQ(Player().GetCurrentCash(), cash + PromisedCash(kBronze, 6));
  // Won races may bring more respect than the ladder promises, so the promise is a lower bound
  // here. What the player receives must still match the bank exactly.
  EXPECT_GE(wonRP, PromisedRP(kBronze, 6));
  EXPECT_EQ(Player().GetPlayerRP(), rp + wonRP);

  ASSERT_TRUE(game.ReachPopUp(600));
  EXPECT_THAT(PopUpTitle(), HasSubstr("SILVER_PROMOTE"));
  game.Confirm();
  ASSERT_TRUE(See("NextPopup"));
  game.Wait(0.6f);
  game.Picture("League-next");
  game.Tap("StartLeagueButton");
  ASSERT_TRUE(game.Reach(ScreenID::DerevADurad));
  // Going up leaves one card. Where no promotion follows, as in gold or when silver's winner stays
  // down, the tests find three.
  EXPECT_EQ(StreakManager::CardsBank(), 1);
  // Starting in silver pays its bonus on top of the banked cash, which is why the sum is checked a
  // second time.
  EXPECT_EQ(Player().GetCurrentCash(),
            cash + PromisedCash(kBronze, 6) + CurrencyDatabase::LeagueStartBonus(LeagueType::SILVER));
  ASSERT_TRUE(ReturnToLeague());
  ASSERT_TRUE(See("RaceButton"));
  game.Picture("League-silver");
  // Silver goes on from position 6 and not from zero.
  EXPECT_EQ(StreakManager::CurrentTripleStreak(), 6);
  EXPECT_TRUE(Player().Online().HasCompletedMultiplayerLeague);
  // Six races and their bank reach the server as a single report.
  EXPECT_EQ(online.Server.Calls("ziz_results").size(), 1u);
}

// Follows the lessons of a newcomer in their order. Each pop-up has to be confirmed before the
// next step can be taken.
TEST_F(League, ANewcomerIsLedThroughHisFirstWinToTheNextOpponent) {
  const Ref objectives = ObjectiveManager::Instance();
  // Compares just a part of the title. If no pop-up comes, the ASSERT ends the lambda alone and
  // the test carries on.
  const auto hears = [this](const char* topic) {
    ASSERT_TRUE(game.ReachPopUp(600)) << topic;
    EXPECT_THAT(PopUpTitle(), HasSubstr(topic));
    game.Confirm();
  };
  ASSERT_TRUE(online.PressRace());
  // The map was entered as an experienced player. From here his record is that of somebody who has
  // never raced online.
  Player().Online().OnlineRacesWon = Player().Online().OnlineRacesLost =
      Player().Online().BestEverMultiplayerWinStreak = 0;
  // These two objectives must be open again before UpdateCurrentObjectives() chooses the current
  // ones, or the lessons would count as done.
  std::erase_if(Player().ObjectivesCompleted, [](int id) { return id == 11002 || id == 11003; });
  objectives->UpdateCurrentObjectives();
  hears("LEAGUE_INTRO");
  ASSERT_TRUE(See("RaceButton"));
  game.Press("Return");
  hears("PLAYER_LIST_INTRO");
  PlayedOpponents opponents(game);
  ASSERT_TRUE(opponents.ReachCards());
  ASSERT_TRUE(opponents.Choose(0));
  ASSERT_TRUE(opponents.PressRace());
  ASSERT_TRUE(PlayedRace(game).DriveToResult());
  LeaveResults();
  hears("WINSTREAK_TITLE_1");
  ASSERT_TRUE(See("BankButton"));
  // The objective is still current after the win. It ends once he has gone on and heard the next
  // lesson.
  EXPECT_EQ(objectives->CurrentMultiplayerObjectiveEnum(), ObjectiveEnum::WinMultiplayerRace);
  game.Press("Return");
  hears("TUTORIAL_IMPROVE");
  EXPECT_FALSE(objectives->CurrentMultiplayerObjective());
  ASSERT_TRUE(opponents.ReachCards());
  // Opponent 0 has been raced already, so the next one must be free to choose.
  EXPECT_TRUE(opponents.Choose(1));
}

TEST_F(League, BankingEarlyPaysWhatTheBarPromisedWithTheBoostOnTop) {
  // The boost is in place before the races are booked, so the bank and the bar's promise can
  // differ.
  RPBonusManager::AddBonus(RPBonus::Card(0.5f, 60));
  const int cash = Player().GetCurrentCash(), rp = Player().GetPlayerRP();
  ArriveAfterWins(3, kSilver);
  const int wonRP = NetworkReplayManager::Instance().GetCurrentRPBank(true);
  ASSERT_TRUE(See("BankButton"));
  // Declining the question must leave the streak unbanked. The second attempt goes by keys and is
  // confirmed.
  game.Tap("BankButton");
  game.Cancel();
  EXPECT_FALSE(StreakManager::HasBanked());
  game.Press("DownArrow");
  game.Press("Return");
  game.Confirm();
  ASSERT_TRUE(See("BoostRow"));
  game.Picture("League-boost");
  // The count first shows the respect without the boost. After BankNext it shows the full content
  // of the bank.
  EXPECT_EQ(TextOf("BankRPAmount"), NumberFormat::Thousands(PromisedRP(kSilver, 3)));
  EXPECT_EQ(CommonUI::Instance()->GetCashStats()->DisplayedCash(), cash) << "the top bar waits for the count";
  game.Tap("BankNext");
  EXPECT_EQ(TextOf("BankRPAmount"), NumberFormat::Thousands(wonRP));
  EXPECT_EQ(TextOf("BankCashAmount"), NumberFormat::Thousands(PromisedCash(kSilver, 3)));
  ASSERT_TRUE(game.Reach(ScreenID::RespectRanking));
  EXPECT_EQ(Player().GetCurrentCash(), cash + PromisedCash(kSilver, 3));
  EXPECT_EQ(Player().GetPlayerRP(), rp + wonRP);
}

// The streak is banked before the league screen opens, so the bank flow must pay it without paying
// it twice.
TEST_F(League, WhoBanksOnTheListIsPaidOnceAndFindsAWayOut) {
  const int cash = Player().GetCurrentCash();
  Book(5);
  // Without cards the flow wouldn't pass the card screen that is awaited below.
  ASSERT_GT(StreakManager::CardsBank(), 0);
  StreakManager::BankIt();
  LeagueScreen::StartBankFlow();
  ASSERT_TRUE(game.Reach(ScreenID::League));
  ASSERT_TRUE(game.Reach(ScreenID::DerevADurad));
  EXPECT_EQ(Player().GetCurrentCash(), cash + PromisedCash(kBronze, 5));
  ASSERT_TRUE(ReturnToLeague());
  ASSERT_TRUE(See("PlayAgainPopup"));
  game.Picture("League-again-bronze");
  // With false the refusal leads to the workshop. With true it leads to PrizePieceGive, as the
  // test of the PR agent shows.
  DerevADuradScreen::HaveAwardedCarPartSinceStreakStart = false;  // whatever the cards were
  game.Tap("BronzePlayAgainNoButton");
  EXPECT_TRUE(game.Reach(ScreenID::Workshop));
}

TEST_F(League, ALossTakesAll) {
  // The message about a lost streak counts as unseen, so it has to appear.
  Player().Seen().MultiplayerTutorial_LostWinStreakCompleted = false;
  const int rp = Player().GetPlayerRP();
  Book(4);
  LoseARealRace();
  // Cash is read after the race, so that anything the race itself pays isn't mistaken for the
  // streak's prize.
  const int cash = Player().GetCurrentCash();
  ASSERT_TRUE(game.Reach(ScreenID::League));
  game.Wait(0.7f);
  game.Picture("League-lost");
  ASSERT_TRUE(game.ReachPopUp(600));
  EXPECT_THAT(PopUpTitle(), HasSubstr("WINSTREAK_LOST"));
  game.Confirm();
  EXPECT_EQ(game.CurrentScreen(), ScreenID::RespectRanking) << "no bank, and no cards";
  ASSERT_TRUE(ReturnToLeague());
  EXPECT_EQ(Player().GetPlayerRP(), rp);
  EXPECT_EQ(Player().GetCurrentCash(), cash);
  ASSERT_TRUE(See("PlayAgainPopup"));
  game.Press("Return");
  ASSERT_TRUE(See("RaceButton"));
  EXPECT_EQ(StreakManager::CurrentTripleStreak(), 0);
  EXPECT_FALSE(CommonUI::Instance()->NavBar()->IsShowingBackButton());
}

TEST_F(League, ThePRAgentSavesRespectButNoCash) {
  Player().SetConsumableExpireTime(eCarConsumables::PRAgent, 60);
  const int rp = Player().GetPlayerRP();
  Book(4);
  LoseARealRace();
  // The agent saves a part of the respect: more than nothing, but less than four bronze wins had
  // promised.
  const int cash = Player().GetCurrentCash(), saved = NetworkReplayManager::Instance().GetCurrentRPBank(true);
  EXPECT_GT(saved, 0);
  EXPECT_LT(saved, PromisedRP(kBronze, 4));
  ASSERT_TRUE(See("Blogger"));
  game.Picture("League-agent");
  ASSERT_TRUE(ReturnToLeague());
  EXPECT_EQ(Player().GetPlayerRP(), rp + saved);
  EXPECT_EQ(Player().GetCurrentCash(), cash);
  DerevADuradScreen::HaveAwardedCarPartSinceStreakStart = true;
  ASSERT_TRUE(See("PlayAgainPopup"));
  game.Tap("BronzePlayAgainNoButton");
  EXPECT_TRUE(game.Reach(ScreenID::PrizePieceGive));
}

TEST_F(League, GoldHasNoLeagueAboveAndCostsGoldToPlayAgain) {
  const int price = CurrencyDatabase::GetLeagueRestartCost(LeagueType::SILVER);
  ArriveAfterWins(6, kGold);
  ASSERT_TRUE(See("WonPopup"));
  game.Press("Return");
  ASSERT_TRUE(game.Reach(ScreenID::DerevADurad));
  EXPECT_EQ(StreakManager::CardsBank(), 3);
  ASSERT_TRUE(ReturnToLeague());
  // Leaves him exactly the price of silver. Gold is then refused for want of money, and playing
  // silver brings him to 0.
  Player().SpendGold(Player().GetCurrentGold() - price);
  ASSERT_TRUE(See("PlayAgainPopup"));
  game.Picture("League-again");
  game.Tap("PlayGoldButton");
  ASSERT_TRUE(game.ReachPopUp());
  EXPECT_EQ(PopUpTitle(), "TEXT_POPUPS_INSUFFICIENT_GOLD_TITLE");
  game.Cancel();
  ASSERT_TRUE(See("PlayAgainPopup")) << "he is asked again";
  game.Tap("PlaySilverButton");
  ASSERT_TRUE(See("RaceButton"));
  EXPECT_EQ(Player().GetCurrentGold(), 0);
  EXPECT_EQ(StreakManager::CurrentTripleStreak(), 6);

  // The streak and the league are forgotten here, yet entering again must return him to the silver
  // he paid for. His first booked race there uses up this claim.
  VexaScreenManager::Instance()->PopToScreen(ScreenID::Workshop);  // as after a new start of the game
  StreakManager::BeginAnew();
  StreakManager::SetCurrentLeague(kBronze);
  ASSERT_TRUE(game.Reach(ScreenID::Workshop));
  ASSERT_TRUE(online.EnterMap() && online.PressRace());
  ASSERT_TRUE(See("RaceButton"));
  EXPECT_EQ(StreakManager::CurrentLeague(), kSilver) << "he has paid for it";
  Book(1);
  EXPECT_EQ(Player().Online().KickedOutOfLeague, 0);
}

// The claim to a league survives the start of a race but not its abandonment. Otherwise closing
// the window would allow one more try each time.
TEST_F(League, HasHadItsRaceWhenHeClosesTheWindowOnTheStrip) {
  Player().Online().KickedOutOfLeague = kSilver;
  online.StartRaceAgainst(ScriptedServer::RecordRun("FordGT", 3));
  ASSERT_TRUE(PlayedRace(game).DriveTo(RaceStateEnum::race));
  EXPECT_EQ(Player().Online().KickedOutOfLeague, kSilver);
  game.CloseWindow();
  EXPECT_EQ(Player().Online().KickedOutOfLeague, 0);
}

TEST_F(League, WhoStaysDownKeepsHisCards) {
  ArriveAfterWins(6, kSilver);
  ASSERT_TRUE(See("WonPopup"));
  game.Press("Return");
  ASSERT_TRUE(See("NextPopup"));
  // Read after the bank has paid, so equal cash at the end proves that staying down brings no
  // starting bonus.
  const int cash = Player().GetCurrentCash();
  game.Tap("SkipLeagueButton");
  ASSERT_TRUE(game.Reach(ScreenID::DerevADurad));
  EXPECT_EQ(LeagueScreen::Mode, OFFERING_RESTART);
  EXPECT_EQ(StreakManager::CardsBank(), 3);
  EXPECT_EQ(Player().GetCurrentCash(), cash);
}

TEST_F(League, WithoutTheNetworkThereIsNoPromotion) {
  ArriveAfterWins(6);
  ASSERT_TRUE(See("WonPopup"));
  // The network goes after the win is shown but before the promotion, which therefore has to be
  // refused while the cards still come.
  PolledNetworkState::ForceOffline();
  game.Press("Return");
  ASSERT_TRUE(game.ReachPopUp(1500));
  EXPECT_EQ(PopUpBody(), "TEXT_MULTIPLAYER_NO_NETWORK_NO_PROMOTE");
  game.Confirm();
  EXPECT_EQ(game.CurrentScreen(), ScreenID::DerevADurad);
  EXPECT_FALSE(Player().Online().HasCompletedMultiplayerLeague);
}

TEST_F(League, TheEndOfTheSeasonBanksTheStreak) {
  const int cash = Player().GetCurrentCash();
  // The flag is set before the bank flow starts. The two wins are then banked and the screen left
  // without any press.
  SeasonFlowManager::EndOfRaceSeasonChangeTriggered = true;
  ArriveAfterWins(2);
  ASSERT_TRUE(Leaves());
  EXPECT_EQ(game.CurrentScreen(), ScreenID::Workshop);
  EXPECT_EQ(Player().GetCurrentCash(), cash + PromisedCash(kBronze, 2));
}

TEST_F(League, ALeagueLostToTheNetworkIsGivenBackButNoRaceWithoutFuel) {
  Player().Online().KickedOutOfLeague = kSilver;
  ASSERT_TRUE(online.PressRace());
  ASSERT_TRUE(See("RaceButton"));
  EXPECT_EQ(StreakManager::CurrentLeague(), kSilver);
  EXPECT_EQ(Player().Online().KickedOutOfLeague, kSilver) << "until he has raced there";

  const Ref ladder = World::Find("ScrollTracker");
  const float rest = ladder->LocalPosition().y;
  game.Play("drag 400,200 400,450");
  EXPECT_GT(ladder->LocalPosition().y, rest) << "bronze is pulled into view";
  game.Wait(2);
  // The ladder must spring back to precisely where it rested, hence the comparison without a
  // tolerance.
  EXPECT_EQ(ladder->LocalPosition().y, rest);

  // With an empty tank the button has to lead to the fuel screen and not to the opponents.
  FuelManager::Instance().SpendFuel(FuelManager::Instance().GetFuel());
  game.Tap("RaceButton");
  EXPECT_EQ(game.CurrentScreen(), ScreenID::GetMoreFuel);
}

}  // namespace

// A season from its poster to its prizes, and the beginning of the next.
#include <gmock/gmock.h>

#include "engine/kit/text_sprite.h"
#include "engine/object/content.h"
#include "online/seasons/season_event_database.h"
#include "online/seasons/season_prize_system_manager.h"
#include "profile/player_profile.h"
#include "profile/topics/online_record.h"
#include "support/on_screen.h"
#include "support/played_garage.h"
#include "support/played_online.h"
#include "ui/controls/dummy_text_button.h"
#include "ui/controls/runtime_button.h"
#include "ui/stack/base_screen.h"
#include "ui/stack/screens/career_screens.h"
#include "ui/stack/screens/online_screens.h"
#include "ui/stack/vexa_screen_manager.h"

using testing::Contains;
using testing::IsSupersetOf;

namespace {

// Order and repetitions are kept as they are found; the tests ask only whether a text is among
// them.
std::vector<std::string> Texts() {
  std::vector<std::string> texts;
  for (const TextSprite* text : LiveScreen().GetAllBelow<TextSprite>()) texts.push_back(text->Text);
  return texts;
}

class Seasons : public testing::Test, protected OnlinePlayer {
 protected:
  // A button counts as offered when it exists, is active, and its control has reached the state in
  // which it can be pressed. The first two are asked first, so that nothing is read from a button
  // that isn't there.
  bool Await(const char* button) {
    const bool isOffered = game.StepUntil(
        [=] {
          const Ref found = LiveScreen().FindBelow(button);
          return found && found->IsActive() &&
                 found->Get<DummyTextButton>()->Runtime()->CurrentState() ==
                     BaseRuntimeControl::State::Active;
        },
        1200);
    game.Wait(0.6f);
    return isOffered;
  }

  // Takes one step and doesn't wait for the screen to appear, since some screens here are expected
  // to leave again by themselves.
  void Open(ScreenKey screen) {
    VexaScreenManager::Instance()->PushScreen(screen);
    game.Step();
  }

  // Loads a second profile of the same name from the disk, so that the tests see what was really
  // saved and not what the running game has in memory.
  static PlayerProfile Stored() {
    PlayerProfile stored(Player().Name());
    EXPECT_TRUE(stored.Load());
    return stored;
  }

  // Back in the workshop, he hears that he has won.
  void FinishSeason(int rank) {
    // The server ends one season and begins the next before the game asks for news; the refresh
    // then lets the open screen act on it. Two popups must be confirmed before the result appears.
    ASSERT_TRUE(online.LogIn());
    online.Server.RP = 2750;
    online.Server.FinishSeason(rank);
    online.Server.StartNextSeason();
    online.AskForSeasons();
    VexaScreenManager::Instance()->RefreshTopScreen();
    for (int told = 0; told < 2; ++told) {
      ASSERT_TRUE(game.ReachPopUp(300));
      game.Confirm();
    }
    ASSERT_TRUE(game.Reach(ScreenID::SeasonResult));
  }
};

TEST_F(Seasons, ThePosterShowsWhatEachBandWinsAndHowLongItLasts) {
  ASSERT_TRUE(online.EnterMap());
  ASSERT_TRUE(online.PressPin(PlayedOnline::CustomType::SeasonInfo));
  ASSERT_TRUE(Await("ContinueButton"));
  game.Picture("SeasonInfo");
  EXPECT_THAT(Texts(),
              IsSupersetOf({"RAIJIN", "TOP 10", "TOP 100", "TOP 1,000", "ALL OTHERS", "120", "150,000"}));
  EXPECT_THAT(Texts(), Contains(testing::HasSubstr("DAYS")));
  game.Tap("ContinueButton");
  ASSERT_TRUE(game.Reach(ScreenID::CareerModeMap));

  // Opened a second time to leave it by the key instead of the button; both must lead back to the
  // map.
  Open(ScreenID::SeasonInfo);
  game.Press("Escape");
  EXPECT_TRUE(game.Reach(ScreenID::CareerModeMap, 30));
}

TEST_F(Seasons, AnEndedOnePaysEachPrizeOnceAndTheNextBeginsWithNoRespect) {
  // An ASSERT in FinishSeason ends only that function. Without this wrapper, the test would go on
  // from the wrong screen.
  ASSERT_NO_FATAL_FAILURE(FinishSeason(7));
  // Read before anything is collected. Rank 7 falls in the band TOP 10, so the first prize must
  // raise it by exactly 120.
  const int gold = Player().GetCurrentGold();
  ASSERT_TRUE(Await("ButtonNext"));
  game.Picture("SeasonResult");
  game.Tap("ButtonNext");
  ASSERT_TRUE(game.Reach(ScreenID::SeasonPrize));
  ASSERT_TRUE(Await("ContinueButton"));
  game.Picture("SeasonPrize-place");
  EXPECT_THAT(Texts(), IsSupersetOf({"TOP 10", "last season!"}));
  game.Press("Return");
  ASSERT_TRUE(Await("CollectButton"));
  game.Picture("SeasonPrize-gold");
  game.Tap("CollectButton");
  EXPECT_EQ(Player().GetCurrentGold(), gold + 120);

  // Both prizes have a button of the same name. The pause keeps Await from finding the one that
  // was just tapped.
  game.Wait(0.5f);
  ASSERT_TRUE(Await("CollectButton"));
  game.Picture("SeasonPrize");
  game.Tap("CollectButton");
  EXPECT_TRUE(Player().IsCarOwned("KazamaRaijin"));
  ASSERT_TRUE(PlayedGarage(game).ReachWorkshop());
  // The leaderboard is stored as dealt with, so that the prizes can't be had again after a new
  // start.
  EXPECT_EQ(Stored().Online().SeasonLastPrizeCheckLeaderboardID, ScriptedServer::kFirstLeaderboard + 1);
  online.AskForSeasons();
  // The server is asked once more about the same season, and no prize may come of it.
  EXPECT_EQ(SeasonPrizeSystemManager::Instance().GetNumPrizesToAward(), 0);

  // Gives him some respect to lose, as the next season must begin with 0.
  Player().SetPlayerRP(2750);
  ASSERT_TRUE(online.EnterWorkshop());
  PlayedGarage(game).PressTile(WorkshopScreen::MenuItems::Race);
  ASSERT_TRUE(game.Reach(ScreenID::SeasonRPChange));
  // The screen has reached his old number when this text appears; only then is the picture worth
  // taking.
  ASSERT_TRUE(game.StepUntil([] { return std::ranges::count(Texts(), "2,750 Ⓡ") > 0; }));
  game.Wait(0.3f);
  game.Picture("SeasonRPChange");
  ASSERT_TRUE(Await("ContinueButton"));
  game.Picture("SeasonRPChange-stamped");
  game.Tap("ContinueButton");
  EXPECT_EQ(Player().GetPlayerRP(), 0);
  EXPECT_EQ(Stored().Online().SeasonLastPlayedEventID, 2);
  ASSERT_TRUE(game.Reach(ScreenID::SeasonIntro));
  ASSERT_TRUE(Await("ContinueButton"));
  game.Picture("SeasonIntro");
  game.Tap("ContinueButton");
  EXPECT_TRUE(game.Reach(ScreenID::CareerModeMap));
}

TEST_F(Seasons, ThePrizesAreReachedWhateverIsSentOfTheLeaderboard) {
  ASSERT_NO_FATAL_FAILURE(FinishSeason(5000));
  // Nothing is collected in this test, so the number must be the same after every fault.
  const int prizes = SeasonPrizeSystemManager::Instance().GetNumPrizesToAward();
  for (const ScriptedServer::Fault fault : ScriptedServer::kFaults) {
    SCOPED_TRACE(EnumName(fault));
    online.Server.Damage("ziz_past_leaderboard", fault);
    // Begins again with the result for each fault, from wherever the last round has ended.
    VexaScreenManager::Instance()->SwapScreen(ScreenID::SeasonResult);
    // A damaged answer may lead to a popup or still show the result. Both are allowed, as long as
    // the prizes come next.
    if (game.ReachPopUp()) {
      game.Confirm();
    } else {
      ASSERT_TRUE(Await("ButtonNext"));
      game.Tap("ButtonNext");
    }
    ASSERT_TRUE(game.Reach(ScreenID::SeasonPrize));
    EXPECT_EQ(SeasonPrizeSystemManager::Instance().GetNumPrizesToAward(), prizes);
  }
}

TEST_F(Seasons, WithoutTheirLayoutNoScreenHoldsThePlayer) {
  ASSERT_TRUE(online.EnterMap());
  // The event names layouts that don't exist, for the introduction as well as for the poster.
  SeasonEventDatabase::Instance().ProcessEventAssetDataString(
      R"({ "Events": [ { "ID": 1, "IntroductionScreenAssetID": "Gone", "SeasonInfoScreenAssetID": "Gone" } ] })");
  // Announced before any screen is opened that could report it.
  game.ExpectError("gone");
  Player().SetPlayerRP(500);
  Open(ScreenID::SeasonRPChange);
  ASSERT_TRUE(Await("ContinueButton"));
  game.CloseNotices();  // of damaged data
  game.Tap("ContinueButton");
  // The old respect must be gone even though the screen had no layout of its own to show.
  EXPECT_EQ(Player().GetPlayerRP(), 0);
  ASSERT_TRUE(game.Reach(ScreenID::CareerModeMap));  // through the introduction
  Open(ScreenID::SeasonInfo);
  EXPECT_TRUE(game.Reach(ScreenID::CareerModeMap));
}

TEST_F(Seasons, ThePosterBearsWhateverPrizesTheServerNames) {
  ASSERT_TRUE(online.EnterMap());
  // A reference into the server's own list, so that each change below is what the next question
  // gets for an answer.
  auto& prizes = online.Server.Leaderboards.front().prizes;
  const auto shows = [&] {
    online.AskForSeasons();
    Open(ScreenID::SeasonInfo);
    game.Wait(6);
    // After six seconds the poster either still stands or has given up by itself. Either way the
    // lambda ends on the map, ready for the next call.
    const bool isShown = PlayedGame::CurrentScreen() == ScreenID::SeasonInfo;
    if (isShown) game.Tap("ContinueButton");
    EXPECT_TRUE(game.Reach(ScreenID::CareerModeMap));
    return isShown;
  };
  prizes.clear();
  // The ids go 1, 2, 3 and round again, while the last number falls by one after every five
  // entries: from the greatest int for the first five to 7 less for the last, eight different
  // values in all.
  for (int i = 0; i < 40; ++i) prizes.push_back({i % 3 + 1, "rank", std::numeric_limits<int>::max() - i / 5});
  EXPECT_TRUE(shows()) << "no car, and more than there are places for";
  // One unknown prize among forty is enough for the poster to withdraw.
  prizes.back().prize_id = 4711;
  EXPECT_FALSE(shows()) << "a prize that isn't known";
  // Keeps only the first entry, so the unknown prize is gone too and the single band is the one
  // thing left to object to.
  prizes.resize(1);
  EXPECT_FALSE(shows()) << "one band";
}

}  // namespace

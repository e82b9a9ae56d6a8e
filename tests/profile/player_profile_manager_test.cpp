/*
 * Checks when a player's profile reaches its file, and which copy counts when there are several.
 * The tests change the active profile, let the game step, pause or close, and then mostly read the
 * file through a separate profile object, so that a value living only in memory doesn't pass. Time
 * is moved by hand, which makes the age of a save and the wait between two uploads exact. For the
 * copy on the server, a function that merely collects the requests stands in for the network; a
 * test answers them itself and then steps the game so that the answer takes effect.
 */
#include "profile/player_profile_manager.h"

#include <gmock/gmock.h>

#include "boot/asset_system_manager.h"
#include "engine/object/frame.h"
#include "net/player_profile_file.h"
#include "net/web_request_queue.h"
#include "platform/ios_events.h"
#include "profile/player_profile_web.h"
#include "profile/topics/player_seen.h"
#include "support/test_player.h"

namespace {

// What the file holds now; -1 without one.
int StoredCash(const std::string& name = "temp") {
  // Loaded into an object of its own, which leaves the player in the game untouched. CashEarned is
  // the total earned, so a new player's 0 can be told from the -1 of no file.
  PlayerProfile stored(name);
  return stored.Load() ? stored.CashEarned : -1;
}

// Whichever field it is: in the profile itself, in a topic, or in one of the cars.
TEST(ProfileManager, WritesWhateverHasChangedAndNothingElse) {
  TestPlayer game;
  EXPECT_EQ(StoredCash(), -1);
  game.Step();  // a new player's profile is written at once
  EXPECT_EQ(StoredCash(), 0);
  // Three of the changes below reach into the current car, so there has to be one.
  game.Profiles().GiveInitialCar();
  game.Step();

  // The name changes too, yet the loop goes on loading "temp": the file doesn't follow Username.
  const std::function<void(PlayerProfile&)> changes[] = {
      [](PlayerProfile& player) { player.AddCash(1); },
      [](PlayerProfile& player) { player.OptionMusicMute = true; },
      [](PlayerProfile& player) { player.Username = "temp2"; },
      [](PlayerProfile& player) { player.EventsCompleted.push_back(7); },
      [](PlayerProfile& player) { player.Seen().HasVisitedLovedCar = true; },
      [](PlayerProfile& player) { player.FuelAdPromptFailedCount++; },
      [](PlayerProfile& player) { player.GetCurrentCar()->AppliedColourIndex = 2; },
      [](PlayerProfile& player) { player.GetCurrentCar()->StatusOf(eUpgradeType::TYRES).levelFitted = 1; },
      [](PlayerProfile& player) { player.SetConsumableRacesLeft(eCarConsumables::Tyre, 2); }};
  for (size_t i = 0; i < std::size(changes); i++) {
    DeviceClock::Advance(TimeSpan::FromSeconds(60));
    game.Step(3);
    PlayerProfile stored("temp");
    ASSERT_TRUE(stored.Load());
    // The clock went on 60 seconds and three steps passed. A save without a change would carry a
    // date of just now and fail here.
    EXPECT_LT(stored.LastSaveDate, VexaDateTime::Now().AddSeconds(-50)) << "nothing has changed before " << i;
    changes[i](game.Player());
    game.Step();
    ASSERT_TRUE(stored.Load());
    EXPECT_GT(stored.LastSaveDate, VexaDateTime::Now().AddSeconds(-2)) << i;
  }
}

// Resumes when the rest of the frame is done, so a save made earlier in the frame would miss these
// 5.
Routine PayAtTheEndOfTheFrame() {
  co_await EndOfFrame();
  PlayerProfile::Active()->AddCash(5);
}

// The game may die before the next one.
TEST(ProfileManager, WritesInTheFrameOfTheChangeHoweverLateThatComes) {
  TestPlayer game;
  game.Profiles().StartRoutine(PayAtTheEndOfTheFrame());
  game.Step();
  EXPECT_EQ(StoredCash(), 5);
}

// Whoever hears of the pause after the profile has, too, and also when the window was minimised before.
TEST(ProfileManager, SavesWhatChangesWhileTheGameGoesAway) {
  TestPlayer game;
  // Added after the profile manager has begun to listen, so this handler is called behind its own.
  iOSEvents::ApplicationWillResignActiveEvent.Add(+[] { PlayerProfile::Active()->AddCash(5); });
  iOSEvents::PauseApp();
  EXPECT_EQ(StoredCash(), 5);
  // The pause has already saved 5. Closing must save again to reach 7.
  App::Closing.Add(+[] { PlayerProfile::Active()->AddCash(2); });
  game.Close();
  EXPECT_EQ(StoredCash(), 7);
}

TEST(ProfileManager, KeepsWhatTheFormerPlayerHadNotSaved) {
  TestPlayer game;
  game.ChangePlayer("ann7");
  game.Player().AddCash(5);
  // No step lies between the cash and this change, so the change of player itself has to save
  // ann7.
  game.ChangePlayer("bob8");
  EXPECT_EQ(game.Player().Name(), "bob8");
  EXPECT_EQ(game.Player().CashEarned, 0);
  game.ChangePlayer("ann7");
  EXPECT_EQ(game.Player().CashEarned, 5);
}

TEST(ProfileManager, GivesTheFirstCarOnceThereAreCars) {
  TestPlayer game;
  game.Profiles().GiveInitialCar();
  game.Profiles().GiveInitialCar();
  ASSERT_EQ(game.Player().CarsOwned.size(), 1u);
  // The same object, not an equal one: a change to the current car must show in the garage.
  EXPECT_EQ(game.Player().GetCurrentCar(), game.Player().CarsOwned[0]);
  game.Step();
  PlayerProfile stored("temp");
  ASSERT_TRUE(stored.Load());
  EXPECT_EQ(stored.GetCurrentCar()->StatusOf(eUpgradeType::TYRES).levelFitted, 5);
}

TEST(ProfileManager, LetsTheServersCopyReplaceTheFile) {
  TestPlayer game;
  game.Player().AddCash(100);
  game.Player().Save();
  // The server's copy is taken at 100, and the file then goes on to 101, so the two can be told
  // apart.
  PlayerProfileFile::WriteServerCopy("temp", *PlayerProfileFile::ReadBinaryFile("temp"));
  game.Player().AddCash(1);
  game.Player().Save();
  EXPECT_TRUE(PlayerProfileWeb::RecoveredProfileExists());
  ASSERT_TRUE(game.Profiles().LoadRecoveredProfile());
  EXPECT_EQ(game.Profiles().RecoveredProfile()->CashEarned, 100);

  game.Player().AddCash(1);  // would write the old one over it
  EXPECT_TRUE(PlayerProfileFile::InstallServerCopy("temp"));
  // Loaded before the next step, and without saving the player it replaces, whose cash stands at
  // 102.
  game.Profiles().LoadActiveProfile();
  PlayerProfileFile::DeleteServerCopy("temp");
  game.Step();
  EXPECT_EQ(StoredCash(), 100);
  EXPECT_EQ(game.Player().CashEarned, 100);
  EXPECT_FALSE(game.Profiles().LoadRecoveredProfile());
}

// ---- The copy on the server

class ProfileCopy : public testing::Test {
 protected:
  ProfileCopy() {
    // The shared pointer keeps each request alive, so that a test can answer it whenever it likes.
    WebRequest::Transport = [this](WebRequest& request) { mSent.push_back(request.shared_from_this()); };
    mGame.Systems().Add<WebRequestQueue>();
    UserManager::Instance().ResetState();
    UserManager::Instance().loggedIn = true;
  }
  // The cash makes the profile worth saving and one step writes it. The steps after the wait give
  // the upload its chance to go out.
  void SaveAndWait(int seconds) {
    mGame.Player().AddCash(1);
    mGame.Step();
    DeviceClock::Advance(TimeSpan::FromSeconds(seconds));
    mGame.Step(3);
  }

  TestPlayer mGame;
  std::vector<WebRequestPtr> mSent;
};

TEST_F(ProfileCopy, IsSentOnceAMinuteAtMost) {
  // 30 and 20 seconds make 50, too few; the next 20 make 70, and one request goes out.
  SaveAndWait(30);
  SaveAndWait(20);
  EXPECT_EQ(mSent.size(), 0u);
  SaveAndWait(20);
  ASSERT_EQ(mSent.size(), 1u);
  EXPECT_THAT(mSent[0]->Url, testing::EndsWith("/profile/"));
  // The server may set the interval: after this, 200 seconds are too few and 310 are enough.
  mSent[0]->Answer(200, R"({"profile_sync_freq":300})");
  mGame.Step(2);
  SaveAndWait(200);
  EXPECT_EQ(mSent.size(), 1u);
  SaveAndWait(110);
  EXPECT_EQ(mSent.size(), 2u);
}

TEST_F(ProfileCopy, OfTheServerIsKeptForThePlayerToChoose) {
  SaveAndWait(70);
  ASSERT_EQ(mSent.size(), 1u);
  // An answer that can't be decoded is dropped: no copy is kept and no confirmation sent, so the
  // next request is an ordinary upload.
  mSent[0]->Answer(200, R"({"profile_data":"no base64!"})");
  mGame.Step(2);
  EXPECT_FALSE(PlayerProfileWeb::RecoveredProfileExists());
  SaveAndWait(70);
  ASSERT_EQ(mSent.size(), 2u);
  // This one can be decoded. It is kept, and the game confirms it with a request of its own, the
  // third.
  mSent[1]->Answer(200, R"({"profile_data":"QUJD"})");
  mGame.Step(2);
  EXPECT_TRUE(PlayerProfileWeb::RecoveredProfileExists());
  ASSERT_EQ(mSent.size(), 3u);
  EXPECT_THAT(mSent[2]->Url, testing::EndsWith("/profile_confirmed/"));
  mSent[2]->Answer(200, "");
  SaveAndWait(70);  // ours waits until he has chosen
  EXPECT_EQ(mSent.size(), 3u);
}

}  // namespace

/*
 * Plays the accounts server against the user manager and checks what the game makes of each reply.
 * The fixture puts its own transport in place of the real one, so a login request ends up in mSent
 * instead of on the network. Start creates the game, which sends its first login at once; Answer
 * then signs a reply, gives it to the newest request and steps the game so that the reply takes
 * effect. Later logins in the same test need StartConnect first. What the user manager announces
 * on the way gathers in mHeard, in order.
 */
#include "net/user_manager.h"

#include <gmock/gmock.h>

#include "assets/asset_database_client.h"
#include "debug/signed_answer.h"
#include "engine/base/digest.h"
#include "net/player_profile_file.h"
#include "net/polled_network_state.h"
#include "net/web_request_queue.h"
#include "net/web_request_queue_ziz.h"
#include "online/server_account_connect_actions.h"
#include "platform/android_specific.h"
#include "profile/player_profile_web.h"
#include "support/test_player.h"
#include "ui/popups/pop_up_manager.h"
#include "ui/stack/scene_load_manager.h"
#include "ui/stack/vexa_screen_manager.h"

namespace {

using State = UserManager::RequestState;

// A game that starts while the test plays the accounts server.
class Login : public testing::Test {
 protected:
  // All of this has to be in place before Start, because the first login goes out while the
  // TestPlayer is being made. Keeping a shared pointer to each request lets a test answer it long
  // after the transport has returned.
  Login() {
    WebRequest::Transport = [this](WebRequest& request) { mSent.push_back(request.shared_from_this()); };
    UserManager::LoggedInEvent.Add({nullptr, [this] { mHeard += "in "; }});
    UserManager::LoginFailedEvent.Add({nullptr, [this] { mHeard += "failed "; }});
    UserManager::UserChangedEvent.Add({nullptr, [this] { mHeard += "changed "; }});
  }
  // What is passed as before prepares the device: accounts and profiles saved there are found by
  // the starting game.
  void Start(const std::function<void()>& before = [] {}) { mPlayer = std::make_unique<TestPlayer>(before); }

  // Where popups may interrupt the player.
  void ShowFrontend() {
    SceneObject& systems = mPlayer->Systems();
    systems.Add<SceneLoadManager>();
    systems.Add<VexaScreenManager>();
    systems.Add<WebRequestQueue>();
    systems.Add<WebRequestQueueZIZ>();
  }

  // What the last login carried, field by field, in the order in which it was sent.
  std::string Sent(size_t field) {
    // The form's values are compared only after FX, which gives the text that the tests expect,
    // such as "bob@x". At least one request must have been sent.
    return BasePlatform::ActivePlatform().FX(mSent.back()->Form.at(field).second);
  }
  // Answers only the newest request. The step is needed because the tests look at the result
  // straight afterwards.
  void Answer(const std::string& reply) {
    AnswerSigned(*mSent.back(), reply, eSigningType::Server_Accounts);
    mPlayer->Step();
  }
  UserManager& Users() { return UserManager::Instance(); }

  std::vector<WebRequestPtr> mSent;
  std::string mHeard;
  // Null until Start. Declared last, so it is destroyed first, while mSent and mHeard, which the
  // handlers write to, still exist.
  std::unique_ptr<TestPlayer> mPlayer;
};
// Positions in the login form, so their order matters: the first six are 0 to 5, and AssetsVersion
// is at 9.
enum Field { GcID, GcAlias, Username, Password, ProfileData, DeviceToken, AssetsVersion = 9 };

TEST_F(Login, IsRefusedInThisEditionAndTheGamePlaysOn) {
  // Replaces the fixture's transport, so it must come before Start sends the login.
  WebRequest::Transport = WebRequest::Refuse;
  Start();
  EXPECT_EQ(mPlayer->Player().Name(), "temp");
  EXPECT_EQ(mPlayer->PlayersAccount().Password, "kelvimun");
  mPlayer->Step(3);
  EXPECT_EQ(mHeard, "changed failed ");
  EXPECT_EQ(Users().requestState, State::ERROR);
  EXPECT_EQ(Users().error, "WebRequests not allowed");
  mPlayer->Player().AddGold(3);
  EXPECT_EQ(mPlayer->Player().GetCurrentGold(), 3);
  EXPECT_EQ(Accounts().Count(), 1);
}

TEST_F(Login, GivesANewPlayerHisName) {
  Start();
  // The player is called "temp" on the device, but that name isn't sent: the server gets an empty
  // name and password.
  EXPECT_EQ(Sent(Username), "");
  EXPECT_EQ(Sent(Password), "");
  mPlayer->Player().AddCash(5);
  mPlayer->PlayersAccount().Gold = 40;  // bought before the server knew him
  // The numbers arrive as strings. Gold stays at the local 40 although the server says 30, cash of
  // -7 ends as 0, and the nitrous count of 2 is taken over.
  Answer(R"({"username":"abcd42","password":"p","gold":"30","cash":"-7","supernitrous":"2","mpt":"token",
             "banned":"1","profile_sync_freq":"90"})");
  EXPECT_EQ(mHeard, "changed in ");
  const Account& account = mPlayer->PlayersAccount();
  EXPECT_EQ(account.Username, "abcd42");
  EXPECT_EQ(account.Gold, 40);
  EXPECT_EQ(account.Cash, 0);
  EXPECT_EQ(account.SuperNitrous, 2);
  EXPECT_TRUE(account.IsBanned);
  EXPECT_EQ(PlayerProfileWeb::SyncFrequencySeconds, 90);
  EXPECT_EQ(mPlayer->Player().Name(), "abcd42");
  // What he earned under the temporary name moves with him to the new one, and a profile file of
  // that name is written.
  EXPECT_EQ(mPlayer->Player().CashEarned, 5);
  EXPECT_TRUE(PlayerProfileFile::ProfileFileExists("abcd42"));
  EXPECT_EQ(Accounts().Find("abcd42")->MPToken, "token");
}

TEST_F(Login, BringsBackThePlayerOfThisDevice) {
  AndroidSpecific::GetAllGMailAddresses = [] { return std::vector<std::string>{"eve@x", "bob@x"}; };
  Start([] {
    Accounts accounts;
    // Only bob@x is both an address of this device and the id of an account. Neither ann@x nor the
    // empty id may be chosen.
    for (const auto& [name, id] : {std::pair("abcd42", "ann@x"), {"abcd43", "bob@x"}, {"abcd44", ""}}) {
      const AccountPtr account = accounts.NewAccount(name);
      account->Password = std::string("of ") + name;
      account->GCid = id;
      accounts.Save(account);
    }
    PlayerProfile bob("abcd43");
    // A value that a fresh profile wouldn't have, which shows later that this file was loaded and
    // that the server's profile didn't replace it.
    bob.CashEarned = 9;
    bob.Save();
  });
  EXPECT_EQ(mPlayer->Player().Name(), "abcd43");
  EXPECT_EQ(mPlayer->Player().CashEarned, 9);
  EXPECT_EQ(Sent(GcID), "bob@x");
  EXPECT_EQ(Sent(Password), "of abcd43");
  EXPECT_EQ(Sent(ProfileData), ToBase64(*PlayerProfileFile::ReadBinaryFile("abcd43")));
  EXPECT_EQ(Sent(AssetsVersion), std::to_string(AssetDatabaseClient::Instance().Data().GetVersion()));

  // The server has another profile of his: it waits for his choice.
  mPlayer->Systems().Add<WebRequestQueue>();
  Answer(R"({"username":"abcd43","password":"p","profile_data":"QUJD"})");
  EXPECT_TRUE(PlayerProfileWeb::RecoveredProfileExists());
  EXPECT_EQ(mPlayer->Player().CashEarned, 9);
}

TEST_F(Login, WithoutAProfilePlaysOnTheTemporaryAccount) {
  Start([] {
    Accounts accounts;
    // This account has no profile file, while abcd51 below has a profile but no account. So the
    // game plays as "temp" and yet logs in as abcd42.
    const AccountPtr account = accounts.NewAccount("abcd42");
    account->Password = "p";
    accounts.Save(account);
    PlayerProfile(std::string("abcd51")).Save();
  });
  EXPECT_EQ(mPlayer->Player().Name(), "temp");
  EXPECT_EQ(Sent(Username), "abcd42");
  // The server knows him by another name, under which he has played here before: that isn't written over.
  Answer(R"({"username":"abcd51","password":"p"})");
  EXPECT_EQ(mPlayer->Player().Name(), "temp");
  EXPECT_FALSE(Accounts().Find("abcd42"));

  // He is told before it is loaded.
  ShowFrontend();
  mPlayer->Step(2);
  const PopUp* popUp = PopUpManager::Instance()->GetCurrentPopUp();
  ASSERT_TRUE(popUp);
  EXPECT_EQ(popUp->BodyText, "TEXT_POPUP_USER_ID_NOT_ON_SERVER");
  std::vector<KickbackReason> kicks;
  GameSystems::KickBackToSafePlaceAndReload.Clear();  // nothing was booted here
  GameSystems::KickBackToSafePlaceAndReload.Add(nullptr,
                                                [&](KickbackReason reason) { kicks.push_back(reason); });
  // Confirming works at once, without a step: the kick is recorded and the profile of abcd51 is
  // loaded by the time it returns.
  popUp->ConfirmAction();
  EXPECT_EQ(kicks, std::vector{KickbackReason::OnUserChanged});
  EXPECT_EQ(mPlayer->Player().Name(), "abcd51");
}

TEST_F(Login, RefusesNamesThatWouldLeadToOtherFiles) {
  Start();
  for (const char* name : {"../../abcd", "", "a/b", "a.b"}) {
    // Each round needs a request of its own, since Answer takes the last one sent. A name becomes
    // part of a profile's file name, so one with a slash or dot, or an empty one, ends in an error
    // and the account stays "temp".
    Users().StartConnect();
    Answer(R"({"username":")" + std::string(name) + R"(","password":"p"})");
    EXPECT_EQ(Users().requestState, State::ERROR) << name;
    EXPECT_EQ(mPlayer->PlayersAccount().Username, "temp");
  }
}

TEST_F(Login, SaysWhyItFailed) {
  Start();
  // 503 and 403 have texts of their own, and 0 stands for no network. Other codes fall back on
  // their class: 502 gets the text for 500, and 404 the text for 400.
  const std::tuple<int, State, const char*> cases[] = {
      {503, State::ERROR_SERVICE_UNAVAILABLE, "TEXT_WEB_REQUEST_STATUS_CODE_503"},
      {403, State::ERROR_LOGIN_AUTHENTICATION, "TEXT_WEB_REQUEST_STATUS_CODE_403"},
      {0, State::ERROR_NO_NETWORK, "TEXT_WEB_REQUEST_STATUS_CODE_0"},
      {502, State::ERROR_SERVER_INTERNAL_ERROR, "TEXT_WEB_REQUEST_STATUS_CODE_500"},
      {404, State::ERROR_SERVER_INVALID_REQUEST, "TEXT_WEB_REQUEST_STATUS_CODE_400"}};
  for (const auto& [status, state, text] : cases) {
    Users().StartConnect();
    mSent.back()->Answer(status, "");
    mPlayer->Step();
    EXPECT_EQ(Users().requestState, state) << status;
    EXPECT_EQ(Users().error, text);
  }
  Users().StartConnect();
  // Properly signed, but without a user name, which counts as a failed login.
  Answer("{}");
  EXPECT_EQ(Users().error, "Server sent an empty response");
  EXPECT_FALSE(Users().loggedIn);
  EXPECT_EQ(mPlayer->PlayersAccount().Username, "temp");
}

// ---- What the server wants of the game

TEST_F(Login, LetsTheServerHaveItsSay) {
  Start();
  ShowFrontend();
  mPlayer->Systems().Add<ServerAccountConnectActions>();
  // A null button means that no popup is expected, so the unknown action 9 stays silent in spite
  // of its text. The update comes last, as it leaves the network state disconnected.
  const std::tuple<int, const char*, const char*, bool> cases[] = {
      {0, "", nullptr, true},  // nothing to say
      {0, "Hello", "TEXT_BUTTON_OK", true},
      {9, "Hello", nullptr, true},                           // from a later server
      {3, "Update!", "TEXT_BUTTON_GOTO_APP_STORE", false}};  // and nothing goes to the servers any more
  for (const auto& [action, text, button, isOnline] : cases) {
    Users().StartConnect();
    Answer(
        Format(R"({{"username":"abcd42","password":"p","client_action":"{0}","client_action_text":"{1}"}})",
               action, text));
    mPlayer->Step(2);
    const PopUp* popUp = PopUpManager::Instance()->GetCurrentPopUp();
    ASSERT_EQ(popUp != nullptr, button != nullptr) << action << text;
    if (popUp) {
      EXPECT_EQ(popUp->BodyText, text);
      EXPECT_EQ(popUp->ConfirmText, button);
      // Otherwise the next round would find this popup, and the silent action 9 would seem to have
      // shown one.
      PopUpManager::Instance()->KillPopUp();
    }
    EXPECT_EQ(PolledNetworkState::IsNetworkConnected(), isOnline);
  }

  ServerAccountConnectActions::Instance().OnDeviceOlderThanProfileVersion();
  EXPECT_TRUE(PopUpManager::Instance()->CurrentPopUpMatchesID(PopUpID::DeviceOlderThanProfileVersion));
}

}  // namespace

/*
 * Checks the two queues of web requests, the login they wait for, the server's clock and the
 * polling of the network. The fixture replaces the transport, so a request that would go out lands
 * in a list, and the test answers it by hand. Queues move on only when the game steps: a test
 * starts a call, steps to have it sent, answers, and steps again before the callback is heard.
 * Where durations matter, 60 steps make a second.
 */
#include <gmock/gmock.h>

#include "debug/signed_answer.h"
#include "net/polled_network_state.h"
#include "net/server_synchronised_time.h"
#include "net/user_manager.h"
#include "net/web_request_queue.h"
#include "net/web_request_queue_ziz.h"
#include "platform/android_platform.h"
#include "platform/ios_events.h"
#include "support/pretended_scenes.h"
#include "support/test_game.h"

COMPONENT(PretendedScenes)

namespace {

using Texts = std::vector<std::string>;

// Both queues, a player who is logged in, and a server whose answers the test gives.
class ServerCalls : public testing::Test {
 protected:
  // Sets the login by hand, since the queues hold their calls back until a user is logged in.
  ServerCalls() {
    auto* object = new SceneObject("Online");
    mUser = object->Add<UserManager>();
    mUser->ResetState();
    mUser->loggedIn = true;
    mUser->currentAccount->Username = "abcd42";
    mUser->currentAccount->MPToken = "token";
    mAccounts = object->Add<WebRequestQueue>();
    mRaces = object->Add<WebRequestQueueZIZ>();
    // Keeps a shared pointer to each request, so that a test can still answer one that its queue
    // has given up.
    WebRequest::Transport = [this](WebRequest& request) { mSent.push_back(request.shared_from_this()); };
  }

  // Writes what the callback gets as "name status content" with the error right behind it, so an
  // answered call without content reads "a 200 ", with the blank at its end.
  template <class Queue>
  void Start(Queue* queue, std::string name) {
    queue->StartCall(
        name, {}, {nullptr, [this, name](const std::string& content, const std::string& error, int status) {
                     mHeard.push_back(Format("{0} {1} {2}{3}", name, status, content, error));
                   }});
  }
  // Empties the list as it returns it: each check sees only what came since the one before.
  Texts Heard() { return std::exchange(mHeard, {}); }

  TestGame mGame;
  UserManager* mUser;
  WebRequestQueue* mAccounts;
  WebRequestQueueZIZ* mRaces;
  std::vector<WebRequestPtr> mSent;
  Texts mHeard;
};

TEST_F(ServerCalls, AreSignedAndScrambled) {
  JsonDict parameters;
  parameters.Set("uid", "42");
  parameters.Set("mpt", "token");
  parameters.Set("number", 3);  // no text: it is sent as an empty one
  mRaces->StartCall("ziz_utc", parameters, {});
  mGame.Step();
  const WebRequest& request = *mSent.at(0);
  EXPECT_EQ(request.Url, "https://0.0.0.0/ziz_utc/");
  BasePlatform& platform = BasePlatform::ActivePlatform();
  // Values are scrambled under numbered names in the order they were set, and "param" lists the
  // real names in that same order. The number 3 becomes an empty text but keeps its place.
  const WebRequest::Pairs form{{"d0", platform.TX("42")},
                               {"d1", platform.TX("token")},
                               {"d2", ""},
                               {"param", platform.TX(R"(["uid","mpt","number"])")}};
  EXPECT_EQ(request.Form, form);
  // The hash is made of the plain values joined together, "42" and "token" and the empty third,
  // not of the scrambled ones.
  EXPECT_EQ(request.Hash, platform.HMACSHA1_Hash("42token", eSigningType::Server_ZIZ));
  EXPECT_FALSE(request.SavesSession);
  EXPECT_EQ(request.Headers.back().first, "User-Agent");  // without a session there is no cookie

  // The blank has to be escaped in the cookie.
  mUser->webClient.SetSession("a b", "");
  parameters.Set("plain", "value");
  // A call made through the client itself keeps its names and values readable, and its hash is
  // made of the text passed last.
  const auto plain =
      mUser->webClient.StartFunctionCall(WebClient::Target::AndroidProd, "profile", parameters, "text");
  EXPECT_THAT(plain->Form, testing::Contains(std::pair("uid", "42")));
  EXPECT_THAT(plain->Headers, testing::Contains(std::pair("Cookie", "session=a%20b")));
  EXPECT_EQ(plain->Hash, platform.HMACSHA1_Hash("text", eSigningType::Server_Accounts));
}

TEST_F(ServerCalls, TakeOnlySignedAnswers) {
  // The expected texts are regular expressions, where a dot stands for a brace or bracket. A 200
  // that isn't signed with the right key, or isn't a dictionary, is turned into 406; a status that
  // is an error already comes through unchanged; an answer that is one character too long ends
  // with 0.
  const std::pair<std::function<void(WebRequest&)>, std::string> cases[] = {
      {[](WebRequest& request) { AnswerSigned(request, "{}", eSigningType::Server_ZIZ); }, "ziz_x 200 .}"},
      {[](WebRequest& request) { AnswerSigned(request, "{}", eSigningType::Server_Accounts); },
       "ziz_x 406 .*hash mismatch in response"},
      {[](WebRequest& request) { request.Answer(200, "{}"); }, "ziz_x 406 .}hash mismatch in response"},
      {[](WebRequest& request) { request.Answer(200, "[1]"); },
       ".*406 .1.invalid response, not a json dictionary"},
      {[](WebRequest& request) { request.Answer(200, "<html>"); }, ".*406 .*not a json dictionary"},
      {[](WebRequest& request) { request.Answer(503, "busy"); }, "ziz_x 503 busy"},
      {[](WebRequest& request) { request.Answer(200, std::string(WebRequest::kLongestAnswer + 1, ' ')); },
       "ziz_x 0 The answer is too long"}};
  for (const auto& [answer, heard] : cases) {
    Start(mRaces, "ziz_x");
    mGame.Step();
    answer(*mSent.back());
    mGame.Step();
    EXPECT_THAT(Heard(), testing::ElementsAre(testing::ContainsRegex(heard)));
  }
}

TEST_F(ServerCalls, RunOneByOneInOrder) {
  Start(mAccounts, "a");
  mGame.Step();
  // The first "a" is under way and can't be replaced. Of these four, one "a" and one "b" remain
  // waiting, so three calls are heard in all.
  for (const char* name : {"a", "b", "a", "b"})
    Start(mAccounts, name);  // each replaces one that hasn't begun
  mGame.Step(5);
  // Even after several steps nothing more was sent, because the first has no answer yet.
  EXPECT_EQ(mSent.size(), 1u);
  while (mAccounts->IsBusy()) {
    mSent.back()->Answer(200, "");
    mGame.Step(2);
  }
  EXPECT_EQ(Heard(), (Texts{"a 200 ", "a 200 ", "b 200 "}));
}

TEST_F(ServerCalls, AreGivenUpOnceEach) {
  for (const char* name : {"a", "b"}) Start(mAccounts, name);
  for (const char* name : {"ziz_a", "ziz_b", "ziz_a"}) Start(mRaces, name);
  mGame.Step();
  // With false, the call under way keeps its place in the queue until it ends, but its callback
  // won't be heard. It and "ziz_b" make the count of 2.
  mRaces->RemoveItems("ziz_a", false);  // the one under way ends silently
  EXPECT_TRUE(mRaces->IsBusyWith("ziz_a"));
  EXPECT_TRUE(mRaces->IsQueued("ziz_b"));
  EXPECT_EQ(mRaces->QueueCount(), 2);
  // A change of user empties both queues within this call: the callbacks come with status 0 before
  // any further step.
  UserManager::UserChangedEvent();
  EXPECT_EQ(Heard(), (Texts{"a 0 WebRequestQueue::ResetQueue() abandoned request 'a'",
                            "b 0 WebRequestQueue::ResetQueue() abandoned request 'b'",
                            R"(ziz_b 0 WebRequestQueueZIZ::ResetQueue() abandoned request "ziz_b")"}));
  // Answers that arrive after their calls were given up must not reach a callback a second time.
  for (const WebRequestPtr& request : mSent) request->Answer(200, "");
  mGame.Step(3);
  EXPECT_TRUE(Heard().empty());
  Start(mRaces, "ziz_a");
  mGame.Step();
  // With true, the one under way goes as well.
  mRaces->RemoveItems("ziz_a", true);
  EXPECT_EQ(mRaces->QueueCount(), 0);
}

TEST_F(ServerCalls, AreRefusedInThisEdition) {
  WebRequest::Transport = WebRequest::Refuse;
  Start(mRaces, "ziz_a");
  mGame.Step(2);
  EXPECT_EQ(Heard(), (Texts{"ziz_a 2 WebRequests not allowed"}));
  EXPECT_EQ(mRaces->LastStatus, 2);
  // The refusal is remembered for about 30 seconds: it still stands after 29 and is gone after 31.
  mGame.Step(29 * 60);
  EXPECT_EQ(mRaces->LastStatus, 2);
  mGame.Step(2 * 60);
  EXPECT_EQ(mRaces->LastStatus, 200);
}

TEST_F(ServerCalls, WaitForTheLoginTheNetworkAndTheFrontend) {
  using State = UserManager::RequestState;
  auto* scenes = (new SceneObject("Scenes"))->Add<PretendedScenes>();
  // This call stays in the queue during the whole test; what changes is the reason why it can't go
  // out.
  Start(mAccounts, "a");

  mUser->loggedIn = false;
  mUser->requestState = State::ERROR_NO_NETWORK;
  mGame.Step();
  // The error is cleared at once, but the queue still counts as offline. The next login starts
  // only after more than 4 and at most about 6 seconds.
  EXPECT_EQ(mUser->requestState, State::OK);
  EXPECT_TRUE(mAccounts->IsOffline());
  mGame.Step(4 * 60);
  EXPECT_EQ(mUser->requestState, State::OK);
  mGame.Step(2 * 60);
  EXPECT_EQ(mUser->requestState, State::WAIT);  // it logs in again
  mUser->loggedIn = true;
  // Only what is sent from here on counts for the checks below.
  mSent.clear();

  scenes->BeIn(SceneLoadManager::Scene::Race);
  mGame.Step(2);
  EXPECT_TRUE(mSent.empty());
  // The scene would allow sending now, so the missing network alone has to hold the call back.
  scenes->BeIn(SceneLoadManager::Scene::Frontend);
  PolledNetworkState::ForceOffline();
  mGame.Step(2);
  EXPECT_TRUE(mSent.empty());
}

TEST_F(ServerCalls, EndASessionThatTheServerHasForgotten) {
  Start(mAccounts, "a");
  mGame.Step();
  // The queue doesn't just report a 401: the user manager goes back to waiting for a login.
  mSent.back()->Answer(401, "");
  mGame.Step(2);
  EXPECT_EQ(mUser->requestState, UserManager::RequestState::WAIT);
}

// ---- The server's clock

class ServerClock : public ServerCalls {
 protected:
  ServerClock() { ServerSynchronisedTime::Create(); }
  // One step is enough to send the question if the queue is free. If another is under way, the new
  // one waits.
  void Ask() {
    mTime.RequestServerTime(
        {nullptr, [this](bool valid, DateTime) { mHeard.push_back(valid ? "valid" : "invalid"); }});
    mGame.Step();
  }
  // Answers the request sent last, which needn't belong to the latest question, and steps once so
  // that the callback runs.
  void Answer(const std::string& payload) {
    AnswerSigned(*mSent.back(), payload, eSigningType::Server_ZIZ);
    mGame.Step();
  }

  ServerSynchronisedTime& mTime = ServerSynchronisedTime::Instance();
};

TEST_F(ServerClock, RunsOnFromTheServersAnswer) {
  // Until the server has answered, the device's own time is used.
  EXPECT_EQ(mTime.GetDateTime(), VexaDateTime::UtcNow());
  Ask();
  Answer(R"({"utc":1435683900})");
  EXPECT_EQ(Heard(), Texts{"valid"});
  DeviceClock::Set(DeviceClock::UtcNow().AddDays(3));  // a player who turns the device's clock gains nothing
  DeviceClock::Advance(TimeSpan::FromHours(8));        // but the device may have slept
  // The answer means 17:05 on 30 June 2015, and the 8 hours that passed make it 1:05 on 1 July.
  // The 3 days by which the clock was set don't count. The minute of tolerance leaves room for
  // time that runs during the test.
  const DateTime told(2015, 7, 1, 1, 5);
  EXPECT_GE(mTime.GetDateTime(), told);
  EXPECT_LT(mTime.GetDateTime(), told.AddSeconds(60));

  // The offset alone changes nothing; it is added only once AdjustServerTime is set as well.
  VexaDateTime::LocalTimeDelta = TimeSpan::FromHours(1);
  EXPECT_LT(mTime.GetDateTime(), told.AddSeconds(60));
  VexaDateTime::AdjustServerTime = true;
  EXPECT_GE(mTime.GetDateTime(), told.AddHours(1));

  EXPECT_FALSE(mTime.RequestServerTime());  // it is known
  // Time spent in the background can't be vouched for, so pausing drops the server's time and
  // resuming asks for it again by itself.
  iOSEvents::PauseApp();
  EXPECT_FALSE(mTime.ServerTimeValid());
  iOSEvents::ResumeApp();
  EXPECT_TRUE(mTime.RequestInProgress());
}

TEST_F(ServerClock, TakesNothingButATime) {
  // A number written as a text is refused too, as are a missing value, a list and an empty answer.
  // Each still calls back, so whoever asked isn't left waiting.
  for (const char* payload : {R"({"utc":"1435683900"})", "{}", "[]", ""}) {
    Ask();
    Answer(payload);
    EXPECT_EQ(Heard(), Texts{"invalid"}) << payload;
  }
  Ask();
  // This is the first second of 2100, more than a signed 32-bit number can hold.
  Answer(R"({"utc":4102444800})");  // beyond 2038
  EXPECT_EQ(Heard(), Texts{"valid"});
  EXPECT_EQ(mTime.GetDateTime().Year(), 2100);
}

TEST_F(ServerClock, AnswersTheLatestQuestionOnly) {
  Ask();
  Ask();
  // The first question is still the one under way, so it gets this answer. It is dropped without a
  // callback, and the next step sends the second.
  Answer(R"({"utc":1})");  // to a question that was replaced
  EXPECT_TRUE(Heard().empty());
  mGame.Step();
  Answer(R"({"utc":1435683900})");
  EXPECT_EQ(Heard(), Texts{"valid"});
  EXPECT_EQ(mTime.GetDateTime().Year(), 2015);
}

TEST_F(ServerClock, IsNotAskedForWithoutANetwork) {
  PolledNetworkState::ForceOffline();
  EXPECT_FALSE(mTime.RequestServerTime());
  // The refusal comes before anything is queued, so no question is left to go out later.
  EXPECT_EQ(mRaces->QueueCount(), 0);
}

// ---- The network

TEST_F(ServerCalls, AskForTheNetworkEveryTwoSeconds) {
  // Both are static because a local class can't use the ordinary variables of the function around
  // it.
  static int asked = 0;
  static auto state = BasePlatform::eReachability::WIFI;
  struct Device : AndroidPlatform {
    eReachability GetReachability() override { return ++asked, state; }
  };
  BasePlatform::SetActivePlatform(std::make_unique<Device>());
  PolledNetworkState::JustWentOffline.Add({nullptr, [this] { mHeard.push_back("offline"); }});
  PolledNetworkState::JustCameOnline.Add({nullptr, [this] { mHeard.push_back("online"); }});
  // Slightly more than two seconds, so that at least one poll falls within them. Nothing is
  // reported, since the network was taken as connected from the start.
  mGame.Step(125);
  EXPECT_TRUE(PolledNetworkState::IsNetworkConnected());
  const int askedBefore = asked;
  state = BasePlatform::eReachability::OFFLINE;
  // Four seconds hold exactly two polls, wherever in the interval they begin.
  mGame.Step(240);
  EXPECT_FALSE(PolledNetworkState::IsNetworkConnected());
  EXPECT_EQ(asked - askedBefore, 2);
  state = BasePlatform::eReachability::WWAN;
  mGame.Step(125);
  // Forcing twice reports "offline" once. The device still says WWAN during the steps that follow,
  // but no "online" comes: what was forced outweighs the poll.
  PolledNetworkState::ForceOffline();
  PolledNetworkState::ForceOffline();
  mGame.Step(125);
  EXPECT_EQ(Heard(), (Texts{"offline", "online", "offline"}));
}

}  // namespace

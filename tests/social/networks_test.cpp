/*
 * Plays the part of the social networks around a running game and checks what the player is paid,
 * shown and made to send. A fake platform becomes the active one and writes outgoing calls down as
 * lines, while the tests raise the networks' answers by hand through iOSEvents or Resolve. The
 * picture tests also put a table of answers in place of the web. Sent() and Heard() empty the list
 * they return, so an expectation covers what has happened since the last look, and moving one
 * changes what its neighbours see.
 */
#include <gmock/gmock.h>

#include "economy/fuel_manager.h"
#include "engine/base/file.h"
#include "online/replays/player_info.h"
#include "platform/android_platform.h"
#include "platform/ios_events.h"
#include "profile/player_profile.h"
#include "profile/topics/player_sharing.h"
#include "social/google_play_games_controller.h"
#include "social/services/game_center_binding.h"
#include "social/services/picture_request.h"
#include "social/social_controller.h"
#include "social/social_utils.h"
#include "support/on_screen.h"
#include "support/played_game.h"
#include "support/servers/scripted_play_games.h"
#include "ui/popups/pop_up_manager.h"
#include "ui/stack/screens/home_screens.h"
#include "ui/stack/vexa_screen_manager.h"
#include "widgets/pictures/avatar_picture.h"

namespace {

using Social = SocialController;
using Lines = std::vector<std::string>;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::StartsWith;

// A device on which both networks are there. It notes what is sent.
class Connected : public AndroidPlatform {
 public:
  using Text = const std::string&;

  Lines Sent;
  // Zero means that the tweet has no result yet. In these tests 1 ends it well and -1 ends it
  // without a reward.
  int Resolution = 0;

 private:
  // The comma makes the whole expression true, so an override that must return bool notes the call
  // and reports success at once.
  bool Note(Text line) { return Sent.push_back(line), true; }
  void Alert(Text message) override { Note("alert " + message); }
  bool ShareImage(Text contents, Text, Text image) override { return Note("share " + contents); }
  bool ShareText(Text, Text contents, Text, Text) override { return Note("share " + contents); }
  bool PostToFacebook(Text name, Text, Text description, Text, Text) override {
    return Note("post " + name + " " + description);
  }
  void SendFacebookAppRequest(Text) override { Note("request"); }
  void GetFacebookFriendProfilePic(Text id) override { Note("picture " + id); }
  // The logout event is raised inside the call, so the controller hears of it without another step
  // of the game.
  void FacebookLogout() override { iOSEvents::fbDidLogoutEvent(); }
  bool CanSendTweet() override { return true; }
  bool SendTweet(Text contents, Text, Text) override { return Note("tweet " + contents); }
  // A result is handed out once and falls back to 0, or the next tweet would end with the result
  // of the last one.
  int TweetGetResolution() override { return std::exchange(Resolution, 0); }
};

class Networks : public testing::Test {
 protected:
  Networks() {
    // Start-up and its notices are over before the platform is swapped, so nothing they send can
    // end up in Sent.
    EXPECT_TRUE(game.Reach(ScreenID::Home));
    game.CloseNotices();
    BasePlatform::SetActivePlatform(std::make_unique<Connected>());
  }

  // The cast holds as long as no test makes another platform the active one after the constructor.
  Connected& Device() { return static_cast<Connected&>(BasePlatform::ActivePlatform()); }
  Lines Sent() { return std::exchange(Device().Sent, {}); }
  // The result waits to be polled through TweetGetResolution; the two steps leave the game time to
  // fetch it and act on it.
  void Resolve(int resolution) {
    Device().Resolution = resolution;
    game.Step(2);
  }

  PlayedGame game;
};

TEST_F(Networks, PayNoGoldForASignInThatNeverWas) {
  const int gold = Player().GetCurrentGold();
  Social::SetFacebookDisabled(false);
  VexaScreenManager::Instance()->RefreshTopScreen();
  // Gives a sign-in that the refreshed screen might start the time to show itself before the gold
  // is compared.
  game.Wait(1);
  EXPECT_FALSE(Social::LoggedIntoFacebook);
  EXPECT_FALSE(BasePlatform::ActivePlatform().PerformFacebookSSO({}));
  EXPECT_EQ(Player().GetCurrentGold(), gold);
  // The gold hangs on this event, not on the attempt before it, which returned false.
  iOSEvents::fbDidLogin();
  EXPECT_GT(Player().GetCurrentGold(), gold);
}

TEST_F(Networks, PostAStoryAtTheSignInThatSucceeds) {
  Social::ShareNewCar(SharePlatform::Facebook, "Saetta");
  Social::InitiateFacebookAppRequest();
  // The story and the request were both asked for while signed out. A failed sign-in shows the
  // pop-up but must not drop them: they are still waiting for the next one.
  iOSEvents::fbDidNotLoginEvent(2);
  EXPECT_EQ(PopUpTitle(), "TEXT_FACEBOOK_DISABLED_TITLE");
  EXPECT_THAT(Sent(), IsEmpty());
  // Signing in three times proves that what was waiting goes out once and isn't repeated. The
  // request leaves before the story, though it was asked for after it.
  for (int signIns = 0; signIns < 3; ++signIns) iOSEvents::fbDidLogin();
  EXPECT_THAT(Sent(), ElementsAre("request", "post A new car New in my garage in Vexa: the Saetta."));
  iOSEvents::fbPostDialogueSucceededEvent();
  EXPECT_EQ(Player().Sharing().CumulativeFBPosts, 1);

  Social::ShareRaceWon(SharePlatform::Facebook, "Flint");
  // Asked for before the first story has reported its end, so just the one about Flint goes out.
  Social::ShareProfile(SharePlatform::Facebook);
  EXPECT_THAT(Sent(), ElementsAre(HasSubstr("beaten Flint")));
}

TEST_F(Networks, KnowThePlayerUntilAFailedRequestSignsHimOut) {
  iOSEvents::fbDidLogin();
  iOSEvents::fbGotUserInfoEvent(R"({"id":"7","name":"Robin Sample"})");
  // Unreadable user info must leave the name from the line above in place.
  iOSEvents::fbGotUserInfoEvent("{broken");
  // The bare 3 at the end is no permission record; it has to be passed over without losing the two
  // before it.
  iOSEvents::fbGotUserPermissionsEvent(
      R"({"data":[{"permission":"email","status":"granted"},{"permission":"friends","status":"declined"},3]})");
  EXPECT_EQ(Player().DisplayName(), "Robin Sample");
  EXPECT_EQ(Player().PreferredAvatarType, eAvatarType::FACEBOOK_AVATAR);
  EXPECT_TRUE(Social::GrantedFacebookPermissions().Granted("email"));
  // A list counts as granted when all its names are: "email" is, "friends" was declined, so the
  // answer is no.
  EXPECT_FALSE(Social::GrantedFacebookPermissions().Granted(Lines{"email", "friends"}));

  // Put up first, so that the error pop-ups have something to cover and to give back when they are
  // confirmed.
  PopUpManager::Instance()->TryShowPopUp(PopUp::Named("Home/QuitApp"));
  // The order matters: -1009 leaves him signed in, which can be seen only before 5 signs him out.
  for (const int error : {-1009, 5}) {
    iOSEvents::fbRequestFailedEvent(error);
    ASSERT_TRUE(game.ReachPopUp());
    EXPECT_EQ(Social::LoggedIntoFacebook, error == -1009);
    game.Confirm();
    EXPECT_EQ(PopUpTitle(), "TEXT_BUTTON_QUIT") << "it is back";
  }
  EXPECT_EQ(Social::GetFacebookID(), "");
}

TEST_F(Networks, PayForThreeTweetsUntilADayAfterTheLast) {
  EXPECT_FALSE(Social::TrySendTweet("hello"));
  EXPECT_THAT(Sent(), ElementsAre(StartsWith("alert Twitter is switched off")));
  Social::SetTwitterDisabled(false);
  // Traced in hours from the start: the failure at 0 pays nothing, then 0, 10 and 20 are paid. At
  // 30 the first reward is over a day old, but the last is only 10 hours old, so nothing is paid.
  // At 45 the last reward is 25 hours old and cash flows again; the unpaid tweet at 30 did not
  // restart the wait.
  const struct {
    int HoursLater, Resolution, Cash;
  } tweets[] = {{0, -1, 0}, {0, 1, 10}, {10, 1, 10}, {10, 1, 10}, {10, 1, 0}, {15, 1, 10}};
  for (const auto& tweet : tweets) {
    game.LeaveFor(tweet.HoursLater * 3600);
    const int cash = Player().GetCurrentCash();
    Social::ShareTierUp(SharePlatform::Twitter, "2");
    Social::ShareInvite(SharePlatform::Twitter);  // while the first is open: nobody hears of its end
    game.Step(3);
    // Three steps without a result must not end the tweet; Resolve then ends it, whether it went
    // well or not.
    EXPECT_TRUE(Social::IsSendingTweet());
    Resolve(tweet.Resolution);
    EXPECT_FALSE(Social::IsSendingTweet());
    EXPECT_EQ(Player().GetCurrentCash() - cash, tweet.Cash);
  }
  // Six rows less the one that failed: an unpaid tweet still counts, and the invitations that were
  // turned away don't.
  EXPECT_EQ(Player().Sharing().CumulativeTweets, 5);
}

TEST_F(Networks, GiveFuelForThreeInvitationsADay) {
  Social::SetTwitterDisabled(false);
  const auto invitationBringsFuel = [&] {
    VexaScreenManager::Instance()->PushScreen(ScreenID::SocialInvite);
    EXPECT_TRUE(game.Reach(ScreenID::SocialInvite));
    VexaScreenManager::Instance()->ActiveScreen()->Call("OnTwitterButton");
    VexaScreenManager::Instance()->SwapScreen(ScreenID::Stats);  // he needn't wait there until it is sent
    EXPECT_TRUE(game.Reach(ScreenID::Stats));
    // Emptied just before the result comes in, so that any fuel found afterwards was brought by
    // this invitation.
    FuelManager::Instance().EmptyTank();
    Resolve(1);
    // The fourth invitation must end in a pop-up too, though it brings no fuel.
    EXPECT_TRUE(game.ReachPopUp());
    game.CloseNotices();
    return Player().GetFuel() > 0;
  };
  // The first three bring fuel and the fourth doesn't; 25 hours later the allowance is back.
  for (const bool brings : {true, true, true, false}) EXPECT_EQ(invitationBringsFuel(), brings);
  game.LeaveFor(25 * 3600);
  EXPECT_TRUE(invitationBringsFuel());
}

TEST_F(Networks, GiveFuelToWhoFollows) {
  FuelManager::Instance().EmptyTank();
  // The plus turns the lambda, which captures nothing, into a plain function pointer. Following is
  // settled by the same poll as a tweet, and since the tank starts empty, the 10 below is the
  // award alone.
  Social::PerformFollowUsOnTwitter(+[](bool follows) {
    if (follows) SocialUtils::ShowTwitterFollowFuelAwardPopUp();
  });
  Resolve(1);
  ASSERT_TRUE(game.ReachPopUp());
  game.Confirm();
  EXPECT_EQ(Player().GetFuel(), 10);
  EXPECT_TRUE(Player().Sharing().HasFollowedUsOnTwitter);
}

TEST_F(Networks, ChooseTheWordsForASnapshotByWhatIsNew) {
  // The braces belong to the decal's name and must come out as they are, not be filled in as a
  // placeholder when the sentence is formatted.
  Social::SetNewSocialNagTrigger(SocialTriggers::NewDecal, "Flames {1}");
  Social::ShareSnapshot("");
  Player().GiveCar("LanciaStratos", 0, 0, false, false);
  Player().SetCurrentlySelectedCarDBKey("LanciaStratos");
  // The decal's news was used up by the first snapshot. With only the body at level 5 the words
  // are the ordinary ones; once the tyres are there too, the car is a wreck restored.
  for (const eUpgradeType type : {eUpgradeType::BODY, eUpgradeType::TYRES}) {
    Player().SetUpgradeLevelOwned(type, 5);
    Player().SetUpgradeLevelFitted(type, 5);
    Social::ShareSnapshot("");
  }
  // Words of his own go out unchanged, whatever else is new.
  Social::ShareSnapshot("Mine");
  Social::SendLeagueWonTweet("SILVER");
  EXPECT_THAT(Sent(),
              ElementsAre("share My new look in Vexa: Flames {1}.", "share This is what I drive in Vexa.",
                          "share From a wreck to this: my Saetta in Vexa.", "share Mine",
                          HasSubstr("Silver League")));
}

// ---- Pictures of players

class ProfilePictures : public Networks {
 protected:
  ProfilePictures() {
    // A URL missing from the table yields nullopt, which stands for an answer that is still on its
    // way, not for a failure. The URL is noted either way.
    PictureRequest::Transport = [this](const std::string& url) -> std::optional<PictureRequest::Answer> {
      asked.insert(url);
      return web.contains(url) ? std::optional(web[url]) : std::nullopt;
    };
    // Loads the file back from the cache, so a line in heard proves that a readable picture was
    // stored, not just that the event came.
    const auto got = [this](const std::string& id, const std::string& path) {
      heard.push_back(Format("{0} is {1} wide", id, Social::LoadProfilePicFromCache(path)->Width()));
    };
    Social::fbGotProfilePicEvent.Add(nullptr, got);
    GooglePlayGamesController::PlayerPhotoLoaded.Add(nullptr, got);
    Social::fbGotProfilePicFailedEvent.Add(nullptr,
                                           [this](const std::string&) { heard.emplace_back("failed"); });
    GooglePlayGamesController::PlayerPhotoLoadFailed.Add(
        nullptr, [this](const std::string&, const std::string&) { heard.emplace_back("failed"); });
    iOSEvents::fbDidLogin();
  }

  // Doubled braces come out of Format as single ones, which leaves {0} and {1} as the places for
  // the id and the URL.
  void AnswerRecord(const std::string& id, const std::string& url) {
    iOSEvents::fbGotFriendProfilePicEvent(
        id, Format(R"({{"id":"{0}","picture":{{"data":{{"is_silhouette":false,"url":"{1}"}}}}}})", id, url));
  }
  Lines Heard() { return std::exchange(heard, {}); }

  // Must stay above web, whose initial entry copies it: members are initialised in the order of
  // their declaration. The width of 8 is how the tests recognise this picture.
  const std::string picture = Image(8, 8, Colours::White).ToPng();
  std::map<std::string, PictureRequest::Answer> web{{"https://p/a_n.png", {"", picture}}};
  std::set<std::string> asked;
  Lines heard;
};

TEST_F(ProfilePictures, AreFetchedOnceAndTheOldestMakeRoom) {
  // The leading zero keeps the fillers apart from the real picture: 07_fb.png is not the file of
  // player 7.
  for (int number = 0; number < 100; ++number)
    WriteFile(Format("{0}/0{1}_fb.png", Social::FriendsPicsPath(), number), "");
  EXPECT_TRUE(Social::GetPlayerProfilePic("", "7", "G:1", "g1"));
  // The table knows a_n.png but not a_q.png, so this succeeds only if the ending is changed before
  // the picture is fetched.
  AnswerRecord("7", "https://p/a_q.png");
  // Answered from the cache: the picture is heard of a second time, yet the platform was asked for
  // it once.
  EXPECT_TRUE(Social::CheckForFacebookProfilePicInCache("7"));
  EXPECT_THAT(Sent(), ElementsAre("picture 7"));
  EXPECT_THAT(Heard(), ElementsAre("7 is 8 wide", "7 is 8 wide"));
  // A hundred fillers and one picture would make 101, so old files were deleted to make room.
  EXPECT_EQ(ListFiles(Social::FriendsPicsPath()).size(), 98u);
}

TEST_F(ProfilePictures, ThatDontArriveAreFailuresAndLeaveNoFile) {
  web["https://p/gone"] = {"Status 404", ""};
  web["https://p/page"] = {"", "<html>"};
  AnswerRecord("1", "https://p/gone");
  AnswerRecord("2", "https://p/page");
  // The picture itself could be fetched, but the record doesn't say whether it is a silhouette,
  // and that is enough to fail.
  iOSEvents::fbGotFriendProfilePicEvent("3", R"({"id":"3","picture":{"data":{"url":"https://p/a_n.png"}}})");
  iOSEvents::fbGotFriendProfilePicEvent("4", R"({"id":"4","picture":5})");
  AnswerRecord("5", "https://p/slow");
  // Four failures are in by now while the fifth request is still open. It is given up between 7.5
  // and 9 seconds.
  game.Wait(7.5f);
  EXPECT_EQ(Heard(), Lines(4, "failed"));
  game.Wait(1.5f);
  EXPECT_THAT(Heard(), ElementsAre("failed"));
  EXPECT_THAT(ListFiles(Social::FriendsPicsPath()), IsEmpty());
}

TEST_F(ProfilePictures, ComeToTheAvatarThatAskedAndAHelmetToTheOther) {
  const auto avatarOf = [](const char* id) {
    AvatarPicture* avatar = (new SceneObject("Avatar"))->Add<AvatarPicture>();
    PlayerInfo card;
    card.FacebookID = id;
    avatar->SetAvatarPictureToPreferredAvatar(card);
    return avatar;
  };
  const AvatarPicture *first = avatarOf("7"), *second = avatarOf("8");
  // The answer for 7 must reach the first avatar and leave the second waiting; only its own
  // failure gives that one the helmet.
  AnswerRecord("7", "https://p/a_q.png");
  EXPECT_EQ(first->AvatarTexture()->Width(), 8);
  EXPECT_TRUE(second->IsWaitingForPicture());
  iOSEvents::fbGotFriendProfilePicFailedEvent("8");
  EXPECT_EQ(second->AvatarTexture()->Path(), "VexaAvatars/avatar_v1");
}

TEST_F(ProfilePictures, NeverLeadOutOfTheirFolderOrOffTheWeb) {
  // Signed in, so that the refusal below is due to the ids and not to a missing sign-in.
  ScriptedPlayGames::Install().IsSignedIn = true;
  EXPECT_FALSE(Social::GetPlayerProfilePic("", "../../me", "", "a?key=b"));
  AnswerRecord("../escape", "https://p/a_n.png");
  // The id is fine here but the URL isn't a web address; asked stays empty because it is turned
  // down before the transport is called.
  AnswerRecord("6", "file:///etc/passwd");
  EXPECT_FALSE(Social::CheckForGooglePlusProfilePicInCache("../escape"));
  EXPECT_FALSE(Social::CheckForGameCenterProfilePicInCache("G"));
  EXPECT_EQ(Heard(), Lines(3, "failed"));
  EXPECT_THAT(asked, IsEmpty());
  EXPECT_THAT(Sent(), IsEmpty());
}

TEST_F(ProfilePictures, OfTheGamePlatformsComeByTheirOwnWays) {
  ScriptedPlayGames::Install().IsSignedIn = true;
  // Two fetches: the person's record names the image, whose size is raised from 50 to 200 before
  // it is fetched. The record of g2 names none, so its failure is heard before the picture of g1,
  // though g1 was asked for first.
  web["https://0.0.0.0/plus/v1/people/g1?key="] = {"", R"({"image":{"url":"https://p/g.jpg?sz=50"}})"};
  web["https://0.0.0.0/plus/v1/people/g2?key="] = {"", "{}"};
  web["https://p/g.jpg?sz=200"] = {"", picture};
  for (const char* id : {"g1", "g2"}) EXPECT_TRUE(Social::GetPlayerProfilePic("", "", "", id));
  game.Step(3);
  EXPECT_THAT(Heard(), ElementsAre("failed", "g1 is 8 wide"));

  // The file carries the bare number, so the lookup has to drop the "G:" from the id.
  WriteFile(Social::FriendsPicsPath() + "/123_large_gc.png", picture);
  EXPECT_TRUE(Social::CheckForGameCenterProfilePicInCache("G:123"));
}

}  // namespace

#include <gmock/gmock.h>

#include "boot/obb_checker.h"
#include "engine/base/log.h"
#include "engine/object/frame.h"
#include "engine/object/scenes.h"
#include "engine/object/world.h"
#include "platform/android_specific.h"
#include "platform/default_stub_platform.h"
#include "platform/ios_events.h"
#include "platform/keychain.h"
#include "platform/native_to_cs_callback.h"
#include "platform/spare/orientation_manager.h"
#include "profile/topics/player_sharing.h"
#include "support/test_player.h"

namespace {

using Texts = std::vector<std::string>;

class Platform : public testing::Test {
 protected:
  TestGame mGame;
  BasePlatform& mPlatform = BasePlatform::ActivePlatform();
};

TEST_F(Platform, AnswersAsTheDesktopDoes) {
  using State = BasePlatform::eReachability;
  for (const auto& [answer, state] : {std::pair{0, State::OFFLINE},
                                      {1, State::WWAN},
                                      {2, State::WIFI},
                                      {3, State::OFFLINE},
                                      {-1, State::OFFLINE}}) {
    DesktopActivity::Answer("getReachability", [answer = answer] { return answer; });
    EXPECT_EQ(mPlatform.GetReachability(), state) << answer;
  }
  EXPECT_THROW(DesktopActivity::Call<std::string>("getReachability"),
               std::logic_error);  // it answers a number
  EXPECT_THROW(DesktopActivity::Call("noSuchThing"), std::logic_error);

  setenv("LANGUAGE", "de_AT.UTF-8:fr", 1);
  EXPECT_EQ(mPlatform.GetLanguages(1), "de_AT");
  EXPECT_EQ(mPlatform.GetLanguages(3), "de_AT,fr");
  EXPECT_EQ(BasePlatform().GetLanguages(3), "en,x2,x1");
}

TEST_F(Platform, SaysOnceThatAnEmailWasSent) {
  DesktopActivity::Answer("SendEmail", [](std::string, std::string) { return true; });
  EXPECT_TRUE(mPlatform.SendEmail("text", "subject"));
  EXPECT_TRUE(mPlatform.GetSendEmailSuccessful());
  EXPECT_FALSE(mPlatform.GetSendEmailSuccessful());
}

TEST_F(Platform, OpensPagesAndNothingElse) {
  std::string opened;
  DesktopActivity::Answer("openURL", [&](std::string url) { opened += url + " "; });
  for (const char* url : {"https://example.com/a?b=c", "HTTP://example.com", "file:///etc/passwd", "/bin/sh",
                          "javascript:alert(1)", "--help", "https:/nowhere", ""})
    mPlatform.OpenURL(url);
  EXPECT_EQ(opened, "https://example.com/a?b=c HTTP://example.com ");
}

TEST_F(Platform, KnowsTheDeviceAgain) {
  const std::string id = mPlatform.GetUUID();
  EXPECT_THAT(id, testing::MatchesRegex("[0-9a-f]{8}-[0-9a-f]{4}-[0-9a-f]{4}-[0-9a-f]{4}-[0-9a-f]{12}"));
  EXPECT_EQ(mPlatform.GetUUID(), id);
  Keychain::WriteAccount("UUID", "");
  EXPECT_NE(mPlatform.GetUUID(), id);

  EXPECT_EQ(mPlatform.GenerateUDID(), "");
  DesktopActivity::Answer("getDeviceSerial", [] { return std::string("A serial, longer than its key"); });
  EXPECT_NE(mPlatform.GenerateUDID(), "");
  EXPECT_EQ(mPlatform.GenerateUDID(), mPlatform.GenerateUDID());
}

TEST_F(Platform, ScramblesTextsAndBack) {
  for (const std::string text : {"", "a", "aaaa", "Größe 12 \u20ac \U0001F3C1", "two\nlines"}) {
    EXPECT_EQ(mPlatform.FX(mPlatform.TX(text)), text);
    if (!text.empty()) EXPECT_NE(mPlatform.TX(text), text);
  }
  EXPECT_EQ(mPlatform.FX("no Base64!"), "");
}

TEST_F(Platform, IsChosenByTheBuild) {
  EXPECT_EQ(mPlatform.GetDeviceType(), "Android");
  EXPECT_EQ(BasePlatform::Create(VexaPlatforms::ANDROID, true)->GetDeviceType(), "skarn");
  EXPECT_EQ(BasePlatform::Create(VexaPlatforms::WINDOWS, false)->GetDeviceType(), "skarn");
  EXPECT_FALSE(BasePlatform::Create(VexaPlatforms::iOS, false)->HasZLIB());
}

TEST_F(Platform, WarnsEachTimeTheBatteryRunsLow) {
  bool isLow = false;
  int warnings = 0;
  DesktopActivity::Answer("isBatteryLow", [&] { return isLow; });
  auto* device = new SceneObject("Device");
  device->Add("DeviceWarnings");
  iOSEvents::ApplicationDidReceiveLowBatteryWarningEvent.Add(device, [&] { ++warnings; });
  for (const bool now : {false, true, false, true}) {
    isLow = now;
    for (int second = 0; second < 70; ++second) Frame::Run(1);
  }
  EXPECT_EQ(warnings, 2);
}

// ---- Calls from outside

class CallsFromOutside : public Platform, public PlainObject {
 protected:
  CallsFromOutside() {
    iOSEvents::fbDidLogoutEvent.Add(this, &CallsFromOutside::OnLogout);
    iOSEvents::fbRequestPermissionEvent.Add(this, &CallsFromOutside::OnPermission);
    iOSEvents::fbInviteFriendsSucceededEvent.Add(this, &CallsFromOutside::OnInvited);
    iOSEvents::fbGotFriendProfilePicEvent.Add(this, &CallsFromOutside::OnPicture);
  }
  void OnLogout() { mHeard.push_back("logout"); }
  void OnPermission(bool granted) { mHeard.push_back(granted ? "yes" : "no"); }
  void OnInvited(int count) { mHeard.push_back(std::to_string(count)); }
  void OnPicture(const std::string& friendID, const std::string& json) { mHeard.push_back(friendID + json); }

  Texts mHeard;
};

TEST_F(CallsFromOutside, ReachTheirTargetsInTheNextFrame) {
  NativeToCSCallback::EntrypointCallback("AndroidSpecific:fbDidLogoutProxy");
  NativeToCSCallback::EntrypointCallback("AndroidSpecific:fbRequestPermissionProxy", {"1"});
  NativeToCSCallback::EntrypointCallback("AndroidSpecific:fbRequestPermissionProxy", {"true"});
  NativeToCSCallback::EntrypointCallback("AndroidSpecific:fbInviteFriendsSucceededProxy", {"12"});
  NativeToCSCallback::EntrypointCallback("AndroidSpecific:fbGetFriendProfilePicProxy", {"ann", "{}"});
  EXPECT_TRUE(mHeard.empty());
  mGame.Step();
  EXPECT_EQ(mHeard, (Texts{"logout", "yes", "no", "12", "ann{}"}));
}

TEST_F(CallsFromOutside, ReachNothingElse) {
  const std::pair<const char*, Texts> calls[] = {
      {"AndroidSpecific:fbInviteFriendsSucceededProxy", {"1", "2"}},
      {"AndroidSpecific:fbInviteFriendsSucceededProxy", {"many"}},
      {"AndroidSpecific:fbDidLogoutProxy", {"1"}},
      {"AndroidSpecific:Quit", {}},
      {"AndroidSpecific:fbDidLogoutProxy:", {}},
      {"fbDidLogoutProxy", {}},
      {"", {}}};
  for (const auto& [target, arguments] : calls) NativeToCSCallback::EntrypointCallback(target, arguments);
  mGame.Step();
  EXPECT_TRUE(mHeard.empty());
}

TEST(CallsFromFacebook, RewardAProfilesFirstLogin) {
  TestPlayer game;
  ASSERT_TRUE(game.Player().Sharing().FacebookSSORewardAllowed);
  NativeToCSCallback::EntrypointCallback("AndroidSpecific:fbDidLoginProxy");
  EXPECT_EQ(game.Player().GetCurrentGold(), 0);
  game.Step();
  EXPECT_EQ(game.Player().GetCurrentGold(), 1);  // the game's data, which says how much it is, isn't loaded
  iOSEvents::fbDidLogin();
  EXPECT_EQ(game.Player().GetCurrentGold(), 1);
  game.Step();
  PlayerProfile stored(game.Player().Name());
  ASSERT_TRUE(stored.Load());
  EXPECT_FALSE(stored.Sharing().FacebookSSORewardAllowed);
}

// ---- The first scene, and the way the device is held

TEST_F(Platform, KeepsThePlayerOutUntilDataAndPermissionsAreThere) {
  static bool hasPatch = false, isAllowed = false;
  static int fetched = 0;
  DesktopActivity::Answer("isObbDownloadComplete", [](bool patch) { return hasPatch || !patch; });
  DesktopActivity::Answer("hasAllPermissions", [] { return isAllowed; });
  DesktopActivity::Answer("fetchObb", [] { ++fetched; });
  (new SceneObject("Gate"))->Add<OBBChecker>();
  mGame.Step(3);
  EXPECT_EQ(fetched, 1);
  hasPatch = true;
  mGame.Step(3);
  EXPECT_NE(Scenes::Current(), "Splash");
  isAllowed = true;
  mGame.Step(2);
  EXPECT_EQ(Scenes::Current(), "Splash");
}

TEST_F(Platform, TurnsThePictureOnTabletsThatNeedIt) {
  static std::string turned;
  DesktopActivity::Answer("getModel", [] { return std::string("KFAPWI"); });
  DesktopActivity::Answer("getDeviceOrientation", [] { return std::string("LandscapeLeft"); });
  DesktopActivity::Answer("setScreenOrientation", [](std::string orientation) { turned = orientation; });
  for (const char* maker : {"amazon", "Amazon"}) {
    DesktopActivity::Answer("getManufacturer", [maker] { return std::string(maker); });
    (new SceneObject("Orientation"))->Add<OrientationManager>();
    mGame.Step();
    EXPECT_EQ(turned, maker[0] == 'A' ? "LandscapeRight" : "");
  }
}

}  // namespace

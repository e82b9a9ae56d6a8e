/*
 * Checks what the platform tells the game about its surroundings and how the game reacts to it:
 * languages, links, the device's identity, the battery, missing data and the way the device is
 * held. Environment variables play the desktop, and the replaceable functions of AndroidSpecific
 * and OrientationManager play the device. The simpler tests ask mPlatform directly. The others put
 * a component into the scene, let frames pass and look at what it did.
 */
#include <gmock/gmock.h>

#include "boot/obb_checker.h"
#include "engine/base/log.h"
#include "engine/object/frame.h"
#include "engine/object/scenes.h"
#include "engine/object/world.h"
#include "platform/android_platform.h"
#include "platform/android_specific.h"
#include "platform/default_stub_platform.h"
#include "platform/ios_events.h"
#include "platform/keychain.h"
#include "platform/spare/orientation_manager.h"
#include "support/test_game.h"

namespace {

class Platform : public testing::Test {
 protected:
  TestGame mGame;
  // Has to stay below mGame: members are built in this order, and the active platform is to be the
  // one in place once the game exists.
  BasePlatform& mPlatform = BasePlatform::ActivePlatform();
};

TEST_F(Platform, SpeaksTheLanguagesOfTheDesktop) {
  // LC_ALL goes before LC_MESSAGES, and that before LANG. The list in LANGUAGE goes before them
  // all, unless the locale is C or POSIX, which gives en_GB whatever the list says; C.UTF-8 lets
  // the list count again. Encodings and variants are cut off, so "de_AT.UTF-8:fr" becomes
  // "de_AT,fr".
  const struct {
    const char *List, *All, *Messages, *Lang, *Languages;
  } cases[] = {{"de_AT.UTF-8:fr", "", "", "es_ES.UTF-8", "de_AT,fr"},
               {"de", "", "", "", "de"},
               {"", "fr_CA.UTF-8", "it_IT", "es_ES", "fr_CA"},
               {"", "", "it_IT@euro", "es_ES", "it_IT"},
               {"", "", "", "es_ES.UTF-8", "es_ES"},
               {"de", "C", "", "es_ES.UTF-8", "en_GB"},
               {"", "POSIX", "", "es_ES.UTF-8", "en_GB"},
               {"de", "C.UTF-8", "", "es_ES.UTF-8", "de"},
               {"", "C.UTF-8", "", "es_ES.UTF-8", "en_GB"}};
  for (const auto& [list, all, messages, lang, languages] : cases) {
    setenv("LANGUAGE", list, 1);
    setenv("LC_ALL", all, 1);
    setenv("LC_MESSAGES", messages, 1);
    setenv("LANG", lang, 1);
    EXPECT_EQ(mPlatform.GetLanguages(3), languages) << list << " " << all << " " << messages << " " << lang;
  }
  setenv("LANGUAGE", "de_AT:fr:it", 1);
  // The argument limits how many languages of the list are returned.
  EXPECT_EQ(mPlatform.GetLanguages(1), "de_AT");
  EXPECT_EQ(BasePlatform().GetLanguages(3), "en,x2,x1");
}

TEST_F(Platform, OpensPagesAndNothingElse) {
  std::string opened;
  AndroidSpecific::Open = [&](const std::string& url) { return opened += url + " ", true; };
  for (const char* url : {"https://example.com/a?b=c", "HTTP://example.com", "file:///etc/passwd", "/bin/sh",
                          "javascript:alert(1)", "--help", "https:/nowhere", ""})
    mPlatform.OpenURL(url);
  // The scheme may be in capitals, but it must be http or https and be followed by two slashes, so
  // "https:/nowhere" never reaches Open.
  EXPECT_EQ(opened, "https://example.com/a?b=c HTTP://example.com ");
}

TEST_F(Platform, KnowsTheDeviceAgain) {
  const std::string id = mPlatform.GetUUID();
  EXPECT_THAT(id, testing::MatchesRegex("[0-9a-f]{8}-[0-9a-f]{4}-[0-9a-f]{4}-[0-9a-f]{4}-[0-9a-f]{12}"));
  EXPECT_EQ(mPlatform.GetUUID(), id);
  // The id is kept in the keychain, and an empty value counts as none, so the next call makes a
  // new one.
  Keychain::WriteAccount("UUID", "");
  EXPECT_NE(mPlatform.GetUUID(), id);

  EXPECT_EQ(mPlatform.GenerateUDID(), "");
  // The platform in use gives no UDID, so this one supplies a serial. Two separate objects must
  // agree, because the result has to come from the serial and not from the object.
  struct Phone : AndroidPlatform {
    std::string GetDeviceSerial() override { return "A serial, longer than its key"; }
  };
  EXPECT_NE(Phone().GenerateUDID(), "");
  EXPECT_EQ(Phone().GenerateUDID(), Phone().GenerateUDID());
}

TEST_F(Platform, ScramblesTextsAndBack) {
  // The characters take from one to four bytes in UTF-8, which shows that none is torn apart on
  // the way.
  for (const std::string text : {"", "a", "aaaa", "Größe 12 \u20ac \U0001F3C1", "two\nlines"}) {
    EXPECT_EQ(mPlatform.FX(mPlatform.TX(text)), text);
    if (!text.empty()) EXPECT_NE(mPlatform.TX(text), text);
  }
  EXPECT_EQ(mPlatform.FX("no Base64!"), "");
}

TEST_F(Platform, IsChosenByTheBuild) {
  EXPECT_EQ(mPlatform.GetDeviceType(), "Android");
  // With true as the second argument even ANDROID gets the platform that calls itself "skarn".
  EXPECT_EQ(BasePlatform::Create(VexaPlatforms::ANDROID, true)->GetDeviceType(), "skarn");
  EXPECT_EQ(BasePlatform::Create(VexaPlatforms::WINDOWS, false)->GetDeviceType(), "skarn");
  EXPECT_FALSE(BasePlatform::Create(VexaPlatforms::iOS, false)->HasZLIB());
}

TEST_F(Platform, WarnsEachTimeTheBatteryRunsLow) {
  bool isLow = false;
  int warnings = 0;
  AndroidSpecific::IsBatteryLow = [&] { return isLow; };
  auto* device = new SceneObject("Device");
  device->Add("DeviceWarnings");
  iOSEvents::ApplicationDidReceiveLowBatteryWarningEvent.Add(device, [&] { ++warnings; });
  for (const bool now : {false, true, false, true}) {
    isLow = now;
    // The battery stays in each state for 70 frames of one second. The two low stretches must give
    // two warnings, so it is the change to low that warns and not each look at it.
    for (int second = 0; second < 70; ++second) Frame::Run(1);
  }
  EXPECT_EQ(warnings, 2);
}

// ---- The first scene, and the way the device is held

TEST_F(Platform, KeepsThePlayerOutUntilDataAndPermissionsAreThere) {
  // Static, so that the functions set below can still read them after the test's body has
  // returned.
  static bool hasPatch = false, isAllowed = false;
  static int fetched = 0;
  // The main file is reported as complete from the start; only the patch is missing at first.
  AndroidSpecific::IsObbDownloadComplete = [](bool patch) { return hasPatch || !patch; };
  AndroidSpecific::HasAllPermissions = [] { return isAllowed; };
  AndroidSpecific::FetchObb = [] { ++fetched; };
  (new SceneObject("Gate"))->Add<OBBChecker>();
  mGame.Step(3);
  // Three frames without the patch must ask for it once, not once a frame.
  EXPECT_EQ(fetched, 1);
  hasPatch = true;
  mGame.Step(3);
  // The data alone isn't enough: the gate stays shut until the permissions are there too.
  EXPECT_NE(Scenes::Current(), "Splash");
  isAllowed = true;
  mGame.Step(2);
  EXPECT_EQ(Scenes::Current(), "Splash");
}

TEST_F(Platform, TurnsThePictureOnTabletsThatNeedIt) {
  static std::string turned;
  AndroidSpecific::GetModel = [] { return "KFAPWI"; };
  OrientationManager::GetDeviceOrientation = [] { return "LandscapeLeft"; };
  OrientationManager::SetScreenOrientation = [](std::string orientation) { turned = orientation; };
  // The order matters, since turned keeps its value between the rounds. The lower-case name has to
  // come first to show that it turns nothing, as the maker's name is compared with its case.
  for (const char* maker : {"amazon", "Amazon"}) {
    AndroidSpecific::GetManufacturer = [maker] { return maker; };
    (new SceneObject("Orientation"))->Add<OrientationManager>();
    mGame.Step();
    EXPECT_EQ(turned, maker[0] == 'A' ? "LandscapeRight" : "");
  }
}

}  // namespace

/*
 * Checks when the game may be sent back to its splash screen, what becomes of the screens, and how
 * the player chooses between his profile and the server's. The fixture pushes Splash and then
 * Home, so each test starts where going back is allowed. OfferProfile raises the question about
 * the two profiles; the tests answer it through the manager's handlers and then look at the cash,
 * the recovered copy and the current screen.
 */
#include "boot/asset_system_manager.h"

#include <gtest/gtest.h>

#include <filesystem>

#include "engine/base/file.h"
#include "engine/object/content.h"
#include "handover/game_systems.h"
#include "net/player_profile_file.h"
#include "platform/base_platform.h"
#include "platform/file_utils.h"
#include "profile/player_profile_manager.h"
#include "profile/player_profile_web.h"
#include "support/test_player.h"
#include "ui/popups/pop_up_manager.h"
#include "ui/stack/scene_load_manager.h"
#include "ui/stack/screens/home_screens.h"
#include "ui/stack/screens/shop_screens.h"
#include "ui/stack/screens/system_screens.h"
#include "ui/stack/vexa_screen.h"
#include "ui/stack/vexa_screen_manager.h"

// A screen whose id stands in its template.
class EmptyScreen : public VexaScreen {
 public:
  ScreenKey Id = ScreenID::Home;
  ScreenKey ID() const override { return Id; }
  FIELDS(VexaScreen, Id)
};
COMPONENT(EmptyScreen)

namespace {

class AssetSystemManagerTest : public testing::Test {
 protected:
  AssetSystemManagerTest() {
    // Each id gets a file such as templates/Screens/HomeScreen.json, with the same component and
    // its own Id. The doubled braces come out of Format as single ones.
    for (const char* id : {"Splash", "Home", "Shop"})
      (*mTemplates)["templates/Screens/" + std::string(id) + "Screen.json"] =
          Format(R"({{ "components": [ {{ "EmptyScreen": {{ "Id": "{0}" }} }} ] }})", id);
    (*mTemplates)["templates/PopUpTemplates/Restore.json"] = R"({ "from": "PopUpTemplates/Small" })";
    Content::LayOver(mTemplates);
    GameSystems::SystemsReady = false;  // there are none here to be shut down
    Game.Systems().Add<SceneLoadManager>();
    Screens = (new SceneObject("Screens"))->Add<VexaScreenManager>();
    Show(ScreenID::Splash);
    Show(ScreenID::Home);
  }
  void Show(ScreenKey id) {
    Screens->PushScreen(id);
    // The frame lets the change of screens end, since no popup is shown before that.
    Game.Step();
  }
  // The server sends a profile with 100 more.
  void OfferProfile() {
    // The order matters: the copy is written while the 100 are in the saved profile, and they are
    // spent and saved again afterwards. The player's own profile is then back at 0 and differs
    // from the server's by 100.
    Game.Player().AddCash(100);
    Game.Player().Save();
    PlayerProfileFile::WriteServerCopy("temp", *PlayerProfileFile::ReadBinaryFile("temp"));
    Game.Player().SpendCash(100);
    Game.Player().Save();
    PlayerProfileWeb::AskOverwriteProfileEvent();
  }

  // The content laid over shares this map, so a file that a test adds later, such as the links, is
  // found too.
  std::shared_ptr<Content::Files> mTemplates = std::make_shared<Content::Files>();
  TestPlayer Game;
  VexaScreenManager* Screens;
  AssetSystemManager& Manager = *AssetSystemManager::Instance();
};

TEST_F(AssetSystemManagerTest, InterruptsNobodyWhoIsBusy) {
  EXPECT_TRUE(AssetSystemManager::SafeToKickback());
  // Home alone would allow it, so this shows that the switch counts by itself. The shop below is
  // refused with the switch off again.
  GameSystems::KickbackDisabled = true;
  EXPECT_FALSE(AssetSystemManager::SafeToKickback());
  GameSystems::KickbackDisabled = false;
  Show(ScreenID::Shop);
  EXPECT_FALSE(AssetSystemManager::SafeToKickback());
}

TEST_F(AssetSystemManagerTest, TheUpdateIsInThisStore) {
  class Browser : public BasePlatform {
   public:
    explicit Browser(std::string& opened) : mOpened(opened) {}
    void OpenURL(const std::string& url) override { mOpened = url; }

   private:
    // Refers to the test's string, because the platform is given away with its pointer and cannot
    // be asked afterwards.
    std::string& mOpened;
  };
  std::string opened;
  BasePlatform::SetActivePlatform(std::make_unique<Browser>(opened));
  (*mTemplates)["settings/links.json"] = R"({ "Update": "https://x/rd.php?r=vexaostrel_update" })";
  AssetSystemManager::OnYesSirIWillUpdate();
  // The link is the one from the settings with "_gp" added at its end.
  EXPECT_EQ(opened, "https://x/rd.php?r=vexaostrel_update_gp");
  EXPECT_EQ(AssetSystemManager::HoursBetweenUpdateNags(), 24);
}

TEST_F(AssetSystemManagerTest, GoesBackToTheSplashScreen) {
  Manager.KickBackToSafePlaceAndReload(KickbackReason::OnLocaleChanged);
  EXPECT_EQ(Screens->CurrentScreen(), ScreenID::Splash);
  // Both splash screens have the same id, so the id cannot tell them apart. The Ref can: it turns
  // false when the first one is destroyed.
  const Ref<BaseScreen> splash = Screens->ActiveScreen();
  Manager.KickBackToSafePlaceAndReload(KickbackReason::OnLocaleChanged);
  EXPECT_EQ(Screens->CurrentScreen(), ScreenID::Splash);
  EXPECT_FALSE(splash) << "a new one starts everything";
}

TEST_F(AssetSystemManagerTest, TheServersProfileTakesThePlaceOfTheOther) {
  OfferProfile();
  const PopUp* popUp = PopUpManager::Instance()->GetCurrentPopUp();
  ASSERT_TRUE(popUp);
  EXPECT_EQ(popUp->ID, PopUpID::RestoreProfile);
  EXPECT_EQ(popUp->profiles.size(), 2u);
  Manager.OnProfileSaveYes();
  // The 100 come from the server's copy, as the player's own profile had been spent down to 0.
  EXPECT_EQ(Game.Player().GetCurrentCash(), 100);
  EXPECT_FALSE(PlayerProfileWeb::RecoveredProfileExists());
  EXPECT_EQ(Screens->CurrentScreen(), ScreenID::Splash);
}

TEST_F(AssetSystemManagerTest, TheServersProfileIsForgotten) {
  OfferProfile();
  Manager.OnProfileSaveNo();
  EXPECT_EQ(Game.Player().GetCurrentCash(), 0);
  EXPECT_FALSE(PlayerProfileWeb::RecoveredProfileExists());
  // Refusing changes nothing that is loaded, so the game goes on at Home. Accepting leads to
  // Splash instead.
  EXPECT_EQ(Screens->CurrentScreen(), ScreenID::Home);
}

TEST_F(AssetSystemManagerTest, AQuestionThatWaitsKeepsItsProfiles) {
  // Pushed without the frame that Show would run, so the change is still under way and the
  // question has to wait.
  Screens->PushScreen(ScreenID::Home);  // no popup is shown while the screen changes
  OfferProfile();
  PlayerProfileWeb::AskOverwriteProfileEvent();
  const PopUp* popUp = PopUpManager::Instance()->GetCurrentPopUp();
  ASSERT_TRUE(popUp);
  // The question was asked twice before anybody saw it. Its second entry has to be the profile
  // that the manager holds now, not one left from the first time.
  EXPECT_EQ(popUp->profiles.at(1), PlayerProfileManager::Instance()->RecoveredProfile());
  Manager.OnProfileSaveNo();
  EXPECT_EQ(Screens->CurrentScreen(), ScreenID::Home) << "it has pushed no other popup aside";
}

TEST_F(AssetSystemManagerTest, ACopyThatCannotBeStoredStays) {
  Game.ExpectError("can't take the place");
  OfferProfile();
  const std::string file = FileUtils::GetDocumentsFilePath("pp/temp");
  std::filesystem::remove(file);
  // The profile's file becomes a link into /proc, where no file can be made, so storing the
  // server's profile fails. Its copy has to outlast that, or the offered profile would be lost.
  std::filesystem::create_symlink("/proc/nowhere/temp", file);
  Manager.OnProfileSaveYes();
  EXPECT_TRUE(PlayerProfileWeb::RecoveredProfileExists());
}

}  // namespace

/*
 * Follows the popups that greet a player at home: the legal terms, the notice that they change,
 * the one about restoring, a welcome from the game data and a message from the server. Step() runs
 * the two legal checks and then a frame before it looks at the popup. Answers go through the
 * dialogue's own handlers, and what they leave in the player's Seen() record decides what the next
 * check asks for.
 */
#include "screens/home/home_notices.h"

#include "data/legal_database.h"
#include "engine/base/clock.h"
#include "engine/base/digest.h"
#include "platform/base_platform.h"
#include "profile/topics/player_seen.h"
#include "race/game_data_database.h"
#include "screens/home/server_intro_message.h"
#include "support/test_player.h"
#include "ui/popups/pop_up_dialogue.h"
#include "ui/popups/pop_up_manager.h"
#include "ui/stack/screen_key.h"
#include "ui/stack/screens/system_screens.h"
#include "ui/stack/vexa_screen_manager.h"

namespace {

// Somebody who opens nothing, and remembers what he was asked to.
class Browser : public BasePlatform {
 public:
  void OpenURL(const std::string& url) override { Opened = url; }
  // Static, because the platform is handed over as a unique_ptr and the test keeps no pointer to
  // ask.
  static inline std::string Opened;
};

class Notices : public testing::Test {
 protected:
  Notices() {
    BuildTemplate("UI");
    BasePlatform::SetActivePlatform(std::make_unique<Browser>());
    VexaScreenManager::Instance()->PushScreen(ScreenID::Dummy);
    mGame.Step(2);
  }
  void LoadTerms() {
    LegalDatabase::Instance().Initialise();
    mGame.Step();
    // Set by hand after the frame, so that the tests can count on version 3.
    LegalDatabase::Instance().Configuration.LatestVersion = 3;
  }
  // What the home screen does in each frame. Returns the popup that is shown then.
  PopUpID Step() {
    HomeNotices::Instance().DoLegalAgreementCheck();
    HomeNotices::Instance().DoLegalMigrationCheck();
    mGame.Step();
    const PopUpDialogue* shown = Dialogue();
    return shown ? shown->GetPopUpID() : PopUpID::Invalid;
  }
  static PopUpDialogue* Dialogue() { return PopUpManager::Instance()->PopUpScreenInstance(); }

  TestPlayer mGame;
};

// The rest goes in before the closing brace, so it has to bring its own leading comma.
std::string Message(const std::string& rest, const std::string& text = "Hello") {
  return R"({ "id": 7, "text": ")" + ToBase64(text) + "\"" + rest + " }";
}

}  // namespace

TEST_F(Notices, TheTermsAreAskedForOnceTheyAreLoaded) {
  EXPECT_EQ(Step(), PopUpID::Invalid);
  LoadTerms();
  EXPECT_EQ(Step(), PopUpID::LegalAgreement);
  EXPECT_EQ(Dialogue()->Record()->Title, "TEXT_POPUPS_WELCOME_TITLE");

  // No, but he doesn't want to leave either.
  Dialogue()->OnCancel();
  EXPECT_EQ(Step(), PopUpID::QuitApp);
  EXPECT_EQ(Step(), PopUpID::QuitApp);
  Dialogue()->OnCancel();
  EXPECT_EQ(Step(), PopUpID::LegalAgreement);

  Dialogue()->OnConfirm();
  EXPECT_EQ(mGame.Player().Seen().LastLegalAgreementVersion, 3);
  EXPECT_TRUE(mGame.Player().Seen().AgreedLegal2024);
  // Whoever plays next on this device has just read them.
  mGame.ChangePlayer("ABCD2");
  EXPECT_NE(Step(), PopUpID::LegalAgreement);
  EXPECT_EQ(mGame.Player().Seen().LastLegalAgreementVersion, 3);
}

TEST_F(Notices, OlderAgreementsEndWithTheNewTerms) {
  LoadTerms();
  // Version 3 is the latest, but nothing here has set AgreedLegal2024: the version falls back to
  // -1 and the terms are asked for again.
  mGame.Player().Seen().LastLegalAgreementVersion = 3;
  EXPECT_EQ(Step(), PopUpID::LegalAgreement);
  EXPECT_EQ(mGame.Player().Seen().LastLegalAgreementVersion, -1);
  EXPECT_EQ(Dialogue()->Record()->Title, "TEXT_POPUPS_WELCOME_BACK_TITLE");
  Dialogue()->OnConfirm();
  EXPECT_EQ(Step(), PopUpID::Default) << "that they will change is no news any more";
  EXPECT_TRUE(mGame.Player().Seen().HasSeenLegalMigration);
}

TEST_F(Notices, EachNoticeFollowsTheOneBefore) {
  LoadTerms();
  // The day counts: on the 27th a confirm is followed by the notice of the change, on the 29th the
  // same agreement no longer holds and the terms come back.
  DeviceClock::Set(DateTime(2024, 2, 27));
  EXPECT_EQ(Step(), PopUpID::LegalAgreement);
  Dialogue()->OnConfirm();
  EXPECT_EQ(Step(), PopUpID::LegalMigrationNotice);
  Dialogue()->OnCloseButton();
  EXPECT_TRUE(mGame.Player().Seen().HasSeenLegalMigration);
  EXPECT_EQ(Step(), PopUpID::Default);
  EXPECT_EQ(Dialogue()->Record()->Title, "TEXT_POPUPS_RESTORE_DISABLED_TITLE");
  Dialogue()->OnConfirm();
  EXPECT_EQ(mGame.Player().Seen().CloudSaveOffPopupCount, 1);
  EXPECT_EQ(Step(), PopUpID::Invalid);
  DeviceClock::Set(DateTime(2024, 2, 29));
  EXPECT_EQ(Step(), PopUpID::LegalAgreement) << "he has only agreed to the old ones";
}

TEST_F(Notices, TheWelcomeComesAsOftenAsTheGameWants) {
  // The database gives out its data as const, so the test casts that away to set a message of its
  // own.
  GameData& data = const_cast<GameData&>(GameDataDatabase::Instance().GameData());
  data.WelcomeMessageId = 4;
  data.WelcomeMessageCount = 2;
  data.WelcomeMessageTitle = data.WelcomeMessage = "TEXT_LOADING";
  int shown = 0;
  for (int visit = 0; visit < 4; ++visit) {
    HomeNotices::Instance().CheckForWelcomeMessage();
    mGame.Step();
    // With a limit of 2, two of the four visits end here without a popup.
    if (!Dialogue()) continue;
    ++shown;
    Dialogue()->OnConfirm();
  }
  EXPECT_EQ(shown, 2);
  // A new id starts the count again, though the old message has used up its two.
  data.WelcomeMessageId = 5;
  HomeNotices::Instance().CheckForWelcomeMessage();
  mGame.Step();
  EXPECT_TRUE(PopUpManager::Instance()->CurrentPopUpMatchesID(PopUpID::WelcomeMessageFromData));
}

TEST_F(Notices, TheServersMessageComesAsOftenAsItSays) {
  const struct {
    std::string Json;
    int Shown;  // of four times
  } cases[] = {
      {Message(""), 1},
      {Message(R"(, "max_times": 3)"), 3},
      {Message(R"(, "max_times": -1)"), 4},
      {Message(R"(, "max_times": 0)"), 0},
      {R"({ "text": "SGVsbG8=" })", 0},
      {R"({ "id": 7, "text": "no Base64!" })", 0},
      {R"({ "id": 7 })", 0},
      {"no JSON", 0},
      {"", 0},
  };
  for (const auto& each : cases) {
    // Several cases share id 7, so without this a case would start with the showings of the one
    // before.
    mGame.Player().Seen().LastServerMessageDisplayedID = -1;
    mGame.PlayersAccount().IntroMessageJson = each.Json;
    int shown = 0;
    for (int visit = 0; visit < 4; ++visit) {
      // The return value says whether the message is going to show; the frame after it comes
      // before Dialogue() is read.
      if (!ServerIntroMessage::TryShowMessage()) continue;
      ++shown;
      mGame.Step();
      EXPECT_EQ(Dialogue()->Record()->BodyText, "Hello");
      Dialogue()->OnConfirm();
    }
    EXPECT_EQ(shown, each.Shown) << each.Json;
  }
}

TEST_F(Notices, TheServersMessageMayLeadToAPage) {
  mGame.PlayersAccount().IntroMessageJson = Message(R"(, "link": "https://example.com/news")");
  // An assertion that ends the test, because without a popup Dialogue() would be null below.
  ASSERT_TRUE(ServerIntroMessage::TryShowMessage());
  mGame.Step();
  EXPECT_TRUE(Dialogue()->HasCancelButton());
  Dialogue()->OnConfirm();
  EXPECT_EQ(Browser::Opened, "https://example.com/news");
}

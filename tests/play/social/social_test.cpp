#include <gmock/gmock.h>

#include "career/social_database.h"
#include "data/currency_database.h"
#include "economy/arrival_manager.h"
#include "economy/currency_utils.h"
#include "economy/notification_manager.h"
#include "engine/app/screen_capture.h"
#include "engine/base/file.h"
#include "engine/kit/text_sprite.h"
#include "engine/object/frame.h"
#include "engine/object/world.h"
#include "platform/android_platform.h"
#include "platform/desktop_pictures.h"
#include "profile/player_profile.h"
#include "race/race_results_tracker.h"
#include "social/achievements_controller.h"
#include "social/screenshot_capture.h"
#include "social/social_controller.h"
#include "social/social_game_platform_selector.h"
#include "support/on_screen.h"
#include "support/played_dealer.h"
#include "support/played_garage.h"
#include "support/played_race.h"
#include "support/played_results.h"
#include "support/purse.h"
#include "ui/input/input_owner.h"
#include "ui/popups/pop_up_manager.h"
#include "ui/stack/screens/home_screens.h"
#include "ui/stack/vexa_screen_manager.h"
#include "widgets/bars/common_ui.h"

namespace {

using enum Achievements::Entries;
using testing::HasSubstr;

constexpr double kDay = 86400;

std::string Banner() {
  return AchievementsController::Instance().IsDisplaying() ? TextOf("AchievementText") : "";
}

bool IsWelcomed() {
  return CurrentPopUp() && CurrentPopUp()->BodyAlreadyTranslated &&
         CurrentPopUp()->Title == "TEXT_POPUPS_WELCOME_BACK_TITLE";
}

bool CountersAreRight() {
  const Ref counters = CommonUI::Instance()->GetCashStats();
  return counters->DisplayedCash() == Player().GetCurrentCash() &&
         counters->DisplayedGold() == Player().GetCurrentGold();
}

void PutAwayFor(PlayedGame& game, double seconds) {
  Frame::SetPaused(true);
  DeviceClock::Advance(TimeSpan::FromSeconds(seconds));
  Frame::SetPaused(false);
  game.Step(2);
}

TEST(AnAchievement, IsAnnouncedWithTheResultsAndKeptWithoutASignIn) {
  Computer computer;
  computer.Run([](PlayedGame& game) {
    PlayedRace race(game);
    const RaceEventData& event = race.FirstLadderRace();
    race.TakeCarLike(event);
    race.Start(event);
    ASSERT_TRUE(race.DriveTo(RaceStateEnum::race));
    SocialGamePlatformSelector::Instance().ReportAchievement(Reach130);
    game.Step();
    EXPECT_EQ(Banner(), "") << "not over the race";
    ASSERT_TRUE(race.DriveToResult());
    game.Wait(1);
    EXPECT_EQ(Banner(), Achievement(Reach130).Name());
    ASSERT_TRUE(game.StepUntil([] { return Banner() == Achievement(PerfectShift).Name(); }));
    game.Wait(2);
    game.Picture("Achievement-banner");
    EXPECT_NEAR(SocialGamePlatformSelector::BestScore(Leaderboards::Entries::Tier1Quarter),
                RoundToInt(RaceResultsTracker::You()->RaceTime * 1000), 1);
    EXPECT_EQ(SocialGamePlatformSelector::BestScore(Leaderboards::Entries::OverallEarnings),
              Player().CashEarned);
  });
  PlayedGame game(computer);
  ASSERT_TRUE(game.Reach(ScreenID::Home));
  SocialGamePlatformSelector::Instance().ReportAchievement(PerfectShift);
  EXPECT_EQ(Banner(), "") << "he has it";
  EXPECT_LT(SocialGamePlatformSelector::BestScore(Leaderboards::Entries::Tier1Quarter), 20'000);
}

TEST(AnAchievement, WaitsForTheOnesBeforeIt) {
  Computer computer;
  PlayedGarage::StorePlayer(computer);
  PlayedGame game(computer);
  ASSERT_TRUE(PlayedGarage(game).Enter());
  const Achievement earned[] = {BuyDodge, BeatTier4CrewLeader, BuyCarFrom4Tiers};
  for (const Achievement& each : earned) SocialGamePlatformSelector::Instance().ReportAchievement(each);
  for (const Achievement& each : earned) {
    ASSERT_TRUE(game.StepUntil([&] { return Banner() == each.Name(); }, 60));
    game.Wait(AchievementsController::TIME_ACH_ON_SCREEN);
    game.Picture("Achievement-" + each.EntryName());
    EXPECT_EQ(Banner(), each.Name());
  }
  game.Wait(1);
  EXPECT_EQ(Banner(), "");
}

TEST(WhoComesBack, AfterAWeekGetsBothRewardsOnce) {
  Computer computer;
  computer.StoreCareerUpTo(eCarTier::TIER_2);
  computer.Run([](PlayedGame& game) { ASSERT_TRUE(game.ReachHome()); });
  // At first he closes the window during the logos, and then he minimises it in each of their frames.
  computer.Run([](PlayedGame& game) {
    DeviceClock::Advance(TimeSpan::FromDays(8));
    ASSERT_TRUE(game.StepUntil([] { return PlayerProfile::Active() != nullptr; }));
    game.Step();
  });
  computer.Run([](PlayedGame& game) {
    ASSERT_TRUE(game.StepUntil([&] {
      PutAwayFor(game, 0);
      EXPECT_FALSE(IsWelcomed()) << "the title would take it away";
      return game.CurrentScreen() == ScreenID::Home;
    }));
    const int cash = Player().GetCurrentCash(), gold = Player().GetCurrentGold();
    for (int notices = 0; notices < 5 && game.ReachPopUp(300) && !IsWelcomed(); ++notices) game.Confirm();
    ASSERT_TRUE(IsWelcomed()) << "due at " << Player().NextInactivityNotificationTime.ToString()
                              << ", and it is " << VexaDateTime::UtcNow().ToString();
    game.Wait(1);
    game.Picture("WelcomeBack");
    const int reward = CurrencyDatabase::PlayAgainReward(Player().GetHighestCarTierOwned());
    EXPECT_GT(reward, 0);
    EXPECT_EQ(Player().GetCurrentGold() - gold, reward);
    EXPECT_EQ(Player().GetCurrentCash() - cash,
              SocialDatabase::SocialData().NewTierInactivity.Tier2CashReward);
    EXPECT_FALSE(CountersAreRight()) << "they wait for him";
    game.Confirm();
    EXPECT_TRUE(game.StepUntil(CountersAreRight));
    EXPECT_EQ(Player().NumberInactivityRewardsGiven, 1);
  });
  PlayedGame game(computer);
  DeviceClock::Advance(TimeSpan::FromDays(8));
  ASSERT_TRUE(game.Reach(ScreenID::Home));
  EXPECT_FALSE(game.StepUntil(IsWelcomed, 200)) << "he hasn't raced since";
}

TEST(WhoComesBack, HasHisCountersFreedHoweverTheWelcomeEnds) {
  PlayedGame game;
  ASSERT_TRUE(game.ReachHome());
  Player().Save();
  PutAwayFor(game, 2.9 * kDay);
  EXPECT_FALSE(IsWelcomed());
  PutAwayFor(game, 3 * kDay);
  ASSERT_TRUE(IsWelcomed());
  PopUpManager::Instance()->TryShowPopUp(PopUp::Named("Home/QuitApp"), PopUpPriority::System);
  EXPECT_TRUE(game.StepUntil(CountersAreRight)) << "displaced";
  NotificationManager::Active().DoRewardGive(true, true);
  EXPECT_TRUE(game.StepUntil(CountersAreRight)) << "refused";
}

class TheCamera : public testing::Test {
 protected:
  static AppOptions WithDrawing(Computer& computer) {
    PlayedGarage::StorePlayer(computer);
    AppOptions options = computer.Options();
    options.Drawing = true;
    return options;
  }
  TheCamera() { EXPECT_TRUE(PlayedGarage(game).Enter()); }

  // What he has shared last, also for whoever looks through the game's pictures.
  Image Shared(const std::string& name) {
    const std::string stored = *ReadFile(ScreenshotCapture::CurrentFilename);
    if (const char* folder = std::getenv("VEXA_PICTURES"))
      WriteFile(std::string(folder) + "/Shared-" + name + ".png", stored);
    return *Image::Decode(stored);
  }
  // From a popup, which comes back once he has read where the picture lies.
  void ShareFromPopUp(const std::string& name) {
    const TextId title = CurrentPopUp()->Title;
    game.Picture("Share-" + name);
    game.Tap("SocialButton");
    ASSERT_TRUE(game.StepUntil([&] { return CurrentPopUp() && CurrentPopUp()->Title != title; }));
    EXPECT_THAT(PopUpBody(), HasSubstr(DesktopPictures::FolderToShow()));
    game.Wait(0.5f);
    game.Picture("Share-" + name + "-taken");
    game.Confirm();
    ASSERT_TRUE(CurrentPopUp());
    EXPECT_EQ(CurrentPopUp()->Title, title);
  }

  void Click() {
    game.Tap("normalCameraButton");
    ASSERT_TRUE(game.StepUntil([] { return !ScreenshotCapture::IsCapturing(); }));
  }

  Computer computer;
  PlayedGame game{WithDrawing(computer)};
};

TEST_F(TheCamera, GivesTheGameBackWhenItsScreenHasGoneMeanwhile) {
  game.Play("wheel 1");
  game.Wait(2);
  game.Play("tap normalCameraButton");
  ASSERT_TRUE(game.StepUntil(&ScreenshotCapture::IsCapturing, 10));
  VexaScreenManager::Instance()->PopToScreen(ScreenID::Home);
  ASSERT_TRUE(game.ReachPopUp());
  game.Confirm();
  EXPECT_EQ(WhoHasInput(), InputOwner::Screen);
  EXPECT_EQ(CommonUI::Instance()->Owner()->Position().y, 0);
}

TEST_F(TheCamera, KeepsEachPictureAndSaysWhere) {
  game.Play("wheel 1");
  game.Wait(2);
  game.Picture("Workshop-camera");
  for (int pictures = 0; pictures < 2; ++pictures) {
    Click();
    ASSERT_TRUE(game.ReachPopUp());
    EXPECT_THAT(std::string(CurrentPopUp()->BodyText), HasSubstr(DesktopPictures::FolderToShow()));
    game.Picture("Snapshot-taken");
    game.Confirm();
  }
  const std::vector<std::string> files = ListFiles(computer.Folder() + "/Pictures");
  ASSERT_EQ(files.size(), 2u);
  const std::string stored = *ReadFile(computer.Folder() + "/Pictures/" + files[0]);
  const Image picture = *Image::Decode(stored);
  EXPECT_NE(picture.At(picture.Width / 2, picture.Height / 2),
            picture.At(picture.Width / 4, picture.Height / 2));
  if (const char* folder = std::getenv("VEXA_PICTURES"))
    WriteFile(std::string(folder) + "/Snapshot.png", stored);

  PutAwayFor(game, 1);
  EXPECT_FALSE(CurrentPopUp()) << "nothing was taken";
}

TEST_F(TheCamera, SharesACarThatWasBoughtOrDelivered) {
  SetMoney(0, 5000);
  PlayedDealer dealer(game);
  ASSERT_TRUE(dealer.Enter("FordThunderbird") && dealer.Buy(CostType::GOLD) && game.ReachPopUp());
  ShareFromPopUp("bought");
  Shared("bought");
  game.Confirm();
  ASSERT_TRUE(PlayedGarage(game).ReachWorkshop());
  EXPECT_EQ(Player().CurrentlySelectedCarDBKey(), "FordThunderbird");

  ArrivalManager::Instance().AddArrival(
      {.deliveryTimeSecs = 1, .arrivalType = ArrivalType::Car, .carId = "FordGT", .Loved = true});
  ASSERT_TRUE(game.StepUntil([] { return HasPopUp(); }));
  ShareFromPopUp("delivered");
  Shared("delivered");
  game.Cancel();
}

TEST_F(TheCamera, KeepsTheFrameThatItHasGrabbed) {
  ScreenshotCapture::LoadScreenGrabber();
  ScreenshotCapture::GrabScreenshot();
  ScreenCapture::Request([](const Image&) {});  // a test draws only the frames that are asked for
  game.Step(2);
  ScreenshotCapture::SaveAndTweetFeatureRaceScreenshot();
  ASSERT_TRUE(game.StepUntil([] { return !ScreenshotCapture::ScreenGrabberLoaded(); }));
  const std::vector<std::string> files = ListFiles(DesktopPictures::Folder());
  ASSERT_THAT(files, testing::ElementsAre(testing::EndsWith(".jpg")));
  const Image picture = *Image::Decode(*ReadFile(DesktopPictures::Folder() + "/" + files[0]));
  EXPECT_NE(picture.At(picture.Width / 2, picture.Height / 2), picture.At(0, 0));
}

TEST_F(TheCamera, PutsOffABannerThatHasOnlyJustCome) {
  game.Play("wheel 1");
  game.Wait(2);
  SocialGamePlatformSelector::Instance().ReportAchievement(ChangeColor);
  ScreenshotCapture::CaptureAndTweetIfPossible("", {});
  game.Step();
  EXPECT_EQ(Banner(), "");
  ASSERT_TRUE(game.StepUntil([] { return !ScreenshotCapture::IsCapturing(); }));
  EXPECT_EQ(Banner(), "") << "he is told first where the picture went";
  game.Confirm();
  game.Step();
  EXPECT_EQ(Banner(), "") << "he still looks at his car";
  game.Play("wheel -1");
  EXPECT_TRUE(game.StepUntil([] { return Banner() == Achievement(ChangeColor).Name(); }));
}

TEST_F(TheCamera, WaitsForWhoSharesAndGivesUpQuietly) {
  game.Play("wheel 1");
  game.Wait(2);
  WriteFile(DesktopPictures::Folder(), "in the way");
  Click();
  PutAwayFor(game, 1);
  EXPECT_FALSE(CurrentPopUp());
  EXPECT_TRUE(World::Find("normalCameraButton")->IsActive());

  // A popup is out of the picture, and still open afterwards.
  DeleteFile(DesktopPictures::Folder());
  struct Device : AndroidPlatform {
    bool ShareImage(const std::string&, const std::string&, const std::string&) override { return true; }
  };
  BasePlatform::SetActivePlatform(std::make_unique<Device>());
  bool wasKilled = false;
  PopUp popUp = PopUp::Named("Home/QuitApp");
  popUp.KillAction = {nullptr, [&] { wasKilled = true; }};
  PopUpManager::Instance()->TryShowPopUp(popUp);
  SocialController::OnShareButton(SocialController::MessageType::NEW_CAR, "Saetta", false);
  game.Wait(1);
  EXPECT_FALSE(CurrentPopUp());
  PutAwayFor(game, 1);
  ASSERT_TRUE(CurrentPopUp());
  EXPECT_EQ(CurrentPopUp()->ID, PopUpID::Default) << "he is told first where the picture lies";
  game.Confirm();
  ASSERT_TRUE(CurrentPopUp());
  EXPECT_EQ(CurrentPopUp()->ID, PopUpID::QuitApp);
  EXPECT_FALSE(wasKilled);
  game.Wait(1);
  game.Cancel();
}

}  // namespace

// Adverts, and videos for rewards, with a test's service behind them.
#include <gmock/gmock.h>

#include "core/vexa_date_time.h"
#include "economy/arrival_manager.h"
#include "economy/fuel_manager.h"
#include "in_workshop.h"
#include "offers/deliver_now.h"
#include "offers/video_for_rewards_manager.h"
#include "support/on_screen.h"
#include "support/servers/test_ad_service.h"

namespace {

using Space = AdSpace;
using Reward = VideoForRewardConfiguration::eRewardID;
using testing::ElementsAre;

// Drives adverts and reward videos through the real managers while a test service stands in for
// the network. A test installs a service, starts a video flow or a race advert, and then has to
// end it itself, since the service reports a result only when told to. What the player sees and
// owns is checked afterwards: pop-up titles, fuel, arrivals. Services, profile and clock carry
// over within a test, so the order of steps matters.
class Adverts : public InWorkshop {
 protected:
  void End(TestAdService& service, AdStatus status) {
    service.AdFinished(status);
    game.Wait(0.5f);
  }
  void Start(Reward reward) {
    videos.StartFlow(reward);
    game.Wait(0.5f);
  }
  bool Race() {
    // The advert is prepared before it is triggered; the result tells whether this race brought
    // one.
    adverts.PrepareAdForDefaultInterstitialFlow(false);
    return adverts.TriggerAdvert(Space::Default);
  }

  VexaAdManager& adverts = *VexaAdManager::Instance();
  VideoForRewardsManager& videos = VideoForRewardsManager::Instance();
};

TEST_F(Adverts, AsShippedNothingPromisesAVideo) {
  for (const auto& video : AdDatabase::Instance().Configuration.VideoForRewardConfiguration) {
    // No service is installed here, so each configured reward must have neither an enabled space
    // nor a prompt, and starting its flow regardless must put up nothing.
    EXPECT_FALSE(adverts.AnyEnabled(video.AdSpace) || videos.GetPreAdPromptPopup(video.RewardID));
    Start(video.RewardID);
    EXPECT_EQ(PopUpTitle(), "");
  }
}

TEST_F(Adverts, ComeEveryFewRacesFromTheFirstServiceAndHoldPopUpsBack) {
  TestAdService &off = TestAdService::Install("Off", 0), &second = TestAdService::Install("Second", 5),
                &first = TestAdService::Install("First", 9);
  Player().UserStartedPlaying = VexaDateTime::UtcNow().AddHours(-5);
  for (int race = 0; race < 4; ++race) EXPECT_FALSE(Race()) << "he is too new";
  // Five hours since his start plus two away make seven. The first race after that still brings
  // nothing, the second brings the advert.
  game.LeaveFor(2 * 3600);
  EXPECT_FALSE(Race());
  ASSERT_TRUE(Race());
  EXPECT_THAT(first.Shown, ElementsAre("Default"));
  // The service installed with 9 is chosen over the one with 5, and the one with 0 isn't even
  // asked to fetch.
  EXPECT_TRUE(second.Shown.empty() && off.Fetches == 0);

  // A pop-up requested while the advert is up isn't lost: it waits, and appears once the advert
  // has ended.
  PopUpManager::Instance()->TryShowPopUp(PopUp::Named("Agent/Wheelspin"));
  game.Wait(1);
  EXPECT_FALSE(PopUpManager::Instance()->PopUpScreenInstance());
  End(first, AdStatus::Succeeded);
  EXPECT_TRUE(PopUpManager::Instance()->PopUpScreenInstance());
  for (const bool isDue : {false, false, true}) EXPECT_EQ(Race(), isDue);
}

TEST_F(Adverts, OneComesEachDayInTheWorkshop) {
  TestAdService& service = TestAdService::Install();
  Player().AddEventCompleted(1101);
  // The hours add up: 0, then 1, then 25 since the start. Shown is a running total, so the middle
  // round expects no second advert.
  for (const auto& [hours, shown] : {std::pair{0, 1u}, {1, 1u}, {24, 2u}}) {
    game.LeaveFor(hours * 3600);
    game.CloseNotices();
    adverts.Precache(Space::MOTD);
    game.Wait(0.5f);
    EXPECT_EQ(service.Shown.size(), shown);
    End(service, AdStatus::Succeeded);
  }
}

TEST_F(Adverts, AVideoPaysOnlyWhenItWasSeenToItsEnd) {
  TestAdService& service = TestAdService::Install();
  // Leaves exactly 4 units. The cases below share this tank, so the one that pays comes last: 4,
  // 4, then 4 + 2 = 6.
  FuelManager::Instance().SpendFuel(Player().GetFuel() - 4);
  const std::tuple<AdStatus, const char*, int> cases[] = {
      {AdStatus::Dismissed, "TEXT_POPUP_TITLE_VIDEO_AD_FAILED_USER_DIDNT_FINISH_TITLE", 4},
      {AdStatus::Failed, "TEXT_POPUP_TITLE_VIDEO_AD_FAILED_TITLE", 4},
      {AdStatus::Succeeded, "TEXT_VIDEO_POST_TITLE", 6}};
  for (const auto& [status, said, fuel] : cases) {
    PopUpManager::Instance()->TryShowPopUp(*videos.GetPreAdPromptPopup(Reward::WatchForFuelPrompted));
    game.Wait(0.5f);
    game.Confirm();
    EXPECT_TRUE(adverts.AdIsDisplaying() && PopUpTitle().empty());
    End(service, status);
    EXPECT_EQ(PopUpTitle(), said);
    if (status == AdStatus::Succeeded) game.Picture("VideoReward");
    game.Confirm();
    EXPECT_EQ(Player().GetFuel(), fuel);
  }

  // Another pop-up is requested between start and end of the video. The two units must still
  // arrive, 6 + 2 = 8.
  Start(Reward::PressForFuel);
  PopUpManager::Instance()->TryShowPopUp(PopUp::Named("Agent/Wheelspin"));
  End(service, AdStatus::Succeeded);
  EXPECT_EQ(Player().GetFuel(), 8) << "although its popup was refused";
  game.Confirm();

  // Three more calls after the two paid videos are enough for the next start to be answered with
  // the cap notice.
  for (int more = 0; more < 3; ++more) Player().VideoForFuelTimestamp();
  Start(Reward::PressForFuel);
  EXPECT_EQ(PopUpTitle(), "TEXT_VIDEO_CAP_TITLE");
}

TEST_F(Adverts, AVideoThatDoesntComeLetsThePlayerGo) {
  TestAdService& service = TestAdService::Install();
  service.AfterFetch = AdPrecachingState::NotPrecached;
  Start(Reward::PressForFuel);
  EXPECT_EQ(service.Fetches, 2);
  EXPECT_EQ(PopUpTitle(), "TEXT_POPUP_TITLE_VIDEO_AD_FAILED_TITLE");
  game.Confirm();

  // A fetch that stays pending keeps the flow busy without a failure notice, so Escape must be
  // able to end it.
  service.AfterFetch = AdPrecachingState::Precaching;
  Start(Reward::PressForFuel);
  EXPECT_FALSE(videos.IsIdle());
  game.Press("Escape");
  EXPECT_TRUE(videos.IsIdle() && PopUpTitle().empty());
}

TEST_F(Adverts, VideosShortenADeliveryAndBringTheBloggerForOneRace) {
  TestAdService& service = TestAdService::Install();
  ArrivalManager& arrivals = ArrivalManager::Instance();
  arrivals.AddArrival({.deliveryTimeSecs = 600, .arrivalType = ArrivalType::Car, .carId = "FordGT"});
  PopUpManager::Instance()->TryShowPopUp(DeliverNow::GetPopup(*arrivals.GetArrivalForCar("FordGT"), {}));
  game.Wait(1);
  game.Tap("Choice3");
  End(service, AdStatus::Succeeded);
  // The arrival is looked up again after the video. Between 530 and 540 seconds may be left of
  // 600, which allows for time spent in the waits.
  EXPECT_NEAR(arrivals.GetArrivalForCar("FordGT")->GetRemainingSeconds(), 535, 5);

  Start(Reward::WatchForBloggerPrompted);
  End(service, AdStatus::Succeeded);
  game.Confirm();
  EXPECT_EQ(Player().GetConsumableRacesLeft(eCarConsumables::PRAgent), 1);
}

}  // namespace

// A feature car from its announcement to its first race, by a server's clock that the test sets.
#include "assets/memory_asset_pool.h"
#include "career/feature_car_controller.h"
#include "career/feature_car_database.h"
#include "engine/base/clock.h"
#include "engine/kit/sprite.h"
#include "in_workshop.h"
#include "race/race_event_database.h"
#include "support/on_screen.h"
#include "support/played_dealer.h"
#include "support/played_map.h"
#include "support/played_race.h"
#include "support/servers/server_time.h"
#include "ui/popups/pop_up_dialogue.h"
#include "ui/stack/screens/dealer_screens.h"
#include "widgets/popups/pop_up_feature_car.h"

namespace {

// Moves the server's clock across the start of a feature car and follows what the game then shows,
// from the pop-up to the race. Announce puts a feature into the live database, open from one hour
// to two days ahead, and TellServerTime makes the controller choose again by the new time.
// Pictures and references are read from the real pop-up and asset pool, so a test sees what was
// loaded and what was released.
class FeatureCar : public InWorkshop {
 protected:
  // It has one race, like the ladder's first, and begins in an hour.
  FeatureCarConfig& Announce(const std::string& car) {
    FeatureCarConfig& feature = FeatureCarDatabase::Instance().Data().FeatureCars.emplace_back();
    feature.Car = car;
    feature.BannerConfig = "Classic";
    feature.StartDate = DeviceClock::UtcNow().AddHours(1).ToString("dd/MM/yyyy HH:mm:ss");
    feature.EndDate = DeviceClock::UtcNow().AddDays(2).ToString("dd/MM/yyyy HH:mm:ss");
    feature.TutorialUnlockEventID = 1;
    feature.FeatureCarTierUnlock = 1;
    feature.IntroTitleString = feature.IntroPopupTitleString = "TEXT_FCAR_TOOLTIP_2";
    feature.IntroBodyString = "TEXT_FCAR_START_NOTIF";
    feature.DealerIntroString1 = feature.DealerIntroString2 = feature.DealerIntroString3 =
        "TEXT_LOVED_UNLOVED_1";
    // The ladder's race is copied into the feature, so the new ID and name below leave the
    // ladder's own event as it was.
    feature.RaceEvents = {
        RaceEventDatabase::Instance().EventData()->Tier1.LadderEvents.FirstGroup()->RaceEvents[0]};
    feature.RaceEvents[0].EventID = 70001;
    feature.RaceEvents[0].EventName = "TEXT_EVENT_FEATHERWEIGHTS";
    feature.PostProcess();
    // Event 1 is the TutorialUnlockEventID set above, so completing it meets that condition.
    Player().EventsCompleted.push_back(1);
    return feature;
  }
  void TellServerTime(double hoursFromNow) {
    HearServerTime(game, DeviceClock::UtcNow().AddHours(hoursFromNow));
    // Has to follow the new time, or a choice made by the old clock could stay in the cache.
    FeatureCarController::InvalidateFeatureCarCache();
    game.Wait(2);
  }
  // Adds up references, not assets: one asset with three users counts as three.
  static int AssetsHeld() {
    int users = 0;
    for (const MemoryAsset& asset : MemoryAssetPool::Instance().MemoryAssets()) users += asset.refCount;
    return users;
  }
  static bool Shows(const char* sprite) {
    const Ref part = PopUpManager::Instance()->PopUpScreenInstance()->Owner()->FindBelow(sprite);
    // An active sprite whose picture hasn't arrived yet counts as not shown.
    return part->IsActive() && part->Get<Sprite>()->Picture;
  }
};

TEST_F(FeatureCar, IsAnnouncedShownAtTheDealersPinnedOnTheMapAndRaced) {
  Announce("FordThunderbird");
  // With no offset the start is still an hour away, so there is neither pop-up nor graphics. Two
  // hours on, the feature has been open for one.
  TellServerTime(0);
  EXPECT_EQ(PopUpTitle(), "");
  EXPECT_FALSE(PopUpFeatureCar::GraphicsAvailableLocally());
  TellServerTime(2);
  EXPECT_TRUE(PopUpFeatureCar::GraphicsAvailableLocally());
  ASSERT_TRUE(PopUpManager::Instance()->CurrentPopUpMatchesID(PopUpID::FeatureCar));
  EXPECT_TRUE(Shows("Car") && Shows("Logo"));
  game.Picture("FeatureCar");
  game.Confirm();
  ASSERT_TRUE(game.Reach(ScreenID::ShowroomFeatureCarCutscene));
  ASSERT_TRUE(game.Reach(ScreenID::Showroom, 2400) && PlayedDealer(game).AwaitCar());
  game.CloseNotices();
  game.Press("Escape");
  ASSERT_TRUE(garage.ReachWorkshop());

  Player().GiveCar("FordThunderbird", 0, 0, false, true);
  // The car is selected before the two updates, because they work on the current car.
  Player().SetCurrentlySelectedCarDBKey("FordThunderbird");
  Player().UpdateCurrentCarSetup();
  Player().UpdateCurrentPhysicsSetup();
  PlayedMap map(game);
  ASSERT_TRUE(map.Enter());
  map.Tap(*PlayedMap::Pin(eRaceEventKind::FeatureCar)->Owner());
  game.Wait(1.5f);
  game.Picture("FeatureCar-cup");
  game.Confirm();
  game.Picture("FeatureCar-pin");
  ASSERT_TRUE(map.PressRace());
  // Compared with >=, as the race may already be past enter when the state is looked at.
  ASSERT_TRUE(game.StepUntil([] { return PlayedRace::State() >= RaceStateEnum::enter; }, 1500));
  game.Wait(1.5f);
  game.Picture("FeatureCar-banner");
}

TEST_F(FeatureCar, APopUpLetsGoOfTheLogoThatItAskedFor) {
  Announce("FordThunderbird");
  Player().RacesRemainingUntilNextFeatureCarCutscene = 1;
  TellServerTime(2);
  PopUp popUp = PopUp::Named("FeatureCars/NextOfMaker");
  popUp.FillBody("Garrick", "Thunderbird");
  PopUpManager::Instance()->TryShowPopUp(popUp);
  game.Wait(1.5f);
  ASSERT_TRUE(Shows("Logo"));
  game.Picture("FeatureCar-maker");
  const int held = AssetsHeld();
  // The config changes under the open pop-up. The logo released must be the one that was asked
  // for, not one worked out from the config on closing, so exactly one reference has to go.
  FeatureCarController::GetCurrentFeatureCarConfig()->Car = "Nissan370Z";
  PopUpManager::Instance()->KillPopUp();
  game.Step(2);
  EXPECT_EQ(AssetsHeld(), held - 1);
}

// No feature is announced here: text and picture are filled in by hand, which leaves the frame's
// layout as the thing tried.
TEST_F(FeatureCar, APictureOfItsRaceIsFramed) {
  PopUp popUp = PopUp::Named("Race/FeatureShare");
  popUp.Title = "TEXT_FCAR_TWEETOFFER_TITLE_V1";
  popUp.BodyText = "TEXT_FCAR_TWEETOFFER_BODY_V1";
  popUp.FillBody("Thunderbird");
  popUp.Graphic = Texture::Load("FeatureCar/Backdrop");
  popUp.ImageWidth = 4.6f;
  popUp.ImageHeight = 2;
  ASSERT_TRUE(PopUpManager::Instance()->TryShowPopUp(popUp));
  game.Picture("FeatureCar-screenshot");
  const Ref frame = PopUpManager::Instance()->PopUpScreenInstance()->Owner()->FindBelow("Polaroid");
  EXPECT_NEAR(frame->Get<Sprite>()->Width(), 2.42f, 0.01f);
}

}  // namespace

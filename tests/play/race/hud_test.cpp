/*
 * Plays whole races through the game and checks what the race HUD says at chosen moments: the
 * countdown and shift advice in one test, the banner of a feature car's event in the other. Each
 * test builds a game, then a race on top of it, takes a suitable car, starts the event and drives
 * up to a race state before it looks. The HUD is read through its singleton, so a race has to be
 * started first.
 */
#include "career/feature_car_controller.h"
#include "career/feature_car_database.h"
#include "cars/physics/car_physics.h"
#include "engine/kit/screen_anchor.h"
#include "engine/kit/text_sprite.h"
#include "race/race_event_database.h"
#include "race/race_event_info.h"
#include "race_scene/hud/gauges/gear_lights_display.h"
#include "race_scene/hud/messages/race_centre_messaging.h"
#include "race_scene/hud/messages/race_top_messaging.h"
#include "race_scene/hud/race_hud_banner.h"
#include "race_scene/hud/race_hud_controller.h"
#include "support/played_race.h"
#include "texts/localisation_manager.h"
#include "ui/stack/screens/system_screens.h"

namespace {

RaceHUDController& Hud() {
  return *RaceHUDController::Instance();
}

TEST(RaceHUD, TellsADriverWithAMouseWhenToShiftAndHowItWent) {
  PlayedGame game;
  PlayedRace race(game, Driving::Well, PlayedRace::Mouse);
  race.TakeCarLike(race.FirstLadderRace());
  race.Start(race.FirstLadderRace());
  ASSERT_TRUE(race.DriveTo(RaceStateEnum::countdown));
  // Waits for a frame on which the digit is 1 and its scale is exactly 1, so that the picture
  // doesn't catch it at another size.
  ASSERT_TRUE(race.DriveUntil([] {
    return Hud().hudRaceCentreMessage->CountdownValue() == 1 &&
           Hud().hudRaceCentreMessage->Owner()->LocalScale().x == 1;
  }));
  game.Picture("Race-countdown");
  ASSERT_TRUE(race.DriveUntil([] { return PlayedRace::Car().GearBox.CurrentGear == 2; }));
  EXPECT_EQ(Hud().hudRaceGearMessage->Text(),
            LocalisationManager::Translate("TEXT_HUD_MESSAGE_PERFECT_SHIFT"));
  EXPECT_EQ(Hud().hudRaceGearMessageLower->Text(), "") << "the advice goes with the shift";

  // He lets the next one pass.
  ASSERT_TRUE(game.StepUntil([] { return !PlayedRace::Car().GearBox.IsGearShifting(); }));
  ASSERT_TRUE(game.StepUntil([] { return Hud().hudGearLightsDisplay2->GreenLightIsOn(); }));
  EXPECT_EQ(Hud().hudRaceGearMessageLower->Text(),
            LocalisationManager::Translate("TEXT_HUD_MESSAGE_SHIFT_NOW"));
  game.Picture("Race-shift-now");
  ASSERT_TRUE(game.StepUntil([] { return Hud().hudGearLightsDisplay2->RedLightIsOn(); }));
  // A shift 0.3 seconds after the red light came on is to be judged late; the tap takes the
  // gearbox from 2 to 3.
  game.Wait(0.3f);
  game.Tap("gearUpButton");
  EXPECT_EQ(PlayedRace::Car().GearBox.CurrentGear, 3);
  EXPECT_EQ(Hud().hudRaceGearMessage->Text(), LocalisationManager::Translate("TEXT_HUD_MESSAGE_LATE_SHIFT"));
  game.Picture("Race-shift-late");

  game.Tap("Pause");
  EXPECT_TRUE(game.Reach(ScreenID::Pause));
  game.Picture("Pause-mid-race");
}

TEST(RaceHUD, HasABannerForTheRacesOfAFeatureCar) {
  PlayedGame game;
  PlayedRace race(game);
  // A copy, so the kind and name set below don't reach the event it came from.
  RaceEventData event = race.FirstLadderRace();
  race.TakeCarLike(event);
  FeatureCarDatabase::Instance().ProcessEventAssetDataString(R"({ "FeatureCars": [
    { "Car": "FordGT", "BannerConfig": "Classic", "StartDate": "01/01/2020", "EndDate": "01/01/2100",
      "RaceEvents": [{ "EventID": 70001 }] } ] })");
  // Set by hand once the database has its data; the cache is dropped after both, so that the next
  // lookup sees them.
  FeatureCarController::GetFeatureCarConfig("FordGT")->GetProfileData().StartDateElapsed = true;
  FeatureCarController::InvalidateFeatureCarCache();
  event.Kind = eRaceEventKind::FeatureCar;
  event.EventName = "TEXT_EVENT_FIRST_RACE";
  race.Start(event);
  ASSERT_TRUE(race.WaitFor(RaceStateEnum::enter));
  game.Wait(1.5f);
  game.Picture("Race-banner");

  const Ref<TextSprite> title = Hud().Banner->Owner()->FindBelow("TopText")->Get<TextSprite>();
  // Half the screen's height counts as the top edge, so a title that has slid above it is out of
  // sight even while it's active.
  const auto isInSight = [&] {
    return title->IsActive() && title->Owner()->Position().y < ScreenSizeInUnits().y / 2;
  };
  EXPECT_TRUE(title->Text.find("HALBERD") != std::string::npos) << "the car's name";
  EXPECT_TRUE(isInSight());
  ASSERT_TRUE(race.DriveTo(RaceStateEnum::precountdown));
  game.Wait(0.5f);
  EXPECT_FALSE(isInSight());
}

}  // namespace

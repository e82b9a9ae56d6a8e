// Somebody plays on while deliveries, levels and full tanks come due at every moment, above all at the worst ones.
#include <gmock/gmock.h>

#include "cars/car_database.h"
#include "economy/arrival_manager.h"
#include "economy/fuel_manager.h"
#include "engine/base/random.h"
#include "engine/object/frame.h"
#include "handover/frontend.h"
#include "handover/level_up.h"
#include "profile/player_profile.h"
#include "profile/xp_database.h"
#include "support/played_career.h"
#include "support/played_garage.h"
#include "support/played_objectives.h"
#include "ui/popups/pop_up_manager.h"
#include "ui/stack/scene_load_manager.h"
#include "ui/stack/screens/home_screens.h"
#include "ui/stack/screens/system_screens.h"
#include "ui/stack/vexa_screen_manager.h"

namespace {

using testing::Contains;
using testing::HasSubstr;

// Hooks into each frame at two points: at the input it makes things come due, and at the end it
// checks what the player sees. It is created only once the workshop is reached, so the start goes
// undisturbed.
class Troublemaker : public PlainObject {
 public:
  Troublemaker() {
    Frame::Input.Add(this, &Troublemaker::MakeTrouble);
    Frame::Ended.Add(this, &Troublemaker::Look);
    PopUpManager::Displaced.Add(this, &Troublemaker::OnDisplaced);
  }

  // Stops the trouble but not the checks, so that what is still pending can be worked off under
  // the same rules.
  void Rest() { mIsResting = true; }

  std::vector<std::string> Delivered;  // cars, by their short names
  std::set<std::string> Heard;         // what popups have said
  int RacesBegun = 0;

 private:
  void OnDisplaced(const PopUp& popUp) { ADD_FAILURE() << "something took the place of " << popUp.Title; }
  void MakeTrouble() {
    constexpr int kRarely = 500;  // frames
    const Ref screen = VexaScreenManager::Instance()->ActiveScreen();
    if (mIsResting || !screen) return;
    // The worst moments are while the map starts a race and while a show is on the screen.
    const bool isWorst = Ask::IsMapStartingRace() || screen->IsShow();
    // The exchange stands first so that the memory is kept up in each frame. Trouble comes in the
    // first frame of a bad moment, not in all of it, and otherwise at random about once in 500
    // frames.
    if ((!std::exchange(mWasWorst, isWorst) && isWorst) || mRandom.Range(0, kRarely) == 0) {
      OrderCar();
      GainLevel();
      FillTank();
    }
  }
  void OrderCar() {
    constexpr int kNamedAtOnce = 3;
    // No more than three are on order at a time, so that each car can be named when they arrive
    // together.
    if (ArrivalManager::Instance().HowManyCarsAreOnOrder() == kNamedAtOnce) return;
    for (const CarInfo* car : CarDatabase::Instance().GetCarsOfTier(eCarTier::TIER_1)) {
      // Takes the first car that is neither a boss's, nor owned, nor on order. If none is left,
      // nothing is ordered.
      if (CarDatabase::IsBossCar(car->Key) || Player().IsCarOwned(car->Key) ||
          ArrivalManager::Instance().isCarOnOrder(car->Key))
        continue;
      Delivered.push_back(CarDatabase::Instance().GetCarShortName(car->Key));
      return ArrivalManager::Instance().AddArrival({.arrivalType = ArrivalType::Car, .carId = car->Key});
    }
  }
  static void GainLevel() {
    XPDatabase& xp = XPDatabase::Instance();
    // Keeps the level earned by XP at most two ahead of the level collected. Just enough is added
    // to finish the present level: with 120 XP and its end at 200, that is 80.
    if (xp.GetLevelForPlayerXP() < xp.GetPlayerLevel() + 2)
      xp.AddPlayerXP(xp.XPTotalAtEndOfLevel(xp.GetLevelForPlayerXP()) - xp.GetPlayerXP());
  }
  static void FillTank() {
    // Tops up by the difference, 6 if the tank holds 4 of 10, and then reports it as a refill that
    // came by itself.
    Player().AddFuel(FuelManager::Instance().CurrentMaxFuel() - Player().GetFuel());
    FuelManager::Instance().OnFuelAutoReplenish();
  }

  void Look() {
    const Ref popUps = PopUpManager::Instance();
    const Ref screen = VexaScreenManager::Instance()->ActiveScreen();
    if (!screen) return;
    if (popUps->PopUpScreenInstance()) {
      Heard.insert(popUps->GetCurrentPopUp()->BodyText);
      EXPECT_FALSE(screen->IsShow() || Ask::IsMapStartingRace()) << "too soon: " << PlayedCareer::Where();
    }
    // The bubble may come late, but not when fuel has been used in the meantime.
    if (PlayedCareer::IsPointedAt("TEXT_NAVBAR_POPDOWN_FUEL_REFILL"))
      EXPECT_TRUE(FuelManager::Instance().FuelTankIsFull()) << "it was full";
    LookAfterRace(screen->ID());
    // Remembers the last frame to catch the one in which he leaves the celebration. By then his
    // level must have been raised.
    const bool wasCelebrating = std::exchange(mIsCelebrating, screen->ID() == ScreenID::LevelUp);
    if (wasCelebrating && !mIsCelebrating)
      EXPECT_GE(Player().GetPlayerLevel(), Handover::LevelUp.AfterLevel) << "his gold wasn't collected";
  }
  // Who has pressed RACE! gets his race.
  void LookAfterRace(ScreenKey screen) {
    if (!mIsOnWay && Ask::IsMapStartingRace()) ++RacesBegun;
    // He is on his way from the press until the race scene is in, including the loading between,
    // when the map no longer reports a start. The race is counted once, at the beginning.
    mIsOnWay =
        Ask::IsMapStartingRace() || (mIsOnWay && !SceneLoadManager::IsIn(SceneLoadManager::Scene::Race));
    if (mIsOnWay) EXPECT_NE(EnumName(screen), EnumName(ScreenID::LevelUp)) << "instead of his race";
  }

  Random mRandom{7};
  bool mIsResting = false, mWasWorst = false, mIsOnWay = false, mIsCelebrating = false;
};

// What he was about to press may have gone when a new level is celebrated: he looks again.
bool PlaysUntil(PlayedCareer& somebody, const std::function<bool()>& condition, int mostSteps) {
  // A step that throws still uses up one of the allowed steps, so repeated failures can't loop
  // forever. The condition is tested before the first step and once more at the end.
  while (!condition() && mostSteps-- > 0) try {
      somebody.TakeStep();
    } catch (const std::exception&) {
    }
  return condition();
}

TEST(OneAtATime, WhateverComesDueWaitsForItsMomentAndNothingIsLost) {
  Computer computer;
  PlayedGarage::StorePlayer(computer, [](PlayerProfile& player) {
    PlayedObjectives::StartAt(player, ObjectiveEnum::IntroduceMap);
  });
  PlayedGame game(computer);
  ASSERT_TRUE(game.ReachHome());
  game.Press("Return");
  ASSERT_TRUE(game.Reach(ScreenID::Workshop));
  PlayedCareer somebody(game);
  Troublemaker trouble;
  ASSERT_TRUE(PlaysUntil(somebody, [&] { return trouble.RacesBegun >= 5; }, 300)) << PlayedCareer::Where();
  // Must come before the wait for quiet, or new events would keep arriving.
  trouble.Rest();
  const auto isQuiet = [] {
    return PlayedGame::CurrentScreen() == ScreenID::Workshop && !PopUpManager::Instance()->isShowingPopUp();
  };
  ASSERT_TRUE(PlaysUntil(somebody, isQuiet, 40)) << PlayedCareer::Where();
  // Equal levels mean that no celebration is outstanding. Each ordered car must also have been
  // named in some popup.
  EXPECT_EQ(XPDatabase::Instance().GetPlayerLevel(), XPDatabase::Instance().GetLevelForPlayerXP());
  for (const std::string& car : trouble.Delivered) EXPECT_THAT(trouble.Heard, Contains(HasSubstr(car)));
}

}  // namespace

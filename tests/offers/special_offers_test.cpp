// Offers that run for a while: which one counts, what it lowers, and when the player hears of it.
#include "economy/special_offers_controller.h"

#include <gmock/gmock.h>

#include "core/date_time_utils.h"
#include "engine/base/clock.h"
#include "profile/topics/player_seen.h"
#include "support/test_player.h"
#include "texts/localisation_manager.h"
#include "ui/popups/pop_up_manager.h"

namespace {

using Offers = SpecialOffersController;
using Type = SpecialOffer::OfferType;

class SpecialOffers : public testing::Test {
 protected:
  // 5 June lies within the offer that Make sets up, so a test that doesn't move the clock finds it
  // running.
  SpecialOffers() {
    SpecialOffersDatabase::Instance().Initialise();
    SetDay(5);
  }
  static void SetDay(int day, int second = 0) { DeviceClock::Set(DateTime(2026, 6, day, 0, 0, second)); }
  // A reference to the live configuration: assigning to it replaces the offers for the controller
  // too.
  static std::vector<SpecialOffer>& All() { return SpecialOffersDatabase::Instance().Configuration.Offers; }
  // From the first of June on.
  static void Make(Type type, std::vector<std::string> specifics = {}) {
    All() = {{.Name = "june",
              .Type = type,
              .Specifics = std::move(specifics),
              .Amount = 15,
              .StartDate = "01/06/2026",
              .EndDate = "10/06/2026",
              .MessageBodyNormal = "TEXT_AND",
              .MessageBodyEnd = "TEXT_AND"}};
  }
  static std::string Current() { return Offers::GetCurrentOffer() ? Offers::GetCurrentOffer()->Name : ""; }

  TestPlayer Game;
};

TEST_F(SpecialOffers, FollowOneAnother) {
  All() = {{.Name = "first", .StartDate = "03/06/2026", .EndDate = "08/06/2026"},
           {.Name = "second", .StartDate = "01/06/2026", .EndDate = "20/06/2026"}};
  SetDay(2);
  EXPECT_EQ(Current(), "second");
  // Both offers run now and the first is chosen. The end is midnight at the start of the 8th, that
  // second included; one second later it is over.
  SetDay(8);
  EXPECT_EQ(Current(), "first") << "its last second";
  // While locked, the controller goes on with the time it had, so a price can't change during a
  // purchase. Unlocking lets it catch up.
  Offers::LockClock();
  SetDay(8, 1);
  EXPECT_EQ(Current(), "first") << "somebody is buying";
  Offers::UnlockClock();
  EXPECT_EQ(Current(), "second");
  // By the date alone the first offer would be running again, but the controller's time doesn't
  // follow the clock back.
  SetDay(5);
  EXPECT_EQ(Current(), "second") << "turning the clock back helps nobody";
}

TEST_F(SpecialOffers, LowerPrices) {
  // Both round to whole units: 999 less 15% is 849.15 and becomes 850, while 50 plus 15% is 57.5
  // and becomes 57.
  EXPECT_EQ(Offers::ApplyDiscount(999, 15), 850);
  EXPECT_EQ(Offers::ApplyBonus(50, 15), 57);

  const CarInfo* mini = CarDatabase::Instance().GetCar("MiniCooperS");
  // Without specifics an offer holds for all cars of its type. Otherwise one match is enough, by
  // maker or by car, whatever the case of the letters: "minicoopers" finds the Mini even beside
  // "FordGT".
  const struct {
    Type OfferType;
    std::vector<std::string> Specifics;
    int Loved, Unloved;
  } cars[] = {{Type::AllCars, {}, 15, 15},
              {Type::LovedCars, {}, 15, 0},
              {Type::UnlovedCars, {}, 0, 15},
              {Type::AllCars, {mini->ManufacturerName}, 15, 15},
              {Type::AllCars, {"FordGT"}, 0, 0},
              {Type::AllCars, {"FordGT", "minicoopers"}, 15, 15},
              {Type::Fuel, {}, 0, 0}};
  for (const auto& [type, specifics, loved, unloved] : cars) {
    Make(type, specifics);
    EXPECT_EQ(Offers::GetCarDiscount(mini, true), loved) << EnumName(type);
    EXPECT_EQ(Offers::GetCarDiscount(mini, false), unloved) << EnumName(type);
  }

  // A stage limits the offer to that stage. One that can't be read, like "stageX", rules out any
  // discount although "body" fits. "eng" covers the engine but not the turbo, and "Wheels" the
  // tyres.
  const struct {
    std::vector<std::string> Specifics;
    eUpgradeType Upgrade;
    int Stage, Discount;
  } upgrades[] = {{{}, eUpgradeType::BODY, 1, 15},        {{"stage3"}, eUpgradeType::BODY, 3, 15},
                  {{"stage3"}, eUpgradeType::BODY, 2, 0}, {{"stageX", "body"}, eUpgradeType::BODY, 3, 0},
                  {{"eng"}, eUpgradeType::ENGINE, 1, 15}, {{"eng", "Wheels"}, eUpgradeType::TYRES, 1, 15},
                  {{"eng"}, eUpgradeType::TURBO, 1, 0}};
  for (const auto& [specifics, upgrade, stage, discount] : upgrades) {
    Make(Type::Upgrades, specifics);
    EXPECT_EQ(Offers::GetUpgradeDiscount(upgrade, stage), discount)
        << Join(specifics, " ") << EnumName(upgrade);
  }
}

TEST_F(SpecialOffers, AreToldOnceInEachRunOfTheGame) {
  LocalisationManager::LoadTable(
      R"({ "Translations": { "TEXT_CHEAPER": "{0} FOR LESS", "TEXT_CAR_MiniCooperS_MEDIUM": "SPRAT" } })");
  Make(Type::AllCars, {"minicoopers"});
  All()[0].MessageTitle = "TEXT_CHEAPER";
  // Two showings are allowed in all, so the silence after the first, further down, comes from the
  // limit of one in each run.
  All()[0].MessageCount = 2;
  // A record of an offer that isn't configured. After the update there is still one record, not
  // two.
  Game.Player().SpecialOfferProfileData = {{.Name = "long gone"}};
  PopUpManager& popUps = *PopUpManager::Instance();
  Offers::UpdateAllOffers();
  Game.Step();
  EXPECT_EQ(Game.Player().SpecialOfferProfileData.size(), 1u);
  EXPECT_FALSE(popUps.GetCurrentPopUp()) << "a beginner has enough to read";
  Game.Player().Seen().HasHadMechanicSlowMotionIntroduction = true;
  Offers::UpdateAllOffers();
  Game.Step();
  ASSERT_TRUE(popUps.CurrentPopUpMatchesID(PopUpID::SpecialOffer));
  EXPECT_EQ(popUps.GetCurrentPopUp()->Title, "SPRAT FOR LESS");
  // Copied, because it is called again after its popup has been killed and the offer has ended.
  const Callback<> ok = popUps.GetCurrentPopUp()->ConfirmAction;
  ok();
  EXPECT_EQ(Offers::GetProfileData("june").MessageSeenCount, 1);
  popUps.KillPopUp();
  Offers::UpdateAllOffers();
  Game.Step();
  EXPECT_FALSE(popUps.GetCurrentPopUp());

  SetDay(11);
  EXPECT_EQ(Current(), "");
  ok();
  EXPECT_FALSE(popUps.GetCurrentPopUp()) << "he has taken long to read it, and his clock is right";
}

TEST_F(SpecialOffers, AreNotToldOnceTheyAreOver) {
  Make(Type::Fuel);
  All()[0].MessageCount = 1;
  Game.Player().Seen().HasHadMechanicSlowMotionIntroduction = true;
  PopUpManager& popUps = *PopUpManager::Instance();
  // Takes up the screen, so that the offer's popup has to wait behind it.
  popUps.TryShowPopUp(PopUp::Named("Home/QuitApp"));
  Offers::UpdateAllOffers();
  // The offer ends while its message waits. Count and introduction would both allow it, so only
  // the date can hold it back when the screen becomes free.
  SetDay(11);
  popUps.KillPopUp();
  Game.Step(2);
  EXPECT_FALSE(popUps.GetCurrentPopUp());
}

}  // namespace

/*
 * Checks the queue of pop-ups that a screen offers when the player arrives. The first two tests
 * drive the base class with stub conditions, where the order of handing out spells a string. The
 * others build the map's and the consumables' conditionals against a test player and the offers of
 * the IAP database, evaluate them, and decline what comes. A conditional lives for one visit only,
 * so whatever holds a pop-up back on the next visit has to come from state outside it, such as the
 * player's profile and the clock.
 */
#include <gtest/gtest.h>

#include "economy/iap_database.h"
#include "engine/base/clock.h"
#include "guidance/screen_conditionals.h"
#include "handover/online.h"
#include "profile/topics/player_seen.h"
#include "support/test_player.h"

namespace {

using enum ConditionShowMode;

// Its answer is fixed at construction, so a test depends on nothing but priority, mode and the
// time of evaluation.
struct Named : FlowConditionBase {
  Named(std::string name, bool holds) : Name(std::move(name)), DoesHold(holds) {}
  std::optional<PopUp> GetPopup() override { return {}; }
  bool Holds() const override { return DoesHold; }
  std::string Name;
  bool DoesHold;
};

// Added out of order on purpose. The lower number goes first: "a" would lead but doesn't hold, "b"
// at 4 is then the first, "c" at 4 comes after it and is dropped by its mode, and "d" at 5 shows
// regardless. That makes "bd".
struct Prompts : FlowConditionalBase {
  Prompts() {
    AddCondition(std::make_unique<Named>("d", true), 5, AlwaysShow);
    AddCondition(std::make_unique<Named>("a", false), 1, AlwaysShow);
    AddCondition(std::make_unique<Named>("b", true), 4, ShowIfFirstCondition);
    AddCondition(std::make_unique<Named>("c", true), 4, ShowIfFirstCondition);
  }
  bool IsConditionalActive() const override { return IsActive; }
  std::string HandOutAll() {
    std::string names;
    while (FlowConditionBase* next = GetNextValidCondition()) names += static_cast<Named*>(next)->Name;
    return names;
  }
  bool IsActive = true;
};

TEST(FlowConditional, HandsOutEachOnceByPriority) {
  Prompts prompts;
  prompts.EvaluateAll();
  prompts.IsActive = false;
  // While inactive nothing is handed out, yet nothing is lost either: the same evaluation still
  // yields "bd" afterwards.
  EXPECT_EQ(prompts.HandOutAll(), "");
  prompts.IsActive = true;
  EXPECT_EQ(prompts.HandOutAll(), "bd");
  // A new evaluation doesn't bring back what was handed out before.
  prompts.EvaluateAll();
  EXPECT_EQ(prompts.HandOutAll(), "");
}

TEST(FlowConditional, DropsWhatWasNotEvaluatedOnArrival) {
  Prompts prompts;
  prompts.IsActive = false;
  // Evaluating while inactive leaves no condition valid, and becoming active later doesn't make up
  // for it.
  prompts.EvaluateAll();
  prompts.IsActive = true;
  EXPECT_EQ(prompts.HandOutAll(), "");
}

// The titles of what one visit brings. Each is declined.
template <class Conditional>
std::string Visit() {
  Conditional screen;
  screen.EvaluateAll();
  std::string titles;
  while (FlowConditionBase* condition = screen.GetNextValidCondition()) {
    const PopUp popUp = *condition->GetPopup();
    titles += popUp.Title + " ";
    popUp.CancelAction();
  }
  return titles;
}

class ScreenPrompts : public testing::Test {
 protected:
  ScreenPrompts() {
    Offers.UpgradedGasTankAvailable = Offers.UnlimitedFuelActive = Offers.WholeTeamConsumableActive = true;
    Offers.UnlimitedFuelProductCode = "fuel";
    Offers.WholeTeamConsumableMinutes = 600;
    Player().FuelRefillsBoughtWithGold = 1;
  }

  TestPlayer Game;
  IAPConfiguration& Offers = IAPDatabase::Instance().Configuration;
};

TEST_F(ScreenPrompts, TheMapOffersTankAndFuelInTurnsAndNotTooOften) {
  Offers.GasTankReminderRepeatCount = 2;
  Offers.GasTankReminderFrequencyInMinutes = 30;
  // One below the present fuel, so the first visit finds too much in the tank. After one unit is
  // spent the amounts are equal, and that already counts as low.
  Offers.GasTankReminderLowFuelAmount = Player().GetFuel() - 1;
  const auto later = [] {
    DeviceClock::Advance(TimeSpan::FromMinutes(30));
    return Visit<MapScreenConditional>();
  };
  EXPECT_EQ(later(), "");
  Player().SpendFuel(1);
  EXPECT_EQ(later(), "TEXT_GAS_IAP_POPUP_TITLE ");
  // No time has passed since the last offer, so the 30 minutes hold it back.
  EXPECT_EQ(Visit<MapScreenConditional>(), "");
  EXPECT_EQ(later(), "TEXT_UNLIMITED_GAS_IAP_POPUP_TITLE ");
  // Two offers were made, which uses up the repeat count of 2 although another 30 minutes have
  // gone by.
  EXPECT_EQ(later(), "");
}

TEST_F(ScreenPrompts, TheRaceTeamIsOfferedFuelOnceAndItsRenewalOnce) {
  Handover::GarageInMultiplayerMode = true;
  Player().Seen().MultiplayerTutorial_FirstCarPartCompleted =
      Player().Seen().MultiplayerTutorial_VersusRaceTeamCompleted = true;
  Offers.WholeTeamRenewalReminderMinutes = 60;
  EXPECT_EQ(Visit<MapScreenConditional>() + Visit<ConsumableScreenConditional>(), "");
  Game.TellServerTime(DeviceClock::UtcNow());
  // The 30 given here is below the reminder's 60, so the renewal is due at once.
  Player().SetConsumableExpireTime(eCarConsumables::WholeTeam, 30);
  EXPECT_EQ(Visit<ConsumableScreenConditional>(), "TEXT_UNLIMITED_GAS_RECCOMEND_POPUP_TITLE ");
  EXPECT_EQ(Visit<MapScreenConditional>(), "TEXT_MULTI_CONDITION_RENEWTEAM_TITLE ");
  EXPECT_EQ(Visit<MapScreenConditional>() + Visit<ConsumableScreenConditional>(), "");
}

}  // namespace

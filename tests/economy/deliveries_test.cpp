// Cars and parts that come later: when, in which order, what the player is told, and what it costs not to
// wait.
#include <gmock/gmock.h>

#include "cars/car_stats_calculator.h"
#include "data/currency_configuration_database.h"
#include "economy/arrival_manager.h"
#include "engine/base/clock.h"
#include "offers/deliver_now.h"
#include "profile/player_profile_mapper.h"
#include "race/game_data_database.h"
#include "support/test_player.h"
#include "ui/popups/pop_up_manager.h"

using testing::AllOf;
using testing::HasSubstr;
using testing::Not;

namespace {

// Gives each test a player with his first car and a running ArrivalManager. Members are built in
// the order they are declared, so Game exists before ArrivalManager::Instance() is called for
// Manager.
class Deliveries : public testing::Test {
 protected:
  Deliveries() {
    LocalisationManager::OnAssetSystemLoad();
    Game.Systems().Add<CarStatsCalculator>();
    // With a minute for each gold, the prices below can be worked out by hand: 90 seconds cost 2.
    const_cast<GameData&>(GameDataDatabase::Instance().GameData()).Deliveries.SpeedUpSecondsPerGold = 60;
    Game.Profiles().GiveInitialCar();
    Game.Player().HasBoughtFirstCar = true;
    Manager.SetEnabled(true);
  }

  void OrderCar(const std::string& car, float seconds) {
    Manager.AddArrival({.deliveryTimeSecs = seconds, .arrivalType = ArrivalType::Car, .carId = car});
  }
  // Upgrades go to the Mustang unless a test says otherwise. GetUpgradeLevelOwned, which is asked
  // without naming a car, finds them there.
  void OrderUpgrade(eUpgradeType type, float seconds, const std::string& car = "FordMustangGT390") {
    Manager.AddArrival({.deliveryTimeSecs = seconds,
                        .arrivalType = ArrivalType::Upgrade,
                        .carId = car,
                        .upgradeType = type});
  }
  // Time moves on first and the game runs afterwards, so an order that has become due can be
  // noticed within these steps.
  void Wait(int seconds) {
    DeviceClock::Advance(TimeSpan::FromSeconds(seconds));
    Game.Step(5);
  }
  // What the player reads; empty without a popup. Then he closes it.
  std::string Message() {
    // Closing matters as much as reading: an open popup holds deliveries back, as DontDisturb
    // shows. Tests that go on to another delivery therefore call Message() even if they ignore the
    // text.
    PopUpManager& popUps = *PopUpManager::Instance();
    const std::string text = popUps.GetCurrentPopUp() ? popUps.GetCurrentPopUp()->BodyText : "";
    popUps.KillPopUp();
    return text;
  }
  static std::string Name(const std::string& car) { return CarDatabase::Instance().GetCarShortName(car); }

  TestPlayer Game;
  ArrivalManager& Manager = ArrivalManager::Instance();
};

TEST_F(Deliveries, ComeWhenTheyAreDue) {
  OrderCar("ChevroletImpala", 125);
  OrderUpgrade(eUpgradeType::NITROUS, 60);
  // The upgrade was ordered second but is due after 60 seconds instead of 125, so the queue is
  // sorted by due time and not by the order of the calls.
  EXPECT_EQ(Game.Player().ArrivalQueue.front().arrivalType, ArrivalType::Upgrade) << "the next one is first";
  EXPECT_TRUE(Manager.isCarOnOrder("ChevroletImpala"));
  EXPECT_TRUE(Manager.isUpgradeOnOrder("FordMustangGT390", eUpgradeType::NITROUS));
  EXPECT_FALSE(Manager.isUpgradeOnOrder("FordMustangGT390", eUpgradeType::TYRES));
  EXPECT_EQ(Manager.getTimeStringTilCarDelivery("ChevroletImpala"), "2:05");
  EXPECT_EQ(Manager.HowManyCarsAreOnOrder(), 1);

  Wait(60);
  EXPECT_EQ(Game.Player().GetUpgradeLevelOwned(eUpgradeType::NITROUS), 1);
  EXPECT_THAT(Message(), HasSubstr(Name("FordMustangGT390")));
  EXPECT_FALSE(Game.Player().IsCarOwned("ChevroletImpala"));
  // 60 and 65 seconds make the 125 of the car.
  Wait(65);
  EXPECT_TRUE(Game.Player().IsCarOwned("ChevroletImpala"));
  EXPECT_TRUE(Game.Player().ArrivalQueue.empty());
  // A second profile object reads what is on the disk. The test itself never saves, so the
  // delivery has to have done it.
  PlayerProfile stored("temp");
  ASSERT_TRUE(stored.Load());
  EXPECT_TRUE(stored.IsCarOwned("ChevroletImpala"));
}

TEST_F(Deliveries, WaitWhileTheGameIsClosed) {
  OrderCar("ChevroletImpala", 600);
  Game.Player().Save();
  DeviceClock::Advance(TimeSpan::FromDays(1));
  // Another player is active when the car falls due. He must hear nothing of it, and the owner
  // gets it once he is back.
  Game.ChangePlayer("somebody7");
  Game.Step();
  EXPECT_EQ(Message(), "");
  Game.ChangePlayer("temp");
  Game.Step(5);
  EXPECT_TRUE(Game.Player().IsCarOwned("ChevroletImpala"));
  EXPECT_THAT(Message(), HasSubstr(Name("ChevroletImpala")));
}

TEST_F(Deliveries, TakeNoLongerThanTheirTimeWhateverTheClockDoes) {
  OrderCar("ChevroletImpala", 600);
  DeviceClock::Set(DeviceClock::UtcNow().AddDays(-365));  // it had been ahead
  Wait(300);
  // The clock now reads almost a year before the order was made, yet just the 300 seconds that
  // passed are taken off the 600.
  EXPECT_NEAR(Manager.GetArrivalForCar("ChevroletImpala")->GetRemainingSeconds(), 300, 1);
  DeviceClock::Set(DeviceClock::UtcNow().AddDays(365));
  // These steps run with the clock far beyond the due time but without the remaining 300 seconds
  // having passed, so nothing may arrive.
  Game.Step(5);
  EXPECT_FALSE(Game.Player().IsCarOwned("ChevroletImpala"));
  Wait(300);
  EXPECT_TRUE(Game.Player().IsCarOwned("ChevroletImpala"));
  // Closes the popup about the Impala, which would hold up the next car.
  Message();

  OrderCar("MiniCooperS", 600);
  Game.Player().ArrivalQueue.front().dueTime =
      VexaDateTime::UtcNow().AddDays(365);  // as stored by such a clock
  // Leaving and coming back makes the profile go through its file, and loading is where the due
  // time a year ahead has to be corrected.
  Game.ChangePlayer("somebody7");
  Game.ChangePlayer("temp");
  // 10 gold pay for at most 600 seconds, so the wait is back to the ordered time. A full year
  // would cost 525600.
  EXPECT_EQ(Manager.GetArrivalForCar("MiniCooperS")->GetGoldCostForSkip(), 10);
  Wait(600);
  EXPECT_TRUE(Game.Player().IsCarOwned("MiniCooperS"));
}

TEST_F(Deliveries, AreAllThereAfterASaveInTheirMidst) {
  // The handler below has to be a plain function pointer, which the unary plus makes of the
  // lambda. Such a lambda can't capture, so the text it stores must be static.
  static std::string saved;
  PlayerProfile::PlayerGivenCar.Add(
      +[](const PlayerGivenCarEventArgs&) { saved = PlayerProfileMapper::ToJson(*PlayerProfile::Active()); });
  OrderCar("ChevroletImpala", 10);
  OrderUpgrade(eUpgradeType::NITROUS, 10);
  // Both orders fall due together, so the profile is written out by the handler while the car is
  // being handed over and the upgrade may still be on its way.
  Wait(10);
  Message();
  Game.Player().ProfileData() = *PlayerProfileMapper::FromJson(saved);  // the game was killed just then
  Game.Step(5);
  EXPECT_EQ(Game.Player().GetUpgradeLevelOwned(eUpgradeType::NITROUS), 1);
  // The first car and the Impala: going on from the stored state must neither lose the car nor
  // give it twice.
  EXPECT_EQ(Game.Player().CarsOwned.size(), 2u);
  EXPECT_TRUE(Game.Player().ArrivalQueue.empty());
}

TEST_F(Deliveries, AreReportedTogetherTheMostExpensiveCarFirst) {
  const char* cars[] = {"ChevroletImpala", "MiniCooperS",    "FordGT",
                        "BMW125i",         "DodgeCoronetRT", "FordThunderbird"};
  for (const char* car : cars) OrderCar(car, 10);
  Wait(10);
  const std::string text = Message();
  // The FordGT was ordered after the MiniCooperS, so the order in the text can't come from the
  // order of the calls.
  EXPECT_LT(text.find(Name("FordGT")), text.find(Name("MiniCooperS")));
  // Six cars are too many for one message. The list ends in dots, and the Thunderbird is among
  // those left out.
  EXPECT_THAT(text, AllOf(HasSubstr(" ...\n"), Not(HasSubstr(Name("FordThunderbird")))));

  OrderCar("MiniJCW", 10);
  for (const eUpgradeType type : {eUpgradeType::NITROUS, eUpgradeType::ENGINE}) OrderUpgrade(type, 10);
  Wait(10);
  const std::string line =
      LocalisationManager::Format("TEXT_ARRIVAL_UPGRADE_ARRIVED", Name("FordMustangGT390"));
  const std::string several = Message();
  EXPECT_THAT(several, AllOf(HasSubstr(Name("MiniJCW")), HasSubstr(line)));
  // Equal first and last positions mean one occurrence. They would also be equal if the line were
  // absent, which the check before this one rules out.
  EXPECT_EQ(several.find(line), several.rfind(line)) << "once for each car";
}

TEST_F(Deliveries, DontDisturb) {
  PopUpManager::Instance()->TryShowPopUp(PopUp::Named("Home/QuitApp"));
  OrderCar("ChevroletImpala", 1);
  // The car has been due for four seconds, but the open popup keeps it waiting until Message()
  // closes that.
  Wait(5);
  EXPECT_FALSE(Game.Player().IsCarOwned("ChevroletImpala"));
  Message();
  Wait(1);
  EXPECT_TRUE(Game.Player().IsCarOwned("ChevroletImpala"));
}

TEST_F(Deliveries, CanBePaidForWithGold) {
  // Each begun minute costs one gold, so 60 seconds cost 1 and 61 cost 2. What is due or overdue
  // is free.
  for (const auto& [seconds, gold] : {std::pair(-5, 0), {0, 0}, {59, 1}, {60, 1}, {61, 2}})
    EXPECT_EQ(Arrival::GetGoldCostForSkip(static_cast<float>(seconds)), gold) << seconds;

  OrderCar("ChevroletImpala", 90);
  OrderUpgrade(eUpgradeType::NITROUS, 90);
  Game.Player().AddGold(1);
  DeliverNow::doDeliver(*Manager.GetArrivalForCar("ChevroletImpala"));
  EXPECT_TRUE(Manager.isCarOnOrder("ChevroletImpala")) << "it costs 2";
  EXPECT_EQ(Game.Player().GetCurrentGold(), 1);
  // A refused purchase has to tell the player something; reading it also closes that popup.
  EXPECT_NE(Message(), "");

  // Now he has 4 gold, exactly enough for two deliveries of 2 each. One is paid through the
  // popup's first button, the other by a direct call.
  Game.Player().AddGold(3);
  PopUpManager::Instance()->TryShowPopUp(
      DeliverNow::GetPopup(*Manager.GetArrivalForCar("ChevroletImpala"), {}));
  PopUpManager::Instance()->GetCurrentPopUp()->Buttons.at(0).Action();
  EXPECT_FALSE(PopUpManager::Instance()->GetCurrentPopUp());
  DeliverNow::doDeliver(*Manager.GetArrivalForUpgrade("FordMustangGT390", eUpgradeType::NITROUS));
  Game.Step();
  // Killed now, the game comes back with what was paid for.
  PlayerProfile stored("temp");
  ASSERT_TRUE(stored.Load());
  EXPECT_EQ(stored.GetCurrentGold(), 0);
  EXPECT_TRUE(stored.IsCarOwned("ChevroletImpala"));
  EXPECT_EQ(stored.GetCarFromID("FordMustangGT390")->StatusOf(eUpgradeType::NITROUS).levelOwned, 1);
  EXPECT_TRUE(stored.ArrivalQueue.empty());
}

// One question is answered at once; the other has stayed open until the car was due.
TEST_F(Deliveries, BringFuelOnlyForGold) {
  CurrencyConfigurationDatabase::Instance().ProcessEventAssetDataString(
      R"({ "CurrencyData": { "Fuel": { "FuelTankSize": 10 } } })");
  Game.Player().AddGold(2);
  // Each row has the car, the seconds waited with the question open, and the fuel and gold
  // expected afterwards. The Mini is due by then, so it costs nothing and brings no fuel; the
  // Impala costs both gold and fills the tank from 5 to 10.
  for (const auto& [car, waited, fuel, gold] :
       {std::tuple("MiniCooperS", 90, 5, 2), {"ChevroletImpala", 0, 10, 0}}) {
    OrderCar(car, 90);
    PopUpManager::Instance()->TryShowPopUp(DeliverNow::GetPopup(*Manager.GetArrivalForCar(car), {}));
    Wait(waited);
    // Spending the difference leaves exactly 5 pips, whatever the tank held after the wait.
    Game.Player().SpendFuel(Game.Player().GetFuel() - 5);
    PopUpManager::Instance()->GetCurrentPopUp()->Buttons.at(0).Action();
    EXPECT_TRUE(Game.Player().IsCarOwned(car));
    EXPECT_EQ(Game.Player().GetFuel(), fuel) << car;
    EXPECT_EQ(Game.Player().GetCurrentGold(), gold) << car;
  }
}

TEST_F(Deliveries, AreNotHeldUpByLaterOnesWhenAVideoShortensThem) {
  OrderCar("ChevroletImpala", 300);
  OrderCar("MiniCooperS", 600);
  Manager.RequestPriorityDelivery(*Manager.GetArrivalForCar("MiniCooperS"));
  // The 500 seconds go to the order that priority was requested for. They cut the Mini from 600 to
  // 100, which must also move it ahead of the Impala with its 300 in the queue.
  Manager.ReduceDeliveryTime(500);
  EXPECT_EQ(Game.Player().ArrivalQueue.front().carId, "MiniCooperS");
  Wait(100);
  EXPECT_TRUE(Game.Player().IsCarOwned("MiniCooperS"));
  Manager.ReduceDeliveryTime(500);  // nobody has asked for another one
  EXPECT_FALSE(Game.Player().IsCarOwned("ChevroletImpala"));
}

}  // namespace

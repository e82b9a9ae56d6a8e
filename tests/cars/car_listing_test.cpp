/*
 * Checks the text listing and the hash of car records, by looking for single pieces of the text
 * and by changing one value between two records.
 */
#include "cars/spare/car_listing.h"

#include <gmock/gmock.h>

#include "cars/car_upgrade_setup.h"
#include "cars/physics/driver_inputs.h"

using testing::HasSubstr;

TEST(CarListing, SaysWhatTheRecordHolds) {
  CarInfo car;
  car.Key = "FordGT";
  // The listing cuts the RPM to a whole number, 1000.9 to 1000, but keeps the fraction of the
  // torque.
  car.BaseEngineData.BaseTorqueCurve = Curve({{1000.9f, 150.5f, 0, 0}});
  car.BaseTyreData.WheelSpinGripCurve = Curve({{0.25f, 1, 0, 0}});
  car.AvailableUpgradeData.resize(1);
  car.AvailableUpgradeData[0].UpgradeType = eUpgradeType::TYRES;
  const std::string text = ToString(car);
  // The values not set above come from the record's defaults, so a changed default shows here too.
  // The upgrade has no level set and is listed as stage -1.
  for (const char* part :
       {"Long Name : TEXT_CAR_FordGT_LONG\n", "      RPM : 1000   Torque : 150.5\n",
        "[0] : 3.82, [1] : 2.2, ", "Mass : 3306.934 pounds\n", "Wheel Spin : 0.250   Tyre",
        "-----UPGRADES DATA-----\n\ntir Stage -1\n", "Extra Torque Curve: None assigned\n"})
    EXPECT_THAT(text, HasSubstr(part));
  EXPECT_EQ(ToString(DriverInputs{.Throttle = 0.5f, .Nitrous = true}),
            "Throttle : 0.5 , GearUp : False , GearChangeDown : False , Nitrous : True\n");
  CarUpgradeSetup setup;
  // Of the two numbers it is the second that is listed as the body's level.
  setup.StatusOf(eUpgradeType::BODY) = {3, 2};
  EXPECT_THAT(ToString(setup), HasSubstr("BodyLevel: 2\n"));
  MechanicsData mechanics;
  mechanics.Tier2Mechanic3 = {.AmountOfRaces = 9, .Cost = 4};
  EXPECT_THAT(ToString(mechanics), HasSubstr("Tier 2 : 0,0...0,0...9,4\n"));
}

TEST(CarListing, TellsRecordsApart) {
  CarInfo car, other;
  EXPECT_EQ(Hash(car), Hash(other));
  EXPECT_EQ(Hash(car).size(), 28u);
  // One ratio is enough to change the hash of the gear box block and that of the car that holds
  // it.
  other.BaseGearBoxData.GearRatios[5] = 0.85f;
  EXPECT_NE(Hash(car), Hash(other));
  EXPECT_NE(Hash(car.BaseGearBoxData), Hash(other.BaseGearBoxData));
}

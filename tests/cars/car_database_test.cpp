// The catalogue over the game's own cars, as the content builder made them.
#include "cars/car_database.h"

#include <gmock/gmock.h>

#include <set>

#include "assets/asset_database_client.h"
#include "cars/car_loved_prices_database.h"
#include "cars/car_rules.h"
#include "cars/car_stats_calculator.h"
#include "cars/manufacturer_database.h"
#include "cars/player_cars.h"
#include "cars/spare/car_data_defaults.h"
#include "cars/test_strip.h"
#include "engine/base/log.h"
#include "engine/object/frame.h"
#include "engine/object/scene_object.h"
#include "support/test_assets.h"
#include "support/test_game.h"
#include "texts/localisation_manager.h"

using testing::SizeIs;

namespace {

class Catalogue : public testing::Test {
 protected:
  Catalogue() {
    Cars.OnAssetDatabaseLoaded();
    CarLovedPricesDatabase::Instance().Initialise();
  }

  // Holder must stay above Cars, which is added to it. Both exist before the constructor's body
  // loads the catalogue.
  SceneObject* Holder = new SceneObject("Catalogue");
  CarDatabase& Cars = *Holder->Add<CarDatabase>();
};

TEST_F(Catalogue, HoldsAGameFullOfCars) {
  ASSERT_TRUE(Cars.Ready());
  // Most limits here are lower bounds, so cars can be added to the content without touching the
  // test.
  EXPECT_GE(Cars.GetAllCars().size(), 30u);
  // A set, so that each maker counts once however many cars it has.
  std::set<std::string> makers;
  for (int tier = 0; tier < 5; tier++) {
    const auto number = static_cast<eCarTier>(tier);
    EXPECT_GE(Cars.GetCarsOfTier(number).size(), 6u);
    EXPECT_TRUE(Cars.PeekGetCar(CarDatabase::GetDefaultCarForTier(number)));
    EXPECT_TRUE(CarDatabase::IsBossCar(CarDatabase::GetTierBossCarName(number)));
  }
  for (const CarInfo* car : Cars.GetAllCars()) {
    makers.insert(car->ManufacturerID);
    // This number is exact: a car with an upgrade too few or too many is a mistake in the content.
    EXPECT_THAT(Cars.GetAllAvailableUpgradesForCar(car->Key), SizeIs(35));
    EXPECT_GT(car->BuyPrice(false), 0);
    EXPECT_GT(car->BuyPrice(true), car->BuyPrice(false));
    EXPECT_GT(car->Upgrade(eUpgradeType::BODY, 5)->GoldPrice(), 0);
  }
  EXPECT_GE(makers.size(), 10u);
}

// Stored with fewer digits, the cars would not run as they were graded.
TEST_F(Catalogue, KeepsEveryDigitOfACar) {
  for (const CarInfo* car : Cars.GetAllCars()) {
    TestStrip strip(*car);
    strip.SetUp();
    int index;
    // The car is driven over the strip again, and its time is graded by the rules now in force.
    CarPerformanceIndexCalculator::CalculatePerformanceIndex(CarRules::Current().CarPPData, strip.Drive(),
                                                             index);
    EXPECT_EQ(index, car->BasePerformanceIndex) << car->Key;
    // The index is a whole number and could hide a small loss. The change speed is compared
    // exactly, so a dropped digit shows.
    EXPECT_EQ(strip.Car.GearBox.CalculatedOptimalGearChangeMPHArray().front(),
              car->BaseGearBoxData.DebugChangeGearAtMPH.front());
  }
}

TEST_F(Catalogue, FallsBackOnTheDefaultCar) {
  // Keys are compared with their case, so this spelling finds no car and GetCar falls back on the
  // default one.
  EXPECT_EQ(Cars.GetCar("chevroletimpala"), Cars.GetDefaultCar());
  EXPECT_FALSE(Cars.PeekGetCar("chevroletimpala"));
  // With true as the second argument there is no fallback, and an unknown key gives null.
  EXPECT_EQ(Cars.GetCar("Nobody", true), nullptr);
  EXPECT_EQ(Cars.GetCar("Nobody"), Cars.GetDefaultCar());
  // Levels are asked for from 1 but stored from 0, so level 1 is the record with UpgradeLevel 0.
  // Level 0 stands for no upgrade and gives null.
  EXPECT_EQ(Cars.GetCarUpgrade("FordGT", eUpgradeType::TURBO, 1)->UpgradeLevel, 0);
  EXPECT_EQ(Cars.GetCarUpgrade("FordGT", eUpgradeType::TURBO, 0), nullptr);
  // MAX_CAR_TIERS is no tier, and each function has its own answer to it: a default car or an
  // empty name. None of them returns null.
  EXPECT_STREQ(CarDatabase::GetDefaultCarForTier(eCarTier::MAX_CAR_TIERS), "ChevroletImpala");
  EXPECT_STREQ(CarDatabase::GetTierBossCarName(eCarTier::MAX_CAR_TIERS), "");
  EXPECT_STREQ(CarDataDefaults::GetDefaultCarForTier(eCarTier::MAX_CAR_TIERS), "MiniCooperS");

  // With every car of the tier excluded there is nothing to draw from, so the default car has to
  // serve. Tier 3 is untouched and still gives one of its own.
  for (const CarInfo* car : Cars.GetCarsOfTier(eCarTier::TIER_2))
    CarDatabase::CarsToExcludeFromRegulationRace.push_back(car->Key);
  EXPECT_EQ(Cars.GetRandomRegulationRaceCarOfTier(eCarTier::TIER_2), Cars.GetDefaultCar());
  EXPECT_EQ(Cars.GetRandomRegulationRaceCarOfTier(eCarTier::TIER_3)->BaseCarTier, eCarTier::TIER_3);

  // A load without the default car, and one that the asset database doesn't know.
  const CarInfo* former = Cars.GetDefaultCar();
  CarInfo known, unknown;
  known.Key = "FordGT", unknown.Key = "Nobody";
  // FordGT is kept, while Nobody is dropped because there is no such asset. That leaves one car.
  Cars.SetupCarDatabase({known, unknown});
  EXPECT_THAT(Cars.GetAllCars(), SizeIs(1));
  // The new list brings no default car, so the one of the load before stays, as the same object.
  // Otherwise every fallback would be left without a car.
  EXPECT_EQ(Cars.GetDefaultCar(), former);
}

TEST_F(Catalogue, ShowsWhatIsForSale) {
  // Looks for the car among those its maker offers. Both pointers come from the same catalogue, so
  // comparing addresses is enough. A misspelt key would test the default car instead, as GetCar
  // falls back on it.
  const auto sells = [&](const char* key) {
    const CarInfo* car = Cars.GetCar(key);
    const auto cars = Cars.GetAllCarsFromManufacturer(car->ManufacturerID);
    return std::ranges::find(cars, car) != cars.end();
  };
  EXPECT_TRUE(sells("ShelbyCobra"));
  EXPECT_FALSE(sells("ShelbyCobraBoss"));
  // A boss car is not offered by its maker unless it is named in this list.
  CarInfo::ForceAllowedCars = {"ShelbyCobraBoss"};
  EXPECT_TRUE(sells("ShelbyCobraBoss"));
}

TEST_F(Catalogue, NamesCarsAndTheirMakers) {
  // The texts have to be loaded before a name can be translated.
  LocalisationManager::OnAssetSystemLoad();
  EXPECT_EQ(Cars.GetCarNiceName("FordMustangGT390"), "Stallard 390");
  // A boss car wears the liveries of the model it is made from, so "Boss" is left out of the
  // asset's name.
  EXPECT_EQ(CarInfo::LiveryAssetName("MiniCooperSBoss", "Union"), "MiniCooperS_Livery_Union");
  // The name alone proves little: an asset must exist under it too.
  EXPECT_TRUE(AssetDatabaseClient::Instance().Data().AssetExists(
      Cars.GetCar("MiniCooperSBoss")->LiveryAssetName("Union")));
  // No livery gives no asset name, rather than one that breaks off after "_Livery_".
  EXPECT_EQ(CarInfo::LiveryAssetName("MiniCooperS", ""), "");

  auto& makers = *Holder->Add<ManufacturerDatabase>();
  makers.Load();
  EXPECT_EQ(LocalisationManager::Translate(makers.Get("id_ford")->translatedName()), "Garrick");
  EXPECT_FALSE(makers.Has("id_Ford"));
  // Two entries with one id: the later replaces the earlier as a whole. Its missing sort becomes 0
  // and is not taken over from the first, which had 3.
  makers.SetUp(R"([{ "id": "a", "sort": 3 }, { "id": "a", "name": "Second" }])");
  EXPECT_EQ(makers.Get("a")->name, "Second");
  EXPECT_EQ(makers.Get("a")->sorter, 0);
  LogCapture log;
  makers.SetUp("nonsense");
  // Text that can't be read still leaves the database ready, but with no makers in it. Those of
  // the load before are gone as well.
  EXPECT_TRUE(makers.Ready());
  EXPECT_TRUE(makers.Manufacturers().empty());
}

TEST(Liveries, AreOfOneModelAndNotOfAnotherThatBeginsLikeIt) {
  // Case doesn't matter here, unlike in the keys of the catalogue.
  EXPECT_TRUE(CarInfo::IsLiveryOf("FordGT", "fordgt_livery_stripes"));
  // "fordgt40vexa" begins with "fordgt", so comparing the beginning alone would give the FordGT a
  // livery of another model.
  EXPECT_FALSE(CarInfo::IsLiveryOf("FordGT", "fordgt40vexa_livery_stripes"));
}

TEST(CarLovedPrices, AreHighForAnUnknownCar) {
  CarLovedPricesDatabase& prices = CarLovedPricesDatabase::Instance();
  // The second entry for A replaces the first, so its gold of 3 does not live on.
  prices.ProcessEventAssetDataString(
      R"({ "Prices": [{ "car": "A", "cash": 1, "gold": 3 }, { "car": "A", "cash": 2 }] })");
  EXPECT_EQ(prices.GetPrices("A").cash, 2);
  EXPECT_EQ(prices.GetPrices("A").gold, 0) << "a price that is left out isn't that of an unknown car";
  LogCapture log;
  EXPECT_EQ(prices.GetPrices("B").cash, 999999);
  EXPECT_EQ(prices.GetPrices("B").gold, 999);
  // Each of the two lookups of B writes a line, while those of A write none.
  EXPECT_THAT(log.Lines(), SizeIs(2));
}

// ---- Figures

class Figures : public Catalogue, public PlainObject {
 protected:
  Figures() {
    Setup->CarDBKey = "FordMustangGT390";
    // Hands out the shared setup itself, so what a test changes through Setup is seen by whoever
    // asks for the current car.
    PlayerCars::CurrentCarUpgradeSetup = [this] { return Setup; };
    CarStatsCalculator::UpgradeScreenStatsChanged.Add(this, &Figures::OnStats);
  }
  // The event is static and outlives the fixture. A listener left in it would be called on a
  // destroyed object.
  ~Figures() override { CarStatsCalculator::UpgradeScreenStatsChanged.Clear(); }
  void OnStats(const UpgradeScreenCarStats& stats) { Shown.push_back(stats); }

  std::shared_ptr<CarUpgradeSetup> Setup = std::make_shared<CarUpgradeSetup>();
  std::vector<UpgradeScreenCarStats> Shown;
  // Declared after Shown and added to the Holder of the base class, which is complete by then.
  CarStatsCalculator& Stats = *Holder->Add<CarStatsCalculator>();
};

TEST_F(Figures, CompareACarWithItsNextUpgrade) {
  Stats.SetOutStats(eCarStatsType::STOCK_CAR);
  EXPECT_EQ(Stats.HorsePower(), 0) << "there is no such car yet";
  Stats.CalculateStatsForStockCar("FordMustangGT390");
  // SetOutStats is called again because it picks the figures to show from those worked out so far,
  // and the first time there were none.
  Stats.SetOutStats(eCarStatsType::STOCK_CAR);
  // 1503 times 2.2046 is about 3313.5.
  EXPECT_EQ(Stats.Weight(), 3314) << "1503 kg, rounded up";
  EXPECT_EQ(Stats.GearShiftTime(), 380);

  Setup->StatusOf(eUpgradeType::ENGINE).levelFitted = 2;
  // One level up, one down, and up again. The third must equal the first, so looking at a lower
  // level in between may leave nothing behind.
  Stats.CalculateStatsForUpgradeScreen(*Setup, eUpgradeType::ENGINE, 2, 3);
  Stats.CalculateStatsForUpgradeScreen(*Setup, eUpgradeType::ENGINE, 2, 1);
  Stats.CalculateStatsForUpgradeScreen(*Setup, eUpgradeType::ENGINE, 2, 3);
  ASSERT_THAT(Shown, SizeIs(3));
  // HorsePower still gives the stock car, while the screen's current car has two engine levels
  // fitted.
  EXPECT_GT(Shown[0].CurrentHP, Stats.HorsePower());
  EXPECT_GT(Shown[0].DeltaHP, 0);
  EXPECT_LT(Shown[1].DeltaHP, 0);
  EXPECT_EQ(Shown[2], Shown[0]);
}

TEST_F(Figures, PromiseTheGripThatTheNextTyresHave) {
  for (const CarInfo* car : Cars.GetAllCars()) {
    Setup->CarDBKey = car->Key;
    // Figures kept for the car before must not answer for this one.
    Stats.ResetStatCache();
    int promised = 0;
    for (int level = 0; level < CarUpgradeData::NUM_UPGRADE_LEVELS; level++) {
      Setup->StatusOf(eUpgradeType::TYRES).levelFitted = level;
      Stats.CalculateStatsForUpgradeScreen(*Setup, eUpgradeType::TYRES, level, level + 1);
      const UpgradeScreenCarStats& shown = Shown.back();
      // At level 0 nothing has been promised yet.
      if (level > 0) EXPECT_EQ(shown.CurrentGrip, promised) << car->Key << ", level " << level;
      // The sum has to meet the next level's figure exactly. Were grips of 10.4 and 11.6 shown as
      // 10 and 12, a step rounded by itself, 1.2 to 1, would promise 11.
      promised = shown.CurrentGrip + shown.DeltaGrip;
    }
  }
}

TEST_F(Figures, GradeTheCarOverSeveralFrames) {
  // Keeps what the event last reported, so the name and index can be checked once the frames have
  // run.
  struct Listener : public PlainObject {
    void OnIndex(const std::string& name, eCarTier, int index, float) { Name = name, Index = index; }
    std::string Name;
    int Index = 0;
  } listener;
  Stats.NewPPIndexCalculated.Add(&listener, &Listener::OnIndex);
  Stats.CalculateStatsForUpgradeScreen(*Setup, eUpgradeType::TYRES, 0, 1);
  Stats.CalculateUpgradeScreenPerformanceIndex();
  // The grading is under way, so this request and the next have to wait. There is room for one,
  // and the later takes the place of the earlier. Shown therefore stays at one entry until the
  // grading is done.
  Stats.CalculateStatsForUpgradeScreen(*Setup, eUpgradeType::TYRES, 1, 2);
  Stats.CalculateStatsForUpgradeScreen(*Setup, eUpgradeType::BODY, 0,
                                       1);  // waits, in place of the one before
  EXPECT_THAT(Shown, SizeIs(1));
  int frames = 0;
  while (Stats.IsCalculatingPerformance()) {
    Frame::Run(0.02);
    // Ends the test if the grading never finishes, instead of looping for ever.
    ASSERT_LT(++frames, 100);
  }
  // The work must be spread over the frames and not be done in one of them.
  EXPECT_GT(frames, 8);
  EXPECT_EQ(listener.Name, "TEXT_CAR_FordMustangGT390_MEDIUM");
  // Nothing is fitted in Setup, so the gain comes from the tyre upgrade that is being looked at.
  EXPECT_GT(listener.Index, Cars.GetCar("FordMustangGT390")->BasePerformanceIndex);
  ASSERT_THAT(Shown, SizeIs(2));
  // Less weight shows that it was the BODY request that waited, and not the one for tyres.
  EXPECT_LT(Shown[1].DeltaWeight, 0);

  Stats.CalculateUpgradeScreenPerformanceIndex();
  // Taking the physics away in the middle of a grading must end it, or the screen would wait for a
  // result that can't come.
  Stats.DestroyFrontendPhysics();
  EXPECT_FALSE(Stats.IsCalculatingPerformance());
}

TEST_F(Figures, StandBesideThoseOfAFasterSet) {
  UpgradeScreenCarStats standard, faster;
  int index;
  const CarInfo& car = *Cars.GetCar("FordGT");
  // Finds a setup worth 40 points more than the stock car and fills in both sets of figures. They
  // share the current values, so the faster one differs in its deltas.
  const CarUpgradeSetup setup = Stats.CalculateStatsForSportsPackCars(
      car, car.BasePerformanceIndex, car.BasePerformanceIndex + 40, standard, faster, index);
  EXPECT_EQ(setup.CarDBKey, "FordGT");
  EXPECT_EQ(standard.CurrentHP, faster.CurrentHP);
  EXPECT_EQ(standard.DeltaHP, 0);
  EXPECT_GT(faster.DeltaHP, 0);

  std::string graded;
  PlayerCars::CarGraded = [&](const std::string& key, float, int) { graded = key; };
  CarUpgradeSetup wanted = setup;
  // Gives the same index as the search above. With false the result isn't reported, so graded
  // stays empty, while the call for the human's car reports it.
  EXPECT_EQ(Stats.CalculateStatsForStockCarWithUpgrades(wanted, false).UpgradedPP, index);
  EXPECT_EQ(graded, "");
  Stats.CalculateStatsForHumanCarWithUpgradeSetup(wanted);
  EXPECT_EQ(graded, "FordGT");
}

TEST(Cars, EndTheGameWhenTheyAreDamaged) {
  const LogCapture log;
  TestGame game;
  TestAssets assets;
  // The text breaks off inside the first record, so it can't be parsed.
  assets.AddText("Cars", VexaAssetTypes::car_metadata, R"([{"Key":)").Write();
  AssetDatabaseClient::Instance().LoadDatabaseFromLocalStorage();
  (new SceneObject("Cars"))->Add<CarDatabase>()->OnAssetDatabaseLoaded();
  // One step of the game is run before the failure is looked up.
  game.Step();
  EXPECT_THAT(App::Failure(), testing::HasSubstr("CarMetadata")) << "there is no popup to wait for";
}

}  // namespace

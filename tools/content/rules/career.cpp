// The career: content/events/Tier1.json to Tier5.json (see career_file.h), Drivers.json, and Game.json with
// the numbers of the whole game become the signed text "CareerModeJSON".
//
// For every event the opponent is driven down the strip with one set of upgrades after the other, until he
// comes close to the time to beat. So the career keeps its difficulty when somebody changes a car.
#include <algorithm>
#include <cmath>
#include <set>

#include "cars/test_strip.h"
#include "cars/trials/car_performance_index_calculator.h"
#include "content/rules/career_file.h"
#include "content/rules/signed_texts.h"
#include "engine/base/lists.h"
#include "engine/base/text.h"
#include "race/boss_events.h"
#include "race/game_data.h"

namespace {

constexpr const char* kDrivers = "events/Drivers.json";
constexpr const char* kGame = "events/Game.json";
constexpr int kTiers = 5, kLevels = 5;
constexpr size_t kCrewMembers = 4;

template <class T>
T ReadFrom(Item& item, const std::string& file) {
  // Problems are reported under `file`, which needn't be the item's own path: a tier reads
  // Drivers.json this way, too.
  T value;
  ReadWritten(item.Json(file), value, item.Problems(file));
  return value;
}

struct DriversFile {
  std::map<std::string, DrivingStyle> Styles;
  std::vector<CareerDriver> Drivers;
  RECORD(Styles, Drivers)
};

std::string NoStyle(const std::string& style) {
  return Format("there is no style \"{0}\" of driving", style);
}

// ---- What one tier becomes

struct MadeTier {
  // CareerKind::Make keeps this record as text and Finish reads it back, so whatever a tier hands
  // on has to be listed in RECORD.
  BaseCarTierEvents Events;
  std::vector<AIDriverData> Drivers;
  std::vector<std::string> TooFastForRegulationRaces;
  RECORD(Events, Drivers, TooFastForRegulationRaces)
};

// The cars of the game, and those that know how to drive them.
struct Garage {
  std::vector<CarInfo> Cars;
  std::vector<AIDriverData> Drivers;
  CarPerformanceIndexData PPData;
  // Otherwise a car is missing for a mistake in its file, and nobody can say what an event needs.
  const bool IsWhole;

  explicit Garage(Item& item) : IsWhole(!item.IsAnyFaulty("car records")) {
    ReadAs(ReadJson(item.ReadBuilt("data/CarMetadata.json")), Cars);
    ReadAs(ReadJson(item.ReadBuilt("data/CarDrivers.json")), Drivers);
    ReadAs(ReadJson(item.ReadBuilt("data/CarPPData.json")), PPData);
  }

  // Gives null for a key that no car has, which callers have to check: a car may be missing just
  // because its own file is faulty.
  const CarInfo* Find(const std::string& key) const { return FindBy(Cars, &CarInfo::Key, key); }
  // The key of a car's driver is built from the key of the car. Unlike Find, this throws when
  // there is none, so callers can use the result at once.
  const AIDriverData& DriverOf(const std::string& key) const {
    const auto found = std::ranges::find(Drivers, "CarSpecificDriver_" + key, &AIDriverData::AIDriverDBKey);
    if (found == Drivers.end()) throw std::runtime_error("nobody knows how to drive " + key);
    return *found;
  }
};

// Seconds that players lose to a machine: good ones, and those who drive neither well nor badly. By the latter an event
// is called easy or hard.
constexpr float kGoodPlayersMistakes = 0.1f, kPlayersMistakes = 0.24f;

// ---- The upgrades that make a car run a time

class Opponent {
 public:
  // The car, the driver and the restrictions are kept as references and have to outlive this
  // object. The event must have its restrictions and its distance before it comes here: the
  // distance is picked now and not looked at again.
  Opponent(const CarInfo& car, const AIDriverData& driver, const RaceEventData& event)
      : mCar(car),
        mStrip(car),
        mDriver(driver),
        mRules(event.Restrictions),
        mDistance(event.IsHalfMile ? PhysicsConstants::HALF_MILE_DISTANCE
                                   : PhysicsConstants::QUARTER_MILE_DISTANCE) {}

  // The nearest that can be had.
  void MatchTime(float wanted) {
    // Try compares with mWanted and mTime, so both are set before the first call. The search
    // starts from the car without upgrades, bent to the rules, which also is the answer when
    // nothing comes nearer.
    mWanted = wanted;
    mSetup = WithinTheRules({});
    mTime = Drive(mSetup);
    // The car's own sets lie close together, from slow to fast.
    size_t slowest = 0, fastest = mCar.PredefinedUpgradeSets.size();
    // Halves the range of sets, while Try remembers the nearest one met on the way. With sets that
    // run 15, 14, 13, 12 and 11 s and 12.4 wanted, it drives the 13, the 11 and the 12, and keeps
    // the 12, which is 0.4 off. A car without sets skips the loop.
    while (slowest < fastest) {
      const size_t middle = (slowest + fastest) / 2;
      CarUpgradeSetup setup;
      mCar.PredefinedUpgradeSets[middle].FillUpgradeSetup(mCar, setup);
      const float time = Try(setup);
      time > wanted ? slowest = middle + 1 : fastest = middle;
    }
    // Fine tuning from the best set, level by level. It ends because a round that changes anything
    // brings the time strictly nearer. It can also stop short of kCloseEnough, where no single
    // level helps; FindOpponent judges what is left.
    while (std::abs(mTime - wanted) > kCloseEnough && ChangeOneLevel()) {
    }
  }

  float Time() const { return mTime; }
  const CarUpgradeSetup& Setup() const { return mSetup; }
  // Of a car in which an ordinary player runs the same time. That of the opponent's car would make those look
  // unbeatable who don't get the best out of theirs.
  int PerformanceIndexToBeat(const CarPerformanceIndexData& data) {
    // Set up anew and without mDistance, so the index is taken over the strip's default distance,
    // even for a half mile event. An opponent who takes 12.00 s is rated by a time of 11.76: a
    // player who loses 0.24 s in such a car runs the same 12.00.
    mStrip.SetUp(mSetup);
    int index;
    CarPerformanceIndexCalculator::CalculatePerformanceIndex(data, mStrip.Drive(mDriver) - kPlayersMistakes,
                                                             index);
    return index;
  }

 private:
  static constexpr float kCloseEnough = 0.004f;  // seconds

  // The strip is shared by all runs, so it gets its setup and distance before each of them.
  float Drive(const CarUpgradeSetup& setup) {
    mStrip.SetUp(setup, mDistance);
    return mStrip.Drive(mDriver);
  }
  // What the player may not bring, or has to, holds for his opponent, too.
  CarUpgradeSetup WithinTheRules(CarUpgradeSetup setup) const {
    int& nitrous = setup.StatusOf(eUpgradeType::NITROUS).levelFitted;
    int& tyres = setup.StatusOf(eUpgradeType::TYRES).levelFitted;
    // Rules work one after the other on what the earlier ones left. A needed upgrade lifts level 0
    // to 1 but leaves a 3 as it is; a forbidden one goes to 0 whatever it was.
    for (const RaceEventRestriction& rule : mRules) {
      using enum eRaceEventRestrictionType;
      if (rule.RestrictionType == CAR_NO_UPGRADES_ALLOWED) setup = {};
      if (rule.RestrictionType == CAR_NO_NITROUS_ALLOWED) nitrous = 0;
      if (rule.RestrictionType == CAR_NITROUS_NEEDED) nitrous = std::max(nitrous, 1);
      if (rule.RestrictionType == CAR_TYRES_NEEDED) tyres = std::max(tyres, 1);
    }
    return setup;
  }
  // Keeps the setup if it is strictly nearer to the wanted time than the best so far; a tie keeps
  // the older one. The rules are applied first, so mSetup can't hold anything they rule out. The
  // time is returned either way, because MatchTime needs it to choose a direction.
  float Try(const CarUpgradeSetup& wanted) {
    const CarUpgradeSetup setup = WithinTheRules(wanted);
    const float time = Drive(setup);
    if (std::abs(time - mWanted) < std::abs(mTime - mWanted)) {
      mTime = time;
      mSetup = setup;
    }
    return time;
  }
  // False when none is nearer.
  bool ChangeOneLevel() {
    const float before = mTime;
    // A copy, since Try may replace mSetup in the middle of the loops. All neighbours are one
    // level away from this same start, and the nearest of them wins, not the first that is better.
    const CarUpgradeSetup start = mSetup;
    for (size_t type = 0; type < start.UpgradeStatus.size(); type++)
      for (const int step : {-1, 1}) {
        CarUpgradeSetup setup = start;
        int& level = setup.UpgradeStatus[type].levelFitted;
        level += step;
        // Levels run from 0 to kLevels, both included; a step beyond either end is left out.
        if (level >= 0 && level <= kLevels) Try(setup);
      }
    // Try touches mTime just when it gets nearer, so a different time means progress.
    return mTime != before;
  }

  const CarInfo& mCar;
  TestStrip mStrip;
  const AIDriverData& mDriver;
  const std::vector<RaceEventRestriction>& mRules;
  float mDistance;
  float mWanted = 0, mTime = 0;
  CarUpgradeSetup mSetup;
};

// ---- What the player could bring

// A car with its upgrades, as the rules of an event see it.
class Entrant {
 public:
  Entrant(const CarInfo& info, const CarUpgradeSetup& setup) : mCreator(info, mPhysics) {
    mCreator.InitialiseCarPhysics(setup);
    mCreator.ApplyCarUpgrades(setup);
    mCreator.SetStatsAfterUpgrade();
  }
  // An event without restrictions lets everybody in, as all_of is true for an empty list.
  bool MayEnter(const RaceEventData& event) const {
    return std::ranges::all_of(event.Restrictions, [&](const RaceEventRestriction& restriction) {
      // Any car gets its last body upgrade.
      return restriction.RestrictionType == eRaceEventRestrictionType::CAR_CONCOURSE ||
             restriction.IsMetBy(mCreator);
    });
  }

 private:
  // Has to stay above mCreator, which is handed it on construction: members are made in the order
  // in which they are declared.
  CarPhysics mPhysics;
  CarPhysicsSetupCreator mCreator;
};

// Drives the cars that players can have in a tier once, when it is constructed, and remembers
// their times. BestTime then has just to compare, however many events ask. Each car enters without
// upgrades, with each of its own sets, and once more without nitrous.
class Challengers {
 public:
  Challengers(const Garage& garage, eCarTier tier) {
    for (const CarInfo& car : garage.Cars) {
      if (car.BaseCarTier != tier || !car.IsAvailableInShowroomAndUpgrade || car.Key.ends_with("Boss"))
        continue;
      CarUpgradeSetup setup;
      Add(car, setup);
      for (const PredefinedUpgradeSetsData& set : car.PredefinedUpgradeSets) {
        set.FillUpgradeSetup(car, setup);
        Add(car, setup);
      }
      // Where nitrous isn't allowed, he leaves the bottle at home.
      setup.StatusOf(eUpgradeType::NITROUS).levelFitted = 0;
      // After the loop, setup still holds the last set, so this is that set without its nitrous.
      // It gives events that forbid nitrous a fast car to be measured against.
      Add(car, setup);
    }
  }

  // Seconds of the fastest car that may enter; TestStrip::kNever when none may.
  float BestTime(const RaceEventData& event) const {
    float best = TestStrip::kNever;
    for (const std::unique_ptr<Car>& car : mCars)
      if (car->MayEnter(event)) best = std::min(best, event.IsHalfMile ? car->HalfMile : car->QuarterMile);
    return best;
  }

 private:
  struct Car : Entrant {
    using Entrant::Entrant;
    float QuarterMile = 0, HalfMile = 0;
  };

  void Add(const CarInfo& info, const CarUpgradeSetup& setup) {
    // Held by pointer, so that a growing list doesn't move a Car whose mCreator was built around
    // its own mPhysics.
    Car& car = *mCars.emplace_back(std::make_unique<Car>(info, setup));
    TestStrip strip(info);
    strip.SetUp(setup);
    // Without a driver, unlike the opponent's runs; FindOpponent allows for players' mistakes when
    // it compares the two.
    car.QuarterMile = strip.Drive();
    strip.SetUp(setup, PhysicsConstants::HALF_MILE_DISTANCE);
    car.HalfMile = strip.Drive();
  }

  std::vector<std::unique_ptr<Car>> mCars;
};

// ---- Making the events of a tier

class TierMaker {
 public:
  // `number` counts from 0, so Tier1.json is 0. It picks the tier as well as the boss events,
  // which are looked up by the same index.
  TierMaker(Item& item, size_t number)
      : mItem(item),
        mNumber(number),
        mTier(static_cast<eCarTier>(number)),
        mGarage(item),
        mChallengers(mGarage, mTier),
        mDrivers(ReadFrom<DriversFile>(item, kDrivers)) {}

  // Checks come before the work that relies on them. CheckCups looks at the raw JSON, StopIfFaulty
  // ends a file that couldn't be read properly, and CheckPlaces makes sure of the lists that later
  // steps index. The result is moved out at the end, so a TierMaker makes one tier and is then
  // used up.
  MadeTier Make() {
    CheckCups();
    CareerTier file = ReadFrom<CareerTier>(mItem, mItem.Path());
    mItem.StopIfFaulty();
    BaseCarTierEvents& events = mMade.Events;
    // A tier opens with the final boss of the one before: number 1 takes FinalBossEvents[0]. The
    // first tier has none before it and keeps the default.
    if (mNumber > 0) events.UnlockEventID = BossEvents::FinalBossEvents[mNumber - 1];
    CheckPlaces(file);
    const std::string member = Format("TEXT_NAME_CREWMEMBER_TIER{0}_", mNumber + 1);
    const std::string leader = Format("TEXT_NAME_CREWLEADER_TIER{0}", mNumber + 1);
    for (size_t i = 0; i < file.Crew.size(); i++)
      file.Crew[i].Name = i < kCrewMembers ? member + std::to_string(i + 1) : leader;
    file.BossChallenge.Name = leader;
    MakeGroup(events.CrewBattleEvents, {.Name = "Crew", .Events = file.Crew});
    MakeGroup(events.LadderEvents, {.Name = "Ladder", .Events = file.Ladder});
    MakeGroup(events.RegulationRaceEvents, {.Name = "Regulation", .Events = file.Regulation});
    MakeGroup(events.DailyBattleEvents, {.Name = "Daily", .Events = file.DailyBattles});
    for (const CareerGroup& group : file.Restrictions) MakeGroup(events.RestrictionEvents, group);
    for (const CareerGroup& group : file.Cars) MakeGroup(events.CarSpecificEvents, group);
    for (const CareerGroup& group : file.Manufacturers) MakeGroup(events.ManufacturerSpecificEvents, group);
    // The boss challenge stands outside the groups, so it gets no rules and skips the checks of
    // MakeGroup.
    events.WinACarEvent = MakeEvent(file.BossChallenge, {});
    LeaveOutFastCars(file);
    return std::move(mMade);
  }

 private:
  void Mistake(const CareerEvent& event, const std::string& text) {
    mItem.Mistake(event.ID.Line, Format("event {0}: {1}", event.ID.Value, text));
  }

  void CheckCups() {
    const JsonValue json = mItem.Json();
    const JsonDictPtr* tier = json.As<JsonDictPtr>();
    for (const char* sort : {"Restrictions", "Cars", "Manufacturers"}) {
      const JsonValue* cups = tier ? (*tier)->Find(sort) : nullptr;
      if (!cups || !cups->As<JsonListPtr>()) continue;
      for (const JsonValue& cup : (*cups->As<JsonListPtr>())->Values()) {
        const JsonDictPtr* fields = cup.As<JsonDictPtr>();
        const JsonValue* events = fields ? (*fields)->Find("Events") : nullptr;
        const JsonListPtr* list = events ? events->As<JsonListPtr>() : nullptr;
        // Both a missing list and an empty one are reported at the line of the cup, which the raw
        // JSON still knows. Events that aren't a list are passed over here.
        if (fields && (!events || (list && (*list)->Count() == 0)))
          mItem.Mistake(cup.Line(), "a cup needs Events");
      }
    }
  }

  // Some events are known to the game by their place or number.
  void CheckPlaces(const CareerTier& file) {
    // Wrong counts throw, as later code reaches into these lists by position: the names of the
    // crew, and the first regulation race in LeaveOutFastCars. Wrong IDs below are just noted, so
    // that several can be listed at once.
    if (file.Crew.size() != kCrewMembers + 3)
      throw std::runtime_error("Crew needs four members, and their boss three times");
    if (file.Regulation.size() != 3)
      throw std::runtime_error("Regulation needs three races: easy, normal, hard");
    if (file.Ladder.empty() || file.DailyBattles.empty())
      throw std::runtime_error("Ladder and DailyBattles need an event");
    const auto expect = [&](const CareerEvent& event, int wanted) {
      if (event.ID != wanted) Mistake(event, "the game knows it as " + std::to_string(wanted));
    };
    expect(file.Crew.back(), BossEvents::FinalBossEvents[mNumber]);
    expect(file.BossChallenge, BossEvents::ChallengeBossEvents[mNumber]);
    // Holds for the first tier alone: its four members must have the IDs 534 to 537, in this
    // order.
    for (int i = 0; mNumber == 0 && i < 4; i++) expect(file.Crew[static_cast<size_t>(i)], 534 + i);
    for (const CareerEvent& event : file.Ladder)
      if (event.Driver.empty()) Mistake(event, "a ladder race needs a Driver");
  }

  // Adds one group to the category. A cup's car or manufacturer becomes a restriction ahead of its
  // other rules, and its events inherit the car and the name where they have none of their own.
  void MakeGroup(RaceEventTopLevelCategory& category, const CareerGroup& from) {
    RaceEventGroup& group = category.RaceEventGroups.emplace_back();
    group.EventGroupName = from.Name;
    group.GroupPriority = static_cast<int16_t>(from.Priority);
    std::vector<RaceEventRestriction> rules = from.Rules;
    if (!from.Car.empty())
      rules.insert(rules.begin(),
                   {.RestrictionType = eRaceEventRestrictionType::CAR_MODEL, .Model = from.Car});
    if (!from.Manufacturer.empty())
      rules.insert(rules.begin(), {.RestrictionType = eRaceEventRestrictionType::CAR_MANUFACTURER,
                                   .Manufacturer = NameOfMaker(from.Manufacturer)});
    // A copy, because the gaps are filled in before the event is checked and made; the file's own
    // record stays as it was.
    for (CareerEvent event : from.Events) {
      if (event.Car.empty()) event.Car = from.Car;
      // Groups made in code are called "Crew" or "Ladder", which are no texts, so their names
      // aren't passed on.
      if (event.Name.empty() && from.Name.starts_with("TEXT_")) event.Name = from.Name;
      if (event.Cash == 0 && event.Gold == 0 && event.CashRange.y == 0) Mistake(event, "it pays no Cash");
      if (event.Time == 0 && event.PP == 0 && category.Kind != eRaceEventKind::DailyBattle)
        Mistake(event, "it needs a Time");
      RaceEventData made = MakeEvent(event, rules);
      // The place within the group, from 0: it is the count before this event is added.
      made.EventOrder = static_cast<int16_t>(group.RaceEvents.size());
      if (const CarInfo* car = mGarage.Find(made.AICar);
          car && !from.Manufacturer.empty() && car->ManufacturerID != from.Manufacturer)
        Mistake(event, car->Key + " isn't made by " + from.Manufacturer);
      group.RaceEvents.push_back(std::move(made));
    }
  }

  std::string NameOfMaker(const std::string& id) {
    const auto found = std::ranges::find(mGarage.Cars, id, &CarInfo::ManufacturerID);
    if (found != mGarage.Cars.end()) return found->ManufacturerName;
    // With all cars there, an unknown maker is an error in this file. Otherwise his cars may be
    // missing for mistakes of their own, and an empty name lets the checks go on.
    if (mGarage.IsWhole) throw std::runtime_error("no car is made by " + id);
    return {};
  }

  RaceEventData MakeEvent(const CareerEvent& from, const std::vector<RaceEventRestriction>& rules) {
    RaceEventData event;
    event.EventID = from.ID;
    event.EventName = from.Name;
    event.AICar = from.Car;
    event.AIDriverLivery = from.Livery;
    // A negative first part means that no paint was given, and the event keeps its default
    // colours.
    if (from.Paint.x >= 0) {
      event.AIColourR = RoundToInt(from.Paint.x);
      event.AIColourG = RoundToInt(from.Paint.y);
      event.AIColourB = RoundToInt(from.Paint.z);
    }
    event.IsHalfMile = from.HalfMile;
    event.AIUpgradeOffset = static_cast<int16_t>(from.Levels);
    event.RaceReward = {from.Gold, from.Cash, 0, 0, from.XP};
    event.RaceReward.MinCashPrize = RoundToInt(from.CashRange.x);
    event.RaceReward.MaxCashPrize = RoundToInt(from.CashRange.y);
    event.Restrictions = rules;
    if (!from.Name.empty()) mItem.Need("text", from.Name);
    mItem.Define("event", std::to_string(from.ID), from.ID.Line);
    mItem.Need("car", from.Car, from.ID.Line);
    const CarInfo* car = mGarage.Find(from.Car);
    if (from.ID <= 0) Mistake(from, "it needs an ID of its own");
    // With a time, the opponent's upgrades are worked out from it. An unknown car is skipped here,
    // since Need above has asked for it already.
    if (from.Time > 0) {
      if (car) FindOpponent(event, from, *car);
    } else {  // he drives a car that is picked at random
      event.AIDriver = "matchcar";
      event.AIPerformancePotentialIndex = from.PP;
    }
    return event;
  }

  // Fits an opponent to the time in the file, then checks that he may enter and that he can be
  // beaten. The event must already carry its distance and restrictions, as the search, the entry
  // check and BestTime all read them.
  void FindOpponent(RaceEventData& event, const CareerEvent& from, const CarInfo& car) {
    const AIDriverData driver = MakeDriver(from, car);
    event.AIDriver = driver.AIDriverDBKey;
    Opponent opponent(car, driver, event);
    opponent.MatchTime(from.Time);
    // The search may end a little off. For 12.00 s, a nearest time of 12.05 passes and 12.10 is a
    // mistake.
    if (std::abs(opponent.Time() - from.Time) > 0.08f)
      Mistake(from, Format("{0} can't run {1:0.00} s: the nearest is {2:0.00}", car.Key, from.Time,
                           opponent.Time()));
    if (!Entrant(car, opponent.Setup()).MayEnter(event))
      Mistake(from, car.Key + " may not enter it with the upgrades that it needs for its time");
    SetLevels(event, opponent.Setup());
    event.AIPerformancePotentialIndex = opponent.PerformanceIndexToBeat(mGarage.PPData);
    // With cars missing, the fastest one that may enter could be among them, and the verdicts
    // below would be wrong.
    if (!mGarage.IsWhole) return;
    const float best = mChallengers.BestTime(event);
    // Against an opponent of 12.00 s, some car has to run 11.90 or less. A best of 11.95 is a
    // mistake: a good player loses 0.1 s and would come in at 12.05.
    if (best == TestStrip::kNever)
      Mistake(from, "no car of the tier may enter");
    else if (best > opponent.Time() - kGoodPlayersMistakes)
      Mistake(from, Format("it can't be won: the fastest car that may enter takes {0:0.00} s", best));
  }

  static void SetLevels(RaceEventData& event, const CarUpgradeSetup& setup) {
    const auto level = [&](eUpgradeType type) {
      return static_cast<int16_t>(setup.StatusOf(type).levelFitted);
    };
    event.EngineUpgradeLevel = level(eUpgradeType::ENGINE);
    event.TurboUpgradeLevel = level(eUpgradeType::TURBO);
    event.IntakeUpgradeLevel = level(eUpgradeType::INTAKE);
    event.NitrousUpgradeLevel = level(eUpgradeType::NITROUS);
    event.BodyUpgradeLevel = level(eUpgradeType::BODY);
    event.TyreUpgradeLevel = level(eUpgradeType::TYRES);
    event.TransmissionUpgradeLevel = level(eUpgradeType::TRANSMISSION);
  }

  // Somebody with a name drives each car in his own way. Others are the game's drivers for the car.
  AIDriverData MakeDriver(const CareerEvent& from, const CarInfo& car) {
    AIDriverData driver = mGarage.DriverOf(car.Key);
    if (from.Driver.empty()) return driver;
    // A style given in the event goes together with the event's plate. Without one, both are taken
    // from the driver's entry in Drivers.json.
    std::string style = from.Style, plate = from.Plate;
    if (style.empty())
      for (const CareerDriver& known : mDrivers.Drivers)
        if (known.Name.Value == from.Driver) style = known.Style, plate = known.Plate;
    const auto way = mDrivers.Styles.find(style);
    if (way == mDrivers.Styles.end()) {
      if (!from.Style.empty())
        Mistake(from, NoStyle(style));
      else if (style.empty())
        Mistake(from, Format("{0} doesn't say how {1} drives", kDrivers, from.Driver));
      return driver;  // otherwise it is a mistake of that file
    }
    // Person, style and car together make the key, so the same person gets a record for each car
    // and style he is seen with.
    driver.AIDriverDBKey = from.Driver + "/" + style + "/" + car.Key;
    driver.Name = from.Driver;
    driver.NumberPlateString = plate;
    // Added to the value of the car's own driver, so a style shifts the gear change relative to
    // what suits the car.
    driver.RPMFromPeakPowerAtGearChange += way->second.EarlyGearChange;
    // Several events can share a driver; his record is stored once.
    if (!FindBy(mMade.Drivers, &AIDriverData::AIDriverDBKey, driver.AIDriverDBKey))
      mMade.Drivers.push_back(driver);
    return driver;
  }

  // A stock car that is much faster than the easy race wants would make it a hard one: the slowest few are met there.
  void LeaveOutFastCars(const CareerTier& file) {
    constexpr size_t kChoice = 3;
    std::vector<const CarInfo*> cars;
    for (const CarInfo& car : mGarage.Cars)
      if (car.BaseCarTier == mTier) cars.push_back(&car);
    // Stable, so cars with equal indexes keep their order in the garage and the same ones are left
    // out each time.
    std::ranges::stable_sort(cars, {}, &CarInfo::BasePerformanceIndex);
    // The first three stay: of five cars, the last two are listed, and of three or fewer none.
    for (size_t i = kChoice; i < cars.size(); i++) mMade.TooFastForRegulationRaces.push_back(cars[i]->Key);
    if (mGarage.IsWhole && !cars.empty() && cars.front()->BasePerformanceIndex < file.Regulation.front().PP)
      Mistake(file.Regulation.front(), Format("it would be called hard for a new {0}", cars.front()->Key));
  }

  Item& mItem;
  const size_t mNumber;
  const eCarTier mTier;
  // mTier and mGarage have to stay above mChallengers, which is built from both.
  const Garage mGarage;
  const Challengers mChallengers;
  const DriversFile mDrivers;
  MadeTier mMade;
};

// ---- All of it

class CareerKind : public Kind {
 public:
  std::string Name() const override { return "career"; }
  Strings Sources() const override { return {"events/*.json"}; }
  Strings Code() const override {
    return {"tools/content/rules/career.cpp", "src/cars/*", "src/data/*", "src/race/*", "src/engine/base/*"};
  }
  Strings Needed() const override {
    Strings files{kDrivers, kGame};
    for (int tier = 1; tier <= kTiers; ++tier) files.push_back(Format("events/Tier{0}.json", tier));
    return files;
  }
  bool PacksBuiltFiles() const override { return true; }

  // Works on one file at a time. Drivers.json is just checked, while Game.json and the tiers are
  // kept as text for Finish to put together.
  void Make(Item& item) override {
    if (item.Path() == kDrivers) {
      const auto file = ReadFrom<DriversFile>(item, kDrivers);
      for (const CareerDriver& driver : file.Drivers) {
        item.Define("driver", driver.Name, driver.Name.Line);
        // An unknown style is reported here, at the driver who uses it, so MakeDriver can stay
        // silent about it in the tiers.
        if (!file.Styles.contains(driver.Style)) item.Mistake(driver.Name.Line, NoStyle(driver.Style));
      }
    } else if (item.Path() == kGame) {
      const JsonValue json = item.Json();
      if (const JsonDictPtr* numbers = json.As<JsonDictPtr>())
        for (const auto& [name, value] : (*numbers)->Keys())
          if (name != "WelcomeMessageCount") RefuseNegatives(item, value);
      item.Keep(WriteRecord(ReadFrom<GameData>(item, kGame)).ToString());
    } else {
      const std::optional<int> tier = ParseInt(item.Name().substr(item.Name().size() - 1));
      if (!item.Name().starts_with("Tier") || !tier || *tier < 1 || *tier > kTiers)
        throw std::runtime_error("a tier's file is called Tier1.json to Tier5.json");
      // The number in the name counts from 1 and TierMaker's from 0, so Tier3.json is made as 2.
      item.Keep(WriteRecord(TierMaker(item, static_cast<size_t>(*tier - 1)).Make()).ToString());
    }
  }

  void Finish(Item& all, const Strings& paths) override {
    if (paths.empty()) return;
    GameData data;
    RaceEventDatabaseData& career = data.careerModeRaceEvents;
    // Read before the drivers are named, because the list of first names that WithName picks from
    // comes with it.
    Read(all, kGame, data);
    const Garage garage(all);
    data.CarPPData = garage.PPData;
    ReadAs(ReadJson(all.ReadBuilt("data/CarGearLightData.json")), data.CarGearLightData);
    for (const AIDriverData& driver : garage.Drivers) data.AIDrivers.push_back(WithName(driver, data));

    BaseCarTierEvents* const tiers[] = {&career.Tier1, &career.Tier2, &career.Tier3, &career.Tier4,
                                        &career.Tier5};
    for (size_t i = 0; i < std::size(tiers); i++) {
      MadeTier made;
      // One tier that wasn't kept ends it all: no career text is written rather than one with a
      // gap.
      if (!Read(all, Format("events/Tier{0}.json", i + 1), made)) return;  // its mistakes are listed already
      *tiers[i] = std::move(made.Events);
      std::ranges::move(made.Drivers, std::back_inserter(data.AIDrivers));
      for (std::string& car : made.TooFastForRegulationRaces)
        data.CarsToExcludeFromRegulationRace.push_back({std::move(car)});
    }
    SignedTexts::Write(all, "CareerModeJSON", WriteRecord(data).ToString());
  }

 private:
  template <class T>
  static bool Read(Item& all, const std::string& path, T& record) {
    const std::string kept = all.Kept(path);
    if (kept.empty()) return false;
    ReadAs(ReadJson(kept), record);
    return true;
  }

  // The one who knows a car needs a name, and always has the same.
  static AIDriverData WithName(AIDriverData driver, const GameData& data) {
    size_t sum = 0;
    // The sum depends on the key alone, so a driver keeps his name while the list of names stays
    // the same. The key "ab" gives 97 * 31 + 98 = 3105, which picks index 5 out of ten names.
    for (const char letter : driver.AIDriverDBKey) sum = sum * 31 + static_cast<unsigned char>(letter);
    if (!data.FirstNames.empty()) driver.Name = data.FirstNames[sum % data.FirstNames.size()].Name;
    return driver;
  }
};
const AddKind<CareerKind> kCareer;

}  // namespace

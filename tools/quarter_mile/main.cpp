// Runs one car down the quarter mile, for whoever tunes it: see tools/quartermile.
#include <charconv>
#include <cmath>
#include <cstdio>

#include "cars/car_physics_setup_creator.h"
#include "cars/physics/car_physics.h"
#include "cars/trials/car_performance_index_calculator.h"
#include "cars/trials/optimal_gear_change_speed_calculator.h"
#include "content/cars/records/car_file.h"
#include "engine/base/file.h"
#include "engine/base/json_record.h"
#include "engine/base/text.h"

namespace {

struct TestedCar : CarInfo {
  CarPerformanceIndexData PPData;
  RECORD_FROM(CarInfo, PPData)
};

// With every digit that it takes to read back the same float.
std::string Number(float value) {
  char digits[32];
  return std::isfinite(value) ? std::string(digits, std::to_chars(digits, std::end(digits), value).ptr)
                              : "null";
}

template <class Values, class Write>
std::string List(const Values& values, Write write) {
  std::vector<std::string> texts;
  for (const auto value : values) texts.push_back(write(value));
  return "[" + Join(texts, ",") + "]";
}

void PrintRun(const TestedCar& tested, bool optimalSpeeds) {
  CarPhysics car;
  CarPhysicsSetupCreator creator(tested, car);
  creator.InitialiseCarPhysics(CarUpgradeSetup::NullCarSetup());
  if (optimalSpeeds) OptimalGearChangeSpeedCalculator::CalculateGearChangeSpeeds(car);

  CarPerformanceIndexCalculator calculator(tested.PPData, true);
  calculator.SetupCalculation(car, 1, 0);
  int steps = 0;
  std::vector<int> shifts;
  for (bool running = true; running; steps++) {
    const int gear = car.GearBox.CurrentGear;
    running = calculator.ContinueCalculation() == CarPerformanceIndexCalculator::eState::CALCULATING;
    if (car.GearBox.CurrentGear > gear && car.GearBox.CurrentGear > 1) shifts.push_back(steps);
  }
  calculator.CalculatePerformanceIndex();

  const SpeedMileStoneTimer& timer = car.SpeedMileStoneTimer;
  std::printf(R"({"speeds":%s,"steps":%d,"time":%s,"mph":%s,"sixty":%s,"hundred":%s,"pp":%d,"shifts":%s})"
              "\n",
              List(car.GearBox.CalculatedOptimalGearChangeMPHArray(), Number).c_str(), steps,
              Number(timer.QuarterMileTime()).c_str(), Number(timer.SpeedAtQuarter()).c_str(),
              Number(timer.TimeToReachMilestone()[0]).c_str(),
              Number(timer.TimeToReachMilestone()[1]).c_str(), calculator.PerformanceIndex,
              List(shifts, [](int step) { return std::to_string(step); }).c_str());
}

JsonValue ReadJsonFile(const std::string& path) {
  const std::optional<std::string> text = ReadFile(path);
  if (!text) throw JsonError(path + " can't be read");
  return ReadJson(*text, true);
}

// A field that nobody knows is only mentioned. With a value of the wrong kind another car would be tried than
// the one in the file.
template <class Record>
void Read(const JsonDict& json, Record& record, const CarMistakes& mention) {
  ReadRecord(json, record, [&](const JsonProblem& problem) {
    const std::string text = problem.Field + ": " + problem.Text;
    if (!problem.UnknownField) throw JsonError(text, problem.Line);
    mention(problem.Line, text);
  });
}

// A car's whole record, as it stands; or one of the game's own cars, worked out as the content builder does
// it, with the index table that all of them share.
TestedCar ReadCar(const std::string& path, const CarMistakes& mention) {
  TestedCar car;
  const JsonValue json = ReadJsonFile(path);
  const size_t slash = path.rfind('/');
  const std::string folder = slash == std::string::npos ? "." : path.substr(0, slash);
  const std::string rules = folder + "/../car_rules.json";
  if (FileExists(rules)) {
    if (const JsonDictPtr table = ObjectOf(ReadJsonFile(rules)).GetJsonDict("CarPPData"))
      Read(*table, car.PPData, mention);
    const std::string name = path.substr(slash + 1);
    CarFile file = ReadCarFile(
        name.substr(0, name.find('.')), json,
        [&](const std::string& key) { return ReadJsonFile(folder + "/" + key + ".json"); }, mention);
    CompleteCar(file, car.PPData);
    static_cast<CarInfo&>(car) = file;
  } else {
    Read(ObjectOf(json), car, mention);
  }
  const Curve& torque = car.BaseEngineData.BaseTorqueCurve;
  if (torque.Empty()) throw JsonError("a car needs a torque curve");
  // As in a copy of one of the game's cars outside their folder, where nothing is worked out.
  if (static_cast<float>(car.BaseRedlineRPM) <= torque.Keys().front().Time)
    mention(0, Format("BaseRedlineRPM: with {0} the engine has no revs to pull with", car.BaseRedlineRPM));
  return car;
}

}  // namespace

int main(int count, char** arguments) {
  if (count != 2) {
    std::fprintf(stderr, "quartermile FILE: a car's record, as JSON\n");
    return 2;
  }
  const auto report = [&](int line, const std::string& text) {
    const std::string place = line > 0 ? ":" + std::to_string(line) : "";
    std::fprintf(stderr, "%s%s: %s\n", arguments[1], place.c_str(), text.c_str());
  };
  try {
    const TestedCar car = ReadCar(arguments[1], report);
    PrintRun(car, false);
    PrintRun(car, true);
  } catch (const JsonError& error) {
    report(error.Line(), error.what());
    return 1;
  }
}

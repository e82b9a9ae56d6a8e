// Runs one car down the quarter mile, for whoever tunes it: see tools/quartermile.
#include <charconv>
#include <cmath>
#include <cstdio>

#include "data/car_info.h"
#include "engine/base/file.h"
#include "engine/base/json_record.h"
#include "engine/base/text.h"
#include "race/car_performance_index_calculator.h"
#include "race/car_physics.h"
#include "race/car_physics_setup_creator.h"
#include "race/optimal_gear_change_speed_calculator.h"

namespace {

struct CarFile {
  CarInfo Car;
  CarPerformanceIndexData PPData;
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

void PrintRun(const CarFile& file, bool optimalSpeeds) {
  CarPhysics car;
  CarPhysicsSetupCreator creator(file.Car, car);
  creator.InitialiseCarPhysics(CarUpgradeSetup::NullCarSetup());
  if (optimalSpeeds) OptimalGearChangeSpeedCalculator::CalculateGearChangeSpeeds(car);

  CarPerformanceIndexCalculator calculator(file.PPData, true);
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

// False when there is no car to run.
bool ReadCar(const char* path, CarFile& file) {
  const std::optional<std::string> text = ReadFile(path);
  if (!text) {
    std::fprintf(stderr, "%s: this file can't be read\n", path);
    return false;
  }
  const auto report = [path](const JsonProblem& problem) {
    std::fprintf(stderr, "%s:%d: %s: %s\n", path, problem.Line, problem.Field.c_str(), problem.Text.c_str());
  };
  try {
    const JsonValue json = ReadJson(*text, true);
    const JsonDictPtr* record = json.As<JsonDictPtr>();
    if (!record) throw JsonError("a car is an object", json.Line());
    ReadRecord(**record, file.Car, [&](const JsonProblem& problem) {
      if (problem.Field != "PPData") report(problem);
    });
    if (const JsonDictPtr ppData = (*record)->GetJsonDict("PPData")) ReadRecord(*ppData, file.PPData, report);
  } catch (const JsonError& error) {
    std::fprintf(stderr, "%s:%d: %s\n", path, error.Line(), error.what());
    return false;
  }
  if (file.Car.BaseEngineData.BaseTorqueCurve.Empty()) {
    std::fprintf(stderr, "%s: a car needs a torque curve\n", path);
    return false;
  }
  return true;
}

}  // namespace

int main(int count, char** arguments) {
  if (count != 2) {
    std::fprintf(stderr, "quartermile FILE: a car's record, as JSON\n");
    return 2;
  }
  CarFile file;
  if (!ReadCar(arguments[1], file)) return 1;
  PrintRun(file, false);
  PrintRun(file, true);
}

// What saving the profile of a long career costs: the frame that is asked to, and the disk beside it.
#include <benchmark/benchmark.h>

#include <filesystem>

#include "engine/base/background.h"
#include "engine/base/compress.h"
#include "net/player_profile_file.h"
#include "profile/player_profile.h"
#include "profile/player_profile_mapper.h"

namespace {

// A hundred cars, all events won, and years of purchases.
PlayerProfileData LongCareer() {
  PlayerProfileData data;
  data.Username = "ann7";
  for (int i = 0; i < 100; i++) {
    const CarGaragePtr& car = data.CarsOwned.emplace_back(std::make_shared<CarGarageInstance>());
    car->CarDBKey = "FordMustangGT" + std::to_string(i);
    for (const char* livery : {"Gulf", "Season", "Stripes"})
      car->AddLivery(car->CarDBKey + "_Livery_" + livery);
  }
  for (int i = 0; i < 1000; i++) data.EventsCompleted.push_back(10'000 + i);
  for (int i = 0; i < 500; i++) data.TransactionHistory.push_back("FordMustangGT390,125000,0");
  return data;
}

// What the frame takes.
void ProfileSave(benchmark::State& state) {
  SetDataFolder(std::filesystem::temp_directory_path() / "vexa-bench");
  PlayerProfile player("ann7");
  player.ProfileData() = LongCareer();
  for (auto _ : state) player.Save();
  PlayerProfileFile::FinishWriting();
}
// And what is done beside it.
void ProfileToText(benchmark::State& state) {
  const PlayerProfileData data = LongCareer();
  for (auto _ : state) benchmark::DoNotOptimize(PlayerProfileMapper::ToJson(data));
}
void ProfileFromText(benchmark::State& state) {
  const std::string json = PlayerProfileMapper::ToJson(LongCareer());
  for (auto _ : state) benchmark::DoNotOptimize(PlayerProfileMapper::FromJson(json));
}

// Two files; and the least that one could be: the packed bytes.
void ProfileToDisk(benchmark::State& state) {
  const std::string json = PlayerProfileMapper::ToJson(LongCareer());
  SetDataFolder(std::filesystem::temp_directory_path() / "vexa-bench");
  for (auto _ : state) {
    PlayerProfileFile::WriteFile("ann7", [&] { return json; });
    PlayerProfileFile::FinishWriting();
  }
}
void ProfileToDiskAtLeast(benchmark::State& state) {
  const std::string bytes = Compress(PlayerProfileMapper::ToJson(LongCareer()));
  const std::string path = std::filesystem::temp_directory_path() / "vexa-bench/plain";
  for (auto _ : state) WriteFile(path, bytes);
}

BENCHMARK(ProfileSave)->Unit(benchmark::kMicrosecond);
BENCHMARK(ProfileToText)->Unit(benchmark::kMicrosecond);
BENCHMARK(ProfileFromText)->Unit(benchmark::kMicrosecond);
BENCHMARK(ProfileToDisk)->Unit(benchmark::kMicrosecond)->UseRealTime();
BENCHMARK(ProfileToDiskAtLeast)->Unit(benchmark::kMicrosecond)->UseRealTime();

}  // namespace

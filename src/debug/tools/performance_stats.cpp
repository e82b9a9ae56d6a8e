/*
 * Keeps the overlay's texts up to date, frame by frame. The mode is static and decides which of
 * the overlay's objects are active. The static methods that change the overlay go through
 * Instance, so they need OnCreate to have run. Sounds come in through Handover::SoundPlayed and
 * only set a text and its alpha, which OnFrame then fades.
 */
#include "debug/tools/performance_stats.h"

#include <unistd.h>

#include <fstream>

#include "engine/base/text.h"
#include "engine/draw/mesh.h"
#include "engine/draw/pictures/texture.h"
#include "engine/draw/shading/material.h"
#include "engine/kit/text_sprite.h"
#include "engine/object/loaded_assets.h"
#include "engine/object/time.h"
#include "handover/debug.h"
#include "online/seasons/season_server_database.h"

COMPONENT(PerformanceStats)

void PerformanceStats::OnCreate() {
  MemoryUsed->Text = "";
  Instance = this;
  Handover::SoundPlayed.Add(this, &PerformanceStats::OnSoundPlayed);
  // Has to come after Instance is set, since SetMode uses it.
  SetMode(PerfStatsMode::Off);
}

void PerformanceStats::SetMode(PerfStatsMode mode) {
  sMode = mode;
  Instance->DetailedMemoryUsage->Owner()->SetActive(mode == PerfStatsMode::Memory);
  Instance->Owner()->SetActive(mode != PerfStatsMode::Off);
}

void PerformanceStats::StartTesselEvent(std::string_view name) {
  Instance->TesselEvent->Text = name;
  Instance->mTesselEventAlpha = 1;
}

// The second number in statm is the resident pages: 50000 pages of 4096 bytes make 204800000
// bytes. If reading fails, the count stays 0.
int64_t PerformanceStats::GetMemoryUsage() {
  int64_t pages = 0, residentPages = 0;
  std::ifstream("/proc/self/statm") >> pages >> residentPages;
  return residentPages * sysconf(_SC_PAGESIZE);
}

// By the real time: slow motion and a pause are no trouble of the machine's.
void PerformanceStats::OnFrame() {
  ShowMemory();
  // The tint is set before the alpha drops, so a new name gets one frame at full strength.
  TesselEvent->Tint = {1, 1, 1, mTesselEventAlpha};
  mTesselEventAlpha = Clamp01(mTesselEventAlpha - Time::RealDelta() / TesselEventFadeDuration);
  SeasonDataSpoofMessage->Owner()->SetActive(SeasonServerDatabase::IsDataSpoofed());
  FrameNumber->Text = Format("Frame #{0}", Time::FrameCount());
  CountFrame(Time::RealDelta());
}

void PerformanceStats::ShowMemory() {
  const auto mebibytes = [](int64_t bytes) { return static_cast<double>(bytes) / (1 << 20); };
  const int64_t used = GetMemoryUsage();
  MaxMemUsage = std::max(MaxMemUsage, used);
  MemoryUsed->Text = Format("Mem: {0:#,0.00}; Max: {1:#,0.00}", mebibytes(used), mebibytes(MaxMemUsage));
  // The assets are counted only in the mode that shows their line.
  if (sMode != PerfStatsMode::Memory) return;
  DetailedMemoryUsage->Text =
      Format("Textures: {0}; Meshes: {1}; Materials: {2}", LoadedAssets(KeyOf<Texture>()).size(),
             LoadedAssets(KeyOf<Mesh>()).size(), LoadedAssets(KeyOf<Material>()).size());
}

// Averages over at least UpdateInterval: 15 frames in 0.5 seconds are 30 a second, or 33.3 ms. The
// two limits differ a little, so at 29 a second the time (34.5 ms) is red while the rate is still
// white.
void PerformanceStats::CountFrame(float seconds) {
  constexpr float kSlowMilliseconds = 33.4f, kSlowRate = 28;
  ++mFrames;
  mTime += seconds;
  if (mTime < UpdateInterval) return;
  const float rate = static_cast<float>(std::exchange(mFrames, 0)) / std::exchange(mTime, 0.0f);
  const float milliseconds = rate > 0.0001f ? 1000 / rate : 0;
  FrameTime->Text = Format("Frame: {0:#,0.0}ms", milliseconds);
  FrameTime->Tint = milliseconds > kSlowMilliseconds ? Colours::Red : Colours::White;
  FPS->Text = Format("FPS: {0:#,0.0}", rate);
  FPS->Tint = rate < kSlowRate ? Colours::Red : Colours::White;
}

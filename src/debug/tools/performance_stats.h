// A few lines over the game: the frame and its rate, the memory in use, and the last sound. It starts switched off.
#pragma once

#include "engine/object/component.h"

class TextSprite;

ENUM(PerfStatsMode, Off, Normal, Memory)

class PerformanceStats : public Component {
 public:
  static inline Ref<PerformanceStats> Instance;  // the one that was made last

  static PerfStatsMode Mode() { return sMode; }
  static void SetMode(PerfStatsMode mode);
  static void StartTesselEvent(std::string_view name);  // shows a sound's name, which then fades
  static int64_t GetMemoryUsage();                      // bytes; 0 where the system doesn't tell

  void CountFrame(float seconds);

 private:
  static constexpr float TesselEventFadeDuration = 1;

  void OnCreate() override;
  void OnFrame() override;
  void OnSoundPlayed(std::string_view name) { StartTesselEvent(name); }
  void ShowMemory();

  Ref<TextSprite> MemoryUsed, FrameNumber, FrameTime, FPS, TesselEvent, SeasonDataSpoofMessage;
  Ref<TextSprite> DetailedMemoryUsage;
  float UpdateInterval = 0.5f;  // seconds over which the rate is taken

  float mTime = 0;
  int mFrames = 0;
  float mTesselEventAlpha = 0;

  static inline PerfStatsMode sMode = PerfStatsMode::Off;
  static inline int64_t MaxMemUsage = 0;  // of the whole run

  FIELDS(Component, MemoryUsed, FrameNumber, FrameTime, FPS, TesselEvent, SeasonDataSpoofMessage,
         DetailedMemoryUsage, UpdateInterval)
};

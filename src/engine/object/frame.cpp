/*
 * Drives one frame: moves the clock, reads input, runs the fixed steps that are due, then frame
 * hooks, routines, calls, late hooks and drawing. The stages share gClock, whose InStep flag makes
 * Time::Delta and Time::Now answer with step time inside a fixed step and with frame time
 * elsewhere. Work from other threads waits in a locked list until the frame picks it up.
 */
#include "engine/object/frame.h"

#include <mutex>

#include "engine/object/scenes.h"
#include "engine/object/smooth_motion.h"
#include "engine/object/time.h"
#include "engine/object/world.h"

constinit Event<> Frame::Input, Frame::Gestures, Frame::Clicks, Frame::ScreenChange, Frame::InputOver,
    Frame::Animate, Frame::Draw, Frame::AfterDraw, Frame::Ended;

namespace {

constexpr double kLongestFrame = 1.0 / 3.0;

struct Clock {
  double Now = 0, RealNow = 0, StepNow = 0;
  float Delta = 0, RealDelta = 0, Scale = 1, FixedDelta = 0.02f;
  uint64_t Frames = 0, Steps = 0;
  bool InStep = false;
} gClock;

std::mutex gHandedOverLock;
std::vector<std::function<void()>> gHandedOver;

void RunHandedOver() {
  std::vector<std::function<void()>> work;
  {
    // Swapped out under the lock but run without it, so that work may call RunInFrame itself. What
    // it adds runs in the next frame, which WhenDone needs in order to ask again.
    const std::lock_guard lock(gHandedOverLock);
    work.swap(gHandedOver);
  }
  for (const auto& each : work) {
    try {
      each();
    } catch (...) {
      ReportError(nullptr, "work handed over by another thread");
    }
  }
}

void AdvanceClock(double realSeconds) {
  ++gClock.Frames;
  // A frame of 0.5 s counts as 1/3 s. That also bounds the catching up: 16 or 17 steps of 0.02 s
  // at scale 1.
  gClock.RealDelta = static_cast<float>(std::min(realSeconds, kLongestFrame));
  gClock.RealNow += static_cast<double>(gClock.RealDelta);
  gClock.Delta = gClock.RealDelta * gClock.Scale;
  gClock.Now += static_cast<double>(gClock.Delta);
}

}  // namespace

float Time::Delta() {
  return gClock.InStep ? gClock.FixedDelta : gClock.Delta;
}
float Time::RealDelta() {
  return gClock.RealDelta;
}
double Time::Now() {
  return gClock.InStep ? gClock.StepNow : gClock.Now;
}
double Time::RealNow() {
  return gClock.RealNow;
}
uint64_t Time::FrameCount() {
  return gClock.Frames;
}
uint64_t Time::StepCount() {
  return gClock.Steps;
}
bool Time::InFixedStep() {
  return gClock.InStep;
}
float Time::Scale() {
  return gClock.Scale;
}
void Time::SetScale(float scale) {
  gClock.Scale = scale < 0 ? 0 : scale;
}
float Time::FixedDelta() {
  return gClock.FixedDelta;
}
void Time::SetFixedDelta(float seconds) {
  // Frame::Run steps and divides by this value: at 0 its loop would never end.
  gClock.FixedDelta = seconds < 0.0001f ? 0.0001f : seconds;
}

void RunInFrame(std::function<void()> work) {
  const std::lock_guard lock(gHandedOverLock);
  gHandedOver.push_back(std::move(work));
}

void Frame::Run(double realSeconds) {
  AdvanceClock(realSeconds);
  Input();

  RunHandedOver();
  Scenes::ReplaceWhenReady();

  SmoothMotion::BeginSteps();
  // With Now at 0.05 and StepNow at 0, two steps of 0.02 s run. The remaining 0.01 s stays for
  // later frames, and EndSteps gets it as a fraction of a step, 0.5.
  while (gClock.StepNow + static_cast<double>(gClock.FixedDelta) <= gClock.Now) {
    gClock.StepNow += static_cast<double>(gClock.FixedDelta);
    ++gClock.Steps;
    gClock.InStep = true;
    SmoothMotion::BeginStep();
    World::RunStarts();
    World::CallHooks(Hook::FixedStep);
    RoutineRun::RunPass(RoutineRun::Pass::FixedStep);
    gClock.InStep = false;
  }
  SmoothMotion::EndSteps(
      static_cast<float>((gClock.Now - gClock.StepNow) / static_cast<double>(gClock.FixedDelta)));

  World::RunStarts();
  World::CallHooks(Hook::Frame);

  RoutineRun::RunPass(RoutineRun::Pass::Frame);
  World::RunCalls();

  Gestures();
  Clicks();
  ScreenChange();

  InputOver();
  World::RunStarts();
  Animate();
  World::CallHooks(Hook::LateFrame);
  World::RunStarts();
  World::DestroyQueued();

  Draw();
  AfterDraw();

  RoutineRun::RunPass(RoutineRun::Pass::EndOfFrame);
  Ended();
  World::DestroyQueued();
  World::FreeMemory();
}

void Frame::SetPaused(bool paused) {
  World::TellPaused(paused);
}

void Frame::SetFocus(bool focused) {
  World::TellFocus(focused);
}

// The voice of an engine, worked out from how it is built: each cylinder's burst of gas goes through its
// header, the exhaust pipe and the muffler, and air, valves and blowers are heard besides.
#pragma once

#include <string>
#include <vector>

#include "engine/base/field_limits.h"
#include "engine/sound/sound_event.h"
#include "engine/sound/wave.h"

struct EngineRecipe {
  std::vector<float> Firing;  // degrees of the crank, from 0 to 720, at which the cylinders fire
  std::vector<int> Banks;     // which exhaust each of them blows into: 0 or 1; all into one when left out
  float Litres = 5;
  float Idle = 850, Redline = 6500;  // turns in a minute

  float Cam = 0.3f;  // 0 smooth, 1 a racing cam that makes it stumble at idle

  float Header = 0.7f;        // metres from the valve to where the pipes of a bank meet
  float HeaderSpread = 0.1f;  // how much they differ: flat fours burble by it
  float Pipe = 2.6f;          // metres from there to the open end
  float Muffler = 0.4f;       // 0 open, 1 a whisper
  float Rasp = 0.4f;          // how far loud pulses turn into shocks

  float Intake = 0.4f;    // air drawn in
  float Valves = 0.3f;    // ticking and whirring
  float Knock = 0;        // hard burning, as in a diesel
  float Turbo = 0;        // whistle
  float Blower = 0;       // whine of a supercharger
  float BlowerRatio = 9;  // its tone's order: beats in one turn of the crank

  float Volume = 1;
  int Seed = 1;  // of what differs between two engines built alike

  RECORD(Firing, Banks, Litres, Idle, Redline, Cam, Header, HeaderSpread, Pipe, Muffler, Rasp, Intake, Valves,
         Knock, Turbo, Blower, BlowerRatio, Volume, Seed)
};
LIMITS(EngineRecipe, {"Firing", 0, 720}, {"Banks Cam Muffler HeaderSpread", 0, 1}, {"Litres", 0.1, 30},
       {"Idle", 300, 3000}, {"Redline", 2000, 20000}, {"Header", 0.05, 3}, {"Pipe", 0.2, 10},
       {"Rasp Intake Valves Knock Turbo Blower", 0, 3}, {"BlowerRatio", 1, 40}, {"Volume", 0, 4})

// How an engine runs: under load, revving freely, cut off and on again at the red line, and banging in the
// exhaust as the clutch bites.
ENUM(EngineRunning, Load, Free, Limit, Bang)

struct EngineLoop {
  std::string Name;  // "Load3200"
  EngineRunning Running;
  float Rpm;
  int Part;  // its revs are the whole voice's unit of them, divided by this
  Wave Sound;
};

class EngineVoice {
 public:
  // The sound events count revs on a scale of their own, on which this is each engine's red line.
  static constexpr float kRedline = 6000;

  explicit EngineVoice(const EngineRecipe& recipe);

  // Over the range of revs. Where one turns in step with another, they fire together.
  const std::vector<EngineLoop>& Loops() const { return mLoops; }
  // The event that plays them in step: "rpm" as above, "load" from 0 to 1 as the clutch closes.
  SoundEvent Event(const std::string& folder) const;

 private:
  EngineRecipe mRecipe;
  std::vector<EngineLoop> mLoops;
};

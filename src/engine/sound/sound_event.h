// What happens when a sound event is played, as content/sounds tells it.
//
//   "CarEffects/Tyres": {
//     "Bus": "Audio_SFXAudio_CarEffects", "Loop": true, "Near": 6, "Volume": 0.8,
//     "Parameters": { "WheelSpin": 0 },
//     "Follow": [ { "Parameter": "WheelSpin", "Volume": [[0, 0], [0.3, 1]], "Pitch": [[0, 1], [1, 1.2]] } ],
//     "Waves": [ "CarEffects/Tyres" ] }
#pragma once

#include <map>
#include <string>
#include <vector>

#include "engine/base/json_record.h"
#include "engine/base/reflect.h"

// How volume and pitch go with a parameter: factors at points of its value, straight lines between them.
struct SoundFollow {
  std::string Parameter;
  std::vector<Vector2> Volume, Pitch;
  float Tuned =
      0;  // in place of points for the pitch: the value at which it is 1, in proportion to which it goes
  RECORD(Parameter, Volume, Pitch, Tuned)
};

// What is heard of an event: one of its waves, drawn anew for each play and never the same twice in a row.
struct SoundLayer {
  std::vector<std::string> Waves;  // files of the built content, below sounds/ and without .wav
  float Volume = 1, Pitch = 1;
  std::vector<SoundFollow> Follow;
  RECORD(Waves, Volume, Pitch, Follow)
};

struct SoundEvent : SoundLayer {
  std::string Bus = "Audio_SFXAudio";
  bool Loop = false;
  // Its layers are one thing heard at several speeds: their pitches are whole numbers, and are kept in
  // exactly that proportion. Without it they drift apart in seconds, and what they have in common swells and
  // fades.
  bool InStep = false;
  // It plays what that event does whose name was last given to its switch, by its own volume, bus and place.
  bool Borrows = false;
  float VolumeSpread = 0, PitchSpread = 0;  // each play draws from 1 - spread to 1 + spread
  float FadeIn = 0, FadeOut = 0.03f;        // seconds
  float Near = 0;  // metres up to which it is heard in full on an object; 0 is everywhere the same
  int Voices = 4;  // at once on one object, before the oldest has to go; of a loop there is one
  std::map<std::string, float> Parameters;  // with the values at which a play begins
  std::vector<SoundLayer> Layers;           // play besides the event's own waves, in step with them
  // Heard once before a loop begins. Another event's switch may choose a different one by its value.
  std::string LeadIn, Switch;
  std::map<std::string, std::string> LeadIns;
  std::vector<float>
      Starts;  // seconds into a loop at which its plays begin, in turn; from its beginning without

  RECORD_FROM(SoundLayer, Bus, Loop, InStep, Borrows, VolumeSpread, PitchSpread, FadeIn, FadeOut, Near,
              Voices, Parameters, Layers, LeadIn, Switch, LeadIns, Starts)
};

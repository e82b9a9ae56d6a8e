// One strand of a made sound: an oscillator, a noise or something struck, shaped over its time. Effects are a
// few of them together; the instruments of music play them at the pitch of each note.
#pragma once

#include <vector>

#include "content/sounds/spectrum.h"
#include "engine/base/field_limits.h"
#include "engine/base/random.h"

ENUM(SoundSource, Sine, Triangle, Saw, Square, Noise, Strike)

struct Stereo {
  Samples Left, Right;

  explicit Stereo(size_t size = 0) : Left(size), Right(size) {}
  size_t Size() const { return Left.size(); }
};

// What changes over time is a list of points [second, value].
struct SoundPart {
  SoundSource Source = SoundSource::Sine;
  float At = 0;            // seconds after the start of the sound
  float Length = 0;        // seconds; to the end of the sound, or of the note, when 0
  float Release = 0.005f;  // seconds of dying away after that
  std::vector<Vector2>
      Pitch;  // Hz; for an instrument, factors of the note's; between points as the ear hears it
  std::vector<Vector2> Level = {{0, 1}};
  std::vector<Vector2> LowPass, HighPass;  // Hz
  float Resonance = 0.7f;                  // of the low-pass: 0.7 is plain, 8 whistles
  bool FilterFollows = false;              // the filters' Hz hold for a note at 440 Hz, and move with it

  int Voices = 1;                     // slightly out of tune with each other, and spread from left to right
  float Detune = 12;                  // hundredths of a semitone between the outer ones
  float Wobble = 0, WobbleRate = 5;   // vibrato: hundredths of a semitone, times a second
  float Ring = 0, RingRatio = 1.41f;  // another tone bends this one: bells, metal, growls
  float Drive = 0;                    // bends what is loud, before the filters
  // For Strike: what rings, as [factor of the pitch, level, seconds].
  std::vector<Vector3> Modes = {{1, 1, 0.2f}};
  float Hardness = 0.5f;  // of what strikes: 1 clicks

  int Repeat = 1;                          // so many times,
  float Every = 0.1f;                      // so many seconds apart,
  float RepeatPitch = 1, RepeatLevel = 1;  // each changed by these factors
  float Stray = 0;                         // how far each strays in time and strength

  float Scatter = 0;  // semitones up or down by which each differs, by chance
  float Spread = 0;   // how far from the middle each may stand

  float Pan = 0;  // -1 left, 1 right

  RECORD(Source, At, Length, Release, Pitch, Level, LowPass, HighPass, Resonance, FilterFollows, Voices,
         Detune, Wobble, WobbleRate, Ring, RingRatio, Drive, Modes, Hardness, Repeat, Every, RepeatPitch,
         RepeatLevel, Stray, Scatter, Spread, Pan)
};
LIMITS(SoundPart, {"At Length Every", 0, 60}, {"Release", 0.0005, 10}, {"Pitch LowPass HighPass", 0, 22050},
       {"Level", -60, 60}, {"Resonance", 0.1, 50}, {"Voices", 1, 16}, {"Detune Wobble", 0, 2400},
       {"WobbleRate", 0, 200}, {"Ring Drive", 0, 50}, {"RingRatio", 0, 50}, {"Modes", 0, 100},
       {"Hardness Spread", 0, 1}, {"Repeat", 1, 1000}, {"RepeatPitch", 0.1, 4}, {"RepeatLevel", 0, 2},
       {"Stray", 0, 10}, {"Scatter", 0, 48}, {"Pan", -1, 1})

constexpr int kSoundRate = 44100;

// Adds the part to the mix. For effects the pitch is 1, for notes their Hz, and the length is the time until
// the key is released. What goes beyond the end of the mix is cut off.
void AddPart(Stereo& mix, const SoundPart& part, float length, float pitch, Random& random);

// The sound of a room around the mix, which keeps its length; what rings beyond its end wraps to the start if
// asked.
void AddRoom(Stereo& mix, const Stereo& sent, float seconds, float brightness, float level,
             bool wrap = false);

// Music written down as text, and the small sequencer that plays it.
//
//   "Tempo": 112,
//   "Instruments": { "Bass": { "Parts": [...], "Level": 0.8 }, "Kick": { "Parts": [...] } },
//   "Sections": {
//     "Verse": { "Bars": 8, "Tracks": {
//       "Kick": ["x... x... x... x.x."],                          // sixteenths: x, X loud, o soft
//       "Bass": ["E2 - . E2 . G2 - -  A2 - . A2 . C3+E3 - -"] } } }, // - holds the note, . is silence
//   "Loop": ["Verse", "Verse", "Chorus"],
//   "LeadIns": { "WinRace": ["Fanfare"] },
//   "Starts": ["Verse", "Chorus"]                                // where its plays begin, in turn
//
// With "Chords": "Em C G D,B7", a word for each bar, notes can also be tones of the chord: 1 its root, 3 its
// third, 8 the root an octave higher, "1+5" two of them. A chord is a root with nothing, m, 7, s2 or s4
// behind it. A section starts with what that one has which it names as "From".
//
// A line that is shorter than its section starts again; several lines follow one another. A note ends with !
// when it is loud, with ? when it is soft.
#pragma once

#include <map>
#include <string>
#include <vector>

#include "content/sounds/sound_part.h"
#include "engine/sound/wave.h"

struct ScoreInstrument {
  std::vector<SoundPart> Parts;
  float Level = 1;
  float Room = 0.1f;       // how much of it goes into the room
  float Duck = 0;          // how far it makes way for the track "Kick"
  float Gate = 0.9f;       // part of a note's time for which its key is held
  std::string Low = "E3";  // tones 1 to 7 of a chord lie in the octave from here

  RECORD(Parts, Level, Room, Duck, Gate, Low)
};
LIMITS(ScoreInstrument, {"Level", 0, 20}, {"Room", 0, 5}, {"Duck", 0, 1}, {"Gate", 0.05, 4})

using ScoreInstruments = std::map<std::string, ScoreInstrument>;

struct ScoreSection {
  int Bars = 0;  // as many as that one, which it starts from
  std::map<std::string, std::vector<std::string>> Tracks;
  std::string From, Chords;
  RECORD(Bars, Tracks, From, Chords)
};
LIMITS(ScoreSection, {"Bars", 1, 64})

struct Score {
  float Tempo = 120;  // quarter notes in a minute
  float Swing = 0;    // how late every second sixteenth comes, in parts of one
  float Loudness = -16;
  float RoomLength = 1.6f;
  ScoreInstruments Instruments;
  std::map<std::string, ScoreSection> Sections;
  std::vector<std::string> Loop;
  std::map<std::string, std::vector<std::string>> LeadIns;  // heard once, before the loop
  std::vector<std::string> Starts;

  RECORD(Tempo, Swing, Loudness, RoomLength, Instruments, Sections, Loop, LeadIns, Starts)
};
LIMITS(Score, {"Tempo", 40, 300}, {"Swing", 0, 1}, {"Loudness", -50, -8}, {"RoomLength", 0.01, 10})

// Thrown for a text that can't be played: what is wrong with it, and where.
class ScoreError : public std::runtime_error {
 public:
  using std::runtime_error::runtime_error;
};

// The sections one after the other. A loop's last notes ring on in its beginning.
Wave PlayScore(const Score& score, const std::vector<std::string>& sections, bool loop);
// The seconds of its loop at which its starts begin.
std::vector<float> StartsOf(const Score& score);

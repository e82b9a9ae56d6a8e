// Makes the sounds of the game out of what people write in content/sounds. A file there holds events by name,
// with the fields of SoundEvent, and how their waves are made:
//
//   "HUD/Go":           { "Make": { "Length": 0.9, "Parts": [...] } }      an effect
//   "Engines/Dirty_V8": { "Engine": { "Firing": [...], "Litres": 5.7 } }   an engine, in loops over its revs
//   "Music/MainMusic":  { "Music": { "Tempo": 112, ... } }                 music
//
// An event without any of these plays waves of others by their names. Scores share the instruments of the
// file content/sounds/_Instruments.json, and may have some of their own.
#pragma once

#include <string>
#include <utility>
#include <vector>

#include "content/sounds/score.h"
#include "engine/base/json_record.h"
#include "engine/sound/sound_event.h"
#include "engine/sound/wave.h"

struct MadeSound {
  SoundEvent Event;  // as the game reads it
  std::vector<std::pair<std::string, Wave>> Waves;
};

// The same description always gives the same samples.
MadeSound MakeSound(const std::string& event, const JsonDict& description, const JsonProblems& problems,
                    const ScoreInstruments& instruments = {});

/*
 * Turns one described event into the record the game reads and the waves that go with it.
 * MakeSound reads the text once, then passes the same MadeSound on to a helper for Engine, Make
 * and Music, whichever are there. AddEngine has to come first, since it replaces the whole event,
 * while the other two only change some of its fields.
 */
#include "content/sounds/sound_maker.h"

#include "content/sounds/engine_voice.h"
#include "content/sounds/sound_recipe.h"

namespace {

struct Description : SoundEvent {
  EngineRecipe Engine;
  SoundRecipe Make;
  Score Music;
  RECORD_FROM(SoundEvent, Engine, Make, Music)
};

void AddEngine(MadeSound& made, const std::string& name, const EngineRecipe& recipe) {
  const EngineVoice voice(recipe);
  SoundEvent event = voice.Event(name);
  // Of the event as described only the volume lives on, as a factor on the engine's own.
  event.Volume *= made.Event.Volume;
  made.Event = event;
  for (const EngineLoop& loop : voice.Loops()) made.Waves.emplace_back(name + "/" + loop.Name, loop.Sound);
}

void AddEffect(MadeSound& made, const std::string& name, const SoundRecipe& recipe) {
  if (recipe.Parts.empty()) throw std::runtime_error("it has no Parts, so nothing is heard");
  // What is heard from a place comes out of one point.
  const bool stereo = made.Event.Near <= 0;
  for (int take = 0; take < recipe.Takes; ++take) {
    // A single take is named like its event, HUD/Go; three are HUD/Go~1 to HUD/Go~3.
    made.Event.Waves.push_back(recipe.Takes == 1 ? name : name + "~" + std::to_string(take + 1));
    made.Waves.emplace_back(made.Event.Waves.back(), MakeEffect(recipe, take, made.Event.Loop, stereo));
  }
}

void AddMusic(MadeSound& made, const std::string& name, const Score& score) {
  made.Event.Waves = {name};
  made.Event.Starts = StartsOf(score);
  made.Waves.emplace_back(name, PlayScore(score, score.Loop, made.Event.Loop));
  for (const auto& [value, sections] : score.LeadIns) {
    // The lead-in WinRace of Music/MainMusic becomes the wave Music/MainMusic/WinRace.
    made.Event.LeadIns[value] = name + "/" + value;
    made.Waves.emplace_back(made.Event.LeadIns[value], PlayScore(score, sections, false));
  }
}

}  // namespace

MadeSound MakeSound(const std::string& event, const JsonDict& json, const JsonProblems& problems,
                    const ScoreInstruments& instruments) {
  Description description;
  ReadRecord(json, description, problems);
  // Copies just the SoundEvent in the description, so it must come after ReadRecord.
  MadeSound made{description, {}};
  if (json.ContainsKey("Engine")) AddEngine(made, event, description.Engine);
  if (json.ContainsKey("Make")) AddEffect(made, event, description.Make);
  if (json.ContainsKey("Music")) {
    description.Music.Instruments.insert(instruments.begin(), instruments.end());  // its own go first
    AddMusic(made, event, description.Music);
  }
  return made;
}

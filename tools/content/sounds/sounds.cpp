// Sounds. content/sounds holds events and how their waves are made (see sound_maker.h); the game gets the waves,
// and one file with all events.
#include "content/kind.h"
#include "content/sounds/score.h"
#include "content/sounds/sound_maker.h"
#include "engine/sound/wave_stream.h"

namespace {

constexpr const char *kInstruments = "sounds/_Instruments.json", *kBuses = "sounds/_Buses.json";
constexpr float kLongWave = 20;  // seconds: an event with one is packed, and read while it plays

// Make handles one file: it checks it, writes the waves of its events and keeps their records as
// text. Finish then joins what was kept into the one file of events.
class SoundKind : public Kind {
 public:
  std::string Name() const override { return "sounds"; }
  Strings Sources() const override { return {"sounds/*.json"}; }
  Strings Needed() const override { return {kBuses, kInstruments}; }
  Strings Code() const override { return {"tools/content/sounds/sounds.cpp"}; }

  void Make(Item& item) override {
    if (item.Path() == kInstruments) {
      // Read here only to report its mistakes; MakeEvent reads it again for each event with music.
      ReadInstruments(item, item.Json());
      // Finish reads back what was kept for its paths, and an empty dict adds no event.
      item.Keep("{}");
      return;
    }
    const JsonValue json = item.Json();
    if (item.Path() == kBuses) {
      Strings buses;
      ReadAs(json, buses, item.Problems());
      // These are the names that MakeEvent asks for with Need for an event's Bus.
      for (const std::string& bus : buses) item.Define("bus", bus, json.Line());
      item.Keep("{}");
      return;
    }
    const JsonDictPtr* events = json.As<JsonDictPtr>();
    if (!events) {
      item.Mistake(json.Line(), "events are needed here, by their names");
      return;
    }
    JsonDict made;
    // A faulty event doesn't end the loop, so one run reports the mistakes of all events in the
    // file.
    for (const auto& [name, value] : (*events)->Keys()) {
      const JsonDictPtr* description = value.As<JsonDictPtr>();
      if (description)
        made.Set(name, MakeEvent(item, name, value.Line(), **description));
      else
        item.Mistake(value.Line(), name + " is no event");
    }
    // Has to come before Keep: a faulty event has left only an empty value in made.
    item.StopIfFaulty();
    item.Keep(made.ToString());
  }

  void Finish(Item& all, const Strings& paths) override {
    JsonDict events;
    for (const std::string& path : paths) {
      JsonDict some;
      some.Read(all.Kept(path));
      for (const auto& [name, event] : some.Keys()) events.Set(name, event);
    }
    all.Write("sounds/events.json", events.ToString());
  }

 private:
  // Problems are reported only while the instruments' own file is made. Otherwise each event with
  // music would report them again, as if they were in its file.
  static ScoreInstruments ReadInstruments(Item& item, const JsonValue& json) {
    ScoreInstruments instruments;
    ReadAs(json, instruments, [&](const JsonProblem& problem) {
      if (item.Path() == kInstruments) item.Mistake(problem.Line, problem.Field + " " + problem.Text);
    });
    return instruments;
  }

  // Gives the event's record, or an empty value after a mistake, in which case no wave is written.
  static JsonValue MakeEvent(Item& item, const std::string& name, int line, const JsonDict& description) {
    item.Define("sound", name, line);
    MadeSound made;
    ScoreInstruments instruments;
    if (description.ContainsKey("Music") && item.Exists(kInstruments))
      instruments = ReadInstruments(item, item.Json(kInstruments));
    bool isWhole = true;
    // Reading may go on after a problem, so the flag remembers that the result can't be used.
    const auto report = [&](const JsonProblem& problem) {
      item.Mistake(problem.Line, name + ": " + problem.Field + " " + problem.Text);
      isWhole = false;
    };
    try {
      made = MakeSound(name, description, report, instruments);
    } catch (const std::exception& error) {
      if (isWhole)
        item.Mistake(line, name + ": " + error.what());  // otherwise it follows from what was reported
      isWhole = false;
    }
    if (!isWhole) return {};
    // One long wave decides for the whole event: beside a loop of 60 seconds, a lead-in of 3 is
    // packed as .ogg too. With no waves of its own, an event skips the writing and just names
    // those of others.
    const bool isLong =
        std::ranges::any_of(made.Waves, [](const auto& wave) { return wave.second.Seconds() > kLongWave; });
    for (const auto& [wave, sound] : made.Waves) {
      item.Define("wave", wave, line);
      isLong ? item.Write("sounds/" + wave + ".ogg", PackWave(sound))
             : item.Write("sounds/" + wave + ".wav", WriteWave(sound));
    }
    // Waves, layers and lead-ins may name what another event makes, so each name is put down as
    // needed, along with the line to blame.
    const auto need = [&](const Strings& waves) {
      for (const std::string& wave : waves) item.Need("wave", wave, line);
    };
    need(made.Event.Waves);
    for (const SoundLayer& layer : made.Event.Layers) need(layer.Waves);
    if (!made.Event.LeadIn.empty()) need({made.Event.LeadIn});
    for (const auto& [value, wave] : made.Event.LeadIns) need({wave});
    item.Need("bus", made.Event.Bus, line);
    if (!made.Event.Switch.empty()) item.Need("sound", made.Event.Switch, line);
    return WriteRecord(made.Event);
  }
};

const AddKind<SoundKind> kSounds;

}  // namespace

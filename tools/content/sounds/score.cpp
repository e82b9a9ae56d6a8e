/*
 * Turns a score written as text into one mixed wave. Building a Performance reads the sections in
 * order: each takes what it lacks from the section it starts from, its chords are laid out by
 * sixteenths, and its tracks become notes counted from the start of the piece. The number of
 * sixteenths then fixes the length in samples, so Mix can only follow once the sections are read.
 * Mix renders the notes with Play, adds them to a dry mix and a room mix, both lowered around the
 * kick, and finishes the sum. Mistakes found in the text are thrown as ScoreError.
 */
#include "content/sounds/score.h"

#include <algorithm>
#include <array>

#include "content/sounds/sound_recipe.h"
#include "engine/base/text.h"

namespace {

constexpr int kStepsInBar = 16;

// Step and Steps are in sixteenths. ReadTrack counts Step from the start of the section, and
// AddSection then shifts it to the start of the piece. Hertz holds several pitches when names are
// joined by "+".
struct Note {
  int Step, Steps;
  std::vector<float> Hertz;
  float Strength;
};

// "C", "F#", "Eb" at its beginning, which is taken away. Nothing for any other text.
std::optional<int> TakeLetter(std::string_view& name) {
  // The place of a letter in this string is its semitone above C: D is at 2, F at 5, B at 11. The
  // gaps are spaces, which is why a name that begins with a space has to be refused before the
  // search.
  constexpr std::string_view kLetters = "C D EF G A B";
  const size_t letter = name.empty() || name[0] == ' ' ? std::string_view::npos : kLetters.find(name[0]);
  if (letter == std::string_view::npos) return std::nullopt;
  name.remove_prefix(1);
  int semitone = static_cast<int>(letter);
  if (name.starts_with('#')) ++semitone, name.remove_prefix(1);
  if (name.starts_with('b')) --semitone, name.remove_prefix(1);
  return semitone;
}

// "C2", "F#3", "Eb4" as semitones from C0 on. Nothing for any other text.
std::optional<int> SemitoneOf(std::string_view name) {
  const std::optional<int> semitone = TakeLetter(name);
  const std::optional<int> octave = semitone ? ParseInt(name) : std::nullopt;
  // The result is 12 for each octave plus the letter, so "A4" is 9 + 48 = 57, the number HertzOf
  // tunes to 440.
  if (!octave || *octave < 0 || *octave > 8) return std::nullopt;
  return *semitone + 12 * *octave;
}

float HertzOf(int semitone) {
  return 440 * std::exp2(static_cast<float>(semitone - 57) / 12);
}

// Tones are semitones above Root for the places 1 to 7. A major chord has 0, 4 and 7 at the places
// 1, 3 and 5; "s2" and "s4" put another tone at place 3.
struct Chord {
  int Root = 0;
  std::array<int, 7> Tones{};
};

Chord ReadChord(std::string_view name) {
  static const std::map<std::string_view, std::array<int, 7>> kKinds = {{"", {0, 2, 4, 5, 7, 9, 11}},
                                                                        {"m", {0, 2, 3, 5, 7, 8, 10}},
                                                                        {"7", {0, 2, 4, 5, 7, 9, 10}},
                                                                        {"s2", {0, 2, 2, 5, 7, 9, 10}},
                                                                        {"s4", {0, 2, 5, 5, 7, 9, 10}}};
  // What is left after the root must be a whole key of the table: "F#m" gives root 6 and kind "m",
  // and a bare "C" leaves the empty kind, which is major.
  std::string_view kind = name;
  const std::optional<int> root = TakeLetter(kind);
  if (!root || !kKinds.contains(kind)) throw ScoreError(Format("\"{0}\" is no chord", name));
  return {*root, kKinds.at(kind)};
}

// One for each sixteenth of a section.
std::vector<Chord> ReadChords(const std::string& line, int steps) {
  // Chords parted by commas share a bar equally: "C,G" gives eight sixteenths of each.
  std::vector<Chord> chords;
  for (const std::string& bar : Split(line, " ", true)) {
    const std::vector<std::string> parts = Split(bar, ",");
    for (const std::string& part : parts)
      chords.insert(chords.end(), kStepsInBar / parts.size(), ReadChord(part));
  }
  // Too short a line starts again from its first chord, as i walks over the entries already there.
  // An empty line stays empty, and then At finds no tone for a number.
  for (size_t i = 0; !chords.empty() && chords.size() < static_cast<size_t>(steps); ++i)
    chords.push_back(chords[i]);
  return chords;
}

// The notes that a track can name by their place in the chord.
struct ChordTones {
  const std::vector<Chord>& Chords;  // by sixteenths
  int Low;

  std::optional<int> At(int step, std::string_view name) const {
    const std::optional<int> tone = ParseInt(name);
    if (!tone || *tone < 1 || static_cast<size_t>(step) >= Chords.size()) return std::nullopt;
    const Chord& chord = Chords[static_cast<size_t>(step)];
    const int semitone = chord.Root + chord.Tones[static_cast<size_t>((*tone - 1) % 7)];
    // Folds the tone into the octave that begins at Low, whatever the root, then adds an octave
    // for each seven places. With Low 28 (E2) and a C chord, 5 is semitone 7: (7 - 28) % 12 is -9,
    // plus 12 is 3, so 31 (G2). The second + 12 is needed because % keeps the minus sign. A higher
    // place may thus sound lower: 1 gives 36 here, and 8 gives 48.
    return Low + ((semitone - Low) % 12 + 12) % 12 + (*tone - 1) / 7 * 12;
  }
};

// "x..X o..." is drums; anything with a letter from A to G or a number is notes.
bool IsDrums(std::string_view line) {
  return line.find_first_not_of("xXo. |") == std::string_view::npos;
}

Note ReadNote(std::string_view word, int step, const ChordTones& tones) {
  Note note{step, 1, {}, 0.8f};
  if (word.ends_with('!') || word.ends_with('?')) {
    note.Strength = word.back() == '!' ? 1.0f : 0.5f;
    word.remove_suffix(1);
  }
  for (const std::string& name : Split(word, "+")) {
    // A fixed pitch such as "C2" is tried first, then a place in the chord that sounds at this
    // step.
    std::optional<int> semitone = SemitoneOf(name);
    if (!semitone) semitone = tones.At(step, name);
    if (!semitone) throw ScoreError(Format("\"{0}\" is no note", name));
    note.Hertz.push_back(HertzOf(*semitone));
  }
  return note;
}

// The notes of one track of a section, whose lines start again until it is full.
std::vector<Note> ReadTrack(const std::vector<std::string>& lines, int steps, const ChordTones& tones) {
  std::vector<Note> notes;
  int length = 0;
  const auto readLine = [&](const std::string& line) {
    if (IsDrums(line)) {
      for (const char sign : line) {
        if (sign == ' ' || sign == '|') continue;
        // Hits share the pitch 1 and last one sixteenth, so those of a track differ only in place
        // and strength.
        if (sign != '.') notes.push_back({length, 1, {1}, sign == 'X' ? 1.0f : sign == 'x' ? 0.8f : 0.45f});
        ++length;
      }
      return;
    }
    for (const std::string& word : Split(line, " ", true)) {
      if (word == "|") continue;
      // A "-" lengthens the last note only if that note reaches right up to this step; after a
      // rest it counts as silence. As notes carries over from line to line, a line that begins
      // with "-" can hold the last note of the line before.
      if (word == "-" && !notes.empty() && notes.back().Step + notes.back().Steps == length)
        ++notes.back().Steps;
      else if (word != "." && word != "-")
        notes.push_back(ReadNote(word, length, tones));
      ++length;
    }
  };
  const auto readAll = [&] {
    for (const std::string& line : lines) readLine(line);
  };
  readAll();
  // The zero test must come first, or % would divide by zero. A track of 16 fits a section of 32
  // twice; one of 24 is refused, and so is one longer than the section.
  if (length == 0 || steps % length != 0)
    throw ScoreError(Format("{0} sixteenths don't fill a section of {1}", length, steps));
  while (length < steps) readAll();
  return notes;
}

Stereo Play(const ScoreInstrument& instrument, float hertz, float seconds, Random& random) {
  const float held = seconds * instrument.Gate;
  float length = 0;
  // The sound must reach the end of its longest part, counting its delay, its release and its
  // repeats. A part without a Length of its own lasts as long as the note is held.
  for (const SoundPart& part : instrument.Parts)
    length = std::max(length, part.At + (part.Length > 0 ? part.Length : held) + 1.5f * part.Release +
                                  part.Every * static_cast<float>(part.Repeat - 1));
  // The extra sample keeps the sound from being empty, which PlayTrack takes as the sign of one
  // not rendered yet.
  Stereo sound(static_cast<size_t>(length * kSoundRate) + 1);
  for (const SoundPart& part : instrument.Parts) AddPart(sound, part, held, hertz, random);
  return sound;
}

ScoreSection SectionOf(const Score& score, const std::string& name, size_t startedFrom = 0) {
  // A chain without a circle has fewer links than there are sections, so a greater depth means
  // that it has come round to itself.
  if (startedFrom > score.Sections.size())
    throw ScoreError(Format("section \"{0}\" starts from itself", name));
  const auto found = score.Sections.find(name);
  if (found == score.Sections.end()) throw ScoreError(Format("there is no section \"{0}\"", name));
  ScoreSection section = found->second;
  if (section.From.empty()) return section;
  const ScoreSection from = SectionOf(score, section.From, startedFrom + 1);
  section.Tracks.insert(from.Tracks.begin(), from.Tracks.end());  // its own stay
  if (section.Bars == 0) section.Bars = from.Bars;
  if (section.Chords.empty()) section.Chords = from.Chords;
  return section;
}

// The sections of a score, one after the other.
class Performance {
 public:
  // Keeps a reference to the score, which must outlive this object. A step is a quarter of a beat:
  // 0.125 seconds at a tempo of 120.
  Performance(const Score& score, const std::vector<std::string>& sections, bool loop)
      : mScore(score), mStepTime(60 / score.Tempo / 4), mLoop(loop) {
    for (const std::string& name : sections) AddSection(name);
    mSize = static_cast<size_t>(mStepTime * static_cast<float>(mSteps) * kSoundRate);
  }

  Wave Mix() const {
    const Samples duck = Duck();
    Stereo mix(mSize), room(mSize);
    for (const auto& [name, notes] : mTracks) PlayTrack(mScore.Instruments.at(name), notes, duck, mix, room);
    AddRoom(mix, room, mScore.RoomLength, 0.5f, 1, mLoop);
    return Finish(std::move(mix), mScore.Loudness, true);
  }

 private:
  void AddSection(const std::string& name) {
    const ScoreSection section = SectionOf(mScore, name);
    if (section.Bars < 1) throw ScoreError(Format("section \"{0}\" needs its Bars", name));
    const int length = section.Bars * kStepsInBar;
    const std::vector<Chord> chords = ReadChords(section.Chords, length);
    for (const auto& [instrument, lines] : section.Tracks) {
      // An empty track of its own lets a section silence one it would otherwise inherit.
      if (lines.empty()) continue;
      const auto known = mScore.Instruments.find(instrument);
      if (known == mScore.Instruments.end())
        throw ScoreError(Format("there is no instrument \"{0}\" for section \"{1}\"", instrument, name));
      try {
        for (Note& note : ReadTrack(lines, length, {chords, SemitoneOf(known->second.Low).value_or(0)})) {
          // Shifted only after reading, since chords are looked up by the step within the section.
          note.Step += mSteps;
          mTracks[instrument].push_back(std::move(note));
        }
      } catch (const ScoreError& error) {
        throw ScoreError(Format("{0} in \"{1}\": {2}", instrument, name, error.what()));
      }
    }
    mSteps += length;
  }

  // Swing delays the odd sixteenths by that part of a step: with 0.2 at a tempo of 120, step 3
  // starts at 3.2 * 0.125 = 0.4 seconds. The result has to stay below mSize, which PlayTrack
  // relies on.
  size_t StartOf(const Note& note) const {
    const float time =
        mStepTime * (static_cast<float>(note.Step) + (note.Step % 2 == 1 ? mScore.Swing : 0.0f));
    return static_cast<size_t>(time * kSoundRate);
  }

  // How near the kick is at each moment, for those who make way for it.
  Samples Duck() const {
    constexpr size_t kLength = kSoundRate / 5;
    Samples duck(mSize, 0);
    if (!mTracks.contains("Kick")) return duck;
    for (const Note& kick : mTracks.at("Kick"))
      for (size_t i = 0, start = StartOf(kick); i < kLength; ++i) {
        // Falls from 1 to 0 over a fifth of a second, squared: halfway it is 0.25. Where kicks
        // overlap the larger value counts, so the sum can't pass 1.
        const float left = 1 - static_cast<float>(i) / kLength;
        float& value = duck[(start + i) % mSize];
        value = std::max(value, left * left);
      }
    return duck;
  }

  // Into the mix, and into the room as far as the instrument stands in it.
  void PlayTrack(const ScoreInstrument& instrument, const std::vector<Note>& notes, const Samples& duck,
                 Stereo& mix, Stereo& room) const {
    // A seed taken from the number of notes makes the same score sound the same each time.
    Random random(notes.size());
    std::map<std::pair<float, int>, Stereo> played;  // the same key for the same time sounds the same
    for (const Note& note : notes)
      for (const float hertz : note.Hertz) {
        // Strength isn't in the key because it is applied while mixing, so loud and soft notes
        // share one rendering.
        Stereo& sound = played[{hertz, note.Steps}];
        if (sound.Size() == 0)
          sound = Play(instrument, hertz, mStepTime * static_cast<float>(note.Steps), random);
        // The root keeps chords from drowning single notes: each of four pitches plays at half
        // level.
        const float level =
            note.Strength * instrument.Level / std::sqrt(static_cast<float>(note.Hertz.size()));
        size_t at = StartOf(note);
        // In a loop the tail runs on round the end into the beginning; otherwise it is cut where
        // the piece ends.
        const size_t heard = mLoop ? sound.Size() : std::min(sound.Size(), mSize - at);
        for (size_t i = 0; i < heard; ++i) {
          const float gain = level * (1 - instrument.Duck * duck[at]);
          const float left = sound.Left[i] * gain, right = sound.Right[i] * gain;
          mix.Left[at] += left;
          mix.Right[at] += right;
          room.Left[at] += left * instrument.Room;
          room.Right[at] += right * instrument.Room;
          if (++at == mSize) at = 0;
        }
      }
  }

  const Score& mScore;
  float mStepTime;
  bool mLoop;
  std::map<std::string, std::vector<Note>> mTracks;  // by instrument
  int mSteps = 0;
  size_t mSize = 0;  // in samples
};

}  // namespace

Wave PlayScore(const Score& score, const std::vector<std::string>& sections, bool loop) {
  return Performance(score, sections, loop).Mix();
}

std::vector<float> StartsOf(const Score& score) {
  std::vector<float> starts;
  for (const std::string& start : score.Starts) {
    const auto place = std::ranges::find(score.Loop, start);
    if (place == score.Loop.end()) throw ScoreError(Format("the loop has no section \"{0}\"", start));
    int bars = 0;
    // Goes through SectionOf so that inherited Bars count too. Eight bars before the place are 32
    // beats, or 16 seconds at a tempo of 120.
    for (auto before = score.Loop.begin(); before != place; ++before) bars += SectionOf(score, *before).Bars;
    starts.push_back(static_cast<float>(bars * 4) * 60 / score.Tempo);
  }
  return starts;
}

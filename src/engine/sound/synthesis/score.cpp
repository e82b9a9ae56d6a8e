/*
 * Turns a score written as text into one finished wave. PlayScore builds a Performance, whose
 * constructor reads the named sections in order into notes for each instrument, placed in
 * sixteenths from the start of the piece. Mix then renders each instrument's notes to samples,
 * turns them down under the kick and adds them up, with a share of each going to the room. Text
 * that can't be read ends in a ScoreError, thrown while the notes are gathered and before anything
 * is rendered.
 */
#include "engine/sound/synthesis/score.h"

#include "engine/base/text.h"
#include "engine/sound/synthesis/sound_recipe.h"

namespace {

constexpr int kStepsInBar = 16;

struct Note {
  int Step, Steps;
  std::vector<float> Hertz;
  float Strength;
};

// "C2", "F#3", "Eb4". Nothing for any other text.
std::optional<float> HertzOf(std::string_view name) {
  // A letter's place in this string is its semitone above C, and the spaces stand for the black
  // keys: E is 4, F is 5. A space would be found as well, so the line for letter refuses it first.
  constexpr std::string_view kLetters = "C D EF G A B";
  if (name.size() < 2) return std::nullopt;
  const size_t letter = name[0] == ' ' ? std::string_view::npos : kLetters.find(name[0]);
  if (letter == std::string_view::npos) return std::nullopt;
  int semitone = static_cast<int>(letter);
  size_t at = 1;
  if (name[at] == '#') ++semitone, ++at;
  if (name[at] == 'b') --semitone, ++at;
  const std::optional<int> octave = ParseInt(name.substr(at));
  if (!octave || *octave < 0 || *octave > 8) return std::nullopt;
  // Counted from A4: "A4" gives 9 - 9 + 0 = 0 and so 440, "C2" gives 0 - 9 - 24 = -33 and so about
  // 65.4.
  return 440 * std::exp2(static_cast<float>(semitone - 9 + 12 * (*octave - 4)) / 12);
}

// "x..X o..." is drums; anything with a letter from A to G is notes.
bool IsDrums(std::string_view line) {
  return line.find_first_not_of("xXo. |") == std::string_view::npos;
}

// A mark at the end holds for the whole chord: "C3+G3!" is two pitches at full strength. The note
// is one step long until ReadTrack stretches it.
Note ReadNote(std::string_view word, int step) {
  Note note{step, 1, {}, 0.8f};
  if (word.ends_with('!') || word.ends_with('?')) {
    note.Strength = word.back() == '!' ? 1.0f : 0.5f;
    word.remove_suffix(1);
  }
  for (const std::string& name : Split(word, "+")) {
    const std::optional<float> hertz = HertzOf(name);
    if (!hertz) throw ScoreError(Format("\"{0}\" is no note", name));
    note.Hertz.push_back(*hertz);
  }
  return note;
}

// The notes of one track of a section.
std::vector<Note> ReadTrack(const std::vector<std::string>& lines, int steps) {
  std::vector<Note> notes;
  int length = 0;
  for (const std::string& line : lines) {
    if (IsDrums(line)) {
      for (const char sign : line) {
        if (sign == ' ' || sign == '|') continue;
        // A hit needs one entry in Hertz, because PlayTrack plays a note once for each entry.
        if (sign != '.') notes.push_back({length, 1, {1}, sign == 'X' ? 1.0f : sign == 'x' ? 0.8f : 0.45f});
        ++length;
      }
      continue;
    }
    for (const std::string& word : Split(line, " ", true)) {
      if (word == "|") continue;
      // "C2 - - ." makes a note of three steps. A dash that doesn't touch the end of the last
      // note, as after a rest, only takes up a step.
      if (word == "-" && !notes.empty() && notes.back().Step + notes.back().Steps == length)
        ++notes.back().Steps;
      else if (word != "." && word != "-")
        notes.push_back(ReadNote(word, length));
      ++length;
    }
  }
  // A pattern may be shorter than its section if it fits in whole times: 16 steps fill 64 four
  // times, 24 are refused. Zero is ruled out first, as nothing can be divided by it.
  if (length == 0 || steps % length != 0)
    throw ScoreError(Format("{0} sixteenths don't fill a section of {1}", length, steps));
  // Taken before the loop, since the copies are added to the same list.
  const size_t written = notes.size();
  for (int start = length; start < steps; start += length)
    for (size_t i = 0; i < written; ++i) {
      Note again = notes[i];
      again.Step += start;
      notes.push_back(std::move(again));
    }
  return notes;
}

Stereo Play(const ScoreInstrument& instrument, float hertz, float seconds, Random& random) {
  const float held = seconds * instrument.Gate;
  // A part with its own length sounds that long however short the note is; the others last as long
  // as the note is held.
  float length = 0;
  for (const SoundPart& part : instrument.Parts)
    length = std::max(length, part.At + (part.Length > 0 ? part.Length : held) + 1.5f * part.Release +
                                  part.Every * static_cast<float>(part.Repeat - 1));
  // The extra sample keeps the sound from being empty, which PlayTrack would take for not yet
  // played.
  Stereo sound(static_cast<size_t>(length * kSoundRate) + 1);
  for (const SoundPart& part : instrument.Parts) AddPart(sound, part, held, hertz, random);
  return sound;
}

// The sections of a score, one after the other.
class Performance {
 public:
  Performance(const Score& score, const std::vector<std::string>& sections, bool loop)
      : mScore(score), mStepTime(60 / score.Tempo / 4), mLoop(loop) {
    for (const std::string& name : sections) AddSection(name);
    // Only now is mSteps complete. At a tempo of 120 a step lasts 60 / 120 / 4 = 0.125 seconds, so
    // a bar takes two.
    mSize = static_cast<size_t>(mStepTime * static_cast<float>(mSteps) * kSoundRate);
  }

  Wave Mix() const {
    const Samples duck = Duck();
    Stereo mix(mSize), room(mSize);
    for (const auto& [name, notes] : mTracks) {
      const ScoreInstrument& instrument = mScore.Instruments.at(name);
      const Stereo track = PlayTrack(instrument, notes);
      for (size_t i = 0; i < mSize; ++i) {
        // With a Duck of 0.5 a track drops to half when the kick starts. The room gets the same
        // gain, so the echo makes way too.
        const float gain = 1 - instrument.Duck * duck[i];
        mix.Left[i] += track.Left[i] * gain;
        mix.Right[i] += track.Right[i] * gain;
        room.Left[i] += track.Left[i] * gain * instrument.Room;
        room.Right[i] += track.Right[i] * gain * instrument.Room;
      }
    }
    AddRoom(mix, room, mScore.RoomLength, 0.5f, 1, mLoop);
    return Finish(std::move(mix), mScore.Loudness, true);
  }

 private:
  void AddSection(const std::string& name) {
    const auto section = mScore.Sections.find(name);
    if (section == mScore.Sections.end()) throw ScoreError(Format("there is no section \"{0}\"", name));
    const int length = section->second.Bars * kStepsInBar;
    for (const auto& [instrument, lines] : section->second.Tracks) {
      if (!mScore.Instruments.contains(instrument))
        throw ScoreError(Format("there is no instrument \"{0}\" for section \"{1}\"", instrument, name));
      try {
        for (Note& note : ReadTrack(lines, length)) {
          note.Step += mSteps;
          mTracks[instrument].push_back(std::move(note));
        }
      } catch (const ScoreError& error) {
        throw ScoreError(Format("{0} in \"{1}\": {2}", instrument, name, error.what()));
      }
    }
    // Only after all tracks are read, because each of them starts where the previous section
    // ended.
    mSteps += length;
  }

  size_t StartOf(const Note& note) const {
    // Swing delays every second sixteenth by a part of a step: 0.2 puts step 1 at 1.2. Below 1,
    // the last step still starts inside the piece, as PlayTrack needs for mSize - start.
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
        const float left = 1 - static_cast<float>(i) / kLength;
        float& value = duck[(start + i) % mSize];
        // The larger value wins, so kicks close together don't add up and the result stays within
        // 0 and 1.
        value = std::max(value, left * left);
      }
    return duck;
  }

  Stereo PlayTrack(const ScoreInstrument& instrument, const std::vector<Note>& notes) const {
    // A fixed seed, so that the same notes sound the same each time.
    Random random(notes.size());
    Stereo track(mSize);
    std::map<std::pair<float, int>, Stereo> played;  // the same key for the same time sounds the same
    for (const Note& note : notes)
      for (const float hertz : note.Hertz) {
        Stereo& sound = played[{hertz, note.Steps}];
        if (sound.Size() == 0)
          sound = Play(instrument, hertz, mStepTime * static_cast<float>(note.Steps), random);
        // Chords are evened out by the root of their size: each of four notes plays at half level.
        const float level =
            note.Strength * instrument.Level / std::sqrt(static_cast<float>(note.Hertz.size()));
        // In a loop, what rings past the end is carried round to the beginning; otherwise it is
        // cut off there.
        const size_t start = StartOf(note),
                     heard = mLoop ? sound.Size() : std::min(sound.Size(), mSize - start);
        for (size_t i = 0; i < heard; ++i) {
          track.Left[(start + i) % mSize] += sound.Left[i] * level;
          track.Right[(start + i) % mSize] += sound.Right[i] * level;
        }
      }
    return track;
  }

  // Not a copy: the score must outlive this object.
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

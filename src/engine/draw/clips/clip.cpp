/*
 * Turns the text of a clip into tracks with ready curves, sorted events and a length. LoadClip
 * fetches the text, Read fills the fields from JSON, and Finish must follow, because players
 * sample the curves and not the raw keys. Problems go to a callback and don't stop the loading, so
 * a faulty text still gives a clip with what could be used.
 */
#include "engine/draw/clips/clip.h"

#include <algorithm>
#include <limits>

#include "engine/base/log.h"
#include "engine/object/content.h"

std::shared_ptr<Clip> Clip::Read(std::string_view text, const JsonProblems& problems) {
  auto clip = std::make_shared<Clip>();
  try {
    const JsonValue json = ReadJson(text, true);
    if (const JsonDictPtr* dict = json.As<JsonDictPtr>())
      ReadRecord(**dict, *clip, problems);
    else
      problems({json.Line(), "", "a clip is an object: { ... }", false});
  } catch (const JsonError& error) {
    problems({error.Line(), "", error.what(), false});
  }
  clip->Finish(problems);
  return clip;
}

void Clip::Finish(const JsonProblems& problems) {
  float end = 0;
  for (ClipTrack& track : Tracks) {
    // A key is its time followed by its numbers, so fewer than 2 entries leave nothing to move.
    // Two keys may share a time.
    const size_t numbers = track.Keys.empty() ? 0 : track.Keys[0].size();
    const bool even = std::all_of(track.Keys.begin(), track.Keys.end(),
                                  [&](const std::vector<float>& key) { return key.size() == numbers; });
    const bool isInOrder = even && std::ranges::is_sorted(track.Keys, {}, [](const auto& key) {
                             return key.empty() ? 0 : key[0];
                           });
    if (numbers < 2 || !isInOrder) {
      if (problems)
        problems({0, "Tracks",
                  track.Field + (even ? ": keys must be in order of time"
                                      : ": every key needs a time and the same count of numbers"),
                  false});
      track.Keys.clear();
      continue;
    }
    track.Curves.clear();
    // Entry 0 is the time: keys like [0.5, 1, 2, 3] make three curves.
    for (size_t number = 1; number < numbers; ++number) {
      std::vector<CurveKey> keys;
      for (const std::vector<float>& key : track.Keys) keys.push_back({key[0], key[number]});
      for (size_t i = 0; i < keys.size(); ++i) {
        if (track.Ease == ClipEase::Smooth) Curve::SmoothKey(keys, i);
        if (track.Ease == ClipEase::Step)
          keys[i].TangentIn = keys[i].TangentOut = std::numeric_limits<float>::infinity();
        // The slope between two keys leaves the first and enters the second: from 1 at time 0 to 5
        // at time 2 it is 2. Keys at the same time are passed over, as they would divide by zero.
        if (track.Ease == ClipEase::Linear && i > 0 && keys[i].Time > keys[i - 1].Time)
          keys[i].TangentIn = keys[i - 1].TangentOut =
              (keys[i].Value - keys[i - 1].Value) / (keys[i].Time - keys[i - 1].Time);
      }
      end = std::max(end, keys.back().Time);
      track.Curves.emplace_back(std::move(keys));
    }
  }
  // Animation walks the events in this order; those at one time keep the order of the file.
  std::stable_sort(Events.begin(), Events.end(),
                   [](const ClipEvent& a, const ClipEvent& b) { return a.Time < b.Time; });
  if (!Events.empty()) end = std::max(end, Events.back().Time);
  // A length from the file wins. Otherwise the last key or event sets it, so that late events are
  // reached too.
  if (Length <= 0) Length = end;
}

namespace {

std::shared_ptr<Resource> LoadClip(const std::string& path) {
  const std::string file = "clips/" + path + ".json";
  const std::optional<std::string> text = Content::Read(file);
  if (!text) return nullptr;
  std::shared_ptr<Clip> clip = Clip::Read(*text, [&](const JsonProblem& problem) {
    LogErrorOnce("{0}:{1}: {2}: {3}", file, problem.Line, problem.Field, problem.Text);
  });
  // "hero/walk" becomes "walk". Without a slash, rfind gives npos, which plus 1 is 0, and the
  // whole path is the name.
  clip->SetName(path.substr(path.rfind('/') + 1));
  return clip;
}

}  // namespace

ASSET_KIND(Clip, "clip", LoadClip)

// A clip: how values of objects change over time, and the methods that it calls on the way.
//
//   { "Wrap": "Loop",
//     "Tracks": [
//       { "Object": "Panel", "Field": "position", "Keys": [[0, 0, -3, 0], [0.4, 0, 0, 0]] },
//       { "Object": "Panel", "Field": "Sprite.Tint.a", "Ease": "Linear", "Keys": [[0, 0], [0.2, 1]] } ],
//     "Events": [ { "Time": 0.4, "Method": "OnShown" } ] }
//
// A field is position, rotation (degrees), scale or active, or a component's own, with .x or .a for a part of
// it. A key is a time and the field's numbers.
#pragma once

#include <string>
#include <vector>

#include "engine/base/curve.h"
#include "engine/base/json_record.h"
#include "engine/object/asset.h"

ENUM(ClipWrap, Once, Loop, PingPong, Hold)  // Hold: stays at its last pose, and playing
ENUM(ClipEase, Smooth, Linear, Step)

struct ClipTrack {
  std::string Object;  // below the animated one; that itself when empty
  std::string Field;
  ClipEase Ease = ClipEase::Smooth;
  std::vector<std::vector<float>> Keys;
  RECORD(Object, Field, Ease, Keys)

  std::vector<Curve> Curves;  // made from the keys: one for each number
};

struct ClipEvent {
  float Time = 0;
  MethodName Method;  // on every component of the animated object that has it
  std::string Text;   // its argument, if it takes one: a text, or a number
  int Number = 0;
  RECORD(Time, Method, Text, Number)
};

class Clip : public Resource {
 public:
  static std::shared_ptr<Clip> Read(std::string_view text, const JsonProblems& problems);
  void Finish(const JsonProblems& problems = {});  // after its fields were set by code

  const std::string& Name() const { return mName; }
  void SetName(std::string name) { mName = std::move(name); }

  float Length = 0;  // of its last key or event, when 0
  ClipWrap Wrap = ClipWrap::Once;
  std::vector<ClipTrack> Tracks;
  std::vector<ClipEvent> Events;  // in order of time
  RECORD(Length, Wrap, Tracks, Events)

 private:
  std::string mName;
};

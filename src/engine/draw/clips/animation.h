// Plays clips on its object and what is below it.
#pragma once

#include <deque>
#include <string>
#include <string_view>
#include <vector>

#include "engine/draw/clips/clip.h"
#include "engine/object/component.h"

class Animation : public Component {
 public:
  // One of its clips as it stands. Time and speed may be set at any moment.
  struct State {
    std::string Name;
    Asset<Clip> Source;
    float Time = 0, Speed = 1;
    ClipWrap Wrap = ClipWrap::Once;
    bool Enabled = false;  // it takes part: playing, or held by speed 0

    float Length() const { return Source->Length; }

   private:
    friend class Animation;
    float Weight = 1, Fade = 0;  // of a cross-fade: its share, and how that changes in a second
    bool EventsAtTime = true;    // those at the present time are still to come
    bool Ending = false;         // its last pose is shown: it ends with the frame
    uint32_t Plays = 0;
  };

  // Without a name: the default clip. An unknown name answers null or does nothing.
  State* Find(std::string_view name = {});
  void Play(std::string_view name = {});  // alone, from its present time, and poses at once
  void CrossFade(std::string_view name, float seconds = 0.3f);
  void Stop();  // all clips; their times go back to the start
  void Stop(std::string_view name);
  void Rewind(std::string_view name = {});
  void Sample();  // poses at once with the clips that take part
  bool IsPlaying() const;
  bool IsPlaying(std::string_view name) const;
  bool PlaysByItself() const { return PlayByItself; }

  void AddClip(Asset<Clip> clip, std::string name = {});  // takes the place of one with the same name
  const std::deque<State>& States();

  // What its clips move or call, and isn't there.
  // By the paths of the clips. Each ends with the name that leads nowhere.
  std::vector<std::pair<std::string, std::string>> FindFaults() const;

  // Goes on with every clip that plays. The frame does this.
  static void AdvanceAll();

 private:
  // Where a track of a clip leads to.
  struct Target {
    Ref<SceneObject> Place;
    Ref<Component> Part;
    const FieldType* Type = nullptr;
    size_t Offset = 0;  // of the value, from the start of the component
    int First = -1;     // number of a vector or colour; -1: all of them
  };
  // The angles that clips gave an object last. Those read back from a rotation are others past 90 degrees.
  struct Turned {
    Ref<SceneObject> Place;
    Vector3 Angles;
    Quaternion Rotation;
  };
  // A stretch of a clip's time that was passed in this frame, and whose events are still to come.
  struct Passage {
    size_t Index;
    uint32_t Plays;
    float From, To;
    bool WithFrom;
    float Reached = 0;  // the clip's time after all of them
  };
  struct Sum;
  struct Binding {
    Asset<Clip> Source;
    std::vector<Target> Targets;  // one for each track
    bool IsWhole() const;
  };

  void OnCreate() override;
  void OnEnable() override;
  void OnDisable() override;
  void OnChanged() override { mStates.clear(); }

  void Fill();  // makes the states from the fields
  void Join();
  void Advance(float seconds);
  void Advance(size_t index, float seconds, std::vector<Passage>& passed);
  void GoAround(size_t index, float to, bool withFrom, std::vector<Passage>& passed);
  bool Fire(const Passage& passage);
  std::shared_ptr<const Binding> BindingOf(const Asset<Clip>& clip);
  Target FindTarget(const ClipTrack& track, std::string& problem) const;
  static Sum& SumOf(const Target& target, size_t count, std::vector<Sum>& sums);
  void Write(const Target& target, const float* values, size_t count);
  void WritePlace(const Target& target, const float* values, size_t count);
  static void WriteField(const Target& target, const float* values, size_t count);
  Turned& TurnOf(SceneObject* object);

  std::vector<Asset<Clip>> Clips;
  Asset<Clip> Default;
  bool PlayByItself = false;

  std::deque<State> mStates;  // those who have found one may keep it
  std::vector<std::shared_ptr<const Binding>> mBindings;
  std::vector<Turned> mTurned;
  bool mJoined = false;

  FIELDS(Component, Clips, Default, PlayByItself)
};

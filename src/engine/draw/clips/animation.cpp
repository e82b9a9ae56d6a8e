/*
 * Moves objects and component fields along the curves of clips, and sends the clips' events on the
 * way. Play and CrossFade switch states on, and Join enters the component in a shared list that
 * AdvanceAll walks once a frame. There Advance moves the times and notes the stretches passed,
 * Sample poses with the enabled states together, and Fire then sends the events, which so find the
 * new pose. An event may stop, rewind or replace clips, so the code around it works with copies
 * and indices and looks again after the call. A clip that has run out keeps its last pose until
 * the frame has ended.
 */
#include "engine/draw/clips/animation.h"

#include <algorithm>

#include "engine/base/lists.h"
#include "engine/base/log.h"
#include "engine/object/frame.h"
#include "engine/object/time.h"

COMPONENT(Animation)

namespace {

// Animations with a clip that takes part, in the order in which they joined.
std::vector<Ref<Animation>>& Playing() {
  // An entry turns null when its component is gone, so whoever walks the list tests for that.
  // AdvanceAll drops such entries.
  static std::vector<Ref<Animation>> playing;
  return playing;
}

// The place of a letter in its string is the number of the float: z and b both give 2.
constexpr std::string_view kParts[] = {"xyzw", "rgba"};

}  // namespace

// ---- Clips and their states

void Animation::Fill() {
  // States stay until OnChanged clears them. The next call that needs them builds them anew from
  // the fields, all stopped and at time 0.
  if (!mStates.empty()) return;
  for (const Asset<Clip>& clip : Clips)
    if (clip) AddClip(clip);
  // A default whose name is among the clips is not added twice. With no states yet, Find must not
  // be reached: it would call Fill again without end.
  if (Default && (mStates.empty() || !Find(Default->Name()))) AddClip(Default);  // Find fills an empty list
}

const std::deque<Animation::State>& Animation::States() {
  Fill();
  return mStates;
}

Animation::State* Animation::Find(std::string_view name) {
  Fill();
  if (name.empty()) {
    // No name means the default clip or, without one, the first in Clips.
    if (!Default && Clips.empty()) return nullptr;
    name = (Default ? Default : Clips[0])->Name();
  }
  const auto found =
      std::find_if(mStates.begin(), mStates.end(), [&](const State& s) { return s.Name == name; });
  // The pointer holds while clips are added, since a deque doesn't move its elements when it grows
  // at the end. It is void once OnChanged has cleared the states.
  return found == mStates.end() ? nullptr : &*found;
}

void Animation::AddClip(Asset<Clip> clip, std::string name) {
  State state;
  state.Name = name.empty() ? clip->Name() : std::move(name);
  state.Wrap = clip->Wrap;
  // Moved last, because the name and the wrap are read from the clip before.
  state.Source = std::move(clip);
  const auto same = std::find_if(mStates.begin(), mStates.end(),
                                 [&](const State& other) { return other.Name == state.Name; });
  // A state of the same name is overwritten where it stands: indices and pointers stay good, but
  // it is now stopped, at time 0.
  if (same == mStates.end())
    mStates.push_back(std::move(state));
  else
    *same = std::move(state);
}

// ---- Playing

void Animation::Play(std::string_view name) {
  State* state = Find(name);
  if (!state) return;
  // The chosen state is left out, so that its time survives and a clip that was rewound or set to
  // some time starts from there.
  for (State& other : mStates)
    if (&other != state && other.Enabled) Stop(other.Name);
  state->Enabled = true;
  state->Ending = false;
  state->EventsAtTime = true;
  state->Weight = 1;
  state->Fade = 0;
  // Fire compares this count with the one in its passage. It shows a restart even where time and
  // Enabled look the same as before.
  ++state->Plays;
  // What was not there the last time may be there now.
  std::erase_if(mBindings, [](const auto& binding) { return !binding->IsWhole(); });
  Join();
  Sample();
}

void Animation::CrossFade(std::string_view name, float seconds) {
  State* state = Find(name);
  if (!state) return;
  // With nothing to fade from, the clip would rise from weight 0 for no gain, so it plays at once
  // in full.
  const bool alone = std::none_of(mStates.begin(), mStates.end(),
                                  [&](const State& other) { return other.Enabled && &other != state; });
  if (seconds <= 0 || alone) return Play(name);
  // A clip that still takes part, perhaps fading out, keeps its time and weight and rises from
  // there, without a jump.
  if (!state->Enabled) {
    state->Time = 0;
    state->Weight = 0;
    state->EventsAtTime = true;
  }
  // All are set to fall, then the chosen one to rise. With 0.5 seconds that is -2 and 2 a second:
  // after 0.1 seconds a full clip is at 0.8 and the new one at 0.2.
  for (State& other : mStates) other.Fade = -1 / seconds;
  state->Enabled = true;
  state->Ending = false;
  state->Fade = 1 / seconds;
  ++state->Plays;
  Join();
}

void Animation::Stop() {
  for (State& state : mStates) Stop(state.Name);
}

void Animation::Stop(std::string_view name) {
  State* state = Find(name);
  if (!state) return;
  state->Enabled = state->Ending = false;
  state->Time = 0;
  // Tells a running Fire that the rest of this clip's events are off. The pose stays as it is, and
  // AdvanceAll takes the component off the list when nothing else plays.
  ++state->Plays;
}

void Animation::Rewind(std::string_view name) {
  // Neither Enabled nor Plays changes: a clip that plays goes on from 0, and its events at 0 come
  // again.
  if (State* state = Find(name)) state->Time = 0, state->EventsAtTime = true;
}

bool Animation::IsPlaying() const {
  return std::any_of(mStates.begin(), mStates.end(), [](const State& state) { return state.Enabled; });
}

bool Animation::IsPlaying(std::string_view name) const {
  return std::any_of(mStates.begin(), mStates.end(),
                     [&](const State& state) { return state.Enabled && state.Name == name; });
}

void Animation::OnCreate() {
  Fill();
}

void Animation::OnEnable() {
  if (PlayByItself) {
    Rewind();
    Play();
  } else if (IsPlaying()) {
    // The states were kept while just the component was switched off, so they go on where they
    // were.
    Join();
  }
}

void Animation::OnDisable() {
  // When the object is still active, the clips keep their times and merely wait, as AdvanceAll
  // passes over inactive components.
  if (!Owner()->IsActive()) Stop();
}

// ---- Time

void Animation::Join() {
  // mJoined says that the component is in the list. Without it, two calls of Play would enter it
  // twice and its clips would run at double speed.
  if (std::exchange(mJoined, true)) return;
  // Runs at the first Join of the whole program, so the frame has one subscription for all
  // components.
  static const bool subscribed = [] {
    Frame::Animate.Add(&Animation::AdvanceAll);
    Frame::Ended.Add(+[] {
      for (Animation* animation : Playing()) {
        if (!animation) continue;
        for (State& state : animation->mStates)
          if (std::exchange(state.Ending, false)) state.Enabled = false, state.Time = 0;
      }
    });
    return true;
  }();
  (void)subscribed;
  Playing().push_back(this);
}

void Animation::AdvanceAll() {
  std::vector<Ref<Animation>>& playing = Playing();
  // Events may start other animations, which lengthens the list. Those wait for the next frame,
  // and going by index stands a list that has moved in memory.
  const size_t count = playing.size();
  for (size_t i = 0; i < count; ++i)
    if (Animation* animation = playing[i]; animation && animation->IsActive())
      animation->Advance(Time::Delta());
  // A clip in its last frame is still enabled, so its component stays for now and goes in the next
  // frame. mJoined is cleared so that a later Play can join again.
  std::erase_if(playing, [](Animation* animation) {
    if (animation && animation->IsPlaying()) return false;
    if (animation) animation->mJoined = false;
    return true;
  });
}

// Time, pose, events. A clip that an event starts begins with the next frame.
void Animation::Advance(float seconds) {
  std::vector<Passage> passed;
  for (size_t i = 0; i < mStates.size(); ++i)
    if (mStates[i].Enabled && !mStates[i].Ending) Advance(i, seconds, passed);
  // Set after all clips have moved, since one clip may have several passages and Fire must compare
  // with where it came to rest, not with the end of each stretch.
  for (Passage& passage : passed) passage.Reached = mStates[passage.Index].Time;
  Sample();
  // Starts as a number that no passage has. One number is enough because the passages of a clip
  // stand next to each other.
  size_t broken = mStates.size();  // the clip whose other events don't come
  for (const Passage& passage : passed)
    if (passage.Index != broken && !Fire(passage)) broken = passage.Index;
}

void Animation::Advance(size_t index, float seconds, std::vector<Passage>& passed) {
  State* state = &mStates[index];
  if (state->Fade != 0) {
    // Fades run by frame time, whatever the clip's speed, so a held clip can still fade out.
    state->Weight = Clamp01(state->Weight + state->Fade * seconds);
    if (state->Weight == 1) state->Fade = 0;
    if (state->Weight == 0 && state->Fade < 0) {
      state->Enabled = false;
      state->Time = 0;
      return;
    }
  }
  // Leaves before EventsAtTime is taken, so a clip that is started while held still has its first
  // events to come when it moves.
  if (state->Speed == 0) return;
  const float length = state->Length();
  const float from = state->Time;
  const float to = from + seconds * state->Speed;
  const bool withFrom = std::exchange(state->EventsAtTime, false);
  const bool ends = state->Speed > 0 ? to >= length : to <= 0;

  // For length 2, a step from 1.9 to 2.1 stops at 2 and passes 1.9 to 2. Hold stays enabled there,
  // and later steps pass 2 to 2, which sends nothing more. A clip without length ends here even
  // when it loops, because GoAround could never bring its time into range.
  if (ends && (state->Wrap == ClipWrap::Once || state->Wrap == ClipWrap::Hold || length <= 0)) {
    state->Time = state->Speed > 0 ? length : 0;
    state->Ending = state->Wrap != ClipWrap::Hold;
    passed.push_back({index, state->Plays, from, state->Time, withFrom});
    return;
  }
  GoAround(index, to, withFrom, passed);
}

// As often as the step is long. A ping-pong counts its way back as a second length.
void Animation::GoAround(size_t index, float to, bool withFrom, std::vector<Passage>& passed) {
  State* state = &mStates[index];
  const float length = state->Length(), from = state->Time;
  const float round = state->Wrap == ClipWrap::PingPong ? 2 * length : length;
  // Nobody can see so many in one frame, and a speed without end would never get through them.
  constexpr float kMostRounds = 1000;
  // Written with a negation so that a time that is not a number fails too. The clip then stays
  // where it was for this frame.
  if (!(std::abs(to) <= round * kMostRounds)) to = from;
  int rounds = 0;
  // A loop of length 2 going from 1.5 to 2.5 ends at 0.5 with one round, and passes 1.5 to 2, then
  // 0 to 0.5.
  for (; to > round; ++rounds) to -= round;
  for (; to < 0; ++rounds) to += round;
  const bool back = state->Speed < 0;
  state->Time = to;
  const auto place = [&](float time) { return time <= length ? time : 2 * length - time; };
  float start = from;
  bool withStart = withFrom;
  for (; rounds >= 0; --rounds) {
    const float end = rounds == 0 ? to : back ? 0 : round;
    // A stretch across the turn is cut there, as events are looked up in one direction at a time.
    // With length 2, going from 1.5 to 2.5 gives 1.5 to 2 and then 2 to 1.5, and the event at 2
    // comes once.
    if ((start < length && end > length) || (start > length && end < length)) {
      passed.push_back({index, state->Plays, place(start), length, withStart});
      start = length;
      withStart = false;
    }
    passed.push_back({index, state->Plays, place(start), place(end), withStart});
    start = back ? round : 0;
    // A loop jumps from one end to the other, so events at the new start are due as well. A
    // ping-pong has just reached that same point, and they would come twice.
    withStart = round == length;
  }
}

// Calls the events between two times, in the order in which they are passed. False when one of them stopped
// or changed the clip: the others then don't come. One that holds it with speed 0 holds it right there, and
// the others come when it goes on.
bool Animation::Fire(const Passage& passage) {
  const auto [index, plays, from, to, withFrom, reached] = passage;
  // Asked before the first event and after each one, since a called method may have destroyed the
  // component, cleared the states, or restarted, stopped or wound the clip.
  const auto goesOn = [&] {
    if (IsDestroyed() || index >= mStates.size()) return false;
    State& state = mStates[index];
    if (state.Plays != plays || !state.Enabled) return false;
    if (state.Time != reached) state.Ending = false;  // it was wound to another place
    return state.Time == reached;
  };
  if (!goesOn()) return false;
  // A copy of the handle, so the events stay in place even if a method replaces the state.
  const Asset<Clip> clip = mStates[index].Source;
  if (clip->Events.empty()) return true;
  // Taken before any event can set the speed to 0, after which the way back could not be told from
  // the way out.
  const bool back = to < from, isOnItsWayBack = back && mStates[index].Speed > 0;
  const ClipEvent* heldBy = nullptr;
  for (size_t i = 0; i < clip->Events.size(); ++i) {
    const ClipEvent& event = clip->Events[back ? clip->Events.size() - 1 - i : i];
    // The start is left out and the end counts, so an event right on the border of two frames
    // comes once.
    const bool passed = back ? event.Time < from && event.Time >= to : event.Time > from && event.Time <= to;
    if (!passed && !(withFrom && event.Time == from)) continue;
    // Other events at the very time of the hold still come; later ones wait.
    if (heldBy && event.Time != heldBy->Time) break;
    const Argument argument = event.Text.empty() ? Argument(event.Number) : Argument(event.Text);
    if (!Owner()->Send(event.Method, argument))
      LogWarningOnce("{0}: nobody has the method {1} of the clip {2}", Path(), event.Method, clip->Name());
    if (!goesOn()) return false;
    if (mStates[index].Speed == 0) heldBy = &event;
  }
  if (!heldBy) return true;
  // Back from the end of the step to the event. On the way back of a ping-pong of length 2, an
  // event at 1.5 means time 2.5.
  mStates[index].Time = isOnItsWayBack ? 2 * clip->Length - heldBy->Time : heldBy->Time;
  // The step may have reached the end of the clip, and the frame's end would then switch off what
  // is now held.
  mStates[index].Ending = false;
  Sample();
  return false;
}

// ---- Posing

// What several clips move gets the mean of their values by weight.
struct Animation::Sum {
  const Target* To;
  float Values[4], Weight;
  size_t Count;

  void Add(const float* values, size_t count, float weight) {
    // Divided by the total weight in Sample: 0 with weight 0.25 and 4 with weight 0.75 give 3.
    for (size_t n = 0; n < count; ++n) Values[n] += values[n] * weight;
    Weight += weight;
  }
};

// The sum keeps a pointer to the target, which the bindings held in Sample keep alive. The
// reference returned is good until the next call, which may move the list.
Animation::Sum& Animation::SumOf(const Target& target, size_t count, std::vector<Sum>& sums) {
  for (Sum& sum : sums)
    if (const Target& to = *sum.To; to.Place == target.Place && to.Part == target.Part &&
                                    to.Offset == target.Offset && to.First == target.First)
      return sum;
  return sums.emplace_back(Sum{&target, {}, 0, count});
}

void Animation::Sample() {
  Fill();
  // What they move may answer by playing another clip: that must not disturb those that pose now.
  struct Part {
    std::shared_ptr<const Binding> Bound;
    float Time, Weight;
  };
  std::vector<Part> parts;
  for (const State& state : mStates) {
    // A weight of 0 has no share, and alone it would make Sample divide by zero.
    if (!state.Enabled || state.Weight <= 0) continue;
    const bool isOnItsWayBack = state.Wrap == ClipWrap::PingPong && state.Time > state.Length();
    parts.push_back({BindingOf(state.Source), isOnItsWayBack ? 2 * state.Length() - state.Time : state.Time,
                     state.Weight});
  }

  std::vector<Sum> sums;
  std::vector<Component*> changed;
  for (const Part& part : parts) {
    for (size_t i = 0; i < part.Bound->Targets.size(); ++i) {
      const ClipTrack& track = part.Bound->Source->Tracks[i];
      const Target& target = part.Bound->Targets[i];
      if (!target.Type && !target.Place) continue;
      float values[4] = {};
      const size_t count = std::min<size_t>(track.Curves.size(), 4);
      for (size_t n = 0; n < count; ++n) values[n] = track.Curves[n].At(part.Time);
      // One clip poses in full whatever its weight, just as the mean of a single value is that
      // value.
      if (parts.size() == 1)
        Write(target, values, count);
      else
        SumOf(target, count, sums).Add(values, count, part.Weight);
      // Gathered so that a component is told once, after all its fields are written.
      if (Component* component = target.Part; component && !IsAmong(component, changed))
        changed.push_back(component);
    }
  }
  for (Sum& sum : sums) {
    for (float& value : sum.Values) value /= sum.Weight;
    Write(*sum.To, sum.Values, sum.Count);
  }
  for (Component* component : changed) component->FieldsWritten();
}

bool Animation::Binding::IsWhole() const {
  // False as well when a target was found once and has been destroyed since.
  return std::all_of(Targets.begin(), Targets.end(),
                     [](const Target& target) { return target.Place || target.Part; });
}

std::shared_ptr<const Animation::Binding> Animation::BindingOf(const Asset<Clip>& clip) {
  // Tracks are looked up by name once for each clip and component. Play throws away the bindings
  // with gaps, so those are searched again.
  for (const std::shared_ptr<const Binding>& binding : mBindings)
    if (binding->Source == clip) return binding;
  Binding binding{clip, {}};
  for (const ClipTrack& track : clip->Tracks) {
    std::string problem;
    binding.Targets.push_back(FindTarget(track, problem));
    if (!problem.empty()) LogWarningOnce("{0}: {1}", Path(), problem);
  }
  return mBindings.emplace_back(std::make_shared<const Binding>(std::move(binding)));
}

std::vector<std::pair<std::string, std::string>> Animation::FindFaults() const {
  std::vector<std::pair<std::string, std::string>> faults;
  std::vector<Asset<Clip>> clips = Clips;
  clips.push_back(Default);
  for (const Asset<Clip>& clip : clips) {
    if (!clip) continue;
    for (const ClipTrack& track : clip->Tracks) {
      std::string problem;
      FindTarget(track, problem);
      if (!problem.empty()) faults.emplace_back(clip->Path(), problem);
    }
    for (const ClipEvent& event : clip->Events) {
      // Looks at the components of this object, not at those of its children.
      const auto hasMethod = [&](const Component* part) {
        return part->Methods().Find(event.Method) != nullptr;
      };
      if (!std::ranges::any_of(Owner()->Components(), hasMethod))
        faults.emplace_back(clip->Path(), "nobody has the method " + event.Method);
    }
  }
  return faults;
}

Animation::Target Animation::FindTarget(const ClipTrack& track, std::string& problem) const {
  Target target;
  SceneObject* object = track.Object.empty() ? Owner() : Owner()->Child(track.Object).Get();
  if (!object) problem = "there is no object " + track.Object;
  if (object) {
    std::string_view path = track.Field;
    // Cuts off the first name: "Camera.Background.g" gives "Camera" and leaves "Background.g".
    const auto next = [&path] {
      const size_t dot = path.find('.');
      const std::string_view name = path.substr(0, dot);
      path = dot == std::string_view::npos ? std::string_view() : path.substr(dot + 1);
      return name;
    };
    const std::string_view first = next();
    constexpr std::string_view kPlaces[] = {"position", "rotation", "scale", "active"};
    const auto place = std::find(std::begin(kPlaces), std::end(kPlaces), first);
    if (place != std::end(kPlaces)) {
      target.Place = object;
      // For an object's own values the offset is the index in kPlaces, and the names in WritePlace
      // must stand in the same order.
      target.Offset = static_cast<size_t>(place - std::begin(kPlaces));
    } else if (Component* part = object->Get(first)) {
      const FieldTable* fields = &part->Class().Fields();
      // Goes down through nested records and adds up their offsets: a record at 40 with a field at
      // 8 gives 48. Other kinds end the walk, and what is left of the path, such as "g", is the
      // number of a float.
      while (fields && !path.empty()) {
        const FieldInfo* field = fields->Find(next());
        if (!field) break;
        target.Type = field->Type;
        target.Offset += field->Offset;
        fields = field->Type->Kind == FieldKind::Record ? &field->Type->Record() : nullptr;
      }
      if (target.Type) target.Part = part;
    }
    if (!target.Place && !target.Part) problem = "there is no field " + track.Field;
    if (!path.empty())
      for (std::string_view parts : kParts)
        if (const size_t number = parts.find(path); number != std::string_view::npos)
          target.First = static_cast<int>(number);
  }
  return target;
}

// Read from the object only when somebody else has turned it.
Animation::Turned& Animation::TurnOf(SceneObject* object) {
  auto known = std::ranges::find_if(mTurned, [&](const Turned& turned) { return turned.Place == object; });
  const bool isNew = known == mTurned.end();
  if (isNew) known = mTurned.emplace(known);
  // As long as the rotation is the one written last, the known angles hold; otherwise they are
  // read anew.
  if (isNew || known->Rotation != object->LocalRotation())
    *known = {object, object->LocalEuler(), object->LocalRotation()};
  return *known;
}

void Animation::Write(const Target& target, const float* values, size_t count) {
  if (target.Place)
    WritePlace(target, values, count);
  else if (target.Part)
    WriteField(target, values, count);
}

void Animation::WritePlace(const Target& target, const float* values, size_t count) {
  enum : size_t {
    kPosition,
    kAngles,
    kScale,
    kActive
  };  // what stands in the offset of an object's own values
  SceneObject* object = target.Place;
  if (target.Offset == kActive) return object->SetActive(values[0] > 0.5f);
  // Begins with the present value, so a track for one axis leaves the other two alone.
  Vector3 place = target.Offset == kPosition ? object->LocalPosition()
                  : target.Offset == kAngles ? TurnOf(object).Angles
                                             : object->LocalScale();
  if (target.First >= 0)
    place[std::min(target.First, 2)] = values[0];
  else if (count == 1 && target.Offset == kScale)
    place = Vector3(values[0]);
  else
    for (size_t i = 0; i < std::min<size_t>(count, 3); ++i) place[static_cast<int>(i)] = values[i];
  if (target.Offset == kPosition) object->SetLocalPosition(place);
  if (target.Offset == kAngles) {
    // Keeps the angles as the clip gave them, so that a track for another axis builds on these.
    Turned& turned = TurnOf(object);
    turned.Angles = place;
    object->SetLocalRotation(turned.Rotation = FromEuler(place));
  }
  if (target.Offset == kScale) object->SetLocalScale(place);
}

void Animation::WriteField(const Target& target, const float* values, size_t count) {
  Component* part = target.Part;
  // The offset was found for this component's class, and the kind of the field decides how the
  // memory there is written.
  void* field = reinterpret_cast<char*>(part) + target.Offset;
  size_t room = 1;
  switch (target.Type->Kind) {
    case FieldKind::Bool:
      *static_cast<bool*>(field) = values[0] > 0.5f;
      return;
    case FieldKind::Int:
    case FieldKind::Enum:
      *static_cast<int*>(field) = RoundToInt(values[0]);
      return;
    case FieldKind::Float:
      break;
    case FieldKind::Vector2:
      room = 2;
      break;
    case FieldKind::Vector3:
      room = 3;
      break;
    case FieldKind::Vector4:
    case FieldKind::Colour:
    case FieldKind::Rect:
      room = 4;
      break;
    // Kinds that curves can't express, such as text, stay untouched.
    default:
      return;
  }
  float* numbers = static_cast<float*>(field);
  if (target.First >= 0) {
    // A number that the field doesn't have is ignored: z is 2, and a Vector2 has room for 2.
    if (static_cast<size_t>(target.First) < room) numbers[target.First] = values[0];
  } else {
    // Spare curves are dropped, and with too few the remaining floats keep their values.
    std::copy_n(values, std::min(count, room), numbers);
  }
}

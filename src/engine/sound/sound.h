// What the game says to be heard: it posts sound events by name, on an object or for everywhere.
//
//   Sound::Play("HUD/ShiftGood");
//   Sound::Play("Engines/Dirty_V8", car);
//   Sound::SetParameter("Engines/Dirty_V8", "rpm", 3200, car);   // in every frame: it costs next to nothing
//
// What one frame posts reaches the mixer together at its end, so "play" followed by "volume 0" makes no
// click. Each call answers false when there is no event of that name. The events stand in content/sounds.
#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/reflect.h"
#include "engine/object/class_info.h"

class SceneObject;
class SoundBus;

ENUM(SoundAction, Play, Stop, Pause, Unpause, SetVolume, SetPitch, SetSwitch)
ENUM(SoundOutput, Speakers, Silent)

class Sound {
 public:
  // On an object, a sound is heard from there, and goes when the object does. Volume and pitch are factors of
  // what the event is made with; they concern the play that was posted last there, and the next one begins at
  // 1 again. A loop that is played where it is heard already starts anew.
  static bool Play(std::string_view event, SceneObject* on = nullptr) {
    return Send(event, SoundAction::Play, 0, {}, on);
  }
  static bool Stop(std::string_view event, SceneObject* on = nullptr) {
    return Send(event, SoundAction::Stop, 0, {}, on);
  }
  static bool Pause(std::string_view event, SceneObject* on = nullptr) {
    return Send(event, SoundAction::Pause, 0, {}, on);
  }
  static bool Unpause(std::string_view event, SceneObject* on = nullptr) {
    return Send(event, SoundAction::Unpause, 0, {}, on);
  }
  static bool SetVolume(std::string_view event, float volume, SceneObject* on = nullptr) {
    return Send(event, SoundAction::SetVolume, volume, {}, on);
  }
  static bool SetPitch(std::string_view event, float pitch, SceneObject* on = nullptr) {
    return Send(event, SoundAction::SetPitch, pitch, {}, on);
  }
  static bool SetParameter(std::string_view event, std::string_view parameter, float value,
                           SceneObject* on = nullptr);
  // Chooses what those events play that listen to this one, from their next play on.
  static bool SetSwitch(std::string_view event, std::string_view value) {
    return Send(event, SoundAction::SetSwitch, 0, value, nullptr);
  }
  // Any of these by its action. Volume and pitch are numbers, a switch is a text.
  static bool Post(std::string_view event, SoundAction action, const Argument& value = {},
                   SceneObject* on = nullptr);

  // An event's waves are loaded, beside the game, when it is first played, which delays it by a frame or two.
  // What must be heard on the dot is asked for ahead: one event, or a group such as "HUD/". True once all of
  // it is there.
  static bool Prepare(std::string_view eventOrGroup);
  // Frees the memory of what isn't playing, until somebody asks for it again.
  static void Release(std::string_view eventOrGroup);

  static SoundBus* Bus(std::string_view name);  // null when there is none

  // ---- For the app
  // Without a call the first use starts it, silent: everything is counted and ends in its time, and nothing
  // is heard. Without a sound card, too, after a line in the log.
  static void Start(SoundOutput output);
  static void SetPaused(bool paused);  // the whole game, while its window is put away
  // Without speakers, it looks for some about once a second, which can hold up a frame. As long as it has found none, this
  // may say no.
  static inline std::function<bool()> MayLookForSpeakers = [] { return true; };

  // ---- For tests and developers
  static bool Exists(std::string_view event);
  static int CountPlaying(std::string_view event, SceneObject* on = nullptr);
  static int CountPlaying();  // of all events

 private:
  static bool Send(std::string_view event, SoundAction action, float number, std::string_view text,
                   SceneObject* on);
};

// Collects what is posted while it lives, as "Play HUD/ShiftGood", "SetVolume Engines/Dirty_V8 0.5 on /Car".
// Events that don't exist are there as well.
class SoundCapture {
 public:
  SoundCapture();
  ~SoundCapture();
  SoundCapture(const SoundCapture&) = delete;
  SoundCapture& operator=(const SoundCapture&) = delete;

  const std::vector<std::string>& Posts() const { return mPosts; }
  bool Contains(std::string_view post) const;
  void Clear() { mPosts.clear(); }

 private:
  friend class Sound;
  void Add(std::string_view action, std::string_view event, std::string_view value, SceneObject* on);

  std::vector<std::string> mPosts;
  SoundCapture* mOuter;
};

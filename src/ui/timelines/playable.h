// A piece of a timeline: something with a length that can be played, paused and sought. It belongs to the nearest
// timeline above its object. See anim_loader.h for the whole.
#pragma once

#include "engine/object/component.h"

class AnimController;

ENUM(PlayableState, Idle, Playing, Paused, Finished)

class Playable : public Component {
 public:
  PlayableState State() const { return mState; }
  float Position() const { return mPosition; }  // seconds into it
  Ref<AnimController> Controller() const { return mController; }

  virtual void SetState(PlayableState state) { mState = state; }
  virtual void Reset() { SetState(PlayableState::Idle); }
  virtual void SetPosition(float position);  // before its start it is idle, from its end on finished
  virtual float GetLength() const = 0;
  virtual void Play() = 0;
  virtual void Pause() {}
  virtual void Unpause() {}

 protected:
  void OnCreate() override;
  void OnFrame() override;
  Ref<SceneObject> FindInHost(std::string_view name) const;  // null without a name or a timeline

  Ref<AnimController> mController;

 private:
  PlayableState mState = PlayableState::Idle;
  float mPosition = 0;
};

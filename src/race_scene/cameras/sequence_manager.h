// Plays one of the scene's shot sequences at a time, and puts the main camera where that says. Nobody else moves
// that camera.
#pragma once

#include <optional>

#include "engine/base/curve.h"
#include "race_scene/cameras/shot_sequence.h"

class SequenceManager : public Component {
 public:
  static Ref<SequenceManager> Instance() { return &*IfThere(); }
  static Ref<SequenceManager> IfThere();  // the one enabled last; null in a scene without sequences

  void SetupSequences();  // collects those of the active objects tagged "Sequence"
  void ClearSequences();
  Ref<ShotSequence> GetSequence(std::string_view name) const;  // null when there is none
  Ref<ShotSequence> ActiveSequence() const { return mActiveSequence; }

  // The camera is at the first shot when these return. A name that no sequence has is passed over.
  void PlaySequence(ShotSequence* sequence, bool loop = false, bool longVersion = false);
  void PlaySequence(std::string_view name, bool loop = false, bool longVersion = false);
  // Blends over from where the camera is; evenly without a curve.
  void TransitionToSequence(std::string_view name, float duration, Curve curve = {});
  void StopSequence() { mActiveSequence = nullptr; }  // the camera stays where it is

  void TriggerSequenceEndCall();
  void CallShotStart(int started, int total) { OnShotStart(started, total); }

  // With the sequence's name. The end is raised in every frame until it is stopped or another is played.
  Event<const std::string&> OnSequenceStart, OnSequenceEnd;
  Event<int, int> OnShotStart;  // its index, and how many shots are played

  float LeastAspect = 0;  // in a narrower window the view widens, so that nothing is lost at its sides

 private:
  struct Transition {
    CameraState Start;
    float Duration;
    Curve Shape;
    float Timer = 0;
  };

  void OnCreate() override;
  void OnEnable() override;
  void OnFrame() override;

  bool PlaceCamera();  // false when the sequence has ended
  void Blend(CameraState& state);

  std::vector<Ref<ShotSequence>> mSequences;
  Ref<ShotSequence> mActiveSequence;
  bool mLoop = false, mLongVersion = false;
  std::optional<CameraState> mLastCameraState;
  std::optional<Transition> mTransition;

  FIELDS(Component, LeastAspect)
};

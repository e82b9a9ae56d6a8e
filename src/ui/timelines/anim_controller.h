// A timeline. The triggers on its object say when each of the pieces below it starts.
#pragma once

#include "ui/timelines/playable.h"

class ChainableTrigger;

class AnimController : public Playable {
 public:
  void Play() override;
  void Play(Callback<> finished);  // which is called at every end, until another takes its place
  void Reset() override;           // its position stays
  void Pause() override;
  void Unpause() override;
  // While it plays, what is passed over starts. Otherwise every piece shows exactly that moment.
  void SetPosition(float position) override;
  float GetLength() const override { return mLength; }

  void SetParameter(std::string_view key, const std::string& value);  // one that it doesn't have is ignored
  void RegisterPlayable(Playable* piece) { mPieces.emplace_back(piece); }
  Ref<SceneObject> FindSceneObject(std::string_view name) const;  // the host, or the first below it
  void CalculateTriggerTimes();

  bool Loop = false;
  float SpeedMultiplier = 1;  // of all its pieces, too

 private:
  void OnCreate() override;
  void Backwards();
  void Forwards(bool playing);
  void ReachEnd(float position);
  void ForEachPiece(void (Playable::*action)());

  std::vector<Ref<Playable>> mPieces;
  std::vector<Ref<ChainableTrigger>> mOrderedTriggers;  // by their start
  size_t mNextTrigger = 0;                              // the first that hasn't started
  float mLength = 0;
  Callback<> mFinished;

  FIELDS(Playable, Loop)
};

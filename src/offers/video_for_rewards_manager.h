// Shows the player a video when he wants what it brings, and gives him that when he has seen it to its end.
#pragma once

#include <optional>

#include "data/ad_configuration.h"
#include "offers/ad_provider.h"
#include "ui/popups/pop_up.h"

class VideoForRewardsManager : public PlainObject {
 public:
  using Video = VideoForRewardConfiguration;

  static VideoForRewardsManager& Instance();
  static inline Event<> BloggerWon;  // for his next online race

  int GetRewardAmount(const Video& video) const;  // by the highest tier that is open
  bool VideoAdCapHit(Video::eRewardID id) const;
  std::optional<PopUp> GetPreAdPromptPopup(Video::eRewardID id);  // the question; a yes starts the flow

  void StartFlow(Video::eRewardID id);
  bool IsIdle() const { return mState == State::Idle; }
  void Step();  // in every frame

 private:
  enum class State { Idle, Precaching, Showing };
  enum class Result { RewardGiven, FailedToDisplay, UserFailedToFinish, NotWatching, VideoCapHit };

  void ShowVideo();
  void StopWaiting();
  void OnVideoFinished(AdStatus status);
  void DisplayResultPopup(const Video& video, Result result);
  void OnResultConfirmed(const Video& video, Result result);
  void GiveReward(const Video& video) const;
  PopUp Prompt(const Video& video, const TextId& title, const TextId& body, const TextId& confirm) const;

  State mState = State::Idle;
  Video mVideo;  // of the running flow, as the next two
  std::string mAdProvider;
  bool mHasRetried = false;
};

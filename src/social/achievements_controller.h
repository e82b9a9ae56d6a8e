// The banner that announces an achievement over any screen, one after the other; during a race they wait. It
// takes no clicks.
#pragma once

#include <deque>

#include "core/singleton.h"
#include "data/achievements.h"

class Animation;
class Sprite;
class TextSprite;

class AchievementsController : public Singleton<AchievementsController> {
 public:
  static constexpr float TIME_ACH_ON_SCREEN = 2.5f;  // seconds at rest

  struct Message {
    std::string Text, Deed, Icon;  // two finished texts, and the path of a picture
  };

  static void Announce(Achievement achievement, const std::string& name);  // where there is a banner
  void IntroduceAchievement(Message message);                              // now, or when its turn comes
  void DismissAchievement();
  bool IsDisplaying() const { return mState != State::Idle; }
  static bool IsAnnouncing() { return IfThere() && Instance().IsDisplaying(); }

 private:
  enum class State { Idle, Incoming, Waiting, Outgoing };

  void OnCreate() override;
  void OnFrame() override;
  void ShowNext();
  void Hide();
  void Play(State state, const char* clip);

  Ref<SceneObject> mBanner;
  Ref<Animation> mAnimation;
  Ref<TextSprite> mHeader, mText, mDeed;
  Ref<Sprite> mIcon;
  float mTextSize = 0;  // the template's

  std::deque<Message> mMessages;
  Message mShown;  // it comes again when it had to go before it could be read
  State mState = State::Idle;
  float mWaitCounter = 0;

  METHODS(Component, DismissAchievement)
};

// In a player's first race with nitrous his agent says what it is, and a bubble points at its button until he has
// fired it or the race is over. A race that he leaves doesn't count.
#pragma once

#include "core/singleton.h"
#include "race_scene/lessons/lesson_pop_up.h"

class BubbleMessage;

class NitrousTutorial : public FirstMade<NitrousTutorial> {
 public:
  CLASS_ENUM(eState, Start, Waiting, Ready, ThrottlePressed, NitrousPressed)

  static Ref<BubbleMessage> BringUpBubbleMessage();

  void ShouldActivate();  // decides whether it runs in the race that is being set up
  void MakeActive();
  bool IsActive() const { return mIsRunning; }
  void Reset();

 private:
  enum class Introduction { Due, Showing, Over };

  void OnFrame() override;
  void OnRestart();
  void Abandon();
  void Introduce();
  void OnIntroduced();
  void Finish();

  eState mState = eState::Start;
  Introduction mIntroduction = Introduction::Due;
  bool mIsRunning = false;
  Ref<BubbleMessage> mMessage;
  LessonPopUp mPopUp;
};

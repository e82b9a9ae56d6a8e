// One thing that happens in a step of a crew's story. All states of a script are made before it begins, while its screen
// is there.
#pragma once

#include <functional>

#include "screens/story/crew_progression_screen.h"

// From whoever speaks to a picture that he speaks of: where room is short, his pane lies over it.
constexpr Vector3 kBehindSpeech{0, 0, 0.2f};

using Portrait = Ref<CrewLeaderGraphic>;

class BaseCrewState {
 public:
  enum eSide { LEFT, RIGHT };
  static constexpr float DefaultMargin = 0.05f;

  virtual ~BaseCrewState() = default;
  virtual void OnEnter() {}
  // In every frame of its step, also after it has said that it is done.
  virtual bool OnMain() = 0;
  virtual void OnExit() {}  // the whole step is done

  static CrewProgressionScreen& Screen() { return *CrewProgressionScreen::Instance(); }
  static Ref<CrewLeaderGraphic> GetLeader(int crew);
  // Where the middle of something is that stands at an edge of the stage.
  static Vector3 GetPosition(eSide side, float halfWidth, float margin = DefaultMargin);
  static Vector3 GetPosition(eSide side, const Sprite& sprite, float margin = DefaultMargin);
  static Vector3 GetPosition(eSide side, const CrewLeaderGraphic& portrait, float margin = DefaultMargin);

 protected:
  float CountTime();  // once in a frame; the seconds since it was entered

 private:
  float mTimeInState = 0;
};

// What most states are: something moves from one value to another, evenly.
class CrewStateChange : public BaseCrewState {
 public:
  struct Row {
    float Delay = 0;       // nothing is touched before
    float Length = 0.25f;  // 0 for what is done at once
    float From = 0, To = 1;
    bool IsWaitedFor = true;  // or it only moves for as long as the others of its step take
    std::function<void()> Enter{};
    std::function<void(float)> Apply{};
    std::function<void()> Exit{};
  };
  static CrewState Make(Row row) { return std::make_shared<CrewStateChange>(std::move(row)); }
  explicit CrewStateChange(Row row) : mRow(std::move(row)) {}

  void OnEnter() override;
  bool OnMain() override;
  void OnExit() override;

 private:
  Row mRow;
};

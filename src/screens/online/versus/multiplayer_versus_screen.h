// The two rivals face to face, before an online race. It is no screen of the stack: the loading overlay builds it for
// MultiplayerVSDummy, and keeps it up until the race is loaded.
#pragma once

#include <array>
#include <memory>
#include <optional>

#include "career/race_event_difficulty.h"
#include "engine/base/curve.h"
#include "engine/object/component.h"
#include "guidance/screen_conditionals.h"
#include "ui/cameras/own_camera_shake.h"
#include "ui/stack/screen_key.h"
#include "ui/timelines/tween.h"
#include "widgets/texts/loading_pips_timer.h"

class DummyTextButton;
class FullScreenFlash;
class PlayerBox;
class Sprite;
class TextSprite;

class MultiplayerVersusScreen : public Component {
 public:
  CLASS_ENUM(ScreenState, Initialise, Animating, PlayerInteraction, PreparingToLoad, Loading)

  // ---- Set by who opens it, or has changed the race team; it clears the last two
  static inline bool StartAsFinished = false;  // he comes back to it: no intro
  static inline bool Restarting = false;       // the race that he has just lost, with the same team
  static inline bool UpdateConsumablesDisplayOnce = false;  // a video has brought him the PR agent

  ScreenState CurrentState() const { return mState; }
  void SwitchState(ScreenState state);  // there is no way back from loading
  bool IsReadyToLoad() const { return mState == ScreenState::Loading; }
  RaceEventDifficulty::Rating Difficulty() const { return mDifficulty; }

  void OnRaceButton();
  void OnHireTeam();
  void OnUpgrade();
  void RestartAnimationSequence();

 private:
  void OnCreate() override;
  void OnFrame() override;
  void OnDestroy() override { StopCameraShake(); }

  // ---- Who races
  void Initialise();
  static void FakeOpponentsTeam();
  static void RememberRaceTeam();
  static void RestoreRaceTeam();
  Routine SetUpPlayerBoxes();
  void SetUpDifficultyRating();
  void SetBackgroundColours();

  // ---- What the player is offered
  void SetupButtonState();
  void TeachRaceTeam();
  void ShowTutorialBubbles();
  void TryUpgradeUpsell();
  void ShowBubble(const TextId& text, const Component& over, float height, float pointer) const;
  static void LeaveFor(ScreenKey screen);

  void ShowLoadingText(bool show, const std::string& tip = {});

  // ---- The show (multiplayer_versus_screen_intro.cpp)
  void SetToStart();
  void StartAnimations();
  Routine PlayIntro();
  void SetToFinished();
  TimedMove Clash();
  std::vector<TimedMove> Entrances();
  void AddEntranceOf(PlayerBox& box, float side, std::vector<TimedMove>& moves);
  void AddRaceTeams(std::vector<TimedMove>& moves) const;
  TimedMove Slam();
  void Pose(float share);
  void LayOut();
  void TurnStarburst();
  void Hit(const Curve& flash, float duration, float pushFrequency, float pushForce);
  void StopCameraShake() { mShake.End(); }

  // ---- Of the race that was begun last, for its restart
  static inline std::array<int, 4> sRacesLeft{};  // by eCarConsumables
  static inline bool sConsumablesTutorialWasActive = false;

  Ref<Sprite> BackgroundLeft, BackgroundRight, TopBorder, BottomBorder, VSGraphic;
  Ref<SceneObject> Stage, PaperCreaseGroup, BackgroundSparks, VSSparks, DifficultyBar, Buttons, Loading;
  Ref<FullScreenFlash> ScreenFlash;
  Ref<PlayerBox> Player1Box, Player2Box;  // the player on the left
  Ref<TextSprite> DifficultySpriteText, LoadingText, LoadingPips, LoadingTips;
  Ref<DummyTextButton> RaceButton, HireTeamButton, UpgradeButton;
  Curve CameraShakeCurve, BackgroundClashFlashCurve, VSSymbolSmashFlashCurve;
  std::vector<Colour> TierColoursLeft, TierColoursRight;  // the right ones tell two of the same tier apart
  Colour EasyColour, MediumColour, HardColour, ExtremeColour;
  float BackgroundScaleThreshold = 2.85f;  // a background is never laid out for less than this half width
  float degreesPerSecond = 8;
  int SnapshotSize = 512;
  bool ParticlesDisabled = false;

  ScreenState mState = ScreenState::Initialise;
  RaceEventDifficulty::Rating mDifficulty = RaceEventDifficulty::Rating::Easy;
  std::optional<MultiplayerVersusScreenConditional> mConditional;
  bool mHasExplainedRaceTeam = false;
  LoadingPipsTimer mPips;
  std::vector<TimedMove> mEntrances;
  float mBackgroundsIn = 0;  // share of their way
  float mStarburstRotation = 0;
  bool mRotatesStarburst = false;
  OwnCameraShake mShake;

  FIELDS(Component, BackgroundLeft, BackgroundRight, TopBorder, BottomBorder, VSGraphic, Stage,
         PaperCreaseGroup, BackgroundSparks, VSSparks, DifficultyBar, Buttons, Loading, ScreenFlash,
         Player1Box, Player2Box, DifficultySpriteText, LoadingText, LoadingPips, LoadingTips, RaceButton,
         HireTeamButton, UpgradeButton, CameraShakeCurve, BackgroundClashFlashCurve, VSSymbolSmashFlashCurve,
         TierColoursLeft, TierColoursRight, EasyColour, MediumColour, HardColour, ExtremeColour,
         BackgroundScaleThreshold, degreesPerSecond, SnapshotSize, ParticlesDisabled)
  METHODS(Component, OnRaceButton, OnHireTeam, OnUpgrade, RestartAnimationSequence)
};

// The story between the races against a crew. The five crews stand side by side on one long strip, and a script plays on
// it: a list of steps, each of states that run side by side until all are done. CrewProgressionSetup opens it.
#pragma once

#include <memory>

#include "cars/physics/e_car_tier.h"
#include "core/singleton.h"
#include "engine/base/curve.h"
#include "engine/draw/pictures/texture.h"
#include "engine/object/template.h"
#include "ui/stack/screens/career_screens.h"
#include "ui/stack/vexa_screen.h"

class BaseCrewState;
class CrewBackdrop;
class CrewContainer;
class CrewLeaderGraphic;
class DummyTextButton;
class Sprite;

using CrewState = std::shared_ptr<BaseCrewState>;

// Where a story leads, also when it can't be told.
enum class StoryEnd { Back, Race, TierUnlocked, FinalChallenge };

class CrewProgressionScreen : public LastMade<CrewProgressionScreen, VexaScreen> {
 public:
  static constexpr int FinalCrew = 4;

  ScreenKey ID() const override { return ScreenID::CrewProgression; }
  void OnActivate(bool alreadyOnStack) override;
  void OnDeactivate() override;
  bool HasBackButton() const override { return false; }
  bool IsShow() const override { return true; }

  // ---- The scripts: one for each activation. Crews, members and races count from 0.
  void SetupIntroduction();
  void SetupRaceAgainstCrewMember(int crew, int member);
  void SetupCrewMemberDefeated(int crew, int member);
  void SetupRaceAgainstLeader(int crew, int bossRace);
  void SetupLeaderDefeatedStrike(int crew, int bossRace);
  void SetupLeaderDefeated(int crew);
  void SetupFinalLeaderDefeated();
  void SetupRaceTeamIntroduction();

  void AddStep(std::vector<CrewState> states) { mSteps.push_back(std::move(states)); }
  void OnSetup();                               // the script is whole, and begins
  static void Leave(StoryEnd where);            // this screen is on top of the stack
  static inline StoryEnd End = StoryEnd::Back;  // set for each story; it outlasts a screen that comes between

  // ---- The strip. At offset 0 the first crew begins at the left edge.
  Ref<CrewContainer> Crew(int crew) const { return mCrews.at(static_cast<size_t>(crew)); }
  void LoadCrew(int crew);  // nothing for what is no crew
  void UnloadCrew(int crew);
  float WidthOfEachCrew() const { return mWidthOfEachCrew; }  // with the gap after it
  float Offset() const { return mOffset; }
  void SetOffset(float offset, bool updateBackdrop);
  float StageWidth() const;  // of the middle of the screen, to which those who speak keep

  // ---- Pictures. One that is missing is logged, and the story goes on without it.
  static Asset<Texture> GetStoryGraphicTexture(const std::string& name);
  Ref<Sprite> LoadStoryGraphic(const std::string& name);
  Ref<CrewLeaderGraphic> MakeLeaderGraphic(const Asset<Texture>& texture, const std::string& name);  // unseen
  Ref<CrewLeaderGraphic> CustomLeaderGraphic(const std::string& picture, const std::string& name);
  void LoadAgent();

  // ---- Buttons
  static void ShowButton(DummyTextButton& button);
  static void MoveButton(DummyTextButton& button, float worldX);
  void OnRacePressed() { Leave(StoryEnd::Race); }
  void OnNextPressed();
  void OnNextSpeechPressed();
  int SpeechPresses() const { return mSpeechPresses; }  // those who wait for the next one watch this

  float SpacingBetweenEachTier = 1;
  Curve CurveS;
  Ref<DummyTextButton> RaceButton, NextButton, NextSpeechButton;
  Ref<SceneObject> Container, CenterLeft, CenterRight;
  Ref<CrewBackdrop> Backdrop;
  Ref<Sprite> StoryGraphic, FakeBackdrop, FakeBackdropTopBorder, FakeBackdropBottomBorder, Vignette;
  Ref<CrewLeaderGraphic> Agent;  // null until a script loads him

 private:
  void OnFrame() override;
  void MakeCrews();
  void KeepToStage();
  void RunStep();
  void EnterStep();
  void LoadCrewWithDefeats(int crew, int members);
  void AddBossBanter(int crew);
  void AddArrest(CrewLeaderGraphic* mugshot);
  void AddFarewells();
  void AddTwist(CrewLeaderGraphic* mugshot);

  Asset<Template> EmptyLeaderGraphic;
  Asset<Texture> BrickBackdropTexture;

  std::vector<Ref<CrewContainer>> mCrews;
  float mWidthOfEachCrew = 0, mOffset = 0, mStageWidth = 0;
  std::vector<std::vector<CrewState>> mSteps;
  size_t mCurrentStep = 0;
  int mSpeechPresses = 0;

  FIELDS(VexaScreen, SpacingBetweenEachTier, CurveS, RaceButton, NextButton, NextSpeechButton, Container,
         CenterLeft, CenterRight, EmptyLeaderGraphic, StoryGraphic, Backdrop, FakeBackdrop,
         FakeBackdropTopBorder, FakeBackdropBottomBorder, Vignette, BrickBackdropTexture)
  METHODS(VexaScreen, OnRacePressed, OnNextPressed, OnNextSpeechPressed)
};

/*
 * Plays a scripted scene on a strip of crews. OnActivate builds the strip; the steps are added and
 * OnSetup enters the first. From then on OnFrame polls the current step, and once its states are
 * done RunStep exits them and enters the next. Button presses come in beside this and either leave
 * the screen or raise a counter that states can watch. Leave pops the screen and decides what
 * follows.
 */
#include "screens/story/crew_progression_screen.h"

#include "career/feature_car_controller.h"
#include "core/metrics_log.h"
#include "engine/app/screen.h"
#include "engine/base/log.h"
#include "engine/kit/screen_anchor.h"
#include "engine/kit/sprite.h"
#include "handover/race.h"
#include "handover/story.h"
#include "profile/player_profile.h"
#include "profile/topics/player_seen.h"
#include "race/race_event_info.h"
#include "race_scene/race/clean_down_manager.h"
#include "screens/story/crew_leader_graphic.h"
#include "screens/story/crews/crew_backdrop.h"
#include "screens/story/crews/crew_container.h"
#include "screens/story/states/crew_states.h"
#include "texts/localisation_manager.h"
#include "ui/controls/dummy_text_button.h"
#include "ui/stack/screens/career_screens.h"
#include "ui/stack/screens/home_screens.h"
#include "ui/stack/vexa_screen_manager.h"
#include "widgets/bars/common_ui.h"

COMPONENT(CrewProgressionScreen)

using State = BaseRuntimeControl::State;

void CrewProgressionScreen::OnActivate(bool alreadyOnStack) {
  // KeepToStage measures a change against this width, so it is set before the callback is added.
  mStageWidth = StageWidth();
  Screen::Resized.Add(this, &CrewProgressionScreen::KeepToStage);
  Backdrop->Setup();
  MakeCrews();
  CommonUI::Instance()->HideAll();
  for (DummyTextButton* button : {RaceButton, NextButton, NextSpeechButton})
    button->SetCurrentState(State::Hidden);
  if (!alreadyOnStack) return;
  // A popup has led him away, and the script went with the screen.
  AddStep({CrewStateDismissScreen()});
  OnSetup();
}

void CrewProgressionScreen::OnDeactivate() {
  CommonUI::Instance()->ShowAll();
  CleanDownManager::Instance()->OnCrewProgressionDeactivate();
}

// ---- The script

void CrewProgressionScreen::OnSetup() {
  // This has to follow AddStep before the next frame: OnFrame runs step 0 as soon as it exists,
  // entered or not.
  mCurrentStep = 0;
  EnterStep();
}

void CrewProgressionScreen::EnterStep() {
  if (mCurrentStep >= mSteps.size()) return;
  for (const CrewState& state : mSteps[mCurrentStep]) state->OnEnter();
}

// There is no way back from here: a script that fails must not hold the player.
void CrewProgressionScreen::OnFrame() {
  if (mCurrentStep >= mSteps.size()) return;
  try {
    RunStep();
  } catch (const std::exception& error) {
    LogError("The story breaks off: {0}", error.what());
    // Set past the end before leaving, so that no later frame runs the broken step.
    mCurrentStep = mSteps.size();
    Leave(End);
  }
}

void CrewProgressionScreen::RunStep() {
  bool areAllDone = true;
  // The &= does not cut short, so each state runs every frame until the slowest is done. If one is
  // done at frame 10 and its neighbour at 30, both are exited at 30.
  for (const CrewState& state : mSteps[mCurrentStep]) areAllDone &= state->OnMain();
  if (!areAllDone) return;
  for (const CrewState& state : mSteps[mCurrentStep]) {
    state->OnExit();
    // OnExit may have taken this screen away, and then its members must not be touched.
    if (IsDestroyed()) return;
  }
  ++mCurrentStep;
  EnterStep();
}

static void NoteFirstCrewRace() {
  const RaceEventData* event = RaceEventInfo::Instance().CurrentEvent;
  // The flag is exchanged last, so only a race that meets the other conditions sets it, and the
  // event is logged only if it was unset.
  if (event && event->Tier == eCarTier::TIER_1 && event->IsFirstCrewMemberRace() &&
      !std::exchange(Player().Seen().AttemptedFirstCrewRace, true))
    Log::AnEvent(Events::PriorTo1stCrewRace);
}

void CrewProgressionScreen::Leave(StoryEnd where) {
  const Ref screens = VexaScreenManager::Instance();
  // Popped first, so that whatever is pushed below does not land on top of this screen.
  screens->PopScreen();
  Player().Seen().StoryToTell = {where == StoryEnd::TierUnlocked ? StoryScene::NewTier : StoryScene::None};
  switch (where) {
    case StoryEnd::Back:
      return;
    case StoryEnd::Race:
      if (VexaScreenManager::IsPreview()) return;
      NoteFirstCrewRace();
      return Handover::RaceWanted();
    case StoryEnd::TierUnlocked:
      return screens->PushScreen(ScreenID::TierUnlocked);
    case StoryEnd::FinalChallenge:
      Handover::Story.TierForChallenge = eCarTier::TIER_5;
      return screens->PushScreen(ScreenID::HighStakesChallenge);
  }
}

// ---- The strip

void CrewProgressionScreen::MakeCrews() {
  for (int tier = 0; tier <= FinalCrew; ++tier) {
    const Ref crew = BuildTemplate("CharacterCards/Crew/CrewContainer", Container)->Get<CrewContainer>();
    crew->Tier = static_cast<eCarTier>(tier);
    if (tier == 0) {
      // Measured on the first crew alone and used for all: 5 wide with a gap of 1 puts crew 3 at
      // 18.
      mWidthOfEachCrew = crew->GetTotalWidth(*this) + SpacingBetweenEachTier;
      crew->Leader->UnloadPortrait();
    }
    crew->Owner()->SetLocalPosition(static_cast<float>(tier) * mWidthOfEachCrew, 0, 0);
    mCrews.push_back(crew);
  }
}

void CrewProgressionScreen::LoadCrew(int crew) {
  if (crew >= 0 && crew <= FinalCrew) Crew(crew)->Initialise(*this);
}

void CrewProgressionScreen::UnloadCrew(int crew) {
  if (crew >= 0 && crew <= FinalCrew) Crew(crew)->Uninitialise();
}

void CrewProgressionScreen::SetOffset(float offset, bool updateBackdrop) {
  if (updateBackdrop) {
    // Rounds down, not towards zero, so a strip pushed right of the edge gives -1. With crews 6
    // apart, a gap of 1 and offset -8, crew 1 is at the edge and the middle of the gap after it
    // lies at 12 - 0.5 - 8 = 3.5.
    const float crewAtEdge = std::floor(-offset / mWidthOfEachCrew);
    const float middleOfGap = (crewAtEdge + 1) * mWidthOfEachCrew - SpacingBetweenEachTier / 2 + offset;
    Backdrop->SetState(static_cast<int>(crewAtEdge), CenterLeft->Position().x + middleOfGap);
    Backdrop->SetScroll(offset);
  }
  Container->SetLocalPosition(CenterLeft->LocalPosition().x + offset, 0, 0);
  mOffset = offset;
}

float CrewProgressionScreen::StageWidth() const {
  constexpr float kMaxRatio = 1.5f;
  // A screen of 8 by 4.5 has a stage of 6.75, while one of 6 by 4.5 is used in full.
  return std::min(ScreenSizeInUnits().x, ScreenSizeInUnits().y * kMaxRatio);
}

// Whoever stands at an edge of it moves with that.
void CrewProgressionScreen::KeepToStage() {
  constexpr float kMiddle = 1;
  // When the stage grows from 6 to 6.75, each side moves out by 0.375; what stands less than 1
  // from the middle stays.
  const float outwards = (StageWidth() - std::exchange(mStageWidth, StageWidth())) / 2;
  const auto keep = [=](SceneObject* object) {
    const Vector3 place = object->Position();
    if (std::abs(place.x) < kMiddle) return;
    object->SetPosition(place + Vector3(place.x > 0 ? outwards : -outwards, 0, 0));
  };
  for (SceneObject* child : Owner()->Children())
    if (child != Container.Get() && !child->Get<ScreenAnchor>()) keep(child);
  // MakeLeaderGraphic builds him directly under this screen, where the loop finds him. Once he is
  // below Container it does not, so he is moved here, together with the story graphic.
  if (Agent && Agent->Owner()->IsBelow(Container)) {
    keep(Agent->Owner());
    keep(StoryGraphic->Owner());
  }
  for (Sprite* part : {FakeBackdrop, FakeBackdropTopBorder, FakeBackdropBottomBorder})
    part->SetWidth(ScreenSizeInUnits().x);
}

// ---- Pictures

Asset<Texture> CrewProgressionScreen::GetStoryGraphicTexture(const std::string& name) {
  const std::string path = "StoryGraphics/StoryGraphic_" + name;
  const Asset<Texture> texture = Texture::Load(path);
  if (!texture) LogError("failed to load \"{0}\"", path);
  return texture;
}

Ref<Sprite> CrewProgressionScreen::LoadStoryGraphic(const std::string& name) {
  StoryGraphic->Picture = GetStoryGraphicTexture(name);
  StoryGraphic->SetShown(static_cast<bool>(StoryGraphic->Picture));
  return StoryGraphic;
}

Ref<CrewLeaderGraphic> CrewProgressionScreen::MakeLeaderGraphic(const Asset<Texture>& texture,
                                                                const std::string& name) {
  const Ref graphic = EmptyLeaderGraphic->Build(Owner())->Get<CrewLeaderGraphic>();
  // Keeps what follows the last slash; without one, npos + 1 wraps to 0 and the whole name stays.
  if (texture) graphic->Owner()->SetName(texture->Name().substr(texture->Name().rfind('/') + 1));
  graphic->LoadPortrait(texture, this);
  graphic->SetName(name);
  // Has to come after LoadPortrait, which ends by setting the alpha to 1.
  graphic->SetAlpha(0);
  return graphic;
}

Ref<CrewLeaderGraphic> CrewProgressionScreen::CustomLeaderGraphic(const std::string& picture,
                                                                  const std::string& name) {
  return MakeLeaderGraphic(GetStoryGraphicTexture(picture), name);
}

void CrewProgressionScreen::LoadAgent() {
  Agent = MakeLeaderGraphic(Texture::Load("CharacterCards/advisors_agent"),
                            LocalisationManager::Translate("TEXT_NAME_AGENT"));
}

// ---- Buttons

void CrewProgressionScreen::ShowButton(DummyTextButton& button) {
  button.SetCurrentState(State::Active);
}

void CrewProgressionScreen::MoveButton(DummyTextButton& button, float worldX) {
  constexpr float kMargin = 0.12f;
  const Vector3 place = button.Owner()->Position();
  // Limits the right side only: on a screen 8 wide, a button of 1.5 gets no further than 3.13.
  const float furthest = (ScreenSizeInUnits().x - button.Width) / 2 - kMargin;
  button.Owner()->SetPosition({std::min(worldX, furthest), place.y, place.z});
}

// The race that was won may have opened a feature, which the home screen introduces.
static bool IsFeatureCarToBeIntroduced() {
  FeatureCarConfig* feature = FeatureCarController::GetCurrentFeatureCarConfig();
  const RaceEventData* event = RaceEventInfo::Instance().CurrentEvent;
  if (!feature || !event || feature->GetProfileData().SeenTutorial || feature->FeatureExpired() ||
      feature->TutorialUnlockEventID != event->EventID)
    return false;
  // A player who owns the car already, of a feature whose index is not 0, needs no introduction,
  // and the tutorial is marked as seen. Otherwise the flag stays false.
  const bool knowsIt =
      FeatureCarController::GetManufacturerFeatureIndex(feature) != 0 && Player().IsCarOwned(feature->Car);
  feature->GetProfileData().SeenTutorial = knowsIt;
  return !knowsIt;
}

void CrewProgressionScreen::OnNextPressed() {
  // This pops the screen, so what follows uses none of its members.
  Leave(StoryEnd::Back);
  if (IsFeatureCarToBeIntroduced()) VexaScreenManager::Instance()->PopToScreen(ScreenID::Home);
}

void CrewProgressionScreen::OnNextSpeechPressed() {
  ++mSpeechPresses;
  // Hidden at once, so the button must be shown again before it can count another press.
  NextSpeechButton->SetCurrentState(State::Hidden);
}

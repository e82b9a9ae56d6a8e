/*
 * Runs the menu over a paused race. Opening it hides the HUD's pause button, decides which choices
 * this kind of race allows and lays out the fuel icon; closing it shows the button again. Resuming
 * only undoes the pause. Restarting and quitting end the current run, so both set mIsRaceGivenUp,
 * after which further presses of either do nothing.
 */
#include "race_scene/race/pause_screen.h"

#include "audio/audio_manager.h"
#include "data/currency_database.h"
#include "economy/fuel_manager.h"
#include "engine/kit/sprite.h"
#include "engine/kit/text_sprite.h"
#include "engine/object/world.h"
#include "handover/frontend.h"
#include "handover/guidance.h"
#include "handover/race.h"
#include "platform/android_specific.h"
#include "profile/player_profile.h"
#include "race/race_event_info.h"
#include "race/race_results_tracker.h"
#include "race_scene/race/pause_game.h"
#include "race_scene/race/race_controller.h"
#include "social/vexa_video_capture.h"
#include "ui/controls/dummy_text_button.h"
#include "ui/controls/runtime_button.h"
#include "ui/input/key_mappings.h"
#include "ui/popups/pop_up_manager.h"
#include "ui/stack/screens/shop_screens.h"
#include "ui/stack/vexa_screen_manager.h"

COMPONENT(PauseScreen)

using ControlState = BaseRuntimeControl::State;

static RaceStateEnum StateOfRace() {
  const Ref race = RaceController::IfThere();
  return race ? race->Machine().currentId() : RaceStateEnum::base_dont_use_this;
}

void PauseScreen::OnActivate(bool) {
  // The button may be missing, which is why ShowPauseButton tests for it.
  mPauseButton = World::Find("Pause");
  ShowPauseButton(false);
  for (DummyTextButton* button : {ResumeButton, RestartButton, QuitButton}) {
    button->ForceAwake();
    button->Runtime()->EnableFeatureCreepFridayHack();
  }
  Handover::OverlayMustGo();
  OfferButtons();
  LayOutFuelIcon();
  // Called here as well as in OnFrame, so that a click before the first frame is caught too.
  MindClickToFront();
}

void PauseScreen::OnDeactivate() {
  ShowPauseButton(true);
}

void PauseScreen::ShowPauseButton(bool show) const {
  if (mPauseButton) mPauseButton->SetActive(show);
}

void PauseScreen::OfferButtons() {
  const RaceEventInfo& race = RaceEventInfo::Instance();
  if (Ask::IsInLesson() || Ask::CurrentObjective() == ObjectiveEnum::FirstCrewRace || race.IsOnlineEvent()) {
    for (DummyTextButton* button : {RestartButton, QuitButton}) {
      button->SetCurrentState(ControlState::Hidden);
      button->Owner()->SetActive(false);
    }
    SceneObject& resume = *ResumeButton->Owner();
    // Resume moves halfway to where restart stood: from a height of 0.4, with restart at 0, it
    // lands at 0.2. These are local positions, so the sum counts on both having the same parent.
    resume.SetLocalPosition((resume.LocalPosition() + RestartButton->Owner()->LocalPosition()) * 0.5f);
    return;
  }
  // With only one try he can neither restart nor quit. In other races he can quit in any state,
  // but restart only in the race state itself.
  const bool hasOneTry = race.IsHighStakesEvent() || race.IsDailyBattleEvent();
  const bool canRestart = !hasOneTry && StateOfRace() == RaceStateEnum::race;
  RestartButton->SetCurrentState(canRestart ? ControlState::Active : ControlState::Disabled);
  QuitButton->SetCurrentState(hasOneTry ? ControlState::Disabled : ControlState::Active);
  PetrolPump->Tint.A = canRestart ? 1 : 0.35f;
}

// Icon and word stand in the middle together.
void PauseScreen::LayOutFuelIcon() {
  constexpr float kGap = 0.07f;
  TextSprite* word = RestartButton->GetTextSprite();
  if (!word) return;
  if (RaceEventInfo::Instance().IsTestRun) return PetrolPump->Owner()->SetActive(false);
  // With an icon 0.2 wide and a word 0.5 wide, half is 0.385. The icon then goes to -0.395 and the
  // word's holder to 0.135.
  const float half = (PetrolPump->Width() + word->Width() + kGap) / 2;
  PetrolPump->Owner()->SetLocalPosition(-0.01f - half, 0, -0.1f);
  // The button puts its word back whenever it is pressed, so what holds the word is moved.
  auto* holder = new SceneObject("Word", word->Owner()->Parent());
  word->Owner()->SetParent(holder, false);
  holder->SetLocalPosition(half - word->Width() / 2, 0, 0);
}

// The click that brings the window to the front acts as any other, but these two would give the race up unasked. It may
// come some frames after the window is there.
void PauseScreen::MindClickToFront() {
  constexpr int kFramesUntilItHasCome = 10;
  // The count is set again in each frame in which the window isn't in front. The same call uses
  // one up, so nine more frames are guarded once it is.
  if (!AndroidSpecific::IsInFront()) mFramesToMind = kFramesUntilItHasCome;
  if (mFramesToMind == 0) return;
  --mFramesToMind;
  for (DummyTextButton* button : {RestartButton, QuitButton}) button->Runtime()->UIButton()->LetGo();
}

void PauseScreen::OnFrame() {
  MindClickToFront();
  const Ref keys = KeyMappings::IfThere();
  // The key press that opened this screen may still count in the first update, and would close it
  // at once.
  if (!mFirstUpdate && keys && keys->GetKeyDown(KeyMappings::Action::PAUSE)) PauseGame::UnPause();
  // A race that has ended needs no pause, so the menu then resumes by itself.
  if (Handover::Pause.isGamePaused && StateOfRace() >= RaceStateEnum::end) OnResumeButton();
}

// A press acts a frame later. If he has been asked by then whether he quits, the race stands still.
void PauseScreen::OnResumeButton() {
  if (PopUpManager::HasPopUp()) return;
  ShowPauseButton(true);
  PauseGame::UnPause();
}

void PauseScreen::OnRestartButton() {
  const RaceEventInfo& race = RaceEventInfo::Instance();
  if (mIsRaceGivenUp || race.IsTestRun || race.IsOnlineEvent()) return;
  // The test itself spends the fuel. If there is too little, mIsRaceGivenUp stays unset, and he
  // can still choose again after the popup.
  if (!FuelManager::Instance().SpendFuel(CurrencyDatabase::FuelCostForEvent(race.CurrentEvent))) {
    PopUp popUp = PopUp::Named("Race/NoFuelToRestart");
    popUp.ConfirmAction = {this, &PauseScreen::GoGetFuel};
    PopUpManager::Instance()->TryShowPopUp(popUp);
    return;
  }
  // Set once the fuel is paid, so that a second press can't pay again.
  mIsRaceGivenUp = true;
  ShowPauseButton(true);
  RaceController::Instance()->ResetRace();
}

void PauseScreen::GoGetFuel() {
  VexaScreenManager::ScreenToPushWhenInFrontend = ScreenID::GetMoreFuel;
  LeaveRace();
}

void PauseScreen::OnQuitButton() {
  if (mIsRaceGivenUp) return;
  RaceController::Instance()->GiveUp();
  LeaveRace();
  // The player's result becomes a blank one, in place of whatever stood there.
  RaceResultsTracker::SetYou(std::make_shared<RaceResultsData>());
}

void PauseScreen::LeaveRace() {
  // Quitting and going for fuel both pass here, so after either one restart and quit are dead.
  mIsRaceGivenUp = true;
  VexaVideoCapture::StopRecordingAndDiscard();
  RaceController::Instance()->BackToFrontend();
  AudioManager::Instance()->StartMainMusic();
}

/*
 * Reads the story by waiting for whichever button the crew screen offers, noting the speeches, and
 * tapping it until the screen is gone. GetThrough builds on that and also deals with the two
 * screens that may follow. The rematch answers go their own way, through AnswerRematch. Each step
 * reports failure by returning false, so a caller can stop at once.
 */
#include "support/played_story.h"

#include "screens/story/crew_leader_graphic.h"
#include "screens/story/crew_progression_screen.h"
#include "ui/controls/dummy_text_button.h"
#include "ui/controls/runtime_button.h"
#include "ui/stack/screens/career_screens.h"
#include "ui/stack/screens/system_screens.h"

// Null while there is none.
static DummyTextButton* OfferedButton() {
  const Ref screen = CrewProgressionScreen::IfThere();
  if (!screen) return nullptr;
  for (DummyTextButton* button : {screen->RaceButton, screen->NextButton, screen->NextSpeechButton})
    if (button->Runtime()->CurrentState() == BaseRuntimeControl::State::Active) return button;
  return nullptr;
}

bool PlayedStory::WaitForButton() {
  constexpr int kLongerThanTheIntroduction = 40 * 60;
  // A story that has closed ends the wait as well, so its end doesn't cost the whole 2400.
  mGame.StepUntil([] { return !CrewProgressionScreen::IfThere() || OfferedButton(); },
                  kLongerThanTheIntroduction);
  if (!OfferedButton()) return false;
  mGame.Wait(0.7f);
  return true;
}

void PlayedStory::PressButton() {
  // The speeches are collected before the tap, since the tap may replace them.
  for (CrewLeaderGraphic* speaker :
       CrewProgressionScreen::Instance()->Owner()->GetAllBelow<CrewLeaderGraphic>())
    if (!speaker->Speech().empty()) Heard.push_back(speaker->Speech());
  mGame.Tap(OfferedButton()->Owner()->Name());
}

bool PlayedStory::ReadToTheEnd() {
  constexpr int kMoreThanTheEndingHas = 30;
  for (int presses = 0; presses < kMoreThanTheEndingHas && WaitForButton(); ++presses) PressButton();
  // Running out of presses or of patience leaves the screen up, and so gives false.
  return !CrewProgressionScreen::IfThere();
}

bool PlayedStory::GetThrough() {
  if (!ReadToTheEnd()) return false;
  if (PlayedGame::CurrentScreen() == ScreenID::TierUnlocked) mGame.Tap("ContinueButton");
  return PlayedGame::CurrentScreen() != ScreenID::HighStakesChallenge || DeclineRematch();
}

bool PlayedStory::AcceptRematch() {
  return AnswerRematch("BlueButton");
}

bool PlayedStory::DeclineRematch() {
  return AnswerRematch("BlackButton");
}

// The agent asks whether he is sure.
bool PlayedStory::AnswerRematch(const char* button) {
  if (!mGame.Reach(ScreenID::HighStakesChallenge)) return false;
  mGame.Tap(button);
  if (!mGame.Reach(ScreenID::PopUp)) return false;
  mGame.Tap(button);
  return PlayedGame::CurrentScreen() != ScreenID::PopUp;
}

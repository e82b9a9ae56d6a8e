/*
 * Takes the player through the rewards after a race and on to the frontend or into another try.
 * Skip comes first in both ways out, since it brings the show to its end and deals with a new
 * level; then a tile is pressed and any advice declined. A new level can cover the rewards before
 * the show or after it, so it is looked for twice.
 */
#include "support/played_results.h"

#include "handover/frontend.h"
#include "screens/results/level_up_screen.h"
#include "support/on_screen.h"
#include "support/played_race.h"
#include "ui/cameras/gui_camera.h"
#include "ui/lists/basic_menu_list_item.h"
#include "ui/stack/screens/career_screens.h"
#include "ui/stack/screens/system_screens.h"
#include "ui/stack/vexa_screen_manager.h"

bool PlayedResults::Skip() {
  if (!CelebrateNewLevel() || !mGame.Reach(ScreenID::RaceRewards)) return false;
  if (HasPopUp()) mGame.CloseNotices();
  mGame.Tap("Anywhere");
  mGame.Wait(0.5f);  // the top bar counts, and may find a new level
  return CelebrateNewLevel() && mGame.Reach(ScreenID::RaceRewards) &&
         RaceRewardScreen::Instance()->IsFinished();
}

// If there is one.
bool PlayedResults::CelebrateNewLevel() {
  const auto* levelUp = dynamic_cast<LevelUpScreen*>(VexaScreenManager::Instance()->ActiveScreen());
  if (!levelUp) return true;
  // Return is pressed only when the celebration has finished by itself.
  if (!mGame.StepUntil([=] { return levelUp->CurrentState() == LevelUpScreen::LevelUpState::Finished; }))
    return false;
  mGame.Press("Return");
  return true;
}

bool PlayedResults::LeaveForFrontend() {
  if (!Skip()) return false;
  PressTile(Tile::Next);
  DeclineAdvice();
  // First the race must be gone and the frontend's scene current, then the loading over and a real
  // screen up.
  return PlayedRace(mGame).ReachFrontend() && mGame.StepUntil([] {
    return !Ask::IsShowingLoading() && PlayedGame::CurrentScreen() != ScreenID::Dummy;
  });
}

bool PlayedResults::Restart() {
  if (!Skip()) return false;
  PressTile(Tile::Restart);
  DeclineAdvice();
  // The race just driven stands at its end or later, so an earlier state means that a new one has
  // begun.
  return mGame.StepUntil([] { return PlayedRace::State() < RaceStateEnum::end; });
}

void PlayedResults::DeclineAdvice() {
  // No popup is no failure: he goes on without waiting for one.
  if (PlayedGame::CurrentScreen() == ScreenID::RaceRewards && HasPopUp() && mGame.ReachPopUp())
    mGame.Cancel();
}

void PlayedResults::PressTile(Tile tile) {
  const Vector2 place = GUICamera::Instance()->WorldToScreenSpace(
      RaceRewardScreen::Instance()->Tile(tile)->Owner()->Position());
  // Tap gets a place here instead of a name, such as "640,360".
  mGame.Tap(Format("{0},{1}", RoundToInt(place.x), RoundToInt(place.y)));
}

bool PlayedResults::IsOffered(Tile tile) {
  return !RaceRewardScreen::Instance()->Tile(tile)->IsThisGreyedOut();
}

/*
 * Shows the board of the most recent active season; the base class fetches and builds the rows,
 * and the hooks here dress the screen around them. Activation hides the list, then asks for the
 * board only if the season has a title and the screen is newly opened. PrePopulatedLeaderboard
 * brings the list back, while each failure raises a pop-up whose dismissal leaves the screen.
 */
#include "screens/online/ranking/leaderboards_screen.h"

#include "core/scene/scene_object_helper.h"
#include "engine/kit/screen_anchor.h"
#include "engine/kit/sprite.h"
#include "engine/kit/text_sprite.h"
#include "offers/pop_up_database.h"
#include "online/seasons/season_server_database.h"
#include "online/seasons/season_utilities.h"
#include "texts/localisation_manager.h"
#include "ui/lists/vertical_list.h"
#include "ui/stack/screens/garage_screens.h"
#include "ui/stack/vexa_screen_manager.h"

COMPONENT(LeaderboardsScreen)

int LeaderboardsScreen::GetLeaderboardID() const {
  return SeasonServerDatabase::GetMostRecentActiveSeasonLeaderboardID();
}

// Without a request, the next frame shows what the last one has brought.
void LeaderboardsScreen::OnActivate(bool alreadyOnStack) {
  constexpr int kNoSeason = -1;
  constexpr float kRoomForTitle = 3.3f;
  LeaderboardScreenBase::OnActivate(alreadyOnStack);
  const int id = GetLeaderboardID();
  LeaderboardTitleText->Text = id == DUMMY_DATA_LEADERBOARDID ? "DUMMY DATA LEADERBOARD" : TitleOf(id);
  LocalisationManager::AdjustText(*LeaderboardTitleText, kRoomForTitle);
  // Stays hidden until PrePopulatedLeaderboard, so an empty or old list isn't seen while the
  // request runs.
  PlayerList().Owner()->SetActive(false);
  if (id == kNoSeason) return;
  if (LeaderboardTitleText->Text.empty())
    SeasonUtilities::ShowDataOutOfDatePopUp({this, &LeaderboardsScreen::OnDataOutOfDatePopUpDismissed});
  else if (!alreadyOnStack)
    RequestLeaderboard(true);
}

void LeaderboardsScreen::OnFrame() {
  BackBar->SetWidth(ScreenSizeInUnits().x);
  MoveBackground();
}

// It follows the list, more slowly, and also where that is pulled beyond its ends.
void LeaderboardsScreen::MoveBackground() {
  const VerticalList& list = PlayerList();
  const float seen = list.Size().y, beyond = 0.4f * seen;
  // The way includes the pull at both ends. A list of 30 with 10 in view gives 4 beyond and a way
  // of 28: offset 0 lies at 4/28, offset 20 at 24/28, and only a pull of 4 reaches 0 or 1. The max
  // keeps a short list from making the way smaller than the two pulls.
  const float way = std::max(list.TotalHeightOfAllItems(), seen) - seen + 2 * beyond;
  SceneObjectHelper::SetLocalY(
      BackgroundSprite->Owner(),
      (BackgroundSprite->Height() - ScreenSizeInUnits().y) * Clamp01((beyond + list.Offset()) / way));
}

void LeaderboardsScreen::PrePopulatedLeaderboard() {
  LoadingInfo->SetActive(false);
  PlayerList().Owner()->SetActive(true);
}

void LeaderboardsScreen::OnLeaderboardError() {
  LoadingInfo->SetActive(false);
  PopUpDatabase::Common.ShowLeaderboardErrorPopup({this, &LeaderboardsScreen::OnConfirmError},
                                                  "TEXT_BUTTON_OK");
}

void LeaderboardsScreen::OnLeaderboardDoesNotExistForLeaderboardIDError() {
  SeasonUtilities::ShowSeasonEndedPopUp({this, &LeaderboardsScreen::OnConfirmError});
}

void LeaderboardsScreen::OnConfirmError() {
  VexaScreenManager::Instance()->PopScreen();
}

// Goes back to the workshop, not just one screen as OnConfirmError does.
void LeaderboardsScreen::OnDataOutOfDatePopUpDismissed() {
  VexaScreenManager::Instance()->PopToScreen(ScreenID::Workshop);
}

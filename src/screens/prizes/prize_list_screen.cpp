/*
 * Shows the prize cars as tiles on pages that scroll sideways, and opens the pieces screen for the
 * one picked. PopulateItemLists sorts the cars and lays them out so that a car's index in the
 * sorted list is also its index in mTiles; mCars is then the first empty tile. Mouse, arrow keys
 * and page changes all meet in mChosen, which OnItemClick uses when no tile was tapped. The choice
 * travels to the next screen through Handover::Prizes.
 */
#include "screens/prizes/prize_list_screen.h"

#include "audio/audio_event.h"
#include "audio/audio_manager.h"
#include "cars/car_database.h"
#include "core/metrics_log.h"
#include "core/scene/scene_object_helper.h"
#include "economy/arrival_manager.h"
#include "engine/app/screen.h"
#include "engine/kit/text_sprite.h"
#include "guidance/objective_manager.h"
#include "handover/prizes.h"
#include "offers/pop_up_database.h"
#include "profile/player_profile.h"
#include "profile/topics/player_seen.h"
#include "screens/prizes/prize_page_list_item.h"
#include "ui/cameras/gui_camera.h"
#include "ui/input/desk_keys.h"
#include "ui/lists/horizontal_list.h"
#include "ui/popups/bubble_manager.h"
#include "ui/popups/bubble_message.h"
#include "ui/stack/screens/garage_screens.h"
#include "ui/stack/screens/prizes_screens.h"
#include "ui/stack/vexa_screen_manager.h"
#include "widgets/bars/common_ui.h"
#include "widgets/panels/pips_element.h"

COMPONENT(PrizeListScreen)

static constexpr int kOnPage = PrizePageListItem::NUM_PRIZES_ON_PAGE;

void PrizeListScreen::OnActivate(bool alreadyOnStack) {
  Title->Text = ToUpper(LocalisationManager::Translate("TEXT_PRIZE_GALLERY_TITLE"));
  // Comes before the base class is activated, because PopulateItemLists takes the size of its
  // pages from the list.
  FitListToScreen();
  ExplainGallery();
  VexaCarouselScreen::OnActivate(alreadyOnStack);
  Screen::Resized.Add(this, &PrizeListScreen::OnScreenResize);
}

void PrizeListScreen::OnDeactivate() {
  // With no tiles and no bubble, OnFrame has nothing left to touch.
  mTiles.clear();
  mBubble = nullptr;
  VexaCarouselScreen::OnDeactivate();
  BubbleManager::Instance()->KillAllMessages();
  if (PlayerProfile::Active()) Player().UpdateCurrentPhysicsSetup();
}

void PrizeListScreen::RequestBackup() {
  if (!ObjectiveManager::Instance()->GarageCanLeaveScreen()) return;
  // After the first visit's tutorial the way back leads to the workshop, not to the screen before.
  if (mIsOnScreenDueToTutorial) return VexaScreenManager::Instance()->LeaveForWorkshop();
  VexaCarouselScreen::RequestBackup();
}

// ---- The pages

void PrizeListScreen::FitListToScreen() {
  constexpr float kRoomForPips = 0.3f;
  const float bar = CommonUI::Instance()->NavBar()->GetHeight();
  BaseList& list = *CarouselList();
  list.DesiredMenuItemWidth = GUICamera::ScreenWorldWidth();
  list.Height = GUICamera::ScreenWorldHeight() - kRoomForPips - bar;
  // With a bar 0.5 high, the list loses 0.8 of the screen's height and its centre goes to -0.1 +
  // 0.15 = 0.05.
  SceneObjectHelper::SetLocalY(list.Owner(), (kRoomForPips - bar) / 2 + 0.15f);
}

void PrizeListScreen::OnScreenResize() {
  VexaScreenManager::Instance()->ScreenStackHasChanged(true);
}

std::vector<std::string> PrizeListScreen::SortedCars() {
  const auto rank = [](const std::string& key) {
    // Pairs compare by group, then by number: the fifth owned car is (0, 4), one on order (1, 0),
    // another with index 320 (2, 320). The order is tested first, so a car on order never ranks as
    // owned. Equal ranks keep the profile's order, as the sort is stable.
    if (ArrivalManager::Instance().isCarOnOrder(key)) return std::pair(1, 0);
    const auto owned = std::ranges::find(Player().CarsOwned, Player().GetCarFromID(key));
    if (owned != Player().CarsOwned.end())
      return std::pair(0, static_cast<int>(owned - Player().CarsOwned.begin()));
    return std::pair(2, CarDatabase::Instance().GetCar(key)->BasePerformanceIndex);
  };
  std::vector<std::string> cars;
  // Cars that the database lacks are left out here, since the ranking reads the database entry
  // without a test.
  for (const MultiplayerCarPrize* prize : Player().GetPartiallyWonMultiplayerCars())
    if (CarDatabase::Instance().GetCar(prize->CarDBKey, true)) cars.push_back(prize->CarDBKey);
  std::ranges::stable_sort(cars, {}, rank);
  return cars;
}

// Without a car there is one page of empty places.
void PrizeListScreen::PopulateItemLists() {
  VexaCarouselScreen::PopulateItemLists();
  BaseList& list = *CarouselList();
  const std::vector<std::string> cars = SortedCars();
  mCars = static_cast<int>(cars.size());
  // Four cars give pages that start at 0 and 3, so six tiles with two empty. Each page gets all
  // the remaining cars and uses the first three.
  for (size_t first = 0; first == 0 || first < cars.size(); first += kOnPage) {
    const Ref page = ListItemTemplate()->Build(list.Owner())->Get<PrizePageListItem>();
    page->Create(std::span(cars).subspan(first), {list.ItemWidth(), list.Height});
    for (size_t i = 0; i < kOnPage; ++i) mTiles.emplace_back(page->GetPrizeItem(i));
    AddListItem(0, page);
  }
  MarkAllItemsAddedToCarousels();
  Pips->SetNumPips(list.NumItems());
  Pips->SetActivePip(0);
  Pips->Owner()->SetActive(list.NumItems() > 1);
}

void PrizeListScreen::SelectedItemChanged(ListItem*) {
  const int page = GetHorizontalList()->SelectedIndex();
  Pips->SetActivePip(page);
  // A page turned by hand moves the choice to its first tile. After an arrow key mChosen is
  // already on the new page and stays.
  if (mChosen / kOnPage != page) mChosen = page * kOnPage;
}

// ---- Choosing a car

void PrizeListScreen::OnFrame() {
  if (!mTiles.empty() && CarouselList()->AcceptsInput()) FollowMouseAndKeys();
  if (mBubble) mBubble->GetParentTransform()->SetPosition(BubblePosition());
}

// The arrows go from tile to tile, and the pages follow.
void PrizeListScreen::FollowMouseAndKeys() {
  const auto found = std::ranges::find_if(mTiles, [](const auto& tile) { return tile->IsUnderMouse(); });
  const int underMouse = found == mTiles.end() ? -1 : static_cast<int>(found - mTiles.begin());
  // Only a change of the tile under the mouse counts. Otherwise a mouse at rest on tile 1 would
  // take the choice back each time a key moved it to 2.
  if (std::exchange(mUnderMouse, underMouse) != underMouse && underMouse >= 0) mChosen = underMouse;
  if (const int step = DeskKeys::TakeAcross(); step != 0 && mCars > 0) {
    mChosen = std::clamp(mChosen + step, 0, mCars - 1);
    GetHorizontalList()->SetSelectedIndex(mChosen / kOnPage);
  }
  for (int i = 0; i < mCars; ++i) mTiles[static_cast<size_t>(i)]->SetHighlighted(i == mChosen);
}

void PrizeListScreen::OnItemClick(ListItem* item) {
  const SinglePrizeListItem* tile = item->Get<PrizePageListItem>()->TappedPrize();
  if (!tile) tile = mTiles.at(static_cast<size_t>(mChosen));
  if (tile->IsNull()) return;
  AudioManager::PlaySound(AudioEvent::Frontend_Forward);
  // Must be queued before the push: the pieces screen goes to the car at the front of this queue.
  Handover::Prizes.GoToPrizes.push_back(tile->Key());
  VexaScreenManager::Instance()->PushScreen(ScreenID::PrizePieceGive);
}

// ---- Help

void PrizeListScreen::ExplainGallery() {
  // Marked as seen at once, so the tutorial comes a single time. Later visits show a popup only if
  // there are no cars.
  mIsOnScreenDueToTutorial = !std::exchange(Player().Seen().MultiplayerTutorial_PrizeScreenCompleted, true);
  if (!mIsOnScreenDueToTutorial && !Player().GetPartiallyWonMultiplayerCars().empty()) return;
  PopUpDatabase::Common.ShowStargazerPopup("TEXT_POPUPS_MULTIPLAYER_TUTORIAL_PRIZE_LIST_TITLE",
                                           mIsOnScreenDueToTutorial
                                               ? "TEXT_POPUPS_MULTIPLAYER_TUTORIAL_PRIZE_LIST_BODY"
                                               : "TEXT_PRIZE_GALLERY_EMPTY",
                                           {this, &PrizeListScreen::OnTutorialPopupDismissed});
}

void PrizeListScreen::OnTutorialPopupDismissed() {
  constexpr float kWidest = 1.1f;
  Log::AnEvent(Events::PrizeGalleryShown);
  // Three cars fill three tiles, so there is no bubble; four leave index 4 free. This also returns
  // if the tiles have been cleared meanwhile.
  if (mCars >= std::ssize(mTiles)) return;  // there is no empty place to point at
  mBubble = BubbleManager::Instance()->ShowMessage("TEXT_TUTORIAL_MESSAGE_PRIZE_LIST_EMPTY_SPACE", false,
                                                   BubblePosition(), false, 0.5f, 0.16f, kWidest);
}

// Needs mCars < mTiles.size(). OnFrame asks again each frame, so the bubble stays with its tile
// while the pages move.
Vector3 PrizeListScreen::BubblePosition() const {
  const SceneObject& firstEmpty = *mTiles.at(static_cast<size_t>(mCars))->Owner();
  return SceneObjectHelper::To2DP(firstEmpty.Position() + emptySpaceTutorialBubbleOffset);
}

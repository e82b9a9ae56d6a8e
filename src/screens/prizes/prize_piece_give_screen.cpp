/*
 * Shows the photos of the prize cars, reveals new pieces car by car, then lets the player browse
 * and buy the rest. BuildPhotos loads the photos and starts DoAnimationTimeline, which takes one
 * car at a time from the queue in Handover::Prizes; OnFrame calls it again when a photo reports
 * that its animation is over. An empty queue opens browsing. A purchase puts its car in the queue
 * and goes the same way. SetBrowsing is the one switch between the two states, and mPhotos keeps
 * the order of the list's items.
 */
#include "screens/prizes/prize_piece_give_screen.h"

#include "audio/audio_event.h"
#include "audio/audio_manager.h"
#include "cars/car_database.h"
#include "economy/currency_utils.h"
#include "economy/rp_bonus_manager.h"
#include "engine/base/lists.h"
#include "engine/base/random.h"
#include "engine/kit/sprite.h"
#include "engine/kit/text_sprite.h"
#include "handover/prizes.h"
#include "metrics/log_later.h"
#include "offers/pop_up_database.h"
#include "offers/purchase.h"
#include "profile/player_profile.h"
#include "profile/topics/player_seen.h"
#include "race_scene/race/race_controller.h"
#include "screens/prizes/photos/blockeriser.h"
#include "social/screenshot_capture.h"
#include "social/social_controller.h"
#include "ui/backgrounds/tiled_background.h"
#include "ui/controls/dummy_text_button.h"
#include "ui/input/touch_manager.h"
#include "ui/lists/horizontal_list.h"
#include "ui/stack/screens/career_screens.h"
#include "ui/stack/screens/garage_screens.h"
#include "ui/stack/screens/prizes_screens.h"
#include "ui/stack/vexa_screen_manager.h"
#include "ui/timelines/tween.h"
#include "widgets/bars/common_ui.h"
#include "widgets/panels/pips_element.h"

COMPONENT(PrizePieceGiveScreen)

namespace {

// Those that he is collecting, and those that he has completed without seeing it yet.
std::vector<MultiplayerCarPrize*> PrizesWithPhotos() {
  std::vector<MultiplayerCarPrize*> prizes = Player().GetPartiallyWonMultiplayerCars();
  std::ranges::copy(Player().GetFullyWonMultiplayerCars(), std::back_inserter(prizes));
  std::erase_if(prizes, [](const MultiplayerCarPrize* prize) {
    // A complete car with 10 pieces stays only while some are still marked as awarded; with none
    // the limit is 9 and it drops out.
    const int most = prize->PiecesAwarded > 0 ? CarPiece::kCount : CarPiece::kCount - 1;
    return prize->NumPiecesWon() > most || !CarDatabase::Instance().GetCar(prize->CarDBKey, true);
  });
  return prizes;
}

// Only the field of the photo's own currency is filled in, so the price is never asked in both.
ItemCost CostToComplete(const Blockeriser& photo) {
  return photo.CostType == CostType::GOLD ? ItemCost{.GoldCost = photo.CostToComplete}
                                          : ItemCost{.CashCost = photo.CostToComplete};
}

}  // namespace

void PrizePieceGiveScreen::OnActivate(bool alreadyOnStack) {
  TouchManager::Instance()->SetGesturesEnabled(true);
  ShowTexts();
  SocialController::OnGivenSocialReward.Add(this, &PrizePieceGiveScreen::SetShareButtonString);
  // The buttons go away while a screenshot poses, and come back after it.
  ScreenshotCapture::Poses.Add({this, [this](bool poses) { CarRevealedButtons->SetActive(!poses); }});
  VexaCarouselScreen::OnActivate(alreadyOnStack);
  SetBrowsing(false);
  ShowRewardText(false);
  StartRoutine(BuildPhotos());
}

void PrizePieceGiveScreen::OnDeactivate() {
  // Must come before the photos are cleared: BuildPhotos waits over many frames with an index into
  // mPhotos.
  StopAllRoutines();
  mPhotos.clear();
  VexaCarouselScreen::OnDeactivate();
  if (PlayerProfile::Active()) Player().UpdateCurrentPhysicsSetup();
  // SetBrowsing(false) may have disabled the bar, which other screens share.
  CommonUI::Instance()->NavBar()->EnableAllButtonOperability();
}

// Pieces that he leaves before they have landed come again. A car that they complete would not: he collects it first.
void PrizePieceGiveScreen::OnAndroidBackButton() {
  const Blockeriser* photo = SelectedPhoto();
  // Without a photo, or while the selected one is still loading, he may leave.
  if (!mIsBrowsing && photo && photo->IsLoaded && photo->PiecesRemainingForUnlock() == 0) return;
  AudioManager::PlaySound(AudioEvent::Frontend_Back);
  RequestBackup();
}

void PrizePieceGiveScreen::ShowTexts() {
  CongratulationsTitle->Text = LocalisationManager::Translate("TEXT_CAR_REWARD_CONGRATULATIONS_TITLE");
  UnlockNowText->Text = LocalisationManager::Translate("TEXT_CAR_REWARD_UNLOCK_NOW");
  NoCarsText->Text = LocalisationManager::Translate("TEXT_NO_CAR_PRIZES");
  SetShareButtonString();
}

void PrizePieceGiveScreen::SetShareButtonString() {
  ShareButton->SetText("TEXT_MENU_ICON_SHARE", false, true);
}

// ---- The photos

void PrizePieceGiveScreen::PopulateItemLists() {
  VexaCarouselScreen::PopulateItemLists();
  std::vector<std::string>& queue = Handover::Prizes.GoToPrizes;
  for (const MultiplayerCarPrize* prize : PrizesWithPhotos()) {
    // A car tapped in the gallery may be queued already. The test keeps its place in front and
    // saves it from being revealed twice.
    if (prize->PiecesAwarded > 0 && !IsAmong(prize->CarDBKey, queue)) queue.push_back(prize->CarDBKey);
    Blockeriser* photo =
        mPhotos.emplace_back(ListItemTemplate()->Build(CarouselList()->Owner())->Get<Blockeriser>());
    photo->PrizeCarID = prize->CarDBKey;
    AddListItem(0, photo);
  }
  NoCars->SetActive(mPhotos.empty());
  CarName->Owner()->SetActive(!mPhotos.empty());
  // SelectedPhoto gives null from here on, and the pips and the selection are left alone.
  if (mPhotos.empty()) return;
  Pips->SetNumPips(static_cast<int>(mPhotos.size()));
  GetHorizontalList()->SetSelectedIndex(0);
  MarkAllItemsAddedToCarousels();
  RandomisePhotoRotations();
}

void PrizePieceGiveScreen::RandomisePhotoRotations() {
  for (size_t i = 0; i < mPhotos.size(); ++i)
    mPhotos[i]->Owner()->SetLocalEuler(
        {0, 0, i % 2 == 0 ? GameRandom().Range(-2.0f, 0.0f) : GameRandom().Range(0.0f, 3.0f)});
}

Routine PrizePieceGiveScreen::BuildPhotos() {
  co_await NextFrame();  // the bar has shown its way back, as for every new screen
  SetBrowsing(false);
  // One photo is loaded at a time, and the timeline starts only after the last, so it can go to
  // any car. With no photos it opens browsing straight away.
  for (size_t i = 0; i < mPhotos.size(); ++i) {
    mPhotos[i]->SetUpPrizePhoto(mPhotos[i]->PrizeCarID);
    co_await Until{[this, i] { return mPhotos[i]->IsLoaded; }};
  }
  VexaScreenManager::Instance()->GetTiledBackground()->StartFadeOut(0.5f);
  DoAnimationTimeline();
}

// The selected index serves for mPhotos as well, because PopulateItemLists adds to both in the
// same loop. Null if there are no photos.
Blockeriser* PrizePieceGiveScreen::SelectedPhoto() const {
  return mPhotos.empty() ? nullptr : mPhotos[static_cast<size_t>(GetHorizontalList()->SelectedIndex())].Get();
}

void PrizePieceGiveScreen::SelectedItemChanged(ListItem* item) {
  // The first selection has no predecessor and makes no sound, nor does selecting the same item
  // again.
  const Ref<ListItem> previous = std::exchange(mPreviousSelectedItem, item);
  if (previous && previous != item) AudioManager::PlaySound(AudioEvent::Frontend_MapScroll);
  if (mPhotos.empty()) return;
  CarName->Text = ToUpper(CarDatabase::Instance().GetCarNiceName(SelectedPhoto()->PrizeCarID));
  Pips->SetActivePip(GetHorizontalList()->SelectedIndex());
  UpdateCarUnlockPane();
}

void PrizePieceGiveScreen::OnFrame() {
  constexpr float kWallsPace = 0.6f;  // of the photos'
  if (Blockeriser* photo = SelectedPhoto()) {
    // The flag is taken and cleared in one step, so that each finished reveal moves the queue on
    // once.
    if (std::exchange(photo->HasAnimationCompleted, false)) DoAnimationTimeline();
    Background->Window.X = -mPhotos[0]->Owner()->Position().x * kWallsPace * kPixelsPerUnit;
    // Measured against its own width, the overlay moves half as far as the background. If it is
    // 400 wide and the background 800, its window moves a quarter as far.
    Overlay->Window.X = Background->Window.X / 2 * Overlay->Window.Width / Background->Window.Width;
  }
  const HorizontalList& list = *GetHorizontalList();
  LeftArrow->SetActive(mIsBrowsing && list.SelectedIndex() > 0);
  RightArrow->SetActive(mIsBrowsing && list.SelectedIndex() < list.MaxIndex());
}

// ---- Revealing them, one after the other

void PrizePieceGiveScreen::DoAnimationTimeline() {
  // With a queue of A, X, B, where X has no photo, the first call reveals A, the second drops X
  // and reveals B, and the third opens browsing. Each entry is erased before its photo is tested,
  // so one without a photo cannot hold the loop.
  for (Blockeriser* photo : mPhotos) photo->StopAnimation();
  for (std::vector<std::string>& queue = Handover::Prizes.GoToPrizes; !queue.empty();) {
    const auto photo =
        std::ranges::find(mPhotos, queue.front(), [](const auto& one) { return one->PrizeCarID; });
    queue.erase(queue.begin());
    if (photo == mPhotos.end()) continue;
    // The selection must be made before the reveal, as RevealCarButtons names the selected car.
    GetHorizontalList()->SetSelectedIndex(static_cast<int>(photo - mPhotos.begin()));
    return RevealPhoto(**photo);
  }
  SetBrowsing(true);
  if (!mPhotos.empty()) ExplainPieces();
}

void PrizePieceGiveScreen::RevealPhoto(Blockeriser& photo) {
  const bool isComplete = photo.PiecesRemainingForUnlock() == 0;
  SetBrowsing(false);
  // A car opened from the gallery may have no new pieces; it is then shown without a sound.
  if (photo.EarnedPiecesToReveal > 0)
    AudioManager::Instance()->PlaySoundDelayed(
        0.5f, isComplete ? AudioEvent::Multiplayer_CarCompleted : AudioEvent::Multiplayer_CarPieceDrop);
  photo.Reveal();
  if (isComplete) StartRoutine(RevealCarButtons());
}

Routine PrizePieceGiveScreen::RevealCarButtons() {
  CarName->SetShown(false);
  Pips->Owner()->SetActive(false);
  CongratulationsSubTitle->Text =
      LocalisationManager::Format("TEXT_CAR_REWARD_CONGRATULATIONS_SUB_TITLE_1",
                                  CarDatabase::Instance().GetCarNiceName(SelectedPhoto()->PrizeCarID));
  // Titles and buttons stay hidden for 3.3 seconds after the reveal begins. They are switched on
  // before the tween, which grows the titles from 0.3 to full size and a little beyond on the way.
  co_await Seconds(3.3f);
  ShowRewardText(true);
  co_await Tween::Play(
      {.Length = 0.35f, .Ease = Tween::BackOut, .Apply = Tween::Scale(CarRevealedTitles, 0.3f, 1)});
}

void PrizePieceGiveScreen::ShowRewardText(bool show) {
  CarRevealedButtons->SetActive(show);
  CarRevealedTitles->SetActive(show);
}

// Only while he browses may he move the photos, buy, or use the bar.
void PrizePieceGiveScreen::SetBrowsing(bool browsing) {
  mIsBrowsing = browsing;
  GetHorizontalList()->SetCarouselMovementEnabled(browsing);
  GetHorizontalList()->SetListenForGestures(browsing);
  // A single photo needs no pips, and without a photo there is nothing to unlock.
  Pips->Owner()->SetActive(browsing && mPhotos.size() > 1);
  UnlockNowParent->SetActive(browsing && !mPhotos.empty());
  // Reads the count and the price again, since a reveal or a purchase may have gone before.
  UpdateCarUnlockPane();
  NavigationBar& bar = *CommonUI::Instance()->NavBar();
  browsing ? bar.EnableAllButtonOperability() : bar.DisableAllButtonOperability();
  // This hides only the bar's own button. OnAndroidBackButton tests mIsBrowsing for itself.
  browsing ? bar.ShowBackButton() : bar.HideBackButton();
}

void PrizePieceGiveScreen::ExplainPieces() {
  // The flag is set on the first call, so the popup is shown once. The timeline calls this only
  // after the queue has run empty and if there is a photo.
  if (std::exchange(Player().Seen().MultiplayerTutorial_FirstCarPartCompleted, true)) return;
  PopUpDatabase::Common.ShowStargazerPopup("TEXT_POPUPS_MULTIPLAYER_TUTORIAL_FIRST_CAR_PIECE_TITLE",
                                           "TEXT_POPUPS_MULTIPLAYER_TUTORIAL_FIRST_CAR_PIECE_BODY",
                                           Logs(Events::ComeBackSoon));
}

// ---- Buying what is missing

void PrizePieceGiveScreen::UpdateCarUnlockPane() {
  // Runs both when the selection changes and when browsing is switched, so the pane always belongs
  // to the photo in view.
  const Blockeriser* photo = SelectedPhoto();
  if (!photo) return;
  const ItemCost cost = CostToComplete(*photo);
  PiecesText->Text =
      LocalisationManager::Format("TEXT_PRIZE_PIECES_OWNED", photo->PiecesEarned, CarPiece::kCount);
  UnlockNowButton->SetText(CurrencyUtils::GetCostStringBrief(cost.CashCost, cost.GoldCost), true, false);
}

void PrizePieceGiveScreen::OnBuyCar() {
  // Ignores a tap during a reveal, when the selected photo may be about to change.
  if (!mIsBrowsing) return;
  const Ref<Blockeriser> photo = SelectedPhoto();
  // A copy, because the charge runs later and must name this car whatever is selected by then.
  const std::string car = photo->PrizeCarID;
  Purchase purchase{
      .Item = ItemTypeId("pcar", car), .Cost = CostToComplete(*photo), .PayWith = photo->CostType};
  purchase.NotEnoughCashText = "TEXT_POPUPS_INSUFFICIENT_CASH_PRIZE_CAR";
  purchase.NotEnoughGoldText = "TEXT_POPUPS_INSUFFICIENT_GOLD_PRIZE_CAR";
  purchase.Question = [](const ItemCost& due) {
    PopUp popUp = PopUp::Named("Prizes/BuyPieces");
    popUp.FillBody(CurrencyUtils::GetCostStringBrief(due.CashCost, due.GoldCost));
    return popUp;
  };
  // The profile takes the money, gives the car and tells the metrics.
  purchase.Charge = {this, [car](const Purchase::Payment& due) {
                       Player().BuyDerevaduradCar(car, due.GoldCost, due.CashCost);
                     }};
  purchase.AmendRecord = {this, [](Purchase::Record& record) { record.IsLoggedLater = true; }};
  purchase.OnBought = {this, [this, photo](const Purchase::Payment&) { OnCarBought(photo); }};
  purchase.Begin();
}

void PrizePieceGiveScreen::OnCarBought(Blockeriser* photo) {
  // The photo may be gone by the time the purchase ends, and the profile has the last word on
  // whether the car is complete. If either fails, the screen stays as it was.
  if (!photo || !Player().CarIsAFullyWonMultiplayerCar(photo->PrizeCarID)) return;
  // Replaces the whole queue, so that the timeline goes straight to this car. If the queue were
  // empty, it would return to browsing without a reveal.
  Handover::Prizes.GoToPrizes = {photo->PrizeCarID};
  photo->CarPurchased();
  DoAnimationTimeline();
}

// ---- The buttons

void PrizePieceGiveScreen::OnCollectCar() {
  const Ref screens = VexaScreenManager::Instance();
  // A second tap while the screens are changing does nothing.
  if (screens->CurrentState() != ScreenManager::State::IDLE) return;
  CommonUI::Instance()->GetRPBonusStats()->SetRPMultiplier(RPBonusManager::NavBarValue(), true);
  for (const ScreenKey way : {ScreenID::CareerModeMap, ScreenID::PrizeList})
    if (screens->IsScreenOnStack(way)) screens->RemoveScreenFromStack(way);
  // Must be read before the swap, as OnDeactivate clears the photos that SelectedPhoto looks in.
  Handover::Prizes.NewCarID = SelectedPhoto()->PrizeCarID;
  screens->SwapScreen(ScreenID::SportsPack);
}

void PrizePieceGiveScreen::OnShare() {
  SocialController::OnShareButton(SocialController::MessageType::WIN_CAR,
                                  CarDatabase::Instance().GetCarShortName(SelectedPhoto()->PrizeCarID),
                                  false);
}

void PrizePieceGiveScreen::OnContinue() {
  // If there is a race, it brings the player back itself and the stack is left alone.
  if (const Ref race = RaceController::IfThere()) return race->BackToFrontend();
  const Ref screens = VexaScreenManager::Instance();
  // Asked again after each pop, so that several of these screens in a row all go.
  while (screens->NominalNextScreen() == ID() || screens->NominalNextScreen() == ScreenID::DerevADurad)
    screens->PopScreen();
}

void PrizePieceGiveScreen::OnContinueTap() {
  const Ref screens = VexaScreenManager::Instance();
  // With the map below, one pop is enough; otherwise the workshop takes this screen's place.
  screens->IsScreenOnStack(ScreenID::CareerModeMap) ? screens->PopScreen()
                                                    : screens->SwapScreen(ScreenID::Workshop);
}

void PrizePieceGiveScreen::LeftArrowTapped() {
  AudioManager::PlaySound(AudioEvent::Frontend_Back);
  // Relies on OnFrame, which hides this arrow at the first photo and the other at the last; the
  // index is not clamped here.
  GetHorizontalList()->SetSelectedIndex(GetHorizontalList()->SelectedIndex() - 1);
}

void PrizePieceGiveScreen::RightArrowTapped() {
  AudioManager::PlaySound(AudioEvent::Frontend_Forward);
  GetHorizontalList()->SetSelectedIndex(GetHorizontalList()->SelectedIndex() + 1);
}

/*
 * Lets the player leaf through the dealer's cars and paints, and keeps the room, the bars and the
 * buttons in step. A new selection waits for mIdleTimer to run out; then the car is loaded or the
 * paint applied. Loading leads to OnCarSwitched, which fills the row of paints and so starts a
 * painting, and OnPainted tells the room that the camera may come to the front. Until then
 * mModelChoiceWaits and mColourChoiceWaits keep the buttons shut. OnFrame advances the choices,
 * and OnLateFrame sets what can be pressed. Handover::Dealer carries car, paint and side between
 * visits.
 */
#include "screens/showroom/showroom_screen.h"

#include <algorithm>

#include "career/feature_car_controller.h"
#include "cars/car_database.h"
#include "core/scene/scene_object_helper.h"
#include "economy/arrival_manager.h"
#include "economy/special_offers_controller.h"
#include "engine/base/lists.h"
#include "engine/object/time.h"
#include "guidance/objective_manager.h"
#include "handover/dealer.h"
#include "offers/agent_nagger.h"
#include "profile/topics/player_offers.h"
#include "profile/topics/player_seen.h"
#include "race/game_data_database.h"
#include "race_scene/race/clean_down_manager.h"
#include "screens/showroom/car_icons.h"
#include "screens/showroom/feature_car_explanations.h"
#include "screens/showroom/room/scene_manager_showroom.h"
#include "screens/showroom/room/showroom_camera_manager.h"
#include "screens/showroom/showroom_stock.h"
#include "social/screenshot_capture.h"
#include "ui/controls/dummy_text_button.h"
#include "ui/input/desk_keys.h"
#include "ui/lists/buckle.h"
#include "ui/lists/horizontal_list.h"
#include "ui/popups/bubble_manager.h"
#include "ui/popups/pop_up_manager.h"
#include "ui/stack/vexa_screen_manager.h"
#include "visuals/car/car_visuals.h"
#include "widgets/bars/common_ui.h"
#include "widgets/car_info_ui.h"
#include "widgets/loading/fade_quad.h"
#include "widgets/panels/cost_container.h"
#include "widgets/tiles/colour_swatch_list_item.h"
#include "widgets/tiles/vexa_carousel_item_builder.h"

COMPONENT(ShowroomScreen)

namespace {

using State = BaseRuntimeControl::State;

SceneManagerShowroom& Room() {
  return *SceneManagerShowroom::Instance();
}
ShowroomCameraManager& Rig() {
  return *ShowroomCameraManager::Instance();
}
bool IsMode(ShowroomMode mode) {
  return Handover::Dealer.ScreenMode == mode;
}
bool IsFeatureMode() {
  return IsMode(ShowroomMode::FeatureCar) || IsMode(ShowroomMode::ManufacturerFeatureCars);
}
// The lesson has shown him both sides.
bool IsLessonStartingUnloved() {
  return IsMode(ShowroomMode::Tutorial_BuyCar) &&
         GameDataDatabase::Instance().GameData().StartUnlovedInDealerTutorial;
}
bool IsFirstCarOnOrder() {
  return !Player().FirstCarOrderKey.empty();
}

bool IsForSale(const CarInfo& car) {
  return !Player().IsCarBought(car.Key) && !IsFirstCarOnOrder() &&
         !ArrivalManager::Instance().isCarOnOrder(car.Key);
}

void Enable(BaseList* list, bool enable) {
  const State state = enable ? State::Active : State::Disabled;
  if (list->CurrentState() != state) list->SetCurrentState(state);
}

void ShowBadges(BasicMenuListItem& tile, const CarInfo& car) {
  const FeatureCarConfig* inForce = ShowroomStock::FeatureInForce();
  const FeatureCarConfig* own = FeatureCarController::GetFeatureCarConfig(car.Key);
  // A car that is featured now gets that badge and not the future one. Otherwise, while a feature
  // is in force, a car with a manufacturer's feature gets the future badge, told whether the two
  // features are the same.
  if (ShowroomStock::IsFeatured(car))
    tile.ShowFeatureCarOverlay(true);
  else if (inForce && own && !own->ManufacturerFeature.empty())
    tile.ShowFutureFeatureCarOverlay(own->ManufacturerFeature == inForce->ManufacturerFeature);
  // The key is put in lower case to match, so NamedByOffer has to give lower-case keys.
  if (!Player().IsCarOwned(car.Key) && IsAmong(ToLower(car.Key), ShowroomStock::NamedByOffer()))
    tile.ShowSpecialOfferOverlay(true, -0.35f);
}

}  // namespace

Ref<ShowroomScreen> ShowroomScreen::Active() {
  return VexaScreenManager::Live<ShowroomScreen>();
}

HorizontalList* ShowroomScreen::ModelList() const {
  return GetHorizontalList();
}
HorizontalList* ShowroomScreen::ColourList() const {
  return dynamic_cast<HorizontalList*>(CarouselLists.at(1).Get());
}
const CarInfo* ShowroomScreen::SelectedCar() const {
  // The tiles are added in the order of mCarsInList, so the row's index fits both. Null without
  // cars.
  return mCarsInList.empty() ? nullptr : mCarsInList.at(static_cast<size_t>(ModelList()->SelectedIndex()));
}
void ShowroomScreen::DisableModelList() {
  Enable(ModelList(), false);
}
void ShowroomScreen::DisableColourList() {
  Enable(ColourList(), false);
}
bool ShowroomScreen::IsHeld() const {
  return mCar && (Player().IsCarBought(mCar->Key) || mShowingArrivalTimer);
}

bool ShowroomScreen::IsChosen() const {
  return Room().CurrentCarInfo() == SelectedCar() && !mModelChoiceWaits && !mColourChoiceWaits;
}

// ---- Coming and going

void ShowroomScreen::OnActivate(bool alreadyOnStack) {
  SpecialOffersController::LockClock();
  CleanDownManager::Instance()->OnEnterShowroom();
  CreateCrosshair("Misc/Buckle");
  BuildTemplate("Misc/PaintBuckle", PaintBuckleContainer)->Get<Buckle>()->SetWidth(ColourList()->ItemWidth());
  PaintBuckleContainer->SetLayerOfAll(Owner()->Layer());
  CarInfoUI::Instance()->RepositionFor(ID());
  Room().CarSwitched.Add(this, &ShowroomScreen::OnCarSwitched);
  ScreenshotCapture::KeepOut(this);
  ShowCostContainer(false);
  ShowSideButtons(Sides::Disabled);
  // This settles the car, paint and side before the base class fills the lists; the hints come
  // after it, because they need mCar.
  ChooseWhatToOpenOn(alreadyOnStack);
  VexaCarouselScreen::OnActivate(alreadyOnStack);

  if (Ask::CurrentObjective() == ObjectiveEnum::IntroduceCarDealer) Log::AnEvent(Events::TapCarDealer);
  ShowHints();
  if (const Ref fade = FadeQuad::Instance(); fade->Completed()) fade->FadeTo(0, 0, 0, 0, 0.5f);
  if (IsMode(ShowroomMode::SpecialOffer) && !alreadyOnStack && Handover::Dealer.AgentDealPopUp)
    PopUpManager::Instance()->TryShowPopUp(*Handover::Dealer.AgentDealPopUp, PopUpPriority::Default);
}

void ShowroomScreen::ChooseWhatToOpenOn(bool alreadyOnStack) {
  DealerHandover& dealer = Handover::Dealer;
  // The first case that fits decides. An order for the first car comes before the rest, and where
  // no case fits, the room keeps its side.
  if (IsFirstCarOnOrder()) {
    dealer.LastSelectedCar = Player().FirstCarOrderKey;
    dealer.LastColorIndex = Player().FirstCarOrderColour;
    Room().SetSide(Player().FirstCarOrderLoved);
  } else if (Room().RequestedCarInfo()) {
    return;  // it has stayed open
  } else if (alreadyOnStack) {
    // Back from the shop, say. In the lesson the restored ones are too dear.
    Room().SetSide(dealer.IsLastSideLoved && !IsLessonStartingUnloved());
  } else if (IsMode(ShowroomMode::SpecialOffer)) {
    Room().SetSide(!dealer.AgentDealUnloved);
  } else if (const Arrival* order = ArrivalManager::Instance().GetArrivalForCar(dealer.LastSelectedCar);
             order && IsAmong(CarDatabase::Instance().GetCar(order->carId), ShowroomStock::OfCurrentMode())) {
    // It opens on a car that is on its way.
    dealer.LastColorIndex = order->ColourIndex;
    Room().SetSide(order->Loved);
  }
}

void ShowroomScreen::RequestBackup() {
  if (!ObjectiveManager::Instance()->ShowroomCanLeaveScreen()) return;
  // Leaving is questioned while the agent's car is neither owned nor on order. The screen then
  // stays until the pop-up is confirmed.
  const CarInfo* deal = IsMode(ShowroomMode::SpecialOffer) ? Handover::Dealer.AgentDealCar : nullptr;
  if (deal && !Player().IsCarOwned(deal->Key) && !ArrivalManager::Instance().isCarOnOrder(deal->Key)) {
    PopUp popUp = PopUp::Named("Dealer/LeaveDeal");
    popUp.ConfirmAction = {this, &ShowroomScreen::FinishLeavingSpecial};
    PopUpManager::Instance()->TryShowPopUp(popUp);
    return;
  }
  UnloadFeatureDecoration();
  VexaCarouselScreen::RequestBackup();
}

void ShowroomScreen::FinishLeavingSpecial() {
  Log::AnEvent(Events::DealBackOut);
  // The base class is called directly, as RequestBackup of this class would ask again.
  VexaCarouselScreen::RequestBackup();
}

void ShowroomScreen::UnloadFeatureDecoration() {
  Room().RemoveFeatureCarShowroomTemplateAndBunting();
  if (IsFeatureMode())
    Log::AnEvent(Events::FeatureShowroomExit,
                 {{Parameters::FeatureShowroomExitMethod, mFeatureCarExitMethod}});
}

void ShowroomScreen::OnDeactivate() {
  VexaCarouselScreen::OnDeactivate();
  SpecialOffersController::UnlockClock();
  Handover::Dealer.IsLastSideLoved = Room().ShowingLovedCar();
  CommonUI::Instance()->HideSpecialOfferSticker();
  if (mHoldsLevelUp) CommonUI::Instance()->GetXPStats()->LevelUpLockedState(false);
  mSideHintIsDue = false;
  KillHint(mSideHint);
  KillHint(mSwipeHint);
  // This also runs when another screen covers this one. Still on the stack, it keeps the override
  // and the unanswered deal for its return.
  const bool isLeaving = !VexaScreenManager::Instance()->IsScreenOnStack(ID());
  if (isLeaving) Handover::Dealer.FeatureCarOverride = nullptr;
  if (!PlayerProfile::Active()) return;
  if (isLeaving) Player().Offers().AgentDealUnanswered.clear();
  if (!Player().PlayerOwnsCurrentCar()) return;
  Player().UpdateCurrentPhysicsSetup();
  // UpdateCurrentCar had pointed the display at a car of the dealer's, so it goes back to his own.
  CarInfoUI::Instance()->SetCurrentCarIDKey(Player().CurrentlySelectedCarDBKey());
  AgentNagger::ResetLastUpgradeNags();
}

// ---- Hints

void ShowroomScreen::ShowHints() {
  if (!mCar || IsFirstCarOnOrder()) return;
  // The hint is marked as due here and appears from UpdateSideHint, once a car is shown that it
  // suits.
  if (!Player().Seen().HasVisitedUnlovedCar && Room().ShowingLovedCar() && !IsLessonStartingUnloved())
    mSideHintIsDue = true;
  if (IsMode(ShowroomMode::Tutorial_BuyCar) && !HasDismissedSwipeHint) ShowSwipeHint();
}

// With the place at x = 1.5 the offset is -3, which puts the hint at -1.5, mirrored to the other
// side.
void ShowroomScreen::ShowSwipeHint() {
  // Where the row doesn't go round, no car stands left of the first.
  const float across = ModelList()->ShouldApplyCarouselBehaviour() ? 0 : -2 * SwipeHintPlace->Position().x;
  mSwipeHint = BubbleManager::Instance()->ShowMessage("TEXT_TUTORIAL_CARSWIPE_TIP", false,
                                                      {SwipeHintPlace, {across, 0, 0}}, true, 0.5f);
}

// It speaks of the price as found: a car that is his has none, nor has one that comes only restored.
void ShowroomScreen::UpdateSideHint() {
  const bool isShown = mSideHintIsDue && IsForSale(*mCar) && !SceneManagerShowroom::CarIsLovedOnly(mCar);
  // OnLateFrame calls this each frame, so it acts just when what is due differs from what is on
  // view.
  if (isShown == static_cast<bool>(mSideHint)) return;
  if (!isShown) return DismissHint(mSideHint);
  mSideHint = BubbleManager::Instance()->ShowMessage("TEXT_LOVED_UNLOVED_TIP1", false, {SideHintPlace, {}},
                                                     false, 0.4f);
}

void ShowroomScreen::DismissLovedOrUnlovedBubble() {
  // Cleared as well, or UpdateSideHint would bring the hint back in the next frame.
  mSideHintIsDue = false;
  DismissHint(mSideHint);
}

void ShowroomScreen::KillSwipeHint() {
  // Without a hint on view nothing is noted as dismissed, and TakesEnter goes by that note.
  if (!mSwipeHint) return;
  KillHint(mSwipeHint);
  HasDismissedSwipeHint = true;
}

// ---- The row of cars

void ShowroomScreen::PopulateItemLists() {
  VexaCarouselScreen::PopulateItemLists();
  AddCars();
  DealerHandover& dealer = Handover::Dealer;
  const auto last = std::ranges::find(mCarsInList, dealer.LastSelectedCar, &CarInfo::Key);
  mSameCar = last != mCarsInList.end();
  // mCar is set before the index, so that a report of this selection to SelectedItemChanged finds
  // the car already shown and starts no wait. mSameCar makes UpdateCurrentCar keep the remembered
  // paint.
  if (mSameCar) {
    mCar = *last;
    ModelList()->SetSelectedIndex(static_cast<int>(last - mCarsInList.begin()));
  }
  MarkAllItemsAddedToCarousels();
  if (mCarsInList.empty()) return;

  // Asked before UpdateCurrentCar, which may change what stands in the room.
  const bool isThere = Room().CurrentCarInfo() == SelectedCar();
  UpdateCurrentCar();
  // A car that already stands there may bring no CarSwitched, so its paints and sign are set up
  // from here. In the feature modes the decoration and pop-ups don't wait for the car.
  if (isThere || IsFeatureMode()) OnCarSwitched();
}

void ShowroomScreen::AddCars() {
  mCarsInList = ShowroomStock::OfCurrentMode();
  mIcons = Owner()->Add<CarIcons>();
  for (int index = 0; const CarInfo* car : mCarsInList) {
    using enum GenericListItem::Options;
    // A row of one car is rounded at both ends; in a longer one each car but the last has a
    // divider on its right.
    const auto options =
        (index == 0 ? RoundLeft : None) | (car == mCarsInList.back() ? RoundRight : ShowRightDivider);
    ShowBadges(*VexaCarouselItemBuilder::AddBasicMenuItemToList(ModelList(), index++, car->ShortName(),
                                                                mIcons->Provide(*car), options),
               *car);
  }
}

void ShowroomScreen::SelectedItemChanged(ListItem* item) {
  if (dynamic_cast<ColourSwatchListItem*>(item)) {
    mColourChoiceWaits = true;
    mIdleTimer = TimeToWaitBeforeChangingSelection;
  } else if (SelectedCar() == mCar && !mModelChoiceWaits) {
    // Back at the car on show before a put-off choice has begun, there is nothing left to load.
    mModelChoiceIsPending = false;
  } else if (Rig().IsTransitioningToOtherSide() || Rig().IsTransitioningToFront()) {
    // The camera is in flight, so the choice is put off until UpdateLovedUI finds it at the front.
    mModelChoiceIsPending = true;
  } else {
    StartModelChoice();
  }
}

void ShowroomScreen::StartModelChoice() {
  mModelChoiceIsPending = false;
  mModelChoiceWaits = true;
  mIdleTimer = TimeToWaitBeforeChangingSelection;
}

// Only what he stops on is fetched or painted.
void ShowroomScreen::UpdateIdleMenuTimer() {
  if (mIdleTimer <= 0) return;
  const bool isLeafing =
      ModelList()->IsBeingDragged() || ColourList()->IsBeingDragged() || DeskKeys::IsHeldAcross();
  // Leafing fills the timer again, so it counts from the moment he lets go.
  mIdleTimer = isLeafing ? TimeToWaitBeforeChangingSelection : mIdleTimer - Time::Delta();
  if (mIdleTimer > 0) return;
  // If he has come back to the car on show, nothing is loaded, and a paint that was waiting gets
  // its turn instead.
  if (std::exchange(mModelChoiceWaits, false) && SelectedCar() != mCar) {
    KillSwipeHint();
    // A waiting paint belonged to the old car; the new one starts with its ordered paint, or with
    // the first.
    mSameCar = mColourChoiceWaits = false;
    UpdateCurrentCar();
  } else if (mColourChoiceWaits) {
    RequestColour();
  }
}

void ShowroomScreen::UpdateCurrentCar() {
  mCar = SelectedCar();
  Handover::Dealer.LastSelectedCar = mCar->Key;
  const Arrival* order = ArrivalManager::Instance().GetArrivalForCar(mCar->Key);
  if (!mSameCar) Handover::Dealer.LastColorIndex = order ? order->ColourIndex : 0;
  mShowingArrivalTimer = false;
  CarInfoUI::Instance()->SetCurrentCarIDKey(mCar->Key);
  CarUpgradeSetup loved{.CarDBKey = mCar->Key};
  CarUpgradeStatus::SetupLovedCarUpgrades(loved.UpgradeStatus);
  // These are the figures of the restored car, worked out once for each choice; UpdateCarStats
  // adapts a copy to the side on view.
  mUpgradeCarStats = CarStatsCalculator::Instance().CalculateStatsForStockCarWithUpgrades(loved, false);
  UpdateCarStats(true);
  Room().LoadCarInShowroom(*mCar);
}

void ShowroomScreen::OnCarSwitched() {
  if (!mCar) return;
  if (ShowroomStock::IsFeatured(*mCar))
    Room().SetupFeatureCarShowroomTemplateAndBunting();
  else
    Room().RemoveFeatureCarShowroomTemplateAndBunting();
  FeatureCarExplanations::ShowFeatureCarPopups(mCar->Key);
  // What comes before goes by the chosen car, and what follows touches the one in the room, so
  // both must be the same.
  if (Room().CurrentCarInfo() != mCar) return;

  AddCarColourSwatches();
  CleanDownManager::Instance()->OnShowroomSwitchCar();
  Room().CurrentCarVisuals()->ShowForSaleSign(IsForSale(*mCar));
  Room().CurrentCar()->SetLocalScale(FeatureCarController::FeatureCarShowroomScale(mCar->Key));
  if (Room().CurrentCarIsLovedOnly()) UpdateCarStats(false);  // the side may have changed with it
}

// On the loved side the bars show what the restoration adds.
void ShowroomScreen::UpdateCarStats(bool newCar) {
  UpgradeScreenCarStats stats = mUpgradeCarStats;
  if (!Room().ShowingLovedCar()) {
    stats.DeltaHP = stats.DeltaWeight = stats.DeltaGrip = stats.DeltaGearShiftTime = 0;
    stats.UpgradedPP = mCar->BasePerformanceIndex;
  }
  CarInfoUI::Instance()->ResetDeltaStatCache();
  CarInfoUI::Instance()->ResetCarDataWithUpgrades(stats);
  const Ref banner = CommonUI::Instance()->GetCarNameStats();
  if (newCar)
    banner->SetShortStatBarText(mCar->MediumName(), mCar->BaseCarTier, stats.UpgradedPP);
  else
    banner->SetShortStatBarTextForTuning(mCar->MediumName(), mCar->BaseCarTier, stats.UpgradedPP);
}

// ---- The row of paints

void ShowroomScreen::AddCarColourSwatches() {
  HorizontalList* list = ColourList();
  list->Clear();
  for (const CarColorSet& paint : Room().CurrentCarVisuals()->CarColors)
    if (!paint.FlipPaint)
      VexaCarouselItemBuilder::AddColourSwatchItemToList(list, paint.BaseColor, Colours::White,
                                                         list->NumItems());
  // The remembered index may come from a car with more paints: 5 becomes 2 where there are three.
  // Without paints it is 0.
  list->SetSelectedIndex(Clamp(Handover::Dealer.LastColorIndex, 0, std::max(list->MaxIndex(), 0)));
  list->MarkAllItemsAdded();
  list->SetCurrentState(State::Active);
  // Filling the row counts as a choice: the painting leads to OnPainted, which tells the room that
  // the camera may fly.
  mColourChoiceWaits = true;  // also for a car without any
  mIdleTimer = TimeToWaitBeforeChangingSelection;
}

void ShowroomScreen::RequestColour() {
  // With another car still in the room the choice goes on waiting, and OnCarSwitched starts the
  // timer anew.
  if (Room().CurrentCarInfo() != mCar) return;
  const Ref car = Room().CurrentCarVisuals();
  Handover::Dealer.LastColorIndex = ColourList()->SelectedIndex();
  car->SetCurrentColorIndex(Handover::Dealer.LastColorIndex);
  car->ApplyLivery(Room().CurrentLivery(), false, {this, &ShowroomScreen::OnPainted});
}

void ShowroomScreen::OnPainted() {
  if (mIdleTimer > 0) return;  // he has chosen again
  // Cleared here and not when the painting starts, so the buttons stay shut while it goes on.
  mColourChoiceWaits = false;
  Room().ReadyToTransitionToFront();
}

// ---- The two sides

void ShowroomScreen::OnUnlovedButton() {
  if (Room().CurrentCarIsLovedOnly())
    PopUpManager::Instance()->TryShowPopUp(PopUp::Named("Dealer/LovedOnly"));
  else
    ChangeSide(false);
}

void ShowroomScreen::ChangeSide(bool loved) {
  // The rig ignores a change of sides away from the front, so the bars and the hint must not
  // change then either.
  if (Room().ShowingLovedCar() == loved || !Rig().IsFrontCamEnabled()) return;
  Room().FlyToSide(loved);
  UpdateCarStats(false);
  DismissLovedOrUnlovedBubble();
}

void ShowroomScreen::UpdateLovedUI() {
  const bool loved = Room().ShowingLovedCar();
  ShowSideButtons(loved ? Sides::Loved : Sides::Unloved);
  NoteVisitOfSide(loved);
  if (mModelChoiceIsPending) StartModelChoice();
}

void ShowroomScreen::NoteVisitOfSide(bool loved) {
  if (!loved) {
    // In a lesson that starts on the unloved side, seeing it doesn't count as a visit, and the
    // flag stays as it was.
    if (!IsLessonStartingUnloved() && !std::exchange(Player().Seen().HasVisitedUnlovedCar, true))
      Log::AnEvent(Events::UnlovedCarVisited);
    return;
  }
  if (!std::exchange(Player().Seen().HasVisitedLovedCar, true)) Log::AnEvent(Events::LovedCarVisited);
  // There the hint about the sides becomes due at the first sight of the loved one instead.
  if (IsLessonStartingUnloved() && !std::exchange(mHaveVisitedLovedCarInTutorial, true))
    mSideHintIsDue = true;
}

void ShowroomScreen::ShowSideButtons(Sides sides) {
  // OnLateFrame comes here each frame, so the buttons are touched just when the state changes.
  if (std::exchange(mSides, sides) == sides) return;
  const auto stateOf = [sides](Sides own) {
    return sides == Sides::Disabled ? State::Disabled : sides == own ? State::Highlight : State::Active;
  };
  DummyLovedButton->SetCurrentState(stateOf(Sides::Loved));
  DummyUnlovedButton->SetCurrentState(stateOf(Sides::Unloved));
}

// ---- Each frame

void ShowroomScreen::OnFrame() {
  if (!mCar) return;
  UpdateArrivalTicker();
  UpdateIdleMenuTimer();
  WaitForFeatureCar();
  const bool isAtRest = Rig().IsBackCamEnabled() || Rig().IsFrontCamEnabled();
  const bool hasCar =
      SceneManagerShowroom::Instance()->CurrentCarInfo();  // two in one frame would hold it up
  if (isAtRest && hasCar && !mModelChoiceWaits && !ModelList()->IsBeingDragged())
    mIcons->TakeNext(ModelList()->SelectedIndex());
  // TakesEnter is asked first, so a press that it refuses isn't used up here.
  if (TakesEnter() && DeskKeys::TakeEnter()) CostBox()->PressDefaultButton();
}

// Whoever presses Enter through the agent's words isn't asked about the first car that he sees.
bool ShowroomScreen::TakesEnter() const {
  const bool isFirstSight =
      IsMode(ShowroomMode::Tutorial_BuyCar) && !HasDismissedSwipeHint && !IsFirstCarOnOrder();
  return !isFirstSight && IsCarouselShowing() && CostBox()->IsActive();
}

// What can be pressed follows the camera, and what he is choosing.
void ShowroomScreen::OnLateFrame() {
  if (!mCar) return;
  UpdateSideHint();
  const bool front = Rig().IsFrontCamEnabled(), flipping = Rig().IsTransitioningToOtherSide();
  // While a choice is waiting both side buttons are shut, so the side can't be changed under a car
  // that isn't ready.
  if (front && !mColourChoiceWaits && !mModelChoiceWaits && !IsFirstCarOnOrder())
    UpdateLovedUI();
  else
    ShowSideButtons(Sides::Disabled);

  const DummyTextButton& shown = Room().ShowingLovedCar() ? *DummyLovedButton : *DummyUnlovedButton;
  SceneObjectHelper::SetLocalX(SideMarker, shown.Owner()->LocalPosition().x);

  const bool busy = Room().Loading || mModelChoiceWaits;
  // The price depends on the side, so it is hidden during the flight between them; for a car that
  // he holds the panel stays.
  ShowCostContainer(!busy && (front || (flipping && IsHeld())));
  SetBuyButtonsPressable(
      IsChosen() && !(mCar->Key == Player().CurrentlySelectedCarDBKey() && Player().IsCarBought(mCar->Key)));

  Enable(ColourList(), !busy && !flipping && !ModelList()->IsMoving() && !IsFirstCarOnOrder());
  if (IsFirstCarOnOrder()) DisableModelList();
  // While a paint is being chosen or applied the row of cars stays put, so the car doesn't change
  // beneath it.
  if (!ModelList()->IsBeingDragged())  // or it would never hear of the drag's end
    ModelList()->SetCarouselMovementEnabled(!ColourList()->IsMoving() && !mColourChoiceWaits);
}

/*
 * Lets the player look through upgrades by kind and stage. The selected tile gives the kind and
 * the selector the stage; together with the car's status they decide whether the part is owned,
 * fitted, for sale or on its way, and so what the price box, texts, pictures and stats show. A
 * change of either ends in RefreshAllUI, while the frame methods keep the countdown, keys and
 * rocking going. mCar is set on activation and cleared on deactivation, and the selection and
 * frame callbacks return early without it. Leaving waits for a fade and for the stats calculation.
 */
#include "screens/garage/upgrades/tuning_screen.h"

#include "cars/car_info.h"
#include "cars/car_stats_calculator.h"
#include "core/scene/template_placeholder.h"
#include "economy/arrival_manager.h"
#include "economy/currency_utils.h"
#include "economy/special_offers_controller.h"
#include "engine/kit/sprite.h"
#include "engine/kit/text_sprite.h"
#include "guidance/objective_manager.h"
#include "handover/garage.h"
#include "offers/agent_nagger.h"
#include "profile/player_profile.h"
#include "screens/garage/camera/garage_camera_manager.h"
#include "screens/garage/scene_manager_garage.h"
#include "screens/garage/upgrades/upgrade_prices.h"
#include "ui/cameras/gui_camera.h"
#include "ui/controls/dummy_value_selectors.h"
#include "ui/controls/value_selectors.h"
#include "ui/input/desk_keys.h"
#include "ui/lists/horizontal_list.h"
#include "ui/stack/screens/garage_screens.h"
#include "visuals/car/car_visuals.h"
#include "widgets/bars/common_ui.h"
#include "widgets/car_info_ui.h"
#include "widgets/loading/fade_quad.h"
#include "widgets/panels/cost_container.h"
#include "widgets/texts/fit_text.h"
#include "widgets/texts/time_texts.h"
#include "widgets/tiles/vexa_carousel_item_builder.h"

COMPONENT(TuningScreen)

namespace {

using Texts = LocalisationManager;

constexpr int kLastStage = CarUpgradeData::NUM_UPGRADE_LEVELS;
// The order has to match eUpgradeType and the icon textures, because a tile's index is cast to the
// kind and also picks its picture.
constexpr const char* kTiles[] = {"TEXT_MENU_ICON_ENGINE",  "TEXT_MENU_ICON_TURBO", "TEXT_MENU_ICON_INTAKE",
                                  "TEXT_MENU_ICON_NITROUS", "TEXT_MENU_ICON_BODY",  "TEXT_MENU_ICON_TYRES",
                                  "TEXT_MENU_ICON_GEAR_BOX"};

bool IsExpress() {
  return Handover::Garage.ExpressMode;
}

// Null when there is no garage or it has no car visuals, so callers test the result.
Ref<CarVisuals> CarInGarage() {
  const Ref garage = SceneManagerGarage::IfThere();
  return garage ? garage->currentCarVisuals : nullptr;
}

}  // namespace

// ---- Coming and going

void TuningScreen::OnActivate(bool alreadyOnStack) {
  // Clears the flag when the screen is newly opened, and leaves it as it was when the screen was
  // already on the stack.
  HaveWarnedOfTyres &= alreadyOnStack;
  SpecialOffersController::LockClock();
  HoldCamera(true);
  FillSelector();
  VexaCarouselScreen::OnActivate(alreadyOnStack);
  CreateCrosshair("Misc/Buckle");
  mHeadingSize = uiHeadingText->CharacterSize;
  mInformationSize = uiInformationText->CharacterSize;
  CarStatsCalculator::Instance().ResetStatCache();
  if (const Ref panel = CarInfoUI::IfThere()) {
    panel->ResetDeltaStatCache();
    panel->RepositionFor(ScreenID::Tuning);
  }
  // SelectedItemChanged returns while this is null, so it has to be set before GoViewUpgrade for
  // the opening choice to take effect.
  mCar = Player().GetCurrentCar();
  GoViewUpgrade(Handover::Garage.StartScreenOn);
  mPPBeforeUpgrade = mCar->CurrentPPIndex;
  if (Ask::CurrentObjective() == ObjectiveEnum::FirstLadderRace) Log::AnEvent(Events::TapToUpgrade);
  mCarHadRust = CarInGarage() && CarInGarage()->HasRust();
  if (const Ref fade = FadeQuad::Instance()) fade->FadeTo(0, 0, 0, 0, GarageCameraManager::FadeToAlphaTime);
}

void TuningScreen::HoldCamera(bool hold) {
  const Ref camera = GarageCameraManager::IfThere();
  if (!camera) return;
  camera->SuppressAutoCams = camera->SuppressZoomView = camera->UseUpgradeScreenCameraPose = hold;
  // A delivery can lead here out of the middle of the film.
  if (hold && (camera->IsZoomedIn() || camera->IsTransitioning())) camera->ResetCameraToStartPos();
}

void TuningScreen::FillSelector() {
  // The position in this list is the stage itself: stock is entry 0 and stage 1 is entry 1.
  // SelectedStage and SetCurrentIndex rely on that.
  std::vector<std::string> stages{Texts::Translate("TEXT_UPGRADES_SCREEN_LIST_BUTTON_STOCK")};
  for (int stage = 1; stage <= kLastStage; ++stage)
    stages.push_back(Texts::Format("TEXT_UPGRADES_SCREEN_LIST_BUTTON_STAGE_X", stage));
  uiListButton->ListValues = stages;
  uiListButton->ForceAwake();
  Selector()->ResetList(std::move(stages));
}

void TuningScreen::OnDeactivate() {
  Handover::Garage.StartScreenOnCurrentOwned = false;
  if (const Ref panel = CarInfoUI::IfThere()) panel->ResetCarData();
  VexaCarouselScreen::OnDeactivate();
  HoldCamera(false);
  // The screen can close in the middle of a swing, and OnFrame stops rocking once mCar is null, so
  // the body is put back here.
  if (const Ref car = CarInGarage()) car->ResetBodyTransform();
  SpecialOffersController::UnlockClock();
  CommonUI::Instance()->HideSpecialOfferSticker();
  mCar = nullptr;
}

void TuningScreen::RequestBackup() {
  // mIsLeaving keeps a second request from starting another Leave while the first still fades.
  if (!mIsLeaving && ObjectiveManager::Instance()->UpgradeCanLeaveScreen()) StartRoutine(Leave());
}

Routine TuningScreen::Leave() {
  mIsLeaving = true;
  const Ref fade = FadeQuad::Instance();
  if (fade) fade->FadeTo(0, 0, 0, 1, GarageCameraManager::FadeToBlackTime);
  // Both the fade and the calculation must be finished before the setup is applied. Without a fade
  // quad only the calculation is waited for.
  co_await Until([fade] {
    return (!fade || fade->Completed()) && !CarStatsCalculator::Instance().IsCalculatingPerformance();
  });
  FlushMetrics();
  // In this order: the first takes over what was only looked at, and the second corrects it.
  CarStatsCalculator::Instance().ApplyUpgradeSetup();
  Player().UpdateCurrentPhysicsSetup();
  AgentNagger::ResetLastUpgradeNags();
  Handover::Garage.ExpressMode = false;
  // The base class is named because the override would find mIsLeaving set and do nothing.
  VexaCarouselScreen::RequestBackup();
}

// ---- Choosing

void TuningScreen::PopulateItemLists() {
  VexaCarouselScreen::PopulateItemLists();
  const SpecialOffer* offer = SpecialOffersController::GetCurrentOffer();
  // Tiles are marked only for an upgrade offer that lists specifics. Without any, no tile stands
  // out.
  const bool offerNamesKinds =
      offer && offer->Type == SpecialOffer::OfferType::Upgrades && !offer->Specifics.empty();
  for (size_t i = 0; i < std::size(kTiles); ++i) {
    const auto end = i == 0                       ? GenericListItem::RoundLeft
                     : i + 1 == std::size(kTiles) ? GenericListItem::RoundRight
                                                  : GenericListItem::None;
    BasicMenuListItem* tile = VexaCarouselItemBuilder::AddBasicMenuItemToList(
        CarouselList(), static_cast<int>(i), kTiles[i], UpgradeIconTexturesSmallHit.at(i),
        end | kDividedTile);
    if (offerNamesKinds && SpecialOffersController::GetUpgradeDiscount(static_cast<eUpgradeType>(i), -1) != 0)
      tile->ShowSpecialOfferOverlay(true, -0.35f);
  }
  MarkAllItemsAddedToCarousels();
}

void TuningScreen::GoViewUpgrade(eUpgradeType type) {
  // Stored before the tile is selected, so that SelectedItemChanged finds the kind unchanged and
  // leaves StartScreenOnCurrentOwned alone.
  Handover::Garage.StartScreenOn = type;
  GetHorizontalList()->SetSelectedIndex(static_cast<int>(type));
}

// Proposes the next stage, unless one that he owns still waits to be fitted.
void TuningScreen::SelectedItemChanged(ListItem*) {
  if (!mCar) return;
  GarageHandover& opening = Handover::Garage;
  // The exchange stores the new kind and returns the old one. Moving to another kind drops the
  // wish to open on the owned stage.
  if (std::exchange(opening.StartScreenOn, CurrentType()) != CurrentType())
    opening.StartScreenOnCurrentOwned = false;
  const auto [owned, fitted] = Status();
  // With stage 1 owned and stage 0 fitted, the usual proposal is 1, which can be fitted. Express
  // mode offers no fitting, so it proposes 2, and falls back to the fitted stage once the last one
  // is owned.
  if (IsExpress())
    mProposedStage = owned < kLastStage ? owned + 1 : fitted;
  else
    mProposedStage =
        std::min(!opening.StartScreenOnCurrentOwned && fitted >= owned ? owned + 1 : owned, kLastStage);
  mHasMovedSelector = false;
  // mProposedStage is already set, so if the selector reports this change,
  // OnSelectedUpgradeLevelChanged doesn't take it for a move by the player.
  Selector()->SetCurrentIndex(mProposedStage);
  RefreshAllUI();
}

void TuningScreen::OnSelectedUpgradeLevelChanged() {
  if (!mCar) return;
  // Once set it stays set, even if the player returns to the proposed stage, until another
  // selection clears it.
  mHasMovedSelector |= SelectedStage() != mProposedStage;
  RefreshAllUI();
}

RuntimeTextListButton* TuningScreen::Selector() const {
  return uiListButton->Runtime();
}
Ref<CostContainer> TuningScreen::CostBox() const {
  return CostPlaceholder->GetBehaviourOnTemplate<CostContainer>();
}
eUpgradeType TuningScreen::CurrentType() const {
  return static_cast<eUpgradeType>(GetHorizontalList()->SelectedIndex());
}
int TuningScreen::SelectedStage() const {
  return Selector()->IndexOfCurrentValue();
}
const CarUpgradeData* TuningScreen::UpgradeOfStage(int stage) const {
  return mCar->CarInfo()->Upgrade(CurrentType(), stage);
}
Arrival* TuningScreen::Delivery() const {
  return ArrivalManager::Instance().GetArrivalForUpgrade(mCar->CarDBKey, CurrentType());
}
bool TuningScreen::CanSelect(int stage) const {
  // The player may look at one stage beyond what he owns: with 1 owned, stages 0 to 2. A boss car
  // allows no change of stage.
  return !mCar->IsBossCar() && stage >= 0 && stage <= std::min(Status().levelOwned + 1, kLastStage);
}
Vector3 TuningScreen::GetBodyUpgradeToolTipPos() const {
  return CarouselList()->GetItem(static_cast<int>(eUpgradeType::BODY))->Owner()->Position() +
         Vector3(0, 0.4f, 0);
}

// Ownership is tested first, then delivery, then purchase. With stage 2 owned and stage 1 fitted,
// stage 2 gives FitPart, stage 1 None, and stage 3 BuyPart, or DeliverPart if a delivery is due.
// The delivery is looked up by kind, not by stage. Express mode allows neither fitting nor
// delivering.
TuningScreen::BlueButtonPressMode TuningScreen::ActionMode() const {
  using Mode = BlueButtonPressMode;
  if (IsCurrentPartOwned()) return IsCurrentPartFitted() || IsExpress() ? Mode::None : Mode::FitPart;
  if (Delivery()) return IsExpress() ? Mode::None : Mode::DeliverPart;
  return CanCurrentPartBePurchased() && UpgradeOfStage(SelectedStage()) ? Mode::BuyPart : Mode::None;
}

// ---- Showing it

void TuningScreen::RefreshAllUI() {
  RefreshCostBox();
  RefreshSticker();
  RefreshFreeUpgrades();
  // An arrow works only if the stage next to the present one can be selected, so at stock the
  // lower one is off, as -1 fails.
  Selector()->SetButtonsEnabled(CanSelect(SelectedStage() - 1), CanSelect(SelectedStage() + 1));
  RefreshTexts();
  RefreshPictures();
  RefreshStats();
}

void TuningScreen::RefreshCostBox() {
  using State = CostContainer::State;
  // Remembered for OnFrame, which then renews the countdown without refreshing the whole screen.
  mShowsCountdown = !IsCurrentPartOwned() && Delivery();
  if (mShowsCountdown) return ShowCountdown();
  if (IsCurrentPartOwned()) {
    const char* action = IsCurrentPartFitted() ? "TEXT_BUTTON_FITTED"
                         : IsExpress()         ? "TEXT_BUTTON_LOCKED"
                                               : "TEXT_BUTTON_FIT";
    const State state = ActionMode() == BlueButtonPressMode::FitPart ? State::Active : State::Disabled;
    return CostBox()->SetForAction("", true, action, false, state, this, "OnBlueButton");
  }
  if (ActionMode() != BlueButtonPressMode::BuyPart) return CostBox()->SetForText("TEXT_BUTTON_LOCKED", false);
  // BuyPart is returned only when the stage has upgrade data, so the pointer can be dereferenced
  // here.
  const ItemCost cost = UpgradePrices::Of(*mCar, *UpgradeOfStage(SelectedStage()), IsExpress());
  const std::string title = IsExpress()
                                ? CurrencyUtils::GetColouredGoldString(Texts::Translate("TEXT_TRACKSIDE"))
                                : ToUpper(Texts::Translate("TEXT_BUTTON_UPGRADE"));
  CostBox()->SetForCost(cost.CashCost, cost.GoldCost, title, this, "OnBlueButtonCashOption",
                        "OnBlueButtonGoldOption", false);
}

void TuningScreen::ShowCountdown() {
  int minutes = 0, seconds = 0;
  ArrivalManager::Instance().GetTimeUntilDelivery(mCar->CarDBKey, CurrentType(), minutes, seconds);
  const std::string title = ArrivesInText(minutes, seconds);
  const auto state = IsExpress() ? CostContainer::State::Disabled : CostContainer::State::Active;
  CostBox()->SetForAction(title, true, "TEXT_BUTTON_DELIVER", false, state, this, "OnBlueButton");
}

void TuningScreen::RefreshSticker() {
  // A discount is looked up only where a price would be charged, so free upgrades get no sticker.
  const bool hasPrice = ActionMode() == BlueButtonPressMode::BuyPart &&
                        !UpgradePrices::HaveFreeUpgrades(SelectedStage(), IsExpress());
  const int discount =
      hasPrice ? SpecialOffersController::GetUpgradeDiscount(CurrentType(), SelectedStage()) : 0;
  if (discount == 0) return CommonUI::Instance()->HideSpecialOfferSticker();
  CommonUI::Instance()->ShowDiscountSticker({GUICamera::ScreenWorldWidth() / 2 - 1.5f, -0.44f, 0.6f},
                                            discount);
}

void TuningScreen::RefreshFreeUpgrades() {
  // Goes by the stage after the owned one, not the selected one, so the token doesn't change while
  // the player browses the stages of a kind.
  const int stage = std::min(Status().levelOwned + 1, kLastStage),
            count = UpgradePrices::NumberOfFreeUpgrades(stage);
  FreeUpgradeToken->SetActive(UpgradePrices::HaveFreeUpgrades(stage, IsExpress()));
  FreeUpgradesText->Text = ToUpper(
      Texts::Format(count > 1 ? "TEXT_FREE_UPGRADES_REMAINING" : "TEXT_FREE_UPGRADE_REMAINING", count));
}

void TuningScreen::RefreshTexts() {
  const CarUpgradeData* upgrade = UpgradeOfStage(SelectedStage());
  // Stage 0 has no upgrade data and takes the text for the stock part. A stage that is neither
  // owned nor the next to buy is called locked instead.
  TextId part =
      upgrade ? upgrade->UpgradeLocalisationTextID : TextId("TEXT_UPGRADES_SCREEN_INFORMATION_STOCK_PART");
  if (!IsCurrentPartOwned() && !CanCurrentPartBePurchased()) part = "TEXT_UPGRADES_SCREEN_HEADING_LOCKED";
  FitText(*uiInformationText, ToUpper(Texts::Translate(part)), mInformationSize, TextWidth);

  // The heading tells which stage is fitted, while the information text above describes the stage
  // being looked at.
  const int fitted = Status().levelFitted;
  // The key is put together from the kind's type string, so each kind needs a text under its own
  // key.
  const std::string kind =
      Texts::Translate(std::string("TEXT_UPGRADES_") + CarUpgradeData::UpgradeTypeString(CurrentType()));
  const std::string state = fitted > 0 ? Texts::Format("TEXT_UPGRADES_SCREEN_HEADING_STAGE_X_FITTED", fitted)
                                       : Texts::Translate("TEXT_UPGRADES_SCREEN_HEADING_STOCK_PART");
  FitText(*uiHeadingText, ToUpper(kind + " - " + state), mHeadingSize, TextWidth);
}

// The body needs no picture: it is the car's.
void TuningScreen::RefreshPictures() {
  // The null test covers stage 0, which has no upgrade data and so never counts as an import.
  const auto isImport = [this](int stage) {
    return UpgradeOfStage(stage) && UpgradeOfStage(stage)->IsImportPart();
  };
  uiSprImportStickerLookAt->SetActive(isImport(SelectedStage()));
  uiSprImportStickerFitted->SetActive(isImport(Status().levelFitted));
  uiSprOverlay->Picture = UpgradeIconTexturesSmallHit.at(static_cast<size_t>(CurrentType()));
  uiSprOverlay->Owner()->SetActive(CurrentType() != eUpgradeType::BODY);
}

void TuningScreen::RefreshStats() {
  CarStatsCalculator& calculator = CarStatsCalculator::Instance();
  calculator.CalculateStatsForUpgradeScreen(*Player().GetCurrentCarUpgradeSetup(), CurrentType(),
                                            Status().levelFitted, SelectedStage());
  calculator.SetOutStats(eCarStatsType::PLAYER_NEXT_UPGRADE_CAR);
}

// ---- Each frame

void TuningScreen::OnFrame() {
  if (!mCar) return;
  // When the delivery is gone, the full refresh works out the price box anew and resets
  // mShowsCountdown.
  if (mShowsCountdown) Delivery() ? ShowCountdown() : RefreshAllUI();
  // A pending record waits for the car's new index, so nothing is flushed while the calculation
  // still runs.
  if (!CarStatsCalculator::Instance().IsCalculatingPerformance()) FlushMetrics();
  FollowKeys();
  mRocking.Update();
}

// Left and right belong to the tiles.
void TuningScreen::FollowKeys() {
  if (DeskKeys::TakeEnter()) {
    mDrawnBefore = Choice();  // keys are heard at once, and in their order
    CostBox()->PressDefaultButton();
  }
  // The same test as for the arrow buttons, so keys can't reach a stage that the arrows refuse.
  if (const int step = DeskKeys::TakeUpwards(); step != 0 && CanSelect(SelectedStage() + step))
    Selector()->PressArrow(step);
}

void TuningScreen::OnLateFrame() {
  if (!mCar) return;
  // Moves the choices along by one frame: if the last frame had stage 1 and this one has stage 2,
  // mDrawnBefore becomes 1 and mDrawn 2.
  mDrawnBefore = std::exchange(mDrawn, Choice());
  // Selecting the body tile is enough to complete this objective. Until then its message is placed
  // anew each frame, so it follows the tile when the list moves.
  if (Ask::CurrentObjective() != ObjectiveEnum::BuyFirstBodyUpgrade) return;
  if (CurrentType() == eUpgradeType::BODY)
    ObjectiveManager::Instance()->CompleteCurrentObjective();
  else
    ObjectiveManager::Instance()->MoveCurrentMessage(GetBodyUpgradeToolTipPos());
}

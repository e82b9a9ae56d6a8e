/*
 * Lets the player choose between the plain and the restored form of a car he has just won.
 * OnActivate takes the car from Handover::Prizes and fills both sides, and on the way ShowOffer
 * sets mOffer and SetupPPAndStats sets mLovedPP, which the buttons later rely on. Each button
 * first puts a question in a pop-up. A yes selects the car, restores it if he paid, and sends the
 * metrics. Both ways end in CheckForAdditionalEarnedCars, which decides where he goes next.
 */
#include "screens/prizes/sports_pack_screen.h"

#include "audio/audio_event.h"
#include "audio/audio_manager.h"
#include "career/feature_car_controller.h"
#include "cars/car_database.h"
#include "cars/car_physics_setup_creator.h"
#include "cars/car_stats_calculator.h"
#include "core/scene/animation_utils.h"
#include "economy/currency_utils.h"
#include "economy/fuel_manager.h"
#include "economy/special_offers_controller.h"
#include "engine/draw/clips/animation.h"
#include "engine/kit/sprite.h"
#include "engine/kit/text_sprite.h"
#include "handover/prizes.h"
#include "offers/purchase.h"
#include "profile/player_profile.h"
#include "screens/prizes/photos/blockeriser.h"
#include "ui/controls/dummy_text_button.h"
#include "ui/input/desk_keys.h"
#include "ui/popups/pop_up_manager.h"
#include "ui/stack/screens/garage_screens.h"
#include "ui/stack/screens/prizes_screens.h"
#include "ui/stack/vexa_screen_manager.h"
#include "widgets/bars/common_ui.h"
#include "widgets/car_info_ui.h"
#include "widgets/panels/car_stats_elem.h"

COMPONENT(SportsPackSide)
COMPONENT(SportsPackScreen)

namespace {

// The backdrop is drawn in the first tier's red, and turned into the others' colours.
struct TierLook {
  // Handed to the backdrop's material as they stand. The first tier's 0, 1, 1 leaves the drawn red
  // alone, and a saturation of 0 gives grey.
  float Hue, Saturation, Value;
  Colour TextShadow;
};
// One row for each tier, in the order of eCarTier, because BaseCarTier is the index. A new tier
// needs its row in the same place.
constexpr TierLook kTierLooks[] = {{0, 1, 1, {0.3f, 0, 0}},
                                   {305, 1, 1.1f, {0.3f, 0.3f, 0}},
                                   {145, 1, 1, {0, 0, 0.3f}},
                                   {260, 1, 0.8f, {0, 0.3f, 0}},
                                   {0, 0, 0.65f, {0.3f, 0.3f, 0.3f}}};

// The price of a feature car is applied first, and the special offer then works on that result.
// ShowOffer sends the restored and the plain price through the same steps before it takes their
// difference.
int DealersGoldPrice(const CarInfo& car, bool loved) {
  int price = car.GoldPrice(loved);
  if (FeatureCarController::IsDiscountedFeatureCar(car.Key, true))
    price = FeatureCarController::GetFeatureCarPrice(price, false);
  return SpecialOffersController::ApplyCarDiscount(price, &car, loved);
}

PopUp OfferQuestion(const char* name, int gold) {
  PopUp popUp = PopUp::Named(name);
  popUp.FillBody(CurrencyUtils::GetCostStringBrief(0, gold));
  return popUp;
}

}  // namespace

void SportsPackSide::ShowPicture(Asset<Texture> picture, bool isMirrored) {
  // The test has to come before the move, which leaves the pointer empty. Without a picture the
  // sprite is hidden.
  CarSnapshot->SetShown(picture != nullptr);
  CarSnapshot->Picture = std::move(picture);
  // A negative width turns the picture round, left to right.
  CarSnapshot->SetSize(isMirrored ? -2.1f : 2.1f, 1.05f);
}

// Nine tenths of the difference, rounded up. An offer on restored cars may leave none.
SportsPackScreen::Offer SportsPackScreen::OfferFor(int lovedPrice, int normalPrice) {
  // Prices of 100 restored and 59 plain differ by 41, so the cost is (369 + 9) / 10 = 37 and the
  // saving 100 - 37 = 63. The saving is measured against the full restored price, not against the
  // difference. If the restored car is the cheaper, max gives 0, the cost is 0 and the whole price
  // is saved.
  const int cost = (std::max(lovedPrice - normalPrice, 0) * 9 + 9) / 10;
  return {cost, lovedPrice - cost};
}

void SportsPackScreen::OnActivate(bool) {
  CommonUI::Instance()->NavBar()->EnableAllButtonOperability();
  // The pointer is used at once and by all that follows, so NewCarID must name a car in the
  // database before this screen opens.
  mCar = CarDatabase::Instance().GetCar(Handover::Prizes.NewCarID);
  CarName->Text = ToUpper(CarDatabase::Instance().GetCarNiceName(mCar->Key));
  ShowTierColours();
  ShowOffer();
  SetupPPAndStats();
  GenerateCarSnapshots();
  // Both sides wait on their first frame until Anim_PlayLeft and Anim_PlayRight set them going.
  for (SportsPackSide* side : {LeftPack, RightPack}) AnimationUtils::PlayFirstFrame(side->Get<Animation>());
  AnimationUtils::PlayAnim(Get<Animation>());
}

// ---- What it shows

void SportsPackScreen::ShowTierColours() {
  // A tier past the end of the table takes the last row: with five rows, 7 becomes 4.
  const TierLook& look =
      kTierLooks[std::min(static_cast<size_t>(mCar->BaseCarTier), std::size(kTierLooks) - 1)];
  for (SportsPackSide* side : {LeftPack, RightPack}) {
    Material& backdrop = *side->CarBackground->OwnMaterial();
    backdrop.SetFloat("fHue", look.Hue);
    backdrop.SetFloat("fSat", look.Saturation);
    backdrop.SetFloat("fVal", look.Value);
    side->Title->Shadow.Tint = look.TextShadow;
  }
}

// The offer is worked out once and kept. The button's label, the purchase and the metrics all read
// mOffer, so they agree even if a discount ends while the screen is open.
void SportsPackScreen::ShowOffer() {
  mOffer = OfferFor(DealersGoldPrice(*mCar, true), DealersGoldPrice(*mCar, false));
  LeftPack->Title->Text = LocalisationManager::Translate("TEXT_BUTTON_UNLOVED");
  RightPack->Title->Text = LocalisationManager::Translate("TEXT_BUTTON_LOVED");
  ORText->Text = ToUpper(LocalisationManager::Translate("TEXT_COST_BOX_OR"));
  LocalisationManager::AdjustText(*ORText, 0.26f);
  LovedCarSpecialOfferTitle->Text = ToUpper(LocalisationManager::Format("TEXT_GOLD_SAVED", ""));
  LocalisationManager::AdjustText(*LovedCarSpecialOfferTitle, 0.42f);
  LovedCarSpecialOfferGoldSaving->Text = Format("{0}{1}", CurrencyUtils::Vexa_GoldSymbol, mOffer.Saving);
  RightPack->TakeButton->SetText(CurrencyUtils::GetColouredGoldString(mOffer.Cost), true, false);
}

// The restored figures come from a setup made up for the purpose, not from the car in the garage,
// so parts that he already owns don't change what is shown.
void SportsPackScreen::SetupPPAndStats() {
  CarUpgradeSetup setup{.CarDBKey = mCar->Key};
  CarUpgradeStatus::SetupLovedCarUpgrades(setup.UpgradeStatus);
  CarStatsCalculator& calculator = CarStatsCalculator::Instance();
  const UpgradeScreenCarStats loved = calculator.CalculateStatsForStockCarWithUpgrades(setup, false);
  // This belongs to the calculation just above. The calculator is shared, so no other calculation
  // may come between the two. GiveLovedVersion writes the same number into the car.
  mLovedPP = calculator.stockCarPhysicsSetup()->NewPerformanceIndex;
  LeftPack->PPElement->Set(mCar->BaseCarTier, mCar->BasePerformanceIndex);
  RightPack->PPElement->Set(mCar->BaseCarTier, mLovedPP);
  for (SportsPackSide* side : {LeftPack, RightPack}) {
    side->CarStats->ShowCarStats(true);
    side->CarStats->SetHeadings();
  }
  LeftPack->CarStats->UpdateScreenStats();
  RightPack->CarStats->ResetCarDataWithUpgrades(loved);
}

// They are taken in turn.
void SportsPackScreen::GenerateCarSnapshots() {
  // A picture can arrive when its side is already gone, hence the test of the reference inside.
  // Which side is mirrored is settled when the request is made.
  const auto showOn = [this](Ref<SportsPackSide> side) {
    return Callback<Asset<Texture>>(this, [side, isMirrored = side == RightPack](Asset<Texture> picture) {
      if (side) side->ShowPicture(std::move(picture), isMirrored);
    });
  };
  CarImageRequest::OfModel(mCar->Key, false, {CarSnapshotType::PrizeCar, 512}).Send(showOn(LeftPack));
  Blockeriser::PictureOf(mCar->Key).Send(showOn(RightPack));
}

// The sound is played here only; the right side comes in without one.
void SportsPackScreen::Anim_PlayLeft() {
  AnimationUtils::PlayAnim(LeftPack->Get<Animation>());
  AudioManager::PlaySound(AudioEvent::Multiplayer_SportsPack);
}

void SportsPackScreen::Anim_PlayRight() {
  AnimationUtils::PlayAnim(RightPack->Get<Animation>());
}

// ---- Choosing

void SportsPackScreen::OnFrame() {
  // While a question is open the keys belong to it. Otherwise the Enter that answers it could also
  // press a button here.
  if (PopUpManager::Instance()->isShowingPopUp()) return;
  if (const int side = DeskKeys::TakeAcross()) mChosen = side < 0 ? LeftPack : RightPack;
  for (SportsPackSide* side : {LeftPack, RightPack}) side->Highlight->SetShown(side == mChosen);
  // Until an arrow key has been used mChosen is empty: neither side is lit, and Enter takes the
  // plain car.
  if (DeskKeys::TakeEnter()) mChosen == RightPack ? OnGoodButton() : OnPlainButton();
}

void SportsPackScreen::OnNextButton() {
  Log::AnEvent(Events::SportsPackNag);
  AnimationUtils::PlayAnim(Get<Animation>());
}

// The question names the price of the restored car, which he is about to turn down. The plain one
// costs nothing.
void SportsPackScreen::OnPlainButton() {
  PopUp popUp = OfferQuestion("Prizes/TakeUnloved", mOffer.Cost);
  popUp.ConfirmAction = {this, &SportsPackScreen::ConfirmGetUnlovedVersion};
  PopUpManager::Instance()->TryShowPopUp(popUp);
}

// Nothing is added to the garage, since the car stands there already. It is selected before the
// physics are updated, because the update works on the selected car.
void SportsPackScreen::ConfirmGetUnlovedVersion() {
  AudioManager::PlaySound(AudioEvent::Frontend_CarArrived);
  Player().SetCurrentlySelectedCarDBKey(mCar->Key);
  Player().UpdateCurrentPhysicsSetup();
  SendMetricsEvents(false);
  CheckForAdditionalEarnedCars();
}

// Give changes the car, while OnBought reports the sale and leaves the screen. If he gives up,
// nothing happens and both forms are still on offer. The record is marked as logged later because
// SendMetricsEvents logs the sale itself.
void SportsPackScreen::OnGoodButton() {
  Purchase purchase{.Item = ItemTypeId("pcar", mCar->Key),
                    .Cost = {.GoldCost = mOffer.Cost},
                    .PayWith = CostType::GOLD,
                    .NotEnoughGoldText = "TEXT_POPUPS_INSUFFICIENT_GOLD_SPORTS_PACK",
                    .Sound = AudioEvent::Frontend_CarArrived};
  purchase.Question = [](const ItemCost& due) { return OfferQuestion("Prizes/TakeLoved", due.GoldCost); };
  purchase.OnGivenUp = {this, [] {}};
  purchase.Give = {this, [this](const Purchase::Payment&) { GiveLovedVersion(); }};
  purchase.AmendRecord = {this, [](Purchase::Record& record) { record.IsLoggedLater = true; }};
  purchase.OnBought = {this, [this](const Purchase::Payment&) {
                         AudioManager::Instance()->PlaySoundDelayed(0.75f, AudioEvent::Frontend_UpgradeAdd);
                         SendMetricsEvents(true);
                         CheckForAdditionalEarnedCars();
                       }};
  purchase.Begin();
}

// He may have owned the car before, and with better parts: those stay.
void SportsPackScreen::GiveLovedVersion() {
  // This must come first: GetCurrentCar returns the selected car, and without it the parts would
  // go to whichever car he drove last.
  Player().SetCurrentlySelectedCarDBKey(mCar->Key);
  CarGarageInstance& car = *Player().GetCurrentCar();
  CarUpgradeStatus::UpgradeCarToLoved(car.UpgradeStatus);
  car.CurrentPPIndex = mLovedPP;
  // Only now does the car have its new parts, so an earlier update would miss them.
  Player().UpdateCurrentPhysicsSetup();
  FuelManager::Instance().FillTank(FuelAnimationLockAction::OBEY);
}

// Both choices send both events. A plain car is reported with a cost of 0, whatever the restored
// one would have cost.
void SportsPackScreen::SendMetricsEvents(bool loved) const {
  Log::AnEvent(Events::MultiplayerPurchase,
               {{Parameters::Type, loved ? "Loved prize car" : "Unloved prize car"},
                {Parameters::CostGold, std::to_string(loved ? mOffer.Cost : 0)},
                {Parameters::PieceID, "0"}});
  Log::AnEvent(Events::CarPuzzleCompleted,
               {{Parameters::CarCompleted, LocalisationManager::Translate(mCar->LongName())},
                {Parameters::PurchaseLovedPrizeCar, loved ? "1" : "0"},
                {Parameters::PaidPuzzlePieces, "0"}});
}

// While prizes are still waiting in GoToPrizes the prize screen takes this one's place, so that he
// can't come back to a choice already made. With none left he goes to the workshop.
void SportsPackScreen::CheckForAdditionalEarnedCars() {
  const Ref screens = VexaScreenManager::Instance();
  if (Handover::Prizes.GoToPrizes.empty()) return screens->LeaveForWorkshop();
  screens->SwapScreen(ScreenID::PrizePieceGive);
}

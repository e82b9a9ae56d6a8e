/*
 * Shows one car through graphics that it borrows while it is in view. OnEnterScreen takes them and
 * Setup fills them; OnFrame then keeps size, countdown and picture up to date until OnLeaveScreen
 * gives them back. The car's key, mode and picture live here and outlast the loan. An owned car's
 * picture is first read by the snapshot manager; if it isn't there it becomes Missing, and is
 * taken when its turn comes, one at a time for all items through sIsTakingPicture.
 */
#include "screens/garage/car_select/single_car_select_item.h"

#include "cars/car_database.h"
#include "economy/arrival_manager.h"
#include "economy/currency_utils.h"
#include "engine/kit/text_sprite.h"
#include "engine/object/time.h"
#include "platform/base_device.h"
#include "profile/player_profile.h"
#include "screens/garage/car_select/single_car_select_item_gfx.h"
#include "texts/localisation_manager.h"
#include "visuals/snapshots/car_snapshot_manager.h"
#include "widgets/panels/car_stats_elem.h"

COMPONENT(SingleCarSelectItem)

namespace {

constexpr float kResizeTime = 0.25f, kLargeScale = 1.45f, kOverlayScale = 0.85f;
constexpr float kTimeBetweenToggles = 3;

bool MayUnselectedTakePictures() {
  // Other devices take a missing picture just for the selected car.
  const auto device = BaseDevice::ActiveDevice();
  return device->DeviceQuality == AssetQuality::High && !device->IsLowMemoryDevice();
}

}  // namespace

void SingleCarSelectItem::Create(std::string carKey, Vector2 size) {
  mCarKey = std::move(carKey);
  mSize = size;
}

bool SingleCarSelectItem::LockedElement() const {
  return !Player().IsCarOwned(mCarKey);
}

void SingleCarSelectItem::SetMode(CarSelectItemMode mode) {
  // The same mode again must not restart the movement, as the screen sets the mode of all its cars
  // whenever it marks one.
  if (std::exchange(mMode, mode) != mode) mResizeTimer = kResizeTime;
}

// ---- In view

void SingleCarSelectItem::OnEnterScreen(SceneObject* poolObject) {
  OnScreenItem::OnEnterScreen(poolObject);
  poolObject->SetActive(true);
  mGraphics = poolObject->Get<SingleCarSelectItemGFX>();
  mGraphics->Tap = {this, [this] { Tap(this); }};
  Setup();
  LayOut();
}

SceneObject* SingleCarSelectItem::OnLeaveScreen() {
  // The graphics may go to another car next, so the tap that leads here is taken off before they
  // are returned.
  std::exchange(mGraphics, nullptr)->Tap = nullptr;
  return OnScreenItem::OnLeaveScreen();
}

void SingleCarSelectItem::Setup() {
  const CarGaragePtr car = Player().GetCarFromID(mCarKey);
  mIsOnOrder = ArrivalManager::Instance().isCarOnOrder(mCarKey);
  // Borrowed graphics may still show another car, so they are reset before anything is filled in.
  mGraphics->SetToDefaults();
  mGraphics->Padlock->SetActive(!car && !mIsOnOrder);
  mGraphics->Truck->SetActive(mIsOnOrder);
  if (car || mIsOnOrder) mGraphics->CarName->Text = CarDatabase::Instance().GetCarShortName(mCarKey);
  if (!car) return;
  mGraphics->PPElem->Show(true);
  mGraphics->PPElem->Set(car->CurrentTier, car->CurrentPPIndex);
  if (mPicture) mGraphics->FadeInPatch(mPicture);
  // The picture is asked for once in the life of the item. On later entries the kept one is shown
  // above, or the answer is still to come.
  if (mPictureState != Picture::NotAskedFor) return;
  mPictureState = Picture::BeingRead;
  CarSnapshotManager::Instance().AsyncLoadSnapshot(*car, {this, &SingleCarSelectItem::OnSnapshotLoaded});
}

void SingleCarSelectItem::OnFrame() {
  mResizeTimer = std::max(mResizeTimer - Time::Delta(), 0.0f);
  // The timer above runs on without graphics, so a car that was out of view doesn't return in the
  // middle of its growth.
  if (!mGraphics) return;
  if (mIsOnOrder) UpdateCountdown();
  if (mPictureState == Picture::Missing) UpdateMissingSnapshots();
  LayOut();
}

// The chosen car grows out of its frame, and swings a little past its size.
void SingleCarSelectItem::LayOut() {
  constexpr float kSwing = 2.3f;
  const bool isSelected = mMode == CarSelectItemMode::Selected;
  const float left = mResizeTimer / kResizeTime;
  // Growing runs from 0 to 1 by way of a peak: after 0.17 of the 0.25 seconds the sine is at its
  // top and grown is about 1.34, a scale of 1.60 before it settles at 1.45. Shrinking is a
  // straight line from 1 to 0.
  const float grown = isSelected ? std::sin(kSwing * (1 - left)) / std::sin(kSwing) : left;
  mGraphics->LayOut(mSize, kOverlayScale * mSize.x * (1 + grown * (kLargeScale - 1)));
  mGraphics->SetBrightness(isSelected                       ? 1
                           : mIsOnOrder || !LockedElement() ? 0.7f
                                                            : 0.25f,
                           isSelected ? 1 : 0.7f);
}

// The time that is left and the price of not waiting, in turn.
void SingleCarSelectItem::UpdateCountdown() {
  ArrivalManager& arrivals = ArrivalManager::Instance();
  const Arrival* arrival = arrivals.GetArrivalForCar(mCarKey);
  // Without an arrival the order is over, and Setup finds out afresh what the car is now.
  if (!arrival) return Setup();
  mCountdownTime += Time::Delta();
  // Seconds 0 to 3 show the time, 3 to 6 the price: at 4 seconds, 4 / 3 is cut to 1, which is odd.
  const bool showsPrice = TruncateToInt(mCountdownTime / kTimeBetweenToggles) % 2 == 1;
  const std::string price = CurrencyUtils::GetCostStringBrief(0, arrival->GetGoldCostForSkip());
  mGraphics->ArrivalText->Text = showsPrice ? "" : arrivals.getTimeStringTilCarDelivery(mCarKey);
  mGraphics->DeliveryText->Text = showsPrice ? LocalisationManager::Format("TEXT_DELIVER_NOW", price) : "";
}

// ---- Its picture

void SingleCarSelectItem::OnSnapshotLoaded(Asset<Texture> picture, bool isThere) {
  mPictureState = isThere ? Picture::Done : Picture::Missing;
  mPicture = std::move(picture);
  // The answer may come while the car is out of view; Setup then shows the kept picture at the
  // next entry.
  if (mPicture && mGraphics) mGraphics->FadeInPatch(mPicture);
}

void SingleCarSelectItem::UpdateMissingSnapshots() {
  const bool mayTake = mMode == CarSelectItemMode::Selected || MayUnselectedTakePictures();
  mGraphics->LoadingSpinner->SetActive(mayTake);
  mGraphics->DeliveryText->Text =
      mayTake ? "" : LocalisationManager::Translate("TEXT_TAP_TO_REFRESH_CAR_SNAPSHOT");
  // The flag is claimed only if this car may take a picture. If another holds it, the state stays
  // Missing and the next frame in view tries again.
  if (!mayTake || std::exchange(sIsTakingPicture, true)) return;
  using Slot = CarSnapshotManager::Slot;
  mPictureState = Picture::BeingTaken;
  // Clearing the flag needs no item, so it is kept apart from the callback that is bound to this
  // one.
  Callback<Asset<Texture>> onTaken = +[](Asset<Texture>) { sIsTakingPicture = false; };
  onTaken += {this, &SingleCarSelectItem::CarSnapshotGenerated};
  // Missing follows a read that Setup starts for owned cars alone, hence no test for null here.
  CarSnapshotManager::Instance().GenerateSnapshot(*Player().GetCarFromID(mCarKey), {}, Slot::HumanCar,
                                                  Slot::HumanCarLivery, onTaken);
}

// A car that can't be had isn't asked for again.
void SingleCarSelectItem::CarSnapshotGenerated(Asset<Texture> picture) {
  // Without a picture nothing fades in, so the spinner is stopped by hand. Passing true below
  // makes the state Done and not Missing, which would start another try.
  if (!picture && mGraphics) mGraphics->LoadingSpinner->SetActive(false);
  OnSnapshotLoaded(std::move(picture), true);
}

void SingleCarSelectItem::OnDestroy() {
  // A read that is still running would answer to an item that is gone, so it is called off.
  if (mPictureState == Picture::BeingRead)
    CarSnapshotManager::Instance().KillAsyncLoad({this, &SingleCarSelectItem::OnSnapshotLoaded});
}

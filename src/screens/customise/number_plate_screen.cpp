/*
 * Lets the player type a plate over a darkened garage, then sells it to him in a pop-up once the
 * screen is on its way out. OnFrame copies the cleaned keyboard text to the plate each frame and
 * leaves when the keyboard is closed. LeaveScreen hands the text and the price fixed in OnActivate
 * to ShowNumberPlatePopUp, and from there BuyNumberPlate and PutPlateOnCar work without the
 * screen. For that reason they take all they need as arguments or captured copies.
 */
#include "screens/customise/number_plate_screen.h"

#include "audio/audio_event.h"
#include "audio/audio_manager.h"
#include "data/currency_database.h"
#include "economy/currency_utils.h"
#include "economy/special_offers_controller.h"
#include "engine/base/text.h"
#include "engine/kit/sprite.h"
#include "engine/kit/text_sprite.h"
#include "engine/object/time.h"
#include "offers/purchase.h"
#include "screens/garage/camera/garage_camera_manager.h"
#include "screens/garage/scene_manager_garage.h"
#include "social/achievement_checks.h"
#include "social/social_controller.h"
#include "ui/input/touch_keyboard_helper.h"
#include "ui/popups/pop_up_manager.h"
#include "visuals/car/car_visuals.h"
#include "visuals/snapshots/car_snapshot_manager.h"
#include "visuals/snapshots/number_plate_manager.h"
#include "widgets/bars/common_ui.h"
#include "widgets/loading/fade_quad.h"

COMPONENT(NumberPlateScreen)

namespace {

constexpr float kFadeTime = 0.25f;

// What follows comes after the screen has gone.

void PutPlateOnCar(NumberPlate& plate) {
  const Ref garage = SceneManagerGarage::IfThere();
  // The plate is rendered on its own time, and by then the garage or the car may be gone. The text
  // is stored already, so only the picture is skipped.
  if (!garage || !garage->CarIsLoaded()) return;
  const Ref visuals = garage->currentCarVisuals;
  visuals->ApplyNumberPlate(plate.Texture());
  GarageCameraManager::Instance()->TurnsToRear = true;  // where the plate is
  CarSnapshotManager::Instance().GenerateSnapshot(*Player().GetCurrentCar(), visuals->Owner(),
                                                  visuals->CurrentlyAppliedLivery, nullptr);
}

void BuyNumberPlate(const std::string& text, int price) {
  Purchase purchase{.Item = ItemTypeId("lic"), .Cost = {.GoldCost = price}, .PayWith = CostType::GOLD};
  purchase.NotEnoughGoldText = "TEXT_POPUPS_INSUFFICIENT_GOLD_BODY_NUMBERPLATE";
  // No owner is given and the text is captured by value, because no screen is left to hold either.
  purchase.Give = {nullptr, [text](const Purchase::Payment&) {
                     Player().GetCurrentCar()->NumberPlate.Text = text;
                     AchievementChecks::ReportGoldPlatedAchievement();
                   }};
  // When the purchase doesn't go through, the old text stays and nothing is rendered. The render
  // below is passed no text, so the new one has to be stored before it.
  if (!purchase.Complete()) return;
  NumberPlateManager::Instance().RenderPlayerNumberPlate(
      NumberPlateRendered(nullptr, [](NumberPlate& plate) { PutPlateOnCar(plate); }));
  SocialController::SetNewSocialNagTrigger(SocialTriggers::NewNumberPlate, text);
}

void ShowNumberPlatePopUp(const std::string& text, int price, int discount) {
  const Callback<> hideSticker(nullptr, [] { CommonUI::Instance()->HideSpecialOfferSticker(); });
  PopUp popUp = PopUp::Named("Customise/ChangePlate");
  popUp.FillBody(CurrencyUtils::GetColouredGoldString(price), text);
  // A full discount brings the price to 0, and then no gold is spent.
  popUp.SpendsGold = price > 0;
  // Whichever way the pop-up ends, the sticker goes with it. The purchase is added afterwards, as
  // this assignment would overwrite it.
  popUp.ConfirmAction = popUp.CancelAction = popUp.KillAction = hideSticker;
  popUp.ConfirmAction += {nullptr, [text, price] { BuyNumberPlate(text, price); }};
  // The sticker belongs to the pop-up, so it is shown only if that was accepted.
  if (PopUpManager::Instance()->TryShowPopUp(popUp) && discount != 0)
    CommonUI::Instance()->ShowDiscountSticker({-1.48f, 0.82f, -1}, discount);
}

}  // namespace

void NumberPlateScreen::OnActivate(bool) {
  const Ref camera = GarageCameraManager::Instance();
  camera->SwitchToSwiping();
  // The earlier setting is kept for OnDeactivate to put back, rather than simply switching the
  // cameras on again.
  mPrevAutoCamSetting = std::exchange(camera->SuppressAutoCams, true);
  camera->SuppressZoomView = true;
  // Starts from fully clear, so the fade to three quarters black doesn't begin at whatever was
  // there before.
  FadeQuad::Instance()->SetColor(0, 0, 0, 0);
  FadeQuad::Instance()->FadeTo(0, 0, 0, 0.75f, kFadeTime);

  NumberPlate& plate = Player().GetCurrentCar()->NumberPlate;
  plate.SetToDefaultColours();
  Keyboard->ShowKeyboard(plate.Text);
  mDiscount = SpecialOffersController::GetOffer(SpecialOffer::OfferType::Plates);
  // Worked out once, so the price on the screen is also the one in the pop-up and the one paid.
  mPrice = SpecialOffersController::ApplyDiscount(CurrencyDatabase::ChangeNumberPlateCost(), mDiscount);
  Price->Text =
      LocalisationManager::Format("TEXT_NUMBERPLATE_PRICE", CurrencyUtils::GetColouredGoldString(mPrice));
  ShowText();
}

void NumberPlateScreen::OnDeactivate() {
  if (const Ref camera = GarageCameraManager::IfThere()) camera->SuppressAutoCams = mPrevAutoCamSetting;
  FadeQuad::Instance()->FadeTo(0, 0, 0, 0, kFadeTime);
  Keyboard->HideKeyboard();
}

void NumberPlateScreen::OnFrame() {
  ShowText();
  // Closing the keyboard counts as having finished. This may hold for several frames, and
  // mIsLeaving keeps the later ones from doing anything.
  if (!Keyboard->IsKeyboardActive()) OnAndroidBackButton();
}

void NumberPlateScreen::OnAndroidBackButton() {
  // Has to be asked before LeaveScreen sets the flag, so that the sound is heard once.
  if (!mIsLeaving) AudioManager::PlaySound(AudioEvent::Frontend_Back);
  LeaveScreen();
}

void NumberPlateScreen::ShowText() {
  Keyboard->Text = NumberPlate::SafeString(Keyboard->Text);
  // The exchange shows the new text and gives back the old. While they are equal the time runs on;
  // a change sets it to 0, so the caret is visible right after each key.
  mCaretTime =
      std::exchange(PlateText->Text, Keyboard->Text) == Keyboard->Text ? mCaretTime + Time::Delta() : 0;
  // On for 0.6 of each second: at 1.2 the rest is 0.2 and it shows, at 1.7 it is 0.7 and it
  // doesn't.
  Caret->SetShown(std::fmod(mCaretTime, 1.0f) < 0.6f);
  Caret->Owner()->SetLocalPosition(PlateText->Width() / 2 + 0.05f, 0, 0);
}

void NumberPlateScreen::LeaveScreen() {
  // The button, the back key and the closed keyboard all end here, and only the first may ask him
  // to pay.
  if (std::exchange(mIsLeaving, true)) return;
  Keyboard->HideKeyboard();
  const std::string text = NumberPlate::SafeString(Keyboard->Text);
  const bool isEmpty = Trim(text).empty();  // that would be the factory's, and isn't for sale
  // An unchanged plate is left without a question, so he can't pay for the text he already has.
  if (!isEmpty && text != Player().GetCurrentCar()->NumberPlate.Text)
    ShowNumberPlatePopUp(text, mPrice, mDiscount);
  RequestBackup();
}

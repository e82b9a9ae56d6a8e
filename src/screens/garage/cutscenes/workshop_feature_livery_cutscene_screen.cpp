/*
 * Awards the livery of a feature car. Controller runs Award if the current car has feature data:
 * the livery goes onto the car and into the profile while the screen is still black, then come the
 * sequence, three bubbles and perhaps the offer of a tweet, and the tidying up under black again.
 * The routines take their strings by value, so that each coroutine keeps its own copy across its
 * waits.
 */
#include "screens/garage/cutscenes/workshop_feature_livery_cutscene_screen.h"

#include "career/feature_car_controller.h"
#include "cars/car_database.h"
#include "engine/object/time.h"
#include "handover/garage.h"
#include "profile/player_profile.h"
#include "race_scene/cameras/sequence_manager.h"
#include "screens/garage/camera/garage_camera_manager.h"
#include "screens/garage/scene_manager_garage.h"
#include "social/social_controller.h"
#include "ui/popups/pop_up_manager.h"
#include "ui/stack/vexa_screen_manager.h"
#include "visuals/car/car_visuals.h"
#include "widgets/loading/fade_quad.h"

COMPONENT(WorkshopFeatureLiveryCutsceneScreen)

void WorkshopFeatureLiveryCutsceneScreen::OnActivate(bool alreadyOnStack) {
  RunRotateCam = false;  // it has shots of its own
  GarageCutscene::OnActivate(alreadyOnStack);
}

void WorkshopFeatureLiveryCutsceneScreen::OnFrame() {
  CameraHeight += CameraRaiseSpeed * Time::Delta();
  // No flag is needed here: the view moves to the body from the first frame and is there after
  // half a second.
  FocusOnBodyTimer = MoveTowards(FocusOnBodyTimer, 1, kFocusSpeed * Time::Delta());
}

Routine WorkshopFeatureLiveryCutsceneScreen::Controller() {
  const std::string car = Player().GetCurrentCar()->CarDBKey;
  // A car without feature data skips the award, but the lines below still run, so the screen
  // closes itself either way.
  if (FeatureCarController::GetProfileDataForCar(car)) co_await Award(car);
  FadeIn();  // the workshop doesn't stay in the dark
  VexaScreenManager::Instance()->PopScreen();
}

Routine WorkshopFeatureLiveryCutsceneScreen::Award(std::string car) {
  const std::string name = CarDatabase::Instance().GetCarNiceName(car);
  // Has to come before FadeIn, so that the change of livery happens unseen.
  co_await PutOnLivery(car);
  SceneManagerGarage::Instance()->LoadFeatureCarTemplate();
  SequenceManager::Instance()->PlaySequence("Feature_Car_Livery_Sequence", true);
  FadeIn();
  co_await ShowBubbleMessages(name);
  bool wantsToTweet = false;
  if (SocialController::TwitterSupportedAndLoggedIn()) co_await OfferTweet(name, &wantsToTweet);
  co_await FadeQuad::FadeToBlack();

  // For a tweet the decoration stays up and the camera zooms in; otherwise the decoration is taken
  // down while all is black.
  if (wantsToTweet) {
    SocialController::SetNewSocialNagTrigger(SocialTriggers::FeatureLivery, "");
    GarageCameraManager::Instance()->SwitchToZoomed();
  } else {
    SceneManagerGarage::Instance()->UnloadFeatureCarTemplate();
  }
  SequenceManager::Instance()->PlaySequence("Swipe_Sequence", true);
  co_await NextFrame();
  co_await NextFrame();
  FeatureCarConfig* feature = FeatureCarController::GetFeatureCarConfig(car);
  // Without a config, or with an empty ManufacturerFeature, the pending value is left as it was.
  if (feature && !feature->ManufacturerFeature.empty())
    Handover::Garage.PendingPopupManufacturerFeatureCar = feature;
}

Routine WorkshopFeatureLiveryCutsceneScreen::PutOnLivery(std::string car) {
  const std::string asset = CarInfo::LiveryAssetName(car, FeatureCarController::GetFeatureLiveryName());
  Ref<SceneObject> livery;
  co_await LoadLivery(asset, &livery);
  // If the livery couldn't be loaded, neither the car's livery nor the profile changes, and the
  // show goes on without it.
  if (!livery) co_return;
  Car()->ApplyLivery(livery, false);
  // Recorded after the loading has succeeded, so the profile names no livery that failed. Colour 0
  // matches the index LoadLivery has set on the visuals.
  Player().GetCurrentCar()->AppliedLiveryName = asset;
  Player().GetCurrentCar()->AppliedLiveryColorIndex = 0;
}

Routine WorkshopFeatureLiveryCutsceneScreen::ShowBubbleMessages(std::string carName) {
  const std::pair<const char*, Ref<SceneObject>> lines[] = {{"TEXT_FCAR_DECALWIN_MSG_1", Anchor1},
                                                            {"TEXT_FCAR_DECALWIN_MSG_2", Anchor2},
                                                            {"TEXT_FCAR_DECALWIN_MSG_3", Anchor3}};
  // Each line takes 1 + 4 seconds, so with the pause at the end the three last 17.
  for (const auto& [textId, anchor] : lines) {
    co_await Seconds(1);
    Say(LocalisationManager::Format(textId, carName), anchor);
    co_await Seconds(4);
    StopSaying();
  }
  co_await Seconds(2);
}

Routine WorkshopFeatureLiveryCutsceneScreen::OfferTweet(std::string carName, bool* wantsTo) {
  PopUp popUp = PopUp::Named("WorkshopCutscenes/TweetLivery");
  popUp.FillBody(carName);
  // Shared with the popup's side, which fills it in; it is read once the routine has ended, and
  // only Confirm counts as a yes.
  const auto answer = std::make_shared<PopUpExitState>();
  co_await PopUpManager::Instance()->TryShowPopUpRoutine(
      popUp, PopUpFeatures::Cancel | PopUpFeatures::Confirm, answer);
  *wantsTo = answer->Value == PopUpExit::Confirm;
}

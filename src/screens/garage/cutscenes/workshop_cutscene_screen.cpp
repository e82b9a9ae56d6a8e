/*
 * Plays the restoration of a wreck. Controller is the script: it puts the car into its worst
 * state, improves body and tyres stage by stage with speech, icons and particles, then restores
 * the car's own look under black and swaps to the next screen. It raises focus flags as it goes,
 * and OnFrame eases the camera's timers towards them.
 */
#include "screens/garage/cutscenes/workshop_cutscene_screen.h"

#include "audio/audio_event.h"
#include "audio/audio_manager.h"
#include "cars/car_info.h"
#include "engine/kit/sprite.h"
#include "engine/kit/text_sprite.h"
#include "engine/object/time.h"
#include "profile/player_profile.h"
#include "screens/garage/garage_car_visuals_settings.h"
#include "texts/localisation_manager.h"
#include "ui/popups/bubble_message.h"
#include "ui/stack/screens/dealer_screens.h"
#include "ui/stack/vexa_screen_manager.h"
#include "visuals/car/car_visuals.h"
#include "widgets/bars/common_ui.h"
#include "widgets/bars/navigation_bar.h"
#include "widgets/loading/fade_quad.h"

COMPONENT(WorkshopCutsceneScreen)

void WorkshopCutsceneScreen::OnActivate(bool alreadyOnStack) {
  GarageCutscene::OnActivate(alreadyOnStack);
  CommonUI::Instance()->NavBar()->DisableAllButtonOperability();
  // The script can't have shown an icon yet, since Run waits for a frame before it starts
  // Controller.
  for (Sprite* sprite : {BodyIcon, BodyGlow, TyreIcon, TyreGlow}) sprite->SetShown(false);
}

// ---- The script

Routine WorkshopCutsceneScreen::Controller() {
  co_await ShowWreck();
  co_await Seconds(1);
  Say(LocalisationManager::Translate("TEXT_RESTORATION_INTRO_1"), Anchor1);
  co_await Seconds(4);

  SayWithIcon("TEXT_RESTORATION_INTRO_2", Anchor2, *BodyIcon, {0, 0.04f, -0.02f});
  mFocusOnBody = true;
  co_await Restore(eUpgradeType::BODY, BodyIcon, BodyGlow);
  co_await Seconds(1);

  SayWithIcon("TEXT_RESTORATION_INTRO_3", Anchor3, *TyreIcon, {0, 0.015f, -0.02f});
  // The body's flag stays up, so its timer remains at 1 while that of the wheels rises and falls.
  mFocusOnWheel = true;
  co_await Restore(eUpgradeType::TYRES, TyreIcon, TyreGlow);
  mFocusOnWheel = false;
  co_await Seconds(2);

  co_await FadeQuad::FadeToBlack();
  // Done while all is black, so that the jump from the script's look to the player's own isn't
  // seen.
  PutCarBack();
  co_await NextFrame();
  co_await NextFrame();
  VexaScreenManager::Instance()->SwapScreen(ScreenID::ShowroomCutscene);
}

Routine WorkshopCutsceneScreen::ShowWreck() {
  // The livery worn now is the fallback: if LoadLivery fails it leaves this untouched, and the
  // same one is applied again below.
  Ref livery = Car()->CurrentlyAppliedLivery;
  co_await LoadLivery(CarInfo::LiveryAssetName(Player().GetCurrentCar()->CarDBKey, Livery), &livery);
  // OnFrame has been raising the camera during the load, so the height is set back for the first
  // visible shot.
  CameraHeight = CameraStartHeight;
  // No wait follows in this routine, so the wreck is in place before the black has begun to lift.
  FadeIn();
  Car()->SetBodyRestorationStage(0);
  Car()->SetTyreRestorationStage(0);
  Car()->MakeBakeDirty();
  Car()->ApplyLivery(livery, false);
}

Routine WorkshopCutsceneScreen::Restore(eUpgradeType part, Ref<Sprite> icon, Ref<Sprite> glow) {
  for (Sprite* sprite : {icon, glow}) sprite->SetShown(true);
  co_await Seconds(3);
  // Stage 0 is what ShowWreck has set, so the repair starts at 1. With 4 stages it would go
  // through 1, 2 and 3, and the whole routine would take 3 + 3 * 0.8 + 1 = 6.4 seconds.
  for (int stage = 1; stage < CarVisualsData::NumRestorationStages; ++stage) {
    co_await Seconds(0.8f);
    if (part == eUpgradeType::BODY)
      Car()->SetBodyRestorationStage(static_cast<float>(stage));
    else
      Car()->SetTyreRestorationStage(static_cast<float>(stage));
    Car()->ApplyLivery(Car()->CurrentlyAppliedLivery, false);
    GarageCarVisualsSettings::Instance()->EmitUpgradeParticles(part);
    mRocking.Start(1, 0.3f);
    AudioManager::PlaySound(AudioEvent::Frontend_UpgradeRemove);
  }
  co_await Seconds(1);
  StopSaying();
  for (Sprite* sprite : {icon, glow}) sprite->SetShown(false);
}

void WorkshopCutsceneScreen::SayWithIcon(const char* textId, SceneObject* anchor, Sprite& icon,
                                         Vector3 offset) {
  constexpr float kGap = 0.05f;
  // An icon 0.3 wide asks for 0.4 of room. Beside a text 2 wide its centre goes (2 + 0.4) / 2 =
  // 1.2 from the text's position; if that is the text's middle, 0.05 stays free on both sides of
  // the icon.
  const float room = icon.Width() + 2 * kGap;
  const TextSprite* text = Say(LocalisationManager::Translate(textId), anchor, room)->GetTextSprite();
  icon.Owner()->SetPosition(text->Owner()->Position() + Vector3((text->Width() + room) / 2, 0, 0) + offset);
}

void WorkshopCutsceneScreen::PutCarBack() {
  Car()->SetupRestorationStages(Player().GetCurrentCar()->UpgradeStatus);
  Car()->ApplyLivery(nullptr, false);
  ResetCameraForWorkshop = true;
}

// ---- Each frame

void WorkshopCutsceneScreen::OnFrame() {
  const float focusStep = kFocusSpeed * Time::Delta();
  // The height stands still while the wheels are in view, and goes on from there afterwards.
  if (!mFocusOnWheel) CameraHeight += CameraRaiseSpeed * Time::Delta();
  FocusOnBodyTimer = MoveTowards(FocusOnBodyTimer, mFocusOnBody ? 1 : 0, focusStep);
  FocusOnWheelTimer = MoveTowards(FocusOnWheelTimer, mFocusOnWheel ? 1 : 0, focusStep);
  mRocking.Update();
  // Swings between 0.5 and 1; at 6 radians a second one pulse takes about 1.05 s. The phase is
  // computed in double so that it stays fine when the clock has run for long.
  BodyGlow->Tint.A = TyreGlow->Tint.A =
      0.75f + 0.25f * static_cast<float>(std::sin(Time::RealNow() * static_cast<double>(GlowPulseSpeed)));
}

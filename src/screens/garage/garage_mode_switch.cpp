/*
 * Switches the garage between career and online. OnFrame derives the button's look from the
 * present state, so no one has to tell it of changes. Switch dips to black, flips
 * Handover::GarageInMultiplayerMode, calls back, changes the room and fades in again. The flag
 * must be flipped before ChangeRoom, because assets, lights and reflections are chosen by it.
 */
#include "screens/garage/garage_mode_switch.h"

#include "data/kill_switch_database.h"
#include "data/multiplayer_database.h"
#include "engine/kit/button.h"
#include "engine/kit/sprite.h"
#include "engine/kit/text_sprite.h"
#include "handover/online.h"
#include "online/multiplayer_utils.h"
#include "screens/garage/background_manager.h"
#include "screens/garage/camera/garage_camera_manager.h"
#include "screens/garage/garage_car_visuals.h"
#include "screens/garage/garage_car_visuals_settings.h"
#include "screens/garage/scene_manager_garage.h"
#include "ui/popups/pop_up_manager.h"
#include "visuals/car/car_visuals.h"
#include "widgets/bars/common_ui.h"
#include "widgets/loading/fade_quad.h"

COMPONENT(GarageModeSwitch)

namespace {
constexpr float kDipTime = 0.35f;
}

void GarageModeSwitch::OnFrame() {
  const bool isThere =
      !KillSwitchDatabase::Instance().IsSwitchedOffAtRuntime(KillSwitchDatabase::KS_MULTIPLAYER) &&
      GarageCameraManager::IfThere() && !GarageCameraManager::Instance()->IsZoomedIn();
  ModeSwitchButtons->Owner()->SetActive(isThere);
  if (!isThere) return;
  const bool isOnline = Handover::GarageInMultiplayerMode;
  const int look = !MultiplayerUtils::IsMultiplayerUnlocked() ? 2 : isOnline ? 1 : 0;
  // Two frames for each look, the second while held: online and held gives 2 * 1 + 1 = 3. Locked
  // takes 4 and 5, whatever the mode.
  Face->ShowFrame(2 * look + ModeSwitchButtons->WillClick());
  ModeSwitchText->Text = LocalisationManager::Translate(isOnline ? "TEXT_GO_SINGLE" : "TEXT_GO_ONLINE");
}

SceneObject* GarageModeSwitch::ButtonObject() const {
  return ModeSwitchButtons->Owner();
}

void GarageModeSwitch::ExplainLock() {
  PopUp popUp = PopUp::Named("Workshop/MultiplayerLocked");
  // The tier is told one higher than it is stored, so 0 reads as 1.
  popUp.FillBody(static_cast<int>(MultiplayerDatabase::Instance().Configuration.UnlockTier()) + 1);
  PopUpManager::Instance()->TryShowPopUp(popUp);
}

Routine GarageModeSwitch::Switch(Callback<> onSwitched) {
  // Kept from before the flip, since the flag means the opposite halfway through.
  const bool toCareer = Handover::GarageInMultiplayerMode;
  const Ref camera = GarageCameraManager::Instance();
  // Stays set through both dips, so that the view doesn't zoom while the room changes.
  camera->SuppressZoomView = true;
  camera->IdleTimer = 0;
  // Lasts as long as both dips together, 0.7 s.
  CommonUI::Instance()->GetMenuBackground()->DoTransition(toCareer, 2 * kDipTime);
  CommonUI::Instance()->SetRankBars(toCareer ? eRankBarMode::XP_RANK : eRankBarMode::MULTIPLAYER_RANK, true);
  co_await Dip(1);
  Handover::GarageInMultiplayerMode = !toCareer;
  // The callback finds the new mode already set, but the room still the old one.
  onSwitched();
  ChangeRoom();
  co_await Dip(0);
  camera->SuppressZoomView = false;
}

// The button turns over: it is narrowest when all is black.
Routine GarageModeSwitch::Dip(float toBlack) {
  const Ref fade = FadeQuad::Instance();
  fade->FadeTo(0, 0, 0, toBlack, kDipTime);
  // The width is set before the test for the end, so the button also gets its final one. An alpha
  // of 0 gives a width of 1, 0.5 gives 0.5, and 1 gives 0.
  do {
    co_await NextFrame();
    ModeSwitchButtons->Owner()->SetLocalScale(
        {0.5f * std::cos(fade->GetCurrentColor().A * kPi) + 0.5f, 1, 1});
  } while (!fade->Completed());
}

void GarageModeSwitch::ChangeRoom() {
  GarageCarVisualsSettings::Instance()->ShowAssetsOfLook();
  // A car that hasn't been set up yet is passed over; its Setup will light it by the flag as it
  // then is.
  if (const Ref car = SceneManagerGarage::Instance()->currentCarVisuals; car && car->GarageVisuals)
    car->GarageVisuals->SetupLighting();
  BackgroundManager::Instance()->UpdateGarageLightmap();
}

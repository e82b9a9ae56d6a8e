/*
 * Moves the garage between the view under the menus, the close view and the film, driven by
 * gestures and idle time. MoveToState usually just notes the next state and starts a fade to
 * black; when the screen is black, CompleteDip makes that state current and fades back in. Until
 * then the two states differ, and further changes are refused. Screens hold the film or the close
 * view back through two flags, which OnFrame and the input methods consult.
 */
#include "screens/garage/camera/garage_camera_manager.h"

#include "cars/car_info.h"
#include "engine/draw/camera.h"
#include "engine/object/time.h"
#include "handover/garage.h"
#include "profile/player_profile.h"
#include "race_scene/cameras/sequence_manager.h"
#include "screens/garage/camera/room_view.h"
#include "screens/garage/scene_manager_garage.h"
#include "ui/input/gesture_event_system.h"
#include "ui/input/input_owner.h"
#include "ui/input/touch_manager.h"
#include "ui/popups/bubble_manager.h"
#include "ui/stack/screens/garage_screens.h"
#include "ui/stack/screens/home_screens.h"
#include "ui/stack/vexa_screen.h"
#include "ui/stack/vexa_screen_manager.h"
#include "widgets/bars/common_ui.h"
#include "widgets/loading/fade_quad.h"

COMPONENT(GarageCameraManager)

namespace {

using State = GarageCameraManager::GarageCameraState;

constexpr const char* kOrbit = "Swipe_Sequence";
constexpr const char* kFilm = "Garage_Sequence";

// While one of these screens is up, OnFrame stops before input, idle time and the dip.
bool IsScreenDirecting() {
  const ScreenKey screen = VexaScreenManager::Instance()->CurrentScreen();
  return screen == ScreenID::Credits || screen == ScreenID::WorkshopCutscene ||
         screen == ScreenID::WorkshopFeatureLiveryCutscene;
}

void ClearFade() {
  if (const Ref fade = FadeQuad::Instance()) fade->SetColor(0, 0, 0, 0);
}

}  // namespace

AT_START {
  Ask::IsGarageZoomedIn.AnswerWith([] {
    const Ref garage = GarageCameraManager::IfThere();
    // The film counts as zoomed in here, too.
    return garage && garage->Owner()->IsActive() && garage->IsZoomedIn();
  });
  Handover::GarageZoomOutWanted.Add(+[] {
    if (const Ref garage = GarageCameraManager::IfThere()) garage->SwitchToUnZoomed();
  });
}

void GarageCameraManager::Hold(Holding what) {
  if (!sInstance) return;
  // Both flags are written each time, so the latest call replaces any earlier hold; holds don't
  // add up.
  sInstance->SuppressAutoCams = what != Holding::Nothing;
  sInstance->SuppressZoomView = what == Holding::FilmAndZoom;
}

void GarageCameraManager::OnStart() {
  VexaScreenManager::Instance()->ScreenChanged.Add(this, &GarageCameraManager::ScreenChanged);
  GestureEventSystem::Instance()->Tap.Add(this, &GarageCameraManager::OnTap);
  GestureEventSystem::Instance()->Drag.Add(this, &GarageCameraManager::OnDrag);
}

void GarageCameraManager::OnEnable() {
  UpdateCameraRect();
  // A change that was cut off by disabling is dropped, or IsTransitioning would go on refusing new
  // ones.
  mNextState = mCurrentState;
  mTouches.Forget();
}

void GarageCameraManager::OnDisable() {
  IdleTimer = 0;
  mTouches.Forget();
  ListenToWheel(false);
  // The dip is completed in OnFrame, which no longer runs, so a fade left half done would keep the
  // screen dark.
  ClearFade();
}

void GarageCameraManager::OnFrame() {
  UpdateCameraRect();
  ListenToWheel(!SuppressZoomView);
  // Read before the returns below, so the touches' own clock also goes on while their result isn't
  // used.
  const InputType input = mTouches.Read(GarageTouches::Fingers(), Time::Delta());
  if (!SceneManagerGarage::Instance()->CarIsLoaded() || IsScreenDirecting()) return;
  if (WhoHasInput() == InputOwner::Screen) {
    UpdateStateBasedOnInput(input);
    CountIdleTime();
  }
  if (!SuppressZoomView) CompleteDip();  // also behind a popup, which would stand in the dark otherwise
}

void GarageCameraManager::UpdateCameraRect() {
  GarageCamera->View = RoomView::AboveTiles(true);
  mHitRect = RoomView::AboveTiles(false);
}

// ---- What the player does

// While he can't come closer, the wheel is left to the lists.
void GarageCameraManager::ListenToWheel(bool listen) {
  const Ref gestures = GestureEventSystem::IfThere();
  // Acts only on a change, which keeps OnWheel from being added twice although OnFrame calls this
  // each time.
  if (std::exchange(mListensToWheel, listen) == listen || !gestures) return;
  if (listen)
    gestures->Pinch.Add(this, &GarageCameraManager::OnWheel);
  else
    gestures->Pinch.Remove(this, &GarageCameraManager::OnWheel);
}

void GarageCameraManager::OnTap(GenericTouch touch) {
  // A tap from the keys isn't tested against the garage's area and counts only when zoomed in,
  // where it leads back out. Other taps must have begun on the garage.
  const bool isMeant = touch.IsFromKeys ? IsZoomedIn() && !IsScreenDirecting()
                                        : GarageTouches::IsTap(touch) && IsOnGarage(touch.StartPosition);
  if (isMeant && !SuppressZoomView) mTouches.Note(InputType::Tap);
}

void GarageCameraManager::OnDrag(GenericTouch touch) {
  if (IsOnGarage(touch.StartPosition)) mTouches.Note(InputType::Dragged);
}

bool GarageCameraManager::IsOnGarage(Vector2 pixels) const {
  return mHitRect.Contains(RoomView::PartOfScreen(pixels));
}

void GarageCameraManager::UpdateStateBasedOnInput(InputType input) {
  if (input == InputType::None) return;
  IdleTimer = 0;
  // Half a second outlasts the 0.3 seconds to black, so buttons stay off while the view darkens.
  if (input != InputType::Dragged) TouchManager::DisableButtonsFor(DisableButtonTime);
  // A tap goes in or out, a pinch out and a split in. A drag merely ends the film, and does
  // nothing in the other two views.
  if (input == InputType::Pinch || (input == InputType::Tap && IsZoomedIn()))
    SwitchToUnZoomed();
  else if (!SuppressZoomView && (input != InputType::Dragged || !IsCurrentlySwiping()))
    SwitchToZoomed();
}

// Somebody who leafs through tiles, or is on his way to one, isn't idle either.
void GarageCameraManager::CountIdleTime() {
  const bool isIdle =
      Input::PressedKeys().empty() && Input::Touches().empty() && Input::MouseMotion() == Vector2(0);
  IdleTimer = isIdle ? IdleTimer + Time::Delta() : 0;
  // Remembers a finished film until the player does something, or the next one would begin 12
  // seconds later.
  mHasShownFilm &= isIdle;
  if (SuppressAutoCams || IsTransitioning()) return;
  if (mCurrentState == State::ZoomedCameras) {
    // The idle time was set to zero when the film began, so this measures the film alone: over 120
    // seconds and it ends.
    mHasShownFilm = IdleTimer > FilmLength;
    if (mHasShownFilm) SwitchToUnZoomed();
  } else if (IdleTimer > SwitchToAutoCamDelay && !mHasShownFilm) {
    MoveToState(State::ZoomedCameras);
  }
}

// ---- From one view to another

void GarageCameraManager::SetStateClear() {
  mNextState = mCurrentState;
}

void GarageCameraManager::ResetCameraToStartPos() {
  GarageCamera->Owner()->SetLocalPosition(startCameraPose->Position());
  SequenceManager::Instance()->PlaySequence(kOrbit, true);
  // Goes straight to the state without a dip, and also drops a change that was pending.
  SetGarageCameraState(State::UnZoomed);
}

void GarageCameraManager::SwitchToSwiping() {
  if (!IsCurrentlySwiping()) SwitchToZoomed();
}

void GarageCameraManager::MoveToState(State state) {
  if (state == mNextState || IsTransitioning()) return;
  // The film gets a nearer clipping plane, so things closer than 1 aren't cut out of its shots.
  GarageCamera->Near = state == State::ZoomedCameras ? 0.25f : 1;
  // The one change without black: the sequence manager blends from the film to the player's view,
  // over 0.6 seconds by default.
  if (state == State::Zoomed && mCurrentState == State::ZoomedCameras) return SetGarageCameraState(state);
  // On the way out the menus return as the fade begins; on the way in they go once the new state
  // is set.
  if (state == State::UnZoomed) ShowMenus(true);
  mNextState = state;
  FadeQuad::Instance()->FadeTo(0, 0, 0, 1, FadeToBlackTime);
}

// Whoever has faded to black in the garage leaves the way back to this.
void GarageCameraManager::CompleteDip() {
  const Ref fade = FadeQuad::Instance();
  // With no change pending the next state equals the current one, so only the fade back takes
  // place.
  if (fade->GetCurrentColor() != Colours::Black) return;
  fade->FadeTo(0, 0, 0, 0, FadeToAlphaTime);
  SetGarageCameraState(mNextState);
}

void GarageCameraManager::SetGarageCameraState(State state) {
  const State before = std::exchange(mCurrentState, state);
  mNextState = state;
  // Setting the same state again must not restart a sequence or the idle time.
  if (before == state) return;
  IdleTimer = 0;
  const Ref sequences = SequenceManager::Instance();
  // Between the menus and the close view no sequence is started, since both use the orbit.
  if (state == State::ZoomedCameras)
    sequences->PlaySequence(kFilm, true);
  else if (before == State::ZoomedCameras && state == State::Zoomed)
    sequences->TransitionToSequence(kOrbit, swipeCamSwitchDuration, swipeCamSwitchCurve);
  else if (before == State::ZoomedCameras)
    sequences->PlaySequence(kOrbit, true);
  // Holds for the film as well, which can begin straight from the menus.
  if (before == State::UnZoomed) ShowMenus(false);
}

void GarageCameraManager::ShowMenus(bool show) {
  const CarInfo& car = *Player().GetCurrentCar()->CarInfo();
  const Ref bar = CommonUI::Instance()->NavBar();
  bar->SetOverlayTitle(show ? car.MediumName() : car.LongName());
  bar->ShowOverlay(!show);
  VexaScreen* screen = VexaScreenManager::Instance()->ActiveVexaScreen();
  // The bar is already up to date here; without an active screen just the animations and bubbles
  // are left out.
  if (!screen) return;
  const Ref bubbles = BubbleManager::Instance();
  if (show) {
    screen->StartAnimIn();
    bubbles->FadeAllIn();
    bubbles->GarageIsZoomingOut();
  } else {
    screen->StartAnimOut();
    bubbles->GarageIsZoomingIn();
  }
}

// How the player looks at his car: under the menus, closely without them, or through a film that begins when
// he leaves it alone, and ends when he stays away. Dips to black between these, and keeps the camera's picture between
// the bar and the tiles.
#pragma once

#include "core/singleton.h"
#include "engine/base/curve.h"
#include "screens/garage/camera/garage_touches.h"
#include "ui/input/generic_touch.h"
#include "ui/stack/screen_key.h"

enum class Holding { Nothing, Film, FilmAndZoom };  // what a screen keeps from the garage's camera

class GarageCameraManager : public LastMade<GarageCameraManager> {
 public:
  CLASS_ENUM(GarageCameraState, UnZoomed, Zoomed, ZoomedCameras)
  static constexpr float FadeToBlackTime = 0.3f, FadeToAlphaTime = 0.4f, DisableButtonTime = 0.5f,
                         SwitchToAutoCamDelay = 12, FilmLength = 120;

  static void Hold(Holding what);  // nothing while no garage is loaded

  void SetStateClear();  // a change that has only begun is forgotten
  void ResetCameraToStartPos();

  // Nothing happens while another change is under way.
  void SwitchToZoomed() { MoveToState(GarageCameraState::Zoomed); }
  void SwitchToUnZoomed() { MoveToState(GarageCameraState::UnZoomed); }
  void SwitchToSwiping();  // out of the film

  GarageCameraState CurrentState() const { return mCurrentState; }
  bool IsZoomedIn() const { return mCurrentState != GarageCameraState::UnZoomed; }
  bool IsTransitioning() const { return mCurrentState != mNextState; }
  bool IsCurrentlySwiping() const { return mCurrentState != GarageCameraState::ZoomedCameras; }
  bool IsOnGarage(Vector2 pixels) const;  // and neither on the bar nor on tiles

  bool SuppressAutoCams = false;  // the film doesn't begin
  bool SuppressZoomView = false;  // the player can't come closer, and what was faded to black stays so
  bool UseUpgradeScreenCameraPose = false;
  bool TurnsToRear = false;  // until the camera is there, or the player turns it himself
  float CameraShake = 0;     // seconds that are left
  float IdleTimer = 0;
  Ref<SceneObject> UpgradeScreenCameraPose;

 private:
  using InputType = GarageTouches::InputType;

  void OnStart() override;
  void OnEnable() override;
  void OnDisable() override;
  void OnFrame() override;
  void ScreenChanged(ScreenKey) { IdleTimer = 0; }
  void UpdateCameraRect();

  void ListenToWheel(bool listen);
  void OnWheel(float notches) { mTouches.Note(notches > 0 ? InputType::Split : InputType::Pinch); }
  void OnTap(GenericTouch touch);
  void OnDrag(GenericTouch touch);
  void UpdateStateBasedOnInput(InputType input);
  void CountIdleTime();

  void MoveToState(GarageCameraState state);
  void CompleteDip();
  void SetGarageCameraState(GarageCameraState state);
  static void ShowMenus(bool show);

  Ref<Camera> GarageCamera;
  Ref<SceneObject> startCameraPose;
  float swipeCamSwitchDuration = 0.6f;  // from the film back to the player's own view
  Curve swipeCamSwitchCurve = Curve::EaseInOut(0, 0, 1, 1);

  GarageCameraState mCurrentState = GarageCameraState::UnZoomed, mNextState = GarageCameraState::UnZoomed;
  GarageTouches mTouches{{.PinchPixels = 25, .PauseAfterPinch = 2}};
  bool mListensToWheel = false, mHasShownFilm = false;  // since he did something
  Rect mHitRect{0, 0, 1, 1};                            // in parts of the screen

  FIELDS(Component, UpgradeScreenCameraPose, GarageCamera, startCameraPose, swipeCamSwitchDuration,
         swipeCamSwitchCurve)
};

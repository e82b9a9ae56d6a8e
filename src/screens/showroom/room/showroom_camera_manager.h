// The showroom's camera. It rests at the back, behind a wall that hides the car, or at the front of one of the
// room's two sides, and flies between these. A click on the car takes the menus away, and another brings them back.
#pragma once

#include "core/singleton.h"
#include "engine/base/curve.h"
#include "screens/garage/camera/garage_touches.h"
#include "ui/input/generic_touch.h"

class ShowroomCamFront;

class ShowroomCameraManager : public LastMade<ShowroomCameraManager> {
 public:
  Event<> CameraAtBackEvent;

  void TransitionToFront();
  void TransitionToBack();       // one that is under way goes on
  void TransitionToOtherSide();  // from the front only, and as far as the back: the showroom sends it on
  void ResetToBack();
  void ForceFrontCameraNow(bool loved);
  void EnableBack();  // wherever it stands: it stays there, or follows a film

  bool IsBackCamEnabled() const { return mView == View::Back; }
  bool IsFrontCamEnabled() const { return mView == View::Front; }
  bool IsTransitioningToBack() const { return mView == View::ToBack; }
  bool IsTransitioningToFront() const { return mView == View::ToFront; }
  bool IsTransitioningToOtherSide() const { return mIsChangingSides; }
  float GetTransitionTime() const { return mFlight.Seconds; }
  float CamFlipMul = 1;  // 1 on the loved side, -1 on the other

  void SwitchToZoomed();
  void SwitchToUnZoomed();
  bool IsZoomedIn = false;  // while the screen without menus is there

 private:
  enum class View { Back, ToFront, Front, ToBack };
  // Around the pivot, at which it looks. The back is at 90 degrees, with the loved side below that.
  struct Pose {
    float Angle = 0, Distance = 0, Height = 0, FieldOfView = 0;
  };
  struct Flight {
    Pose From, To;
    float Seconds = 0, Turned = 0;
  };

  void OnEnable() override;
  void OnDisable() override;
  void OnFrame() override;

  Pose PoseOf(const Camera& camera) const;
  Pose FrontPose() const;
  void Take(const Pose& pose);
  void SetView(View view);
  void StartFlight(View view, const Pose& to, const char* sound);
  void Fly();
  void Arrive();

  void OnWheel(float notches);
  void OnTap(GenericTouch touch);
  void CheckForZoom();

  Ref<Camera> ShowroomCamera, cameraFrontPose, cameraBackPose;
  Ref<SceneObject> cameraPivot;
  Ref<ShowroomCamFront> frontCam;
  Curve easeToFront = Curve::EaseInOut(0, 0, 1, 1), easeToBack = Curve::EaseInOut(0, 0, 1, 1);
  float secondsToBack = 1.25f;

  View mView = View::Back;
  Flight mFlight;
  bool mIsChangingSides = false;
  // Prices come when the camera arrives. Whoever clicks before that, where they will be, doesn't mean the car.
  bool mIsTouchedInFlight = false;
  GarageTouches mTouches{{.PinchPixels = 30, .PauseAfterPinch = 0.6f}};

  FIELDS(Component, ShowroomCamera, cameraFrontPose, cameraBackPose, cameraPivot, frontCam, easeToFront,
         easeToBack, secondsToBack)
};

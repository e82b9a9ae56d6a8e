/*
 * Keeps the camera in one of four views and moves it between poses, given as angle, distance and
 * height around a pivot. A flight records where the camera stands and where it goes, and OnFrame
 * advances it until Arrive sets the resting view. At the front, ShowroomCamFront moves the camera
 * instead. A change of sides is two flights, with mIsChangingSides set from the first until the
 * front is reached. Touches are gathered from events and read once a frame, to open or close the
 * screen without menus.
 */
#include "screens/showroom/room/showroom_camera_manager.h"

#include "audio/audio_event.h"
#include "audio/audio_manager.h"
#include "engine/draw/camera.h"
#include "engine/object/time.h"
#include "handover/guidance.h"
#include "screens/garage/camera/room_view.h"
#include "screens/showroom/cutscenes/showroom_cutscene.h"
#include "screens/showroom/room/scene_manager_showroom.h"
#include "screens/showroom/room/showroom_cam_front.h"
#include "ui/cameras/gui_camera.h"
#include "ui/input/gesture_event_system.h"
#include "ui/input/input_owner.h"
#include "ui/stack/screens/dealer_screens.h"
#include "ui/stack/vexa_screen_manager.h"
#include "visuals/car/car_visuals.h"

COMPONENT(ShowroomCameraManager)

namespace {

using InputType = GarageTouches::InputType;

constexpr float kSecondsToFront = 2, kSecondsOfHalfAChange = 0.6f;
// An eased flight also starts slowly, so without this its first frames would pass for the slowing
// down at its end.
constexpr float kEarliestArrival = 0.3f;  // of the time of the flight to the front

}  // namespace

void ShowroomCameraManager::OnEnable() {
  ShowroomCamera->View = RoomView::AboveTiles(true);
  GestureEventSystem::Instance()->Pinch.Add(this, &ShowroomCameraManager::OnWheel);
  GestureEventSystem::Instance()->Tap.Add(this, &ShowroomCameraManager::OnTap);
}

void ShowroomCameraManager::OnDisable() {
  const Ref gestures = GestureEventSystem::IfThere();
  if (!gestures) return;
  gestures->Pinch.Remove(this, &ShowroomCameraManager::OnWheel);
  gestures->Tap.Remove(this, &ShowroomCameraManager::OnTap);
}

void ShowroomCameraManager::OnFrame() {
  ShowroomCamera->View = RoomView::AboveTiles(true);
  // Stays true after the arrival until the fingers are lifted, so a press begun in flight doesn't
  // count as a tap on the car.
  mIsTouchedInFlight = !IsFrontCamEnabled() || (mIsTouchedInFlight && !Input::Touches().empty());
  if (IsTransitioningToFront() || IsTransitioningToBack()) Fly();
  CheckForZoom();
}

// ---- Where it stands

ShowroomCameraManager::Pose ShowroomCameraManager::PoseOf(const Camera& camera) const {
  const Vector3 offset = camera.Owner()->Position() - cameraPivot->Position();
  // Angles run from -90 to 270, with the break far from the back at 90. What atan2 gives as -170
  // becomes 190, so a flight from 90 goes 100 degrees and not 260 the other way.
  const float angle = Repeat(std::atan2(offset.x, offset.z) / kDegrees + 90, 360) - 90;
  return {angle, glm::length(offset), offset.y, camera.FieldOfView};
}

// Further off for a long car, and closer on a wide screen, up to where its roof would be cut off.
ShowroomCameraManager::Pose ShowroomCameraManager::FrontPose() const {
  const Ref car = SceneManagerShowroom::Instance()->CurrentCarVisuals();
  const float length = std::max(car ? car->BodyBounds().Size().z : 0, 2.5f);
  constexpr float kWidest = 2.4f;
  const float aspect = std::min(GUICamera::ScreenWorldWidth() / GUICamera::ScreenWorldHeight(), kWidest);
  Pose pose = PoseOf(*cameraFrontPose);
  // On a 4:3 screen a car of length 5 leaves the distance as it is; at 16:9 the same car is seen
  // from 1 closer.
  pose.Distance += length - 5 - (aspect * 0.75f - 1) * 3;
  // From close by it must still show the maker's badge, and on a narrow screen the car between the panels.
  constexpr float kUsualDistance = 8.2f, kUsualAspect = 16.0f / 9;
  // The largest factor wins, and 1 keeps the view from getting narrower than the pose's. At 4:3
  // the last one is about 1.27; at 16:9 it is 0.95 and has no effect.
  pose.FieldOfView *=
      std::max({1.0f, std::pow(kUsualDistance / pose.Distance, 0.8f), kUsualAspect / aspect * 0.95f});
  if (CamFlipMul < 0) pose.Angle = 180 - pose.Angle;
  return pose;
}

void ShowroomCameraManager::Take(const Pose& pose) {
  // Distance 5 and height 3 leave 4 along the floor. The max keeps the root real where the height
  // exceeds the distance.
  const float across = std::sqrt(std::max(pose.Distance * pose.Distance - pose.Height * pose.Height, 0.0f));
  const Vector3 offset = FromEuler({0, pose.Angle, 0}) * Vector3(0, pose.Height, across);
  ShowroomCamera->Owner()->SetPosition(cameraPivot->Position() + offset);
  ShowroomCamera->Owner()->LookAt(cameraPivot->Position());
  ShowroomCamera->FieldOfView = pose.FieldOfView;
}

void ShowroomCameraManager::SetView(View view) {
  mView = view;
  if (view == View::Front) mIsChangingSides = false;
  // In flight the front camera must be off, or both would move the same object. Switching it on
  // starts its drift.
  frontCam->SetEnabled(view == View::Front);
}

// mIsChangingSides is left alone, because the second half of a change starts from here and needs
// its short duration.
void ShowroomCameraManager::EnableBack() {
  SetView(View::Back);
  CameraAtBackEvent();
}

void ShowroomCameraManager::ResetToBack() {
  mIsChangingSides = false;
  Take(PoseOf(*cameraBackPose));
  EnableBack();
}

void ShowroomCameraManager::ForceFrontCameraNow(bool loved) {
  // Both FrontPose and the front camera's OnEnable read this, so it is set first.
  CamFlipMul = loved ? 1 : -1;
  Take(FrontPose());
  SetView(View::Front);
}

// ---- Flights

void ShowroomCameraManager::TransitionToFront() {
  StartFlight(View::ToFront, FrontPose(), AudioEvent::Showroom_SwooshOut);
}

void ShowroomCameraManager::TransitionToBack() {
  if (!IsTransitioningToBack())
    StartFlight(View::ToBack, PoseOf(*cameraBackPose), AudioEvent::Showroom_SwooshIn);
}

void ShowroomCameraManager::TransitionToOtherSide() {
  if (!IsFrontCamEnabled()) return;
  mIsChangingSides = true;
  TransitionToBack();
}

void ShowroomCameraManager::StartFlight(View view, const Pose& to, const char* sound) {
  AudioManager::PlaySound(sound);
  mFlight = {.From = PoseOf(*ShowroomCamera), .To = to};
  SetView(view);
}

// On the way to the other side it passes the back at full speed.
void ShowroomCameraManager::Fly() {
  const bool toFront = IsTransitioningToFront();
  const float duration = mIsChangingSides ? kSecondsOfHalfAChange : toFront ? kSecondsToFront : secondsToBack;
  mFlight.Seconds += Time::Delta();
  const float time = std::min(mFlight.Seconds / duration, 1.0f);

  float turn = (toFront ? easeToFront : easeToBack).At(time), rest = turn;
  if (mIsChangingSides) {
    // Halfway in time, the flight to the back has turned 0.29 of its way and the one to the front
    // 0.71: the first ends as fast as the second begins.
    turn = toFront ? std::sin(time * kPi / 2) : 1 - std::cos(time * kPi / 2);
    rest = (1 - std::cos(time * kPi)) / 2;
  }
  const Pose &from = mFlight.From, &to = mFlight.To;
  Take({Lerp(from.Angle, to.Angle, turn), Lerp(from.Distance, to.Distance, rest),
        Lerp(from.Height, to.Height, rest), Lerp(from.FieldOfView, to.FieldOfView, rest)});

  const float turned = std::abs(to.Angle - from.Angle) * turn;
  const float step = turned - std::exchange(mFlight.Turned, turned);
  // With 30 degrees a second at 60 frames, a step below half a degree ends the flight early, and
  // the front camera drifts on from there.
  const bool hasSlowedDown =
      time > kEarliestArrival && step < frontCam->incomingRotationSpeed * Time::Delta();
  if (time == 1 || (toFront && hasSlowedDown)) Arrive();
}

void ShowroomCameraManager::Arrive() {
  IsTransitioningToFront() ? SetView(View::Front) : EnableBack();
}

// ---- With the menus, and without

void ShowroomCameraManager::SwitchToZoomed() {
  if (!std::exchange(IsZoomedIn, true)) VexaScreenManager::Instance()->PushScreen(ScreenID::ShowroomFreeCam);
}

void ShowroomCameraManager::SwitchToUnZoomed() {
  const Ref screens = VexaScreenManager::Instance();
  if (std::exchange(IsZoomedIn, false) && screens->PeekScreen() == ScreenID::ShowroomFreeCam)
    screens->PopScreen();
}

void ShowroomCameraManager::OnWheel(float notches) {
  mTouches.Note(notches > 0 ? InputType::Split : InputType::Pinch);
}

void ShowroomCameraManager::OnTap(GenericTouch touch) {
  const bool isOnCar = !mIsTouchedInFlight &&
                       RoomView::AboveTiles(false).Contains(RoomView::PartOfScreen(touch.StartPosition));
  if (touch.IsFromKeys ? IsZoomedIn : isOnCar && GarageTouches::IsTap(touch)) mTouches.Note(InputType::Tap);
}

void ShowroomCameraManager::CheckForZoom() {
  // Read before the returns below, so that it follows the fingers in each frame, even when the
  // result isn't used.
  const InputType input = mTouches.Read(GarageTouches::Fingers(), Time::Delta());
  // The short stay at the back during a change of sides doesn't bring the menus back.
  if (Ask::CurrentObjective() == ObjectiveEnum::DeliverFirstCar || ShowroomCutscene::IsRunning() ||
      (IsBackCamEnabled() && !mIsChangingSides))
    return SwitchToUnZoomed();
  if (WhoHasInput() != InputOwner::Screen) return;
  if (input == InputType::Pinch || (input == InputType::Tap && IsZoomedIn))
    SwitchToUnZoomed();
  else if (input == InputType::Split || input == InputType::Tap)
    SwitchToZoomed();
}

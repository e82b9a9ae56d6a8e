/*
 * Takes two kinds of picture, which share CurrentFilename and the encoding in the background. For
 * the screen, Capture waits for the file, ReadyToShareImage starts the sharing and the copy to the
 * camera roll, and the popup comes when both have been answered; AllDone then restores what was
 * changed. For a race, the grabber must be loaded and have grabbed a frame before
 * SaveAndTweetFeatureRaceScreenshot can store it.
 */
#include "social/screenshot_capture.h"

#include "audio/audio_event.h"
#include "audio/audio_manager.h"
#include "core/scene/scene_object_helper.h"
#include "engine/app/screen_capture.h"
#include "engine/base/background.h"
#include "engine/base/file.h"
#include "engine/base/log.h"
#include "engine/object/time.h"
#include "platform/application_manager.h"
#include "platform/base_platform.h"
#include "platform/desktop_pictures.h"
#include "platform/ios_events.h"
#include "social/social_controller.h"
#include "texts/name_validater.h"
#include "ui/cameras/gui_camera.h"
#include "ui/cameras/screen_grabber.h"
#include "ui/input/input_owner.h"
#include "ui/popups/pop_up_manager.h"

COMPONENT(ScreenshotCapture)

namespace {

Ref<ScreenGrabber> gGrabber;

// Beside the game, which goes on meanwhile. What is on the screen has no alpha that means anything.
Background<FileResult> Store(Image picture, const std::string& path) {
  // The task owns the picture and a copy of the path, so it doesn't depend on the caller's objects
  // while it runs.
  return Background<FileResult>([picture = std::move(picture), path]() mutable {
    constexpr int kQuality = 90;
    // Four bytes make a pixel, with alpha last: indices 3, 7, 11 and so on become opaque.
    for (size_t alpha = 3; alpha < picture.Pixels.size(); alpha += 4) picture.Pixels[alpha] = 255;
    return WriteFile(path, path.ends_with(".jpg") ? picture.ToJpeg(kQuality) : picture.ToPng());
  });
}

// False for a file that isn't finished as well as for one that failed; only the failure is logged.
bool WasStored(const Background<FileResult>& file) {
  if (file.IsDone() && !file.Result()) LogWarning("{0}", file.Result().Error());
  return file.IsDone() && file.Result();
}

}  // namespace

void ScreenshotCapture::SetFilename(std::string_view extension) {
  CurrentFilename = Format("{0}/ScreenshotCapture/Screenshot.{1}", PersistentFolder(), extension);
}

// ---- The screen

void ScreenshotCapture::KeepOut(Component* part) {
  // The object comes back to local height 0, not to where it was, so it has to rest at 0.
  constexpr float kAboveTheScreen = 10;
  Poses.Add({part, [part](bool poses) {
               SceneObjectHelper::SetLocalY(part->Owner(), poses ? kAboveTheScreen : 0);
             }});
}

void ScreenshotCapture::CaptureAndTweetIfPossible(const std::string& message, const Callback<>& done) {
  // A call during another capture takes no picture, but its callback still runs at once.
  if (!IfThere() || IsCapturing()) return done();
  ScreenshotCapture& capture = Instance();
  capture.mDone = done;
  capture.mIsCapturing = true;
  TakeInput(&capture, InputOwner::Nobody);  // the second click of two must not change the picture
  Poses(true);
  SetFilename("png");
  // Without this, a failed capture would leave the previous picture under the same name.
  DeleteFile(CurrentFilename);
  AudioManager::PlaySound(AudioEvent::Frontend_FlashBulb);
  capture.StartRoutine(capture.Capture(message), "Capture");
}

Routine ScreenshotCapture::Capture(std::string message) {
  co_await RealSeconds(0.05f);  // all that poses has its place
  // Shared with the callback, which may still run after the routine has given up waiting.
  const auto file = std::make_shared<Background<FileResult>>();
  ScreenCapture::Request(
      [file, path = CurrentFilename](const Image& screen) { *file = Store(screen, path); });
  // Looks about every 0.1 seconds, some 50 times for a TimeoutTime of 5, and then gives up without
  // a popup.
  for (float waited = 0; !file->IsDone() && waited < TimeoutTime; waited += 0.1f) co_await RealSeconds(0.1f);
  if (!WasStored(*file)) co_return AllDone();
  BasePlatform::ActivePlatform().AddSkipBackupAttributeToItem(CurrentFilename);
  ReadyToShareImage(message);
}

// The platform may answer either of the two before it returns.
void ScreenshotCapture::ReadyToShareImage(const std::string& message) {
  iOSEvents::ApplicationDidFinishCopyingSnapshotToCameraRollEvent.Add(
      this, &ScreenshotCapture::CameraRollCopyCallback);
  // A failed copy skips the popup and goes straight to the clean-up, which also calls back.
  iOSEvents::ApplicationDidFailCopyingSnapshotToCameraRollEvent.Add(this, &ScreenshotCapture::AllDone);
  iOSEvents::ApplicationDidFinishWithTweetComposerEvent.Add(this, &ScreenshotCapture::TweetCallback);
  // Coming back to the game counts as the end of sharing, just like the composer's own event.
  ApplicationManager::DidBecomeActiveEvent.Add(this, &ScreenshotCapture::TweetCallback);
  // Both are set before either call, so an early answer about sharing can't bring up the popup
  // while the copy is still to come.
  mIsWaitingForCopy = mIsWaitingForShare = true;
  if (!SocialController::ShareSnapshot(message)) mIsWaitingForShare = false;
  BasePlatform::ActivePlatform().CopyImageToCameraRoll(CurrentFilename);
}

void ScreenshotCapture::CameraRollCopyCallback() {
  mIsWaitingForCopy = false;
  ShowCameraRollPopupIfNeeded();
}

void ScreenshotCapture::TweetCallback() {
  mIsWaitingForShare = false;
  ShowCameraRollPopupIfNeeded();
}

void ScreenshotCapture::ShowCameraRollPopupIfNeeded() {
  if (mIsWaitingForCopy || mIsWaitingForShare) return;
  PopUp popUp = PopUp::Named("Social/SnapshotTaken");
  popUp.FillBody(NameValidater::ShortenUnsupportedFolders(DesktopPictures::FolderToShow()));
  // Taken out of mDone first, because AllDone calls whatever it finds there, and the caller would
  // hear before the player has read the popup.
  popUp.ConfirmAction = popUp.KillAction = std::exchange(mDone, {});  // which may bring back another one
  AllDone();
  // A popup that can't be shown will never be closed, so the callback is run here.
  if (!PopUpManager::Instance()->TryShowPopUp(popUp)) popUp.KillAction();
}

// All ends of a screen capture meet here. The capturing flag and mDone are cleared before the
// callback runs, so it may start another capture without having its state wiped afterwards.
void ScreenshotCapture::AllDone() {
  if (std::exchange(mIsCapturing, false)) Poses(false);
  TakeInput(this, InputOwner::Screen);
  iOSEvents::ApplicationDidFinishCopyingSnapshotToCameraRollEvent.Remove(
      this, &ScreenshotCapture::CameraRollCopyCallback);
  iOSEvents::ApplicationDidFailCopyingSnapshotToCameraRollEvent.Remove(this, &ScreenshotCapture::AllDone);
  iOSEvents::ApplicationDidFinishWithTweetComposerEvent.Remove(this, &ScreenshotCapture::TweetCallback);
  ApplicationManager::DidBecomeActiveEvent.Remove(this, &ScreenshotCapture::TweetCallback);
  std::exchange(mDone, {})();
}

// The routine is stopped before its state is taken down, and mDone is emptied so that AllDone
// restores poses and input without calling back.
void ScreenshotCapture::OnDisable() {
  StopRoutine("Capture");
  mDone = {};
  AllDone();
}

// ---- The race

void ScreenshotCapture::LoadScreenGrabber() {
  if (!gGrabber) gGrabber = GUICamera::Instance()->Add<ScreenGrabber>();
}

bool ScreenshotCapture::ScreenGrabberLoaded() {
  return static_cast<bool>(gGrabber);
}

void ScreenshotCapture::GrabScreenshot() {
  if (gGrabber) gGrabber->Grab();
}

Asset<Texture> ScreenshotCapture::GetScreenGrabberTexture() {
  return gGrabber ? gGrabber->GetGrabTexture() : nullptr;
}

void ScreenshotCapture::FreeScreenGrabber() {
  // The reference is emptied along with the destruction, so ScreenGrabberLoaded is false at once
  // and a later load makes a new grabber.
  if (gGrabber) Destroy(std::exchange(gGrabber, nullptr));
}

void ScreenshotCapture::SaveAndTweetFeatureRaceScreenshot() {
  const Asset<Texture> frame = GetScreenGrabberTexture();
  if (!frame) return;
  SetFilename("jpg");
  DeleteFile(CurrentFilename);
  Instance().StartRoutine(Instance().SaveAndShareRace(frame));
}

// The frame's pixels are read before the first wait. The grabber is freed once the writing has
// ended, even if it failed, so another race has to load it again.
Routine ScreenshotCapture::SaveAndShareRace(Asset<Texture> frame) {
  const Background<FileResult> file = Store(frame->Read(), CurrentFilename);
  co_await file;
  FreeScreenGrabber();
  if (!WasStored(file)) co_return;
  BasePlatform::ActivePlatform().CopyImageToCameraRoll(CurrentFilename);
  SocialController::OnShareButton(SocialController::MessageType::WIN_FEATURE_RACE_PRE_RESULTS, "", false);
}

// Takes the pictures that are shared: the whole screen, which is also kept in the player's pictures folder, and
// the moment in which a feature race is won.
#pragma once

#include "core/singleton.h"
#include "engine/draw/pictures/texture.h"
#include "engine/object/event.h"

class ScreenGrabber;

class ScreenshotCapture : public Singleton<ScreenshotCapture> {
 public:
  static constexpr float TimeoutTime = 5;     // seconds that the file may take
  static inline std::string CurrentFilename;  // with its path
  static void SetFilename(std::string_view extension);

  // ---- The screen. Without a message, one is chosen that fits the car. Done is called however it ends, once he has
  // read where the picture lies.
  static void CaptureAndTweetIfPossible(const std::string& message, const Callback<>& done);
  static inline Event<bool> Poses;       // what isn't to be in the picture leaves, and then comes back
  static void KeepOut(Component* part);  // with the whole object that it is on
  static bool IsCapturing() { return IfThere() && Instance().mIsCapturing; }

  // ---- The race
  static void LoadScreenGrabber();
  static bool ScreenGrabberLoaded();
  static void GrabScreenshot();  // of the next frame
  static Asset<Texture> GetScreenGrabberTexture();
  static void SaveAndTweetFeatureRaceScreenshot();
  static void FreeScreenGrabber();

 private:
  void OnDisable() override;

  Routine Capture(std::string message);
  void ReadyToShareImage(const std::string& message);
  void CameraRollCopyCallback();
  void TweetCallback();
  void ShowCameraRollPopupIfNeeded();
  void AllDone();
  Routine SaveAndShareRace(Asset<Texture> frame);

  bool mIsCapturing = false, mIsWaitingForCopy = false, mIsWaitingForShare = false;
  Callback<> mDone;
};

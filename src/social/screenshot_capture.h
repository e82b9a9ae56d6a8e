// Takes a picture of the race, to be shared.
//
// STAND-IN: the grabber is never loaded, so there is no picture.
#pragma once

#include "engine/draw/texture.h"
#include "engine/object/callback.h"

class ScreenshotCapture {
 public:
  static void LoadScreenGrabber() {}
  static bool ScreenGrabberLoaded() { return false; }
  static void GrabScreenshot() {}
  static Asset<Texture> GetScreenGrabberTexture() { return nullptr; }
  static void SaveAndTweetFeatureRaceScreenshot() {}
  static void FreeScreenGrabber() {}

  // ---- Of the car in the garage
  static bool CanCapture() { return false; }  // the workshop shows its button only then
  static void CaptureAndTweetIfPossible(const std::string& /*message*/, const Callback<>& done) { done(); }
};

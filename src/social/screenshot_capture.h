// Takes a picture of the race, to be shared.
//
// STAND-IN: the grabber is never loaded, so there is no picture.
#pragma once

#include "engine/draw/texture.h"

class ScreenshotCapture {
 public:
  static void LoadScreenGrabber() {}
  static bool ScreenGrabberLoaded() { return false; }
  static void GrabScreenshot() {}
  static Asset<Texture> GetScreenGrabberTexture() { return nullptr; }
  static void SaveAndTweetFeatureRaceScreenshot() {}
  static void FreeScreenGrabber() {}
};

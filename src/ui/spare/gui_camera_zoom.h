// Plays a curve on the zoom of the main UI camera.
// Would be used by a template in which the whole UI comes nearer.
#pragma once

#include "engine/base/curve.h"
#include "engine/object/component.h"

class GUICameraZoom : public Component {
 public:
  void StartZoom();
  void StopZoom();  // back to 1

 private:
  void OnFrame() override;
  void OnDestroy() override { StopZoom(); }

  Curve ZoomCurve;  // over the seconds since the start
  bool mPlaying = false;
  float mElapsed = 0;

  FIELDS(Component, ZoomCurve)
  METHODS(Component, StartZoom, StopZoom)
};

// Blanks the camera on the same object, and brings its picture back.
class HideCamera : public Component {
 public:
  void Hide();
  void Show();

 private:
  void OnCreate() override;

  std::vector<std::string> mLayers;
};

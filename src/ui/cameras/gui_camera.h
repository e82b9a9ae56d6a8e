// The cameras that draw the UI, and the ways between their units, the screen's pixels and the world.
#pragma once

#include "engine/draw/camera.h"
#include "engine/object/component.h"

class GUICamera : public Component {
 public:
  static Ref<GUICamera> Instance() { return &*IfThere(); }
  static Ref<GUICamera> IfThere();     // on the object named "GUICamera"
  static Ref<GUICamera> BGInstance();  // on "GUICameraBackground"

  Event<> PreRenderFixups;  // just before it draws: the last moment to rebuild what depends on sizes

  void SetCameraZoom(float zoom);  // 1 shows the screen as it is
  Vector2 WorldToScreenSpace(Vector3 position) const;
  Vector3 WorldToCameraSpace(Vector3 position) const;
  Vector3 ScreenToCameraSpace(Vector3 position) const;
  Vector3 ScreenToWorldSpace(Vector2 position, float z) const;

  static float ScreenWorldWidth();
  static float ScreenWorldHeight();
  static float ScreenPointWidth();
  static float ScreenPointHeight();
  static Vector2 PixelToHomScreenCoords(Vector2 pixels);  // -1 to 1 across the screen
  static Vector2 PointToHomScreenCoords(Vector2 points);

 private:
  void OnCreate() override;
  void BeforeDraw(Camera&) { PreRenderFixups(); }

  Ref<Camera> mCamera;
};

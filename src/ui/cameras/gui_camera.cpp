/*
 * Sets up the UI's cameras and converts between pixels, UI units and the world. On creation each
 * component tells from its object's name whether it is one of the two shared instances, then sizes
 * its camera for the screen. The static conversions need no camera; the others use this one's.
 */
#include "ui/cameras/gui_camera.h"

#include "engine/app/screen.h"
#include "ui/cameras/resolution_manager.h"

COMPONENT(GUICamera)

namespace {

Ref<GUICamera> gMain, gBackground;

}  // namespace

Ref<GUICamera> GUICamera::IfThere() {
  return gMain;
}
Ref<GUICamera> GUICamera::BGInstance() {
  return gBackground;
}

void GUICamera::OnCreate() {
  if (Owner()->Name() == "GUICamera") gMain = this;
  if (Owner()->Name() == "GUICameraBackground") gBackground = this;
  mCamera = Get<Camera>();
  mCamera->BeforeDraw.Add(this, &GUICamera::BeforeDraw);
  SetCameraZoom(1);
}

void GUICamera::SetCameraZoom(float zoom) {
  mCamera->Orthographic = true;
  // Size is half the visible height: 720 pixels are 3.6 units, so zoom 1 gives 1.8 and zoom 2
  // shows twice as much.
  mCamera->Size = ScreenWorldHeight() * zoom * 0.5f;
}

Vector2 GUICamera::WorldToScreenSpace(Vector3 position) const {
  return Vector2(mCamera->WorldToScreen(position));
}
Vector3 GUICamera::WorldToCameraSpace(Vector3 position) const {
  return position - Owner()->Position();
}
Vector3 GUICamera::ScreenToCameraSpace(Vector3 position) const {
  return mCamera->ScreenToWorld(position) - Owner()->Position();
}
Vector3 GUICamera::ScreenToWorldSpace(Vector2 position, float z) const {
  return mCamera->ScreenToWorld(Vector3(position, z));
}

float GUICamera::ScreenWorldWidth() {
  return ScreenPointWidth() / ResolutionManager::PixelDensity;
}
float GUICamera::ScreenWorldHeight() {
  return ScreenPointHeight() / ResolutionManager::PixelDensity;
}
float GUICamera::ScreenPointWidth() {
  return static_cast<float>(Screen::Width());
}
float GUICamera::ScreenPointHeight() {
  return static_cast<float>(Screen::Height());
}

Vector2 GUICamera::PixelToHomScreenCoords(Vector2 pixels) {
  // Pixel 960 of 1280 gives 0.75 * 2 - 1 = 0.5.
  return pixels / Vector2(ScreenPointWidth(), ScreenPointHeight()) * 2.0f - 1.0f;
}
Vector2 GUICamera::PointToHomScreenCoords(Vector2 points) {
  return PixelToHomScreenCoords(points);
}

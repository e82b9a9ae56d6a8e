// What the garage's cutscenes are made of: a script that nothing interrupts, which directs the camera and speaks
// in bubbles. It begins in black, once the car is there.
#pragma once

#include "screens/garage/camera/garage_cam_behaviour.h"
#include "ui/stack/vexa_screen.h"

class BubbleMessage;
class CarVisuals;

class GarageCutscene : public VexaScreen, public GarageCameraDirections {
 public:
  void OnActivate(bool alreadyOnStack) override;
  void OnDeactivate() override;
  bool HasBackButton() const override { return false; }
  bool IsShow() const override { return true; }

 protected:
  static constexpr float kFocusSpeed = 2;  // a change of view takes half a second

  virtual Routine Controller() = 0;

  static Ref<CarVisuals> Car();
  // Of the player's car; null when it has none of that name, or it couldn't be loaded.
  Routine LoadLivery(std::string asset, Ref<SceneObject>* livery);
  Ref<BubbleMessage> Say(const std::string& text, SceneObject* anchor, float extraRightHandSpace = 0);
  void StopSaying();
  static void FadeIn();

  Ref<SceneObject> Anchor1, Anchor2, Anchor3;
  float CameraStartHeight = 0.5f, CameraRaiseSpeed = 0.1f;

 private:
  Routine Run();
  void LiveryLoaded(bool loadedOk, const std::string& name);

  Ref<BubbleMessage> mBubble;
  std::optional<bool> mLiveryLoaded;  // empty while it is awaited

  FIELDS(VexaScreen, Anchor1, Anchor2, Anchor3, CameraStartHeight, CameraRaiseSpeed, CameraSpeed, CameraFov,
         BodyCameraFov, WheelCameraFov, WheelCameraSpeed, WheelCameraHeight)
};

// The camera button in the garage, which shares a picture of the car, and the bubble that suggests it. It lies
// behind the tiles of its screen, and shows when they slide away. The template is "Garage/ShareCar".
#pragma once

#include "engine/object/component.h"

class BubbleMessage;
class VexaCarouselScreen;

class ShareCarButton : public Component {
 public:
  void Show(bool show);
  void OnTwitterButton();
  Vector3 GetTwitterPicIconPosition(bool isZoomed) const;

  // Goes close to the car, and says this at the button until the tiles come back.
  void Suggest(const std::string& textID);
  void KillBubble();

 private:
  void OnCreate() override { Show(true); }
  void OnFrame() override;
  void OnDestroy() override { KillBubble(); }

  Ref<VexaCarouselScreen> HostScreen;
  Ref<SceneObject> normalCameraButton;

  bool mIsWanted = true;
  std::string mDueSuggestion;
  Ref<BubbleMessage> mBubble;

  FIELDS(Component, HostScreen, normalCameraButton)
  METHODS(Component, OnTwitterButton)
};

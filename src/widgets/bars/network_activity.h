// The small strip under the top bar that slides in while game data is being downloaded.
#pragma once

#include "engine/object/component.h"
#include "platform/base_platform.h"
#include "ui/stack/i_persistant_ui.h"

class Sprite;
class TextSprite;

namespace NetworkActivityMonitor {
bool IsDataConnectionBeingUsedToDownload();
}

class NetworkActivity : public Component, public IPersistantUI {
 public:
  // TRANS_IN and TRANS_OUT last for a slide; IN and OUT are where it settles.
  CLASS_ENUM(AnimState, TRANS_OUT, OUT, TRANS_IN, IN)

  void Show(bool show) override;
  void OnScreenChanged(ScreenKey) override {}

  void FireConnection();
  void HideDownloading();
  void SetText(BasePlatform::eReachability reachability);

 private:
  void OnCreate() override;
  void OnFrame() override;
  // A strip hidden midway forgets its slide, so when it is shown again during a download it comes
  // in from the start.
  void OnDisable() override { mState = AnimState::OUT; }
  void SetBoxLengthForText();
  void Slide();

  Ref<SceneObject> Master, AnimOffset;
  Ref<TextSprite> Text;
  Ref<Sprite> BackRight, BackCenter, DownloadArrow;

  AnimState mState = AnimState::OUT;
  // Seconds since the slide began, and the arrow's scroll as a share of its height, from 0 to 1.
  float mTime = 0, mArrowOffset = 0;

  FIELDS(Component, Master, AnimOffset, Text, BackRight, BackCenter, DownloadArrow)
};

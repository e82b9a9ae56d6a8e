// The end of the road on a device that can't run the game.
#include "core/vexa_platform.h"
#include "platform/base_platform.h"
#include "ui/stack/screens/system_screens.h"
#include "ui/stack/vexa_screen.h"

class DeviceNotSupportedScreen : public VexaScreen {
 public:
  ScreenKey ID() const override { return ScreenID::DeviceNotSupported; }
  bool HasBackButton() const override { return false; }
  bool IsShow() const override { return true; }
  void OnTap() { BasePlatform::ActivePlatform().OpenURL(VexaPlatform::GetPlatformSupportURL()); }

 private:
  METHODS(VexaScreen, OnTap)
};
COMPONENT(DeviceNotSupportedScreen)

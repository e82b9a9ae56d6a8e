// What the server wants of the game after a login: to tell the player something, to keep away from the
// servers, or to wait for an update.
#pragma once

#include "core/singleton.h"

class ServerAccountConnectActions : public Singleton<ServerAccountConnectActions> {
 public:
  CLASS_ENUM(eAction, None, AllowOfflineProgress, BlockAllProgress, BlockAllProgressPromptAppStore,
             BlockAllProgressTillLatestAssetDBDownloaded)

  void OnDeviceOlderThanProfileVersion();  // the only way on is the update

 private:
  void OnCreate() override;
  void OnFrame() override;

  void OnUserLoggedIn();
  void DisableOnlineConnection();
  void Tell(const char* popUpName, void (ServerAccountConnectActions::*onConfirm)());
  void OkActionResponse();
  void OnYesSirIWillUpdate();

  bool mShouldCheckWhenCan = false, mDisplayingPopup = false;
};

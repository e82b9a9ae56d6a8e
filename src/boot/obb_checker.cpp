#include "boot/obb_checker.h"

#include "engine/object/scenes.h"
#include "platform/desktop_activity.h"

COMPONENT(OBBChecker)

bool OBBChecker::OBBStatusOK() {
  return DesktopActivity::Call<bool>("isObbDownloadComplete", false) &&
         DesktopActivity::Call<bool>("isObbDownloadComplete", true);
}

void OBBChecker::OnStart() {
  if (!OBBStatusOK()) DesktopActivity::Call("fetchObb");
}
void OBBChecker::OnFrame() {
  if (OBBStatusOK() && DesktopActivity::Call<bool>("hasAllPermissions")) Scenes::Open("Splash");
}

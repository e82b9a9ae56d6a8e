/*
 * Fetches the data at the start if either file is missing, then checks in each frame whether the
 * splash can be opened.
 */
#include "boot/obb_checker.h"

#include "engine/object/scenes.h"
#include "platform/android_specific.h"

COMPONENT(OBBChecker)

bool OBBChecker::OBBStatusOK() {
  return AndroidSpecific::IsObbDownloadComplete(false) && AndroidSpecific::IsObbDownloadComplete(true);
}

void OBBChecker::OnStart() {
  if (!OBBStatusOK()) AndroidSpecific::FetchObb();
}
void OBBChecker::OnFrame() {
  if (OBBStatusOK() && AndroidSpecific::HasAllPermissions()) Scenes::Open("Splash");
}

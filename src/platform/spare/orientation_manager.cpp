/*
 * Sets the opposite landscape in each frame on the Amazon tablets listed here, and leaves other
 * devices alone.
 */
#include "platform/spare/orientation_manager.h"

#include "engine/base/lists.h"
#include "platform/android_specific.h"

COMPONENT(OrientationManager)

void OrientationManager::OnStart() {
  constexpr std::string_view kNewAmazonDevices[] = {"KFSOWI", "KFTHWI", "KFAPWI", "KFTHWA", "KFAPWA"};
  isNewAmazonDevice = AndroidSpecific::GetManufacturer() == "Amazon" &&
                      IsAmong(AndroidSpecific::GetModel(), kNewAmazonDevices);
}

void OrientationManager::OnFrame() {
  if (!isNewAmazonDevice) return;
  // Read once, so that both tests judge the same answer; "Unknown" changes nothing.
  const std::string held = GetDeviceOrientation();
  if (held == "LandscapeLeft") SetScreenOrientation("LandscapeRight");
  if (held == "LandscapeRight") SetScreenOrientation("LandscapeLeft");
}

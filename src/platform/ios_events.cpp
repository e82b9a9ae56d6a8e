/*
 * Raises related events in pairs, and fixes the order within each pair.
 */
#include "platform/ios_events.h"

void iOSEvents::PauseApp() {
  ApplicationWillResignActiveEvent();
  ApplicationDidEnterBackgroundEvent();
}
void iOSEvents::ResumeApp() {
  ApplicationWillEnterForegroundEvent();
  ApplicationDidBecomeActiveEvent();
}

void iOSEvents::fbDidLogin() {
  fbDidLoginEvent();
  AfterFbDidLoginEvent();
}

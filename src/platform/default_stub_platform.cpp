/*
 * Answers two Facebook calls by raising their events before the call returns, the user's details
 * being a fixed JSON sample.
 */
#include "platform/default_stub_platform.h"

#include "platform/ios_events.h"

void DefaultStubPlatform::FacebookLogout() {
  iOSEvents::fbDidLogoutEvent();
}
void DefaultStubPlatform::GetFacebookUserInfo() {
  iOSEvents::fbGotUserInfoEvent(
      R"({"id":"100000000000001","name":"Robin Sample","first_name":"Robin","last_name":"Sample",)"
      R"("picture":"https://example.com/robin.png","email":"robin@example.com"})");
}

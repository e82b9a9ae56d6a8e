/*
 * Works off the calls to one server and keeps the status of the last answer for a while. Each
 * frame first ages that status, then moves the head of the queue on if there is a network.
 */
#include "net/web_request_queue_ziz.h"

#include "engine/base/lists.h"
#include "engine/object/time.h"
#include "net/polled_network_state.h"
#include "net/user_manager.h"

COMPONENT(WebRequestQueueZIZ)

void WebRequestQueueZIZ::OnCreate() {
  UserManager::UserChangedEvent.Add(this, &WebRequestQueueZIZ::ResetQueue);
}

bool WebRequestQueueZIZ::IsQueued(std::string_view functionName) const {
  return FindBy(mQueue, &WorkItem::FunctionName, functionName);
}
bool WebRequestQueueZIZ::IsBusyWith(std::string_view functionName) const {
  return IsBusy() && mQueue.front().FunctionName == functionName;
}

void WebRequestQueueZIZ::RemoveItems(std::string_view functionName, bool force) {
  // Without force a begun call stays in the queue, so its callback is emptied to silence it.
  if (IsBusyWith(functionName)) mQueue.front().Callback = {};
  std::erase_if(mQueue, [&](const WorkItem& item) {
    return item.FunctionName == functionName && (force || !item.Request);
  });
}

void WebRequestQueueZIZ::ResetLastStatus() {
  LastStatus = 200;
  mLastStatusCountdown = 0;
}

void WebRequestQueueZIZ::OnFrame() {
  // The last test subtracts, so the time stands still while a call is under way.
  if (mLastStatusCountdown > 0 && !IsBusy() && (mLastStatusCountdown -= Time::Delta()) <= 0)
    ResetLastStatus();
  if (PolledNetworkState::IsNetworkConnected()) ProcessHead();
}

void WebRequestQueueZIZ::OnAnswer(int status) {
  LastStatus = status;
  mLastStatusCountdown = 30;
}

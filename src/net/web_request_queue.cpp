#include "net/web_request_queue.h"

#include "engine/object/time.h"
#include "handover/frontend.h"
#include "net/polled_network_state.h"
#include "net/user_manager.h"

COMPONENT(WebRequestQueue)

void WebRequestQueue::OnCreate() {
  UserManager::UserChangedEvent.Add(this, &WebRequestQueue::ResetQueue);
}

void WebRequestQueue::StartCall(std::string functionName, JsonDict parameters, WebCallback callback,
                                std::string hashString) {
  RemoveItems(functionName);
  WebCalls::StartCall(std::move(functionName), std::move(parameters), std::move(callback),
                      std::move(hashString));
}

void WebRequestQueue::RemoveItems(std::string_view functionName) {
  std::erase_if(mQueue,
                [&](const WorkItem& item) { return !item.Request && item.FunctionName == functionName; });
}

void WebRequestQueue::OnFrame() {
  mOfflineTimer = std::max(0.0f, mOfflineTimer - Time::Delta());
  if (Ask::IsInFrontend()) ProcessQueue();
}

void WebRequestQueue::ProcessQueue() {
  if (IsOffline()) return;
  if (!UserManager::Instance().loggedIn || mSessionTimeout)
    LogIn();
  else if (PolledNetworkState::IsNetworkConnected())
    ProcessHead();
}

void WebRequestQueue::OnAnswer(int status) {
  if (status == 401) mSessionTimeout = true;
}

void WebRequestQueue::LogIn() {
  using State = UserManager::RequestState;
  UserManager& user = UserManager::Instance();
  switch (user.requestState) {
    case State::OK:
      mSessionTimeout = false;
      user.StartConnect();
      break;
    case State::WAIT:
    case State::ERROR:
      break;
    default:
      GoOfflineTime(user.requestState == State::ERROR_NO_NETWORK ? 5 : 300);
      user.ResetState();
  }
}

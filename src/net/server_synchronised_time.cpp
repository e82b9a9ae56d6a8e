/*
 * Keeps the server's time by adding the device's uptime since the last answer to the time in it. A
 * login without a valid time and each return to the game ask for it, while leaving the game
 * forgets it. Until an answer is valid, GetDateTime gives the device's own UTC time. One request
 * is awaited at a time, with one callback.
 */
#include "net/server_synchronised_time.h"

#include <utility>

#include "net/accounts/user_manager.h"
#include "net/polled_network_state.h"
#include "net/race_server.h"
#include "net/web_request_queue_ziz.h"
#include "platform/ios_events.h"

namespace {

constexpr const char* kCall = "ziz_utc";

}  // namespace

ServerSynchronisedTime& ServerSynchronisedTime::Instance() {
  static ServerSynchronisedTime time;
  return time;
}

void ServerSynchronisedTime::Create() {
  const Ref<ServerSynchronisedTime> time = &Instance();
  iOSEvents::ApplicationWillResignActiveEvent.Add(time, &ServerSynchronisedTime::OnSuspendApp);
  iOSEvents::ApplicationDidBecomeActiveEvent.Add(time, &ServerSynchronisedTime::OnResumeApp);
  UserManager::LoggedInEvent.Add(time, &ServerSynchronisedTime::OnUserLogin);
}

DateTime ServerSynchronisedTime::GetDateTime() const {
  if (!mServerTimeValid) return VexaDateTime::UtcNow();
  // An answer of 12:00:00 at an uptime of 500 seconds gives 12:01:00 at 560.
  const DateTime now = mServerTimeUTC + (DeviceClock::GetUptime().Time - mUptime);
  return VexaDateTime::AdjustServerTime ? now + VexaDateTime::LocalTimeDelta : now;
}

std::string ServerSynchronisedTime::ToString() const {
  return mServerTimeValid ? GetDateTime().ToString() : "invalid";
}

// ---- Asking the server

bool ServerSynchronisedTime::RequestServerTime(RequestCallback onFinished) {
  WebRequestQueueZIZ::Instance().RemoveItems(kCall, false);
  mRequestInProgress = false;
  // On false the callback is neither kept nor called.
  if (mServerTimeValid || !PolledNetworkState::IsNetworkConnected()) return false;

  mRequestInProgress = true;
  mRequestCallbacks = std::move(onFinished);
  RaceServer::Call(kCall, RaceServer::Credentials(), {this, &ServerSynchronisedTime::OnRequestFinished});
  return true;
}

void ServerSynchronisedTime::OnRequestFinished(const ServerReply& reply) {
  // Forget and ForceKillPendingRequests clear the flag, so an answer that still arrives after them
  // changes nothing.
  if (!mRequestInProgress) return;
  mRequestInProgress = false;
  const JsonValue* seconds = reply.Body.Find("utc");
  // A failed reply has an empty body, so it ends here as invalid, like a value that isn't a whole
  // number.
  mServerTimeValid = seconds && (seconds->As<int>() || seconds->As<int64_t>());
  if (mServerTimeValid) {
    mServerTimeUTC = DateTime::FromUnixSeconds(static_cast<int64_t>(seconds->Number()));
    mUptime = DeviceClock::GetUptime().Time;
  }
  CallCallbacks();
}

void ServerSynchronisedTime::CallCallbacks() {
  // The member is emptied before the call, so a callback is called once, and may itself start a
  // request whose callback isn't lost.
  std::exchange(mRequestCallbacks, {})(mServerTimeValid, GetDateTime());
}

void ServerSynchronisedTime::ForceKillPendingRequests() {
  WebRequestQueueZIZ::Instance().RemoveItems(kCall, true);
  mRequestInProgress = false;
}

// ---- What happens to the game

void ServerSynchronisedTime::Forget() {
  mRequestInProgress = false;
  WebRequestQueueZIZ::Instance().RemoveItems(kCall, false);
  mServerTimeValid = false;
}
void ServerSynchronisedTime::OnSuspendApp() {
  Forget();
  // Whoever still waits is told now, with false and the device's time.
  CallCallbacks();
}
void ServerSynchronisedTime::OnResumeApp() {
  Forget();
  RequestServerTime();
  CallCallbacks();
}
void ServerSynchronisedTime::OnUserLogin() {
  if (!mServerTimeValid) RequestServerTime();
}

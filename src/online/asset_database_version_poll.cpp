/*
 * Sends one request at a time, checks on it in every frame and announces the version from a usable
 * answer.
 */
#include "online/asset_database_version_poll.h"

#include "engine/base/json.h"

COMPONENT(AssetDatabaseVersionPoll)

void AssetDatabaseVersionPoll::StartRequest(std::string url) {
  mWebRequest = std::make_shared<WebRequest>();
  mWebRequest->Method = "GET";
  mWebRequest->Url = std::move(url);
  mWebRequest->Send();
}

void AssetDatabaseVersionPoll::OnFrame() {
  if (!mWebRequest || !mWebRequest->IsDone) return;
  // Cleared before the event, so a listener can start a new request without losing it.
  const WebRequestPtr answer = std::exchange(mWebRequest, nullptr);
  if (!answer->Error.empty() || answer->Status != 200) return;
  const std::optional<JsonDict> reply = JsonDict::TryRead(answer->Content);
  const int version = reply ? reply->GetInt("version") : 0;
  if (version <= 0) return;
  LatestVersion = version;
  PollCompleteEvent(version);
}

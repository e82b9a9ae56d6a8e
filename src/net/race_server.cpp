/*
 * Sends calls to the race server through the shared queue and sorts each answer into an outcome
 * before the handler sees it. The user's number is fixed when the call is made and compared with
 * the player in play when the answer comes.
 */
#include "net/race_server.h"

#include "net/user_manager.h"
#include "net/web_request_queue_ziz.h"

ServerReply ServerReply::Read(const std::string& content, const std::string& error, int status) {
  // Comes first, so an error page with a body counts as failed and isn't parsed.
  if (!error.empty() || status != 200) return {Outcome::Failed, status, {}};
  if (content.empty()) return {Outcome::Empty, status, {}};
  std::optional<JsonDict> body = JsonDict::TryRead(content);
  if (!body) return {Outcome::Unreadable, status, {}};
  return {Outcome::Answered, status, std::move(*body)};
}

int RaceServer::CurrentUserID() {
  const Account* account = UserManager::CurrentAccount();
  return account ? account->UserID() : 0;
}

JsonDict RaceServer::Credentials() {
  const Account* account = UserManager::CurrentAccount();
  JsonDict fields;
  fields.Set("uid", std::to_string(CurrentUserID()));
  fields.Set("mpt", account ? account->MPToken : "");
  return fields;
}

void RaceServer::Call(std::string name, JsonDict fields, Handler onReply) {
  CallAs(CurrentUserID(), std::move(name), std::move(fields), std::move(onReply));
}

void RaceServer::CallAs(int userID, std::string name, JsonDict fields, Handler onReply) {
  const auto read = [userID, onReply](const std::string& content, const std::string& error, int status) {
    const ServerReply reply = ServerReply::Read(content, error, status);
    // Called for user 12 and answered while 15 plays, the reply becomes OtherUser with an empty
    // body. A failure stays a failure, whoever plays.
    const bool isStale = reply.Result != ServerReply::Outcome::Failed && userID != CurrentUserID();
    onReply(isStale ? ServerReply{ServerReply::Outcome::OtherUser, status, {}} : reply);
  };
  WebRequestQueueZIZ::Instance().StartCall(std::move(name), std::move(fields), {nullptr, read});
}

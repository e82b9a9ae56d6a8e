// The one way to call the race server, and to read what it says.
//
//   JsonDict fields = RaceServer::Credentials();
//   fields.Set("leaderboard_id", "12");
//   RaceServer::Call("ziz_past_leaderboard", std::move(fields), {this, &Rankings::OnReply});
//
//   void Rankings::OnReply(const ServerReply& reply) {
//     if (!reply) return ShowError();
//     for (const JsonDictPtr& row : reply.Body.FindObjects("rankings")) ...
#pragma once

#include "engine/base/json.h"
#include "engine/object/callback.h"

struct ServerReply {
  // Failed: no answer, or not status 200. OtherUser: answered, but for somebody who no longer plays.
  CLASS_ENUM(Outcome, Answered, Empty, Unreadable, Failed, OtherUser)

  Outcome Result = Outcome::Failed;
  int Status = 0;
  JsonDict Body;  // empty unless it was answered

  explicit operator bool() const { return Result == Outcome::Answered; }
  static ServerReply Read(const std::string& content, const std::string& error, int status);
};

namespace RaceServer {

using Handler = Callback<const ServerReply&>;

JsonDict Credentials();  // "uid" and "mpt" of the account in play
int CurrentUserID();     // 0 while nobody plays

// Fields are texts. The handler hears once, unless the call is taken out of the queue.
void Call(std::string name, JsonDict fields, Handler onReply);
void CallAs(int userID, std::string name, JsonDict fields,
            Handler onReply);  // who may not be the one in play

}  // namespace RaceServer

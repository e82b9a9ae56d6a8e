#include "net/race_server.h"

#include "net/web_request_queue_ziz.h"
#include "online/user_manager.h"

namespace {

const Account* AccountInPlay() {
  return UserManager::Instantiated() ? UserManager::CurrentAccount() : nullptr;
}

template <class T>
T Member(const JsonDict& parent, std::string_view key) {
  const JsonValue* value = parent.Find(key);
  const T* member = value ? value->As<T>() : nullptr;
  return member ? *member : nullptr;
}

}  // namespace

ServerReply ServerReply::Read(const std::string& content, const std::string& error, int status) {
  if (!error.empty() || status != 200) return {Outcome::Failed, status, {}};
  if (content.empty()) return {Outcome::Empty, status, {}};
  std::optional<JsonDict> body = JsonDict::TryRead(content);
  if (!body) return {Outcome::Unreadable, status, {}};
  return {Outcome::Answered, status, std::move(*body)};
}

int RaceServer::CurrentUserID() {
  return AccountInPlay() ? AccountInPlay()->UserID() : 0;
}

JsonDict RaceServer::Credentials() {
  JsonDict fields;
  fields.Set("uid", std::to_string(CurrentUserID()));
  fields.Set("mpt", AccountInPlay() ? AccountInPlay()->MPToken : "");
  return fields;
}

void RaceServer::Call(std::string name, JsonDict fields, Handler onReply) {
  CallAs(CurrentUserID(), std::move(name), std::move(fields), std::move(onReply));
}

void RaceServer::CallAs(int userID, std::string name, JsonDict fields, Handler onReply) {
  const auto read = [userID, onReply](const std::string& content, const std::string& error, int status) {
    const ServerReply reply = ServerReply::Read(content, error, status);
    const bool isStale = reply.Result != ServerReply::Outcome::Failed && userID != CurrentUserID();
    onReply(isStale ? ServerReply{ServerReply::Outcome::OtherUser, status, {}} : reply);
  };
  WebRequestQueueZIZ::Instance().StartCall(std::move(name), std::move(fields), {nullptr, read});
}

void RaceServer::CallForScreen(Component& screen, std::string name, JsonDict fields, Handler onReply) {
  const auto tell = [asker = Ref<Component>(&screen), onReply](const ServerReply& reply) {
    if (asker) onReply(reply);
  };
  Call(std::move(name), std::move(fields), {nullptr, tell});
}

JsonDictPtr RaceServer::Object(const JsonDict& parent, std::string_view key) {
  return Member<JsonDictPtr>(parent, key);
}

JsonListPtr RaceServer::List(const JsonDict& parent, std::string_view key) {
  return Member<JsonListPtr>(parent, key);
}

std::vector<JsonDictPtr> RaceServer::Objects(const JsonDict& parent, std::string_view key) {
  std::vector<JsonDictPtr> objects;
  if (const JsonListPtr list = List(parent, key))
    for (const JsonValue& element : list->Values())
      if (const JsonDictPtr* object = element.As<JsonDictPtr>()) objects.push_back(*object);
  return objects;
}

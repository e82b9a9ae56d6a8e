/*
 * Sends one call to a server and hands its answer to the caller who waits. The prefix of the
 * function's name decides both how the call goes out and how the answer is read, so the two
 * choices have to stay in step.
 */
#include "net/web_request_queue_work_item.h"

#include "net/user_manager.h"

namespace {

bool IsSigned(std::string_view name) {
  return name.starts_with("ziz_") || name.starts_with("acc_");
}

}  // namespace

void WebRequestQueueWorkItem::StartCall() {
  const WebClient& client = UserManager::Instance().webClient;
  const Endpoint::eServerTarget target = Endpoint::CurrentServerTarget();
  Request = IsSigned(FunctionName) ? client.ServerFunction(target, FunctionName, PostData)
                                   : client.StartFunctionCall(target, FunctionName, PostData, HashString);
}

void WebRequestQueueWorkItem::StartCallWithHeaders(const JsonDict& headers) {
  Request = UserManager::Instance().webClient.StartFunctionCallWithHeadersAndURL(
      Endpoint::CurrentServerTarget(), FunctionName, headers, PostData, HashString);
}

// Dereferences Request, so one of the start methods must have run before.
void WebRequestQueueWorkItem::FinishedCall() const {
  const WebClient::Answer answer =
      IsSigned(FunctionName)
          ? WebClient::ProcessObfuscatedResponse(*Request, WebClient::GetSigningTypeForRequest(FunctionName))
          : WebClient::Answer{Request->Status, Request->Error, Request->Content};
  Callback(answer.Content, answer.Error, answer.Status);
}

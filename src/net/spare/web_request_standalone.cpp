#include "net/spare/web_request_standalone.h"

COMPONENT(WebRequestStandalone)

void WebRequestStandalone::StartCall(std::string functionName, JsonDict parameters, WebCallback callback,
                                     std::string hashString) {
  WebRequestQueueWorkItem item{std::move(functionName), std::move(parameters), std::move(callback),
                               std::move(hashString)};
  item.StartCall();
  StartRoutine(Finish(std::move(item)));
}

void WebRequestStandalone::StartCallWithHeaders(std::string url, JsonDict parameters, WebCallback callback,
                                                std::string hashString, const JsonDict& headers) {
  WebRequestQueueWorkItem item{std::move(url), std::move(parameters), std::move(callback),
                               std::move(hashString)};
  item.StartCallWithHeaders(headers);
  StartRoutine(Finish(std::move(item)));
}

Routine WebRequestStandalone::Finish(WebRequestQueueWorkItem item) {
  co_await Until([request = item.Request] { return request->IsDone; });
  item.FinishedCall();
}

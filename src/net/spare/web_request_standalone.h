// Calls that wait for no other.
// Would be used by whoever has to make one call while the queues stand still.
#pragma once

#include "core/singleton.h"
#include "net/web_request_queue_work_item.h"

class WebRequestStandalone : public Singleton<WebRequestStandalone> {
 public:
  void StartCall(std::string functionName, JsonDict parameters, WebCallback callback,
                 std::string hashString = {});
  void StartCallWithHeaders(std::string url, JsonDict parameters, WebCallback callback,
                            std::string hashString, const JsonDict& headers);

 private:
  static Routine Finish(WebRequestQueueWorkItem item);
};

// Calls to a server, made one after the other. Each answers its caller once, when it is done or given up.
// What the two queues share.
#pragma once

#include <deque>

#include "net/web_request_queue_work_item.h"

class WebCalls {
 public:
  // Parameters are texts.
  void StartCall(std::string functionName, JsonDict parameters, WebCallback callback,
                 std::string hashString = {});
  bool IsBusy() const { return !mQueue.empty() && mQueue.front().Request; }  // the first call is under way
  void ResetQueue();  // gives up all calls, and says so to their callers

 protected:
  using WorkItem = WebRequestQueueWorkItem;

  explicit WebCalls(const char* abandoned) : mAbandoned(abandoned) {}
  void ProcessHead();                     // starts the first call, or ends it when its answer is there
  virtual void OnAnswer(int status) = 0;  // before the caller hears of it

  std::deque<WorkItem> mQueue;

 private:
  const char* mAbandoned;  // the error of calls that are given up
};

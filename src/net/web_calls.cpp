#include "net/web_calls.h"

#include <utility>

#include "engine/base/text.h"

void WebCalls::StartCall(std::string functionName, JsonDict parameters, WebCallback callback,
                         std::string hashString) {
  mQueue.push_back(
      {std::move(functionName), std::move(parameters), std::move(callback), std::move(hashString)});
}

void WebCalls::ResetQueue() {
  for (const WorkItem& item : std::exchange(mQueue, {}))
    item.Callback("", Format(mAbandoned, item.FunctionName), 0);
}

void WebCalls::ProcessHead() {
  if (mQueue.empty()) return;
  if (!IsBusy()) {
    mQueue.front().StartCall();
  } else if (mQueue.front().Request->IsDone) {
    // It leaves first: its caller may start new calls, or empty the queue.
    const WorkItem item = std::move(mQueue.front());
    mQueue.pop_front();
    OnAnswer(item.Request->Status);
    item.FinishedCall();
  }
}

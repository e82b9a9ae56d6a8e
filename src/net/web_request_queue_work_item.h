// One call to a server with the caller who waits for its answer.
#pragma once

#include "engine/object/callback.h"
#include "net/web_client.h"

// What the server said, what went wrong (empty when it answered), and the HTTP status. For more, bind values:
// WebCallback(this, &Shop::OnAnswer, userID) calls OnAnswer(userID, content, error, status).
using WebCallback = Callback<const std::string& /*content*/, const std::string& /*error*/, int /*status*/>;

struct WebRequestQueueWorkItem {
  std::string FunctionName;  // "ziz_..." and "acc_..." are signed and scrambled
  JsonDict PostData;
  WebCallback Callback;
  std::string HashString;
  WebRequestPtr Request = {};  // once it was started

  void StartCall();
  void StartCallWithHeaders(const JsonDict& headers);  // the function's name is the whole address
  void FinishedCall() const;                           // hands the answer over
};

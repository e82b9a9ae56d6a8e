// One call to a server, and the answer once there is one. What carries it can be replaced, so that tests put
// a server's answers there:
//
//   WebRequest::Transport = [](WebRequest& request) { request.Answer(200, R"({"utc":1435683900})"); };
//
// This edition of the game sends nothing: every request is refused at once.
#pragma once

#include <functional>
#include <memory>
#include <string>
#include <utility>
#include <vector>

#include "core/vexa_platform.h"

class WebRequest : public std::enable_shared_from_this<WebRequest> {
 public:
  using Pairs = std::vector<std::pair<std::string, std::string>>;

  // What is sent. The hash isn't: the server works it out itself, and signs its answer with it.
  std::string Url, Method = "POST", Hash;
  Pairs Headers, Form;
  VexaPlatforms HashPlatform = VexaPlatforms::ANDROID;
  bool SavesSession = false;
  float Timeout = 0;  // in seconds; 0 leaves it to the transport

  void Send() { Transport(*this); }

  // What came back.
  bool IsDone = false;
  int Status = 0;
  std::string Error, Content;  // without an error the server answered, whatever it said

  // Answers are read between two frames. The transport breaks off a longer one; if not, it counts as none.
  static constexpr size_t kLongestAnswer = 1 << 20;
  void Answer(int status, std::string content, std::string error = {});

  static void Refuse(WebRequest& request) { request.Answer(2, "", "WebRequests not allowed"); }
  // Answers the request it is given, at once or later; then it keeps it by shared_from_this.
  static inline std::function<void(WebRequest& request)> Transport = &Refuse;
};

using WebRequestPtr = std::shared_ptr<WebRequest>;

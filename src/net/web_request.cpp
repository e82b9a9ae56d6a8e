#include "net/web_request.h"

void WebRequest::Answer(int status, std::string content, std::string error) {
  IsDone = true;
  if (content.size() > kLongestAnswer) {
    Error = "The answer is too long";
    return;
  }
  Status = status;
  Content = std::move(content);
  Error = std::move(error);
}

#include "net/web_request.h"

void WebRequest::Answer(int status, std::string content, std::string error) {
  Status = status;
  Content = std::move(content);
  Error = std::move(error);
  IsDone = true;
}

// One request to a web server. It runs beside the game and is asked, frame by frame, whether it is done.
#pragma once

#include <memory>
#include <string>
#include <vector>

class HttpRequest {
 public:
  struct Call {
    std::string Url;                   // http or https; certificates are checked
    std::vector<std::string> Headers;  // as "Name: value"
    std::string Body;                  // sent with POST when PostsBody is set
    bool PostsBody = false;
    int TimeoutSeconds = 0;  // for all of it; without one it ends when nothing has come for half a minute
  };

  HttpRequest() = default;  // none
  explicit HttpRequest(Call call);
  explicit HttpRequest(std::string url)
      : HttpRequest(Call{.Url = std::move(url), .Headers = {}, .Body = {}}) {}

  bool IsStarted() const { return mState != nullptr; }
  bool IsDone() const;
  float Progress() const;  // from 0 to 1, as far as the server tells the length
  void Cancel();           // ends it soon, with an error

  // Once it is done:
  const std::string& Error() const;  // empty when the server answered, whatever it said
  int Status() const;                // 200, 404...; 0 without an answer
  const std::string& Content() const;               // text, or a picture for Texture::Decode
  std::string Header(std::string_view name) const;  // of the answer; empty when it has none
  std::string Cookie(std::string_view name) const;  // that the answer sets

 private:
  struct State;
  std::shared_ptr<State> mState;
};

// As it may stand in an address or a form: "a b&c" becomes "a%20b%26c".
std::string EscapeForUrl(std::string_view text);

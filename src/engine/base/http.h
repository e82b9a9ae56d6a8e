// Fetches one file from a web server. It runs beside the game and is asked, frame by frame, whether it is done.
// Whoever asks says how long the answer can be: a longer one is refused as soon as that shows.
#pragma once

#include <memory>
#include <string>

class HttpRequest {
 public:
  HttpRequest() = default;  // none
  // http or https; certificates are checked. It ends when nothing has come for half a minute.
  HttpRequest(std::string url, size_t mostBytes);

  bool IsStarted() const { return mState != nullptr; }
  bool IsDone() const;
  float Progress() const;  // from 0 to 1, as far as the server tells the length
  void Cancel();           // ends it soon, with an error

  // Once it is done:
  const std::string& Error() const;    // empty when the server answered, whatever it said
  int Status() const;                  // 200, 404...; 0 without an answer
  const std::string& Content() const;  // text, or a picture for Texture::Decode

 private:
  struct State;
  std::shared_ptr<State> mState;
};

// As it may stand in an address or a form: "a b&c" becomes "a%20b%26c".
std::string EscapeForUrl(std::string_view text);

/*
 * Fetches a URL with curl in a background task. The request and its task share one State, so the
 * request may be dropped while the task runs. The task fills Error, Status and Content without a
 * lock and then sets Done; readers must see IsDone return true before they touch those three.
 * Progress and Cancelled are atomic and may be used while it runs.
 */
#include "engine/base/http.h"

#include <curl/curl.h>

#include <atomic>

#include "engine/base/background.h"

struct HttpRequest::State {
  std::atomic<bool> Done{false}, Cancelled{false};
  std::atomic<float> Progress{0};
  std::string Error, Content;
  long Status = 0;
  size_t MostBytes = 0;

  void Fetch(const std::string& url);
};

static void SetLimits(CURL* curl, const std::string& url) {
  curl_easy_setopt(curl, CURLOPT_PROTOCOLS_STR, "http,https");
  // What began in safety stays so.
  curl_easy_setopt(curl, CURLOPT_REDIR_PROTOCOLS_STR, url.starts_with("http:") ? "http,https" : "https");
  curl_easy_setopt(curl, CURLOPT_FOLLOWLOCATION, 1L);
  curl_easy_setopt(curl, CURLOPT_MAXREDIRS, 5L);
  // curl could otherwise use signals for timeouts, which doesn't go with several threads.
  curl_easy_setopt(curl, CURLOPT_NOSIGNAL, 1L);
  curl_easy_setopt(curl, CURLOPT_QUICK_EXIT, 1L);  // the program's end doesn't wait for the look-up of a name
  curl_easy_setopt(curl, CURLOPT_CONNECTTIMEOUT, 15L);
  curl_easy_setopt(curl, CURLOPT_LOW_SPEED_LIMIT, 1L);
  // Together with the limit above: less than one byte a second for 30 seconds ends the transfer.
  curl_easy_setopt(curl, CURLOPT_LOW_SPEED_TIME, 30L);
}

void HttpRequest::State::Fetch(const std::string& url) {
  const auto take = +[](char* bytes, size_t, size_t size, void* data) -> size_t {
    auto& state = *static_cast<State*>(data);
    // An answer other than the size makes curl stop with a write error. This check also holds
    // where the server names no length.
    if (state.Content.size() + size > state.MostBytes) return 0;
    state.Content.append(bytes, size);
    return size;
  };
  const auto follow = +[](void* data, curl_off_t total, curl_off_t now, curl_off_t, curl_off_t) -> int {
    auto& state = *static_cast<State*>(data);
    // The total is 0 while the length is unknown; Progress then stays as it was.
    if (total > 0) state.Progress = static_cast<float>(now) / static_cast<float>(total);
    return state.Cancelled || IsProgramEnding();
  };
  const std::unique_ptr<CURL, void (*)(CURL*)> handle(curl_easy_init(), curl_easy_cleanup);
  CURL* const curl = handle.get();
  curl_easy_setopt(curl, CURLOPT_URL, url.c_str());
  SetLimits(curl, url);
  curl_easy_setopt(curl, CURLOPT_MAXFILESIZE_LARGE,
                   static_cast<curl_off_t>(MostBytes));  // as the server says
  curl_easy_setopt(curl, CURLOPT_WRITEFUNCTION, take);
  curl_easy_setopt(curl, CURLOPT_WRITEDATA, this);
  curl_easy_setopt(curl, CURLOPT_NOPROGRESS, 0L);
  curl_easy_setopt(curl, CURLOPT_XFERINFOFUNCTION, follow);
  curl_easy_setopt(curl, CURLOPT_XFERINFODATA, this);
  // An answer such as 404 is a success here: Status tells it and Error stays empty.
  if (const CURLcode result = curl_easy_perform(curl); result == CURLE_OK)
    curl_easy_getinfo(curl, CURLINFO_RESPONSE_CODE, &Status);
  else
    Error = curl_easy_strerror(result);
}

HttpRequest::HttpRequest(std::string url, size_t mostBytes) : mState(std::make_shared<State>()) {
  mState->MostBytes = mostBytes;
  // Runs once, before the first transfer; the result is kept so that later requests report a
  // failure too.
  static const CURLcode ready = curl_global_init(CURL_GLOBAL_DEFAULT);
  WaitForNetworkBeside([state = mState, url = std::move(url)] {
    if (ready == CURLE_OK)
      state->Fetch(url);
    else
      state->Error = curl_easy_strerror(ready);
    state->Progress = 1;
    // Comes last, with release: whoever sees it through the acquire in IsDone also sees the fields
    // written before.
    state->Done.store(true, std::memory_order_release);
  });
}

bool HttpRequest::IsDone() const {
  return mState && mState->Done.load(std::memory_order_acquire);
}
float HttpRequest::Progress() const {
  return mState ? mState->Progress.load() : 0;
}
void HttpRequest::Cancel() {
  if (mState) mState->Cancelled = true;
}

const std::string& HttpRequest::Error() const {
  return mState->Error;
}
int HttpRequest::Status() const {
  return static_cast<int>(mState->Status);
}
const std::string& HttpRequest::Content() const {
  return mState->Content;
}

std::string EscapeForUrl(std::string_view text) {
  if (text.empty()) return {};  // curl would look for its end
  const std::unique_ptr<char, void (*)(void*)> escaped(
      curl_easy_escape(nullptr, text.data(), static_cast<int>(text.size())), &curl_free);
  return escaped.get();
}
